#include "Components/pictures/Portrait.h"

#include "core/config/FigureTables.h"
#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

Portrait::Portrait(uint32_t modelId, engine::Size room)
{
    const ConfigNpcModelVO* model = FigureTables::getNpcModeConfigByID(modelId);
    if (!model || model->modelhead.empty()) return;
    const std::string file = getIconSource(model->modelhead);
    held_ = holdPicture(file);
    setFile(file);
    if (frame()) setScale(std::min(room.width / size().width, room.height / size().height));
}

}  // namespace zav
