#pragma once
// A picture of the main screen's menu, or of its helper, over the mask. The menu unfolds as the real one does and makes room
// for a new button.
#include "engine/scene/Node.h"
#include "mainui/mainui.h"

namespace zav {

class MenuCopy : public engine::Node {
public:
    MenuCopy(MainButton target, bool isNew);  // a new button is hidden until it sparkles

    engine::Point targetPlace() const { return placeOf(target_); }
    void sparkle();

private:
    bool isShown(MainButton button) const;
    engine::Point placeOf(MainButton button) const;
    void unfold(bool makesRoom);

    const MainButton target_;
    engine::Node* targetButton_ = nullptr;
};

}  // namespace zav
