#include "map/scene/SceneTips.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

SceneTips::SceneTips(const std::string& text)
{
    add(make<Sprite>(getUISpriteFrame("mapChangeIcon")));
    add(make<ShaderLabelFX>(text, 14, Color{255, 100, 10}));
    setPosition(director().center().x, director().size().height - 88);  // under role bar and marquee
    setPassesOpacity(true);
    setOpacity(0);
    run(sequence(fadeIn(0.3f), delay(1), fadeOut(0.3f), vanish()));
}

}  // namespace zav
