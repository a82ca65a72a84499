#pragma once
// The carousel of the seven days: seven cards in a ring, and the day's picture on the one in front. A straight swipe turns it
// by one day; after a turn it rests for a moment.
#include "engine/scene/Scene.h"

#include <functional>
#include <optional>
#include <vector>

namespace zav {

class Reward7Effect : public engine::Layer {
public:
    Reward7Effect(engine::Size size, std::function<void(int day)> onDay);

    void setValue(int day);  // 0 is the seventh, 8 the first. Nothing while it rests
    int day() const { return day_; }

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

private:
    class IconNode;
    enum class Swipe { left, right, down, up, mixed };
    void showPicture();

    const std::function<void(int)> onDay_;
    std::vector<IconNode*> cards_;
    engine::Node* picture_ = nullptr;
    std::optional<Swipe> swipe_;
    int day_ = 0;
};

}  // namespace zav
