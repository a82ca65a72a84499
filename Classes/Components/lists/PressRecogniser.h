#pragma once
// Tells taps, double taps and carrying apart, on the cells of a bag, a grid or a line-up.
//
//     add(make<PressRecogniser>(PressRules{.singleTapAfter = 0.25f, .liftsAfter = 0.2f}, PressHandlers{
//         .thingAt = [this](Point at) { return uidAt(at); },  // with engine::isHit(cell, at)
//         .onTap = [this](const Press& press) { showTip(press.thing, press.at); },
//         .onDoubleTap = [](const Press& press) { wear(press.thing); },
//         .ghost = [](const Press& press) { return make<RewardPicture>(lookOf(press.thing)); },
//         .onDrop = [this](const Press& press) { moveTo(slotAt(press.at), press.thing); }}));
//
// All points are those of the world. It needs no place or size, follows one finger, and does not swallow: a strip under it
// scrolls until something is lifted, and then lets go.
#include "engine/scene/Touch.h"

#include <cstdint>
#include <functional>
#include <optional>

namespace zav {

// Points count in x and in y apart, from where the finger went down.
struct PressRules {
    float tapWithin = 5;       // a finger that ever moved so far does not tap
    float singleTapAfter = 0;  // seconds that a tap waits for a second one; 0: at once, and there are no double taps
    float liftsAfter = 0;      // seconds of holding; 0: holding lifts nothing
    float holdsWithin = 2;     // a finger that moved so far does not hold
    float liftsBeyond = 0;     // a longer move lifts; 0: moving lifts nothing
    float ghostScale = 1.5f;
};

struct Press {
    uint64_t thing = 0;       // that was pressed
    engine::Point start, at;  // where the finger went down, and where it is or went up
};

struct PressHandlers {
    using Handler = std::function<void(const Press&)>;
    std::function<std::optional<uint64_t>(engine::Point at)> thingAt;  // an id or an index; none: the touch is not for it
    std::function<void(engine::Point at)> onDown = {};                 // of every finger that it is asked about
    std::function<bool(const Press&)> isThere = {};                    // asked by recheck(); none: by thingAt
    Handler onTap = {}, onDoubleTap = {};
    // What follows the finger, half transparent and over everything; null: this one cannot be lifted.
    std::function<engine::Ref<engine::Node>(const Press&)> ghost = {};
    Handler onDrop = {};
};

class PressRecogniser : public engine::TouchNode {
public:
    PressRecogniser(const PressRules& rules, PressHandlers handlers);

    void cancel();   // press and carrying end without effect
    void recheck();  // the cells show fresh data: the same, if what was pressed is gone
    bool isCarrying() const { return bool(ghost_); }
    std::optional<uint64_t> thingAt(engine::Point at) const { return handlers_.thingAt(at); }

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;
    void touchCancelled(const engine::Touch&) override;
    void onExit() override;

private:
    bool follows(const engine::Touch& touch) const { return finger_ && finger_->id == touch.id; }
    void lift();
    void tapped(const Press& press);
    void endWait();

    const PressRules rules_;
    const PressHandlers handlers_;
    std::optional<engine::Touch> finger_;
    Press press_;
    float farthest_ = 0;
    engine::Weak<engine::Node> ghost_;
    std::optional<Press> waiting_;  // a tap that may become a double one
    int64_t tappedAt_ = 0;
};

}  // namespace zav
