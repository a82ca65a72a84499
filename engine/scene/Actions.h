#pragma once
// Actions change a node over time: node->run(sequence(moveBy(0.3f, {0, 20}), fadeOut(0.2f), vanish()));
// An action runs on one node at a time. Actions of a removed node stop and call nobody.
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <functional>
#include <vector>

namespace engine {

class Node;
class SpriteFrame;

class Action : public Object {
public:
    explicit Action(float seconds = 0) : seconds_(seconds) {}

    float seconds() const { return seconds_; }
    int tag() const { return tag_; }
    Action* setTag(int tag)
    {
        tag_ = tag;
        return this;
    }

    // Own actions write these three. update() gets 0 to 1, and 1 exactly once at the end; stop() follows it, and also comes
    // when the action is stopped half way.
    virtual void start(Node& node) { (void)node; }
    virtual void update(Node& node, float progress) = 0;
    virtual void stop(Node& node) { (void)node; }
    virtual Ref<Action> reversed() const;  // of those that have a way back; else null, with a log line

    // --- for the layer, and for actions made of others
    // One turn; true when it is over. What is left of the time goes to the next action of a sequence.
    virtual bool step(Node& node, float& seconds);
    virtual void restart();
    virtual void halt(Node& node);  // also from inside its own step
    bool isHalted() const { return halted_; }

protected:
    float seconds_;

private:
    friend class Node;
    float elapsed_ = 0;
    int tag_ = -1;
    int freshTurns_ = 0;  // of those that come: each counts as one frame, however slow the one before it was
    bool started_ = false, halted_ = false;
};

inline constexpr float kFrameSeconds = 1 / 60.f;

using ActionList = std::vector<Ref<Action>>;

// --- place and shape
Ref<Action> moveTo(float seconds, Point to);
Ref<Action> moveBy(float seconds, Point by);
Ref<Action> jumpTo(float seconds, Point to, float height, int jumps);
Ref<Action> jumpBy(float seconds, Point by, float height, int jumps);
Ref<Action> bezierTo(float seconds, Point control1, Point control2, Point to);
Ref<Action> scaleTo(float seconds, float x, float y);
inline Ref<Action> scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
Ref<Action> scaleBy(float seconds, float x, float y);
inline Ref<Action> scaleBy(float seconds, float scale) { return scaleBy(seconds, scale, scale); }
Ref<Action> rotateTo(float seconds, float degrees);  // the shorter way
Ref<Action> rotateBy(float seconds, float degrees);

// --- look
Ref<Action> fadeIn(float seconds);
Ref<Action> fadeOut(float seconds);
Ref<Action> fadeTo(float seconds, int opacity);
Ref<Action> tintTo(float seconds, Color color);
Ref<Action> blink(float seconds, int times);
Ref<Action> animate(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restoreFirst = false);

// --- at once
Ref<Action> call(std::function<void()> f);
Ref<Action> show();
Ref<Action> hide();
Ref<Action> vanish();  // the node leaves its parent

// --- put together
Ref<Action> delay(float seconds);
Ref<Action> sequence(ActionList actions);
Ref<Action> together(ActionList actions);
template <class... More>
Ref<Action> sequence(Ref<Action> first, More... more)
{
    return sequence(ActionList{std::move(first), std::move(more)...});
}
template <class... More>
Ref<Action> together(Ref<Action> first, More... more)
{
    return together(ActionList{std::move(first), std::move(more)...});
}
Ref<Action> repeat(Ref<Action> action, int times);
Ref<Action> repeatForever(Ref<Action> action);
// Any own change: f gets 0 to 1.
Ref<Action> progress(float seconds, std::function<void(float)> f);

// --- easing, of one timed action: not of a sequence, of actions together or of a repetition
Ref<Action> easeIn(Ref<Action> action, float rate);
Ref<Action> easeOut(Ref<Action> action, float rate);
Ref<Action> easeInOut(Ref<Action> action, float rate);
Ref<Action> easeBackOut(Ref<Action> action);
Ref<Action> easeElasticOut(Ref<Action> action, float period = 0.3f);

void runActions(float seconds);  // one turn, called by the director
size_t runningActions();         // those that move or wait to, for tests

}  // namespace engine
