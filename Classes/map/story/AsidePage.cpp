#include "map/story/AsidePage.h"

#include "Components/texts/ShaderLabelFX.h"
#include "engine/base/Notifications.h"

namespace zav {

using namespace engine;

AsidePage::AsidePage(const std::string& text) : ColorLayer(kBlack, 0)
{
    setPassesOpacity(true);
    add(make<ShaderLabelFX>(text, 18.f), size().center())->setStringSize({size().width - 40, 0}, Align::center);
    run(sequence(fadeIn(0.5f), delay(1), fadeOut(0.5f), call([] { post(kCaptionOver); }), vanish()));
}

}  // namespace zav
