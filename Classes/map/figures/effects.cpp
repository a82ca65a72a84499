#include "map/figures/effects.h"

#include "core/ui/HeldSheet.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Clock.h"

#include <algorithm>

namespace zav {

using namespace engine;

// The frames keep their texture.
FrameList effectFrames(const std::string& sheet, const std::string& name)
{
    const HeldSheet held = holdSheet(sheet);
    return SpriteFrameManager::findFrames(name);
}

// A worker reads the sheet during the delay.
Ref<Sprite> passingEffect(const std::string& name)
{
    const auto sprite = make<Sprite>();
    const int64_t start = tickMilliseconds();
    holdLater(sprite.get(), getUIByFileName(name), [=, effect = sprite.get()](const HeldSheet&) {
        const float waited = float(tickMilliseconds() - start) / 1000;
        effect->run(sequence(delay(std::max(0.f, kEffectDelay - waited)),
                             animate(SpriteFrameManager::findFrames(name), kEffectFrameSeconds), vanish()));
    });
    return sprite;
}

}  // namespace zav
