#include "Components/lists/PressRecogniser.h"

#include "engine/base/Clock.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr std::string_view kSingleTap = "single tap";
constexpr int kHold = 0x401d;        // tag of the action that waits
constexpr int64_t kDoubleTap = 250;  // milliseconds from end to end; less is a double tap
constexpr int kGhostOpacity = 178;
constexpr float kCarried = 5;  // points; what was lifted and moved by less was tapped slowly

float reach(const Touch& touch)
{
    const Point way = touch.position - touch.start;
    return std::max(std::abs(way.x), std::abs(way.y));
}

void tell(const PressHandlers::Handler& handler, const Press& press)
{
    if (handler) handler(press);
}
}  // namespace

PressRecogniser::PressRecogniser(const PressRules& rules, PressHandlers handlers)
    : rules_(rules), handlers_(std::move(handlers))
{
    takeTouches(0, false);
}

bool PressRecogniser::touchBegan(const Touch& touch)
{
    if (finger_ && !follows(touch)) return false;
    cancel();
    if (handlers_.onDown) handlers_.onDown(touch.position);
    const std::optional<uint64_t> thing = handlers_.thingAt(touch.position);
    if (waiting_ && waiting_->thing != thing) waiting_.reset();  // what it opens would come in the way
    if (!thing) return false;
    finger_ = touch;
    press_ = {*thing, touch.position, touch.position};
    farthest_ = 0;
    // An action: the coming turn is longer than the finger has been there.
    if (rules_.liftsAfter > 0) run(sequence(delay(rules_.liftsAfter), call([this] { lift(); })))->setTag(kHold);
    return true;
}

void PressRecogniser::touchMoved(const Touch& touch)
{
    if (!follows(touch)) return;
    press_.at = touch.position;
    const float before = std::exchange(farthest_, std::max(farthest_, reach(touch)));
    if (ghost_) return ghost_->setPosition(press_.at);
    if (farthest_ >= rules_.holdsWithin) stopAction(kHold);
    if (rules_.liftsBeyond > 0 && before <= rules_.liftsBeyond && farthest_ > rules_.liftsBeyond) lift();
}

void PressRecogniser::touchEnded(const Touch& touch)
{
    if (!follows(touch)) return;
    const Press press{press_.thing, press_.start, touch.position};
    const bool wasLifted = isCarrying();
    farthest_ = std::max(farthest_, reach(touch));
    cancel();
    if (wasLifted)
        tell(farthest_ < kCarried ? handlers_.onTap : handlers_.onDrop, press);
    else if (farthest_ < rules_.tapWithin)
        tapped(press);
}

void PressRecogniser::touchCancelled(const Touch& touch)
{
    if (follows(touch)) cancel();
}

void PressRecogniser::onExit()
{
    TouchNode::onExit();
    cancel();
    waiting_.reset();
}

void PressRecogniser::cancel()
{
    finger_.reset();
    stopAction(kHold);
    if (ghost_) ghost_->removeSelf();
    ghost_ = nullptr;
}

void PressRecogniser::recheck()
{
    if (!finger_) return;
    const bool isThere = handlers_.isThere ? handlers_.isThere(press_) : handlers_.thingAt(press_.start) == press_.thing;
    if (!isThere) cancel();
}

void PressRecogniser::lift()
{
    const Ref<Node> ghost = handlers_.ghost ? handlers_.ghost(press_) : nullptr;
    if (!ghost || !finger_) return;
    waiting_.reset();
    ghost->setAnchor({0.5f, 0.5f});
    ghost->setIgnoresAnchor(false);
    ghost->setScale(rules_.ghostScale);
    ghost->setPassesOpacity(true);
    ghost->setOpacity(kGhostOpacity);
    ghost_ = director().scene()->add(ghost, press_.at, std::numeric_limits<int>::max());
    keepTouch(*finger_);
}

void PressRecogniser::tapped(const Press& press)
{
    if (rules_.singleTapAfter <= 0) return tell(handlers_.onTap, press);
    // After a long turn nobody knows when in it the finger came.
    const int64_t now = tickMilliseconds(), earliest = director().turnedAt();
    const int64_t since = now - std::exchange(tappedAt_, now - earliest < kDoubleTap ? now : earliest);
    if (waiting_ && waiting_->thing == press.thing && since < kDoubleTap) {
        waiting_.reset();
        return tell(handlers_.onDoubleTap, press);
    }
    endWait();
    waiting_ = press;
    after(this, rules_.singleTapAfter, kSingleTap, [this] { endWait(); });
}

// It was a single one.
void PressRecogniser::endWait()
{
    if (const auto press = std::exchange(waiting_, std::nullopt)) tell(handlers_.onTap, *press);
}

}  // namespace zav
