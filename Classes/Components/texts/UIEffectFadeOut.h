#pragma once
// What the player just won pops up large in the middle of the screen and fades. It takes no touch.
//
//     PopUpManager::addPopUp(true, make<UIEffectFadeOut>(UIEffectFadeOut::achievement, "20"));
#include "core/ui/Aside.h"
#include "engine/scene/Scene.h"

#include <string>

namespace zav {

class UIEffectFadeOut : public engine::Layer, public Aside {
public:
    static constexpr int achievement = 1;  // points for one; other types show nothing
    UIEffectFadeOut(int type, const std::string& text);
};

}  // namespace zav
