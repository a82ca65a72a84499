#pragma once
// The mid-autumn festival of a guild: how many members watch the moon, and the hero's one watch of the day.
#include "Components/windows/WindowFrame.h"
#include "map/tasks/festivals.h"

namespace zav {

class MAutumnView : public WindowFrame {
public:
    MAutumnView();

private:
    void onTold(const MoonWatch& moon);
    void onWatched(const MoonWatch& moon);
    void showCount(const MoonWatch& moon);

    ShaderLabelFX* count_;
    engine::Sprite *redMoon_, *blueMoon_;  // the blue one hides the red one until the hero has watched
    bool mayWatch_ = false;
};

}  // namespace zav
