#pragma once
// A scroll view that tells of a touch that did not scroll: for lists whose rows are no buttons.
#include "engine/ui/ScrollView.h"

#include <functional>

namespace zav {

class TouchScrollLayer : public engine::ScrollView {
public:
    using ScrollView::ScrollView;

    // `local` counts from the view's own position, `world` is on the screen.
    std::function<void(engine::Point local, engine::Point world)> onTap;

    void touchEnded(const engine::Touch& touch) override;
};

}  // namespace zav
