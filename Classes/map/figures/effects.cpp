#include "map/figures/effects.h"

#include "core/ui/HeldSheet.h"

namespace zav {

using namespace engine;

// The frames keep their texture.
FrameList effectFrames(const std::string& sheet, const std::string& name)
{
    const HeldSheet held = holdSheet(sheet);
    return SpriteFrameManager::findFrames(name);
}

Ref<Sprite> passingEffect(const std::string& name)
{
    const auto sprite = make<Sprite>();
    sprite->run(sequence(delay(kEffectDelay), animate(effectFrames(name, name), kEffectFrameSeconds), vanish()));
    return sprite;
}

}  // namespace zav
