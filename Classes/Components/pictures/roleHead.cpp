#include "Components/pictures/roleHead.h"

#include "Components/pictures/UIHeadImage.h"
#include "core/config/FigureTables.h"
#include "core/config/PartnerTables.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

namespace zav {

using namespace engine;

Ref<Node> roleHead(uint32_t templateId)
{
    const ConfigPartnerVO* figure = PartnerTables::GetPartnerTpl(templateId);
    const ConfigNpcModelVO* model = figure ? FigureTables::getNpcModeConfigByID(figure->modelid) : nullptr;
    if (!model) log("警告：找不到NpcModel -- modelID=%d", figure ? int(figure->modelid) : 0);
    const int plate = figure && figure->class_ >= 1 && figure->class_ <= 5 ? int(figure->class_) : 1;
    auto head = make<UIHeadImage>(model ? getIconSource(model->modelhead) : "", plate);
    head->setAnchor(kCentred);
    return head;
}

}  // namespace zav
