#include "engine/ui/ScrollView.h"

#include "engine/base/Clock.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {
constexpr float kDragStarts = 5;                // points from where the finger went down
constexpr float kPressEnds = 10;                // the same, when it went down on a control
constexpr float kFlick = 24;                    // the same: after less, a tap that has slipped is soon tried again
constexpr float kSlowsTo = 0.95f, kRests = 1;   // of the speed, in 1/60 s; points in 1/60 s
constexpr float kSlidesBack = 0.15f;            // seconds
constexpr float kForgets = 0.6f;                // what 1/60 s leaves of the finger's speed before
constexpr std::string_view kMotion = "scroll";  // the schedule of its own motion
}  // namespace

ScrollView::ScrollView(Size view, Ref<Node> container, Scroll direction) : direction_(direction)
{
    takeTouches(0, false);
    setContainer(container ? std::move(container) : make<Node>());
    if (contentSize() == Size{}) setContentSize(view);
    ScrollView::setSize(view);
}

void ScrollView::setContainer(Ref<Node> container)
{
    if (container_) remove(container_.get());
    container_ = std::move(container);
    container_->setIgnoresAnchor(false);
    container_->setAnchor({0, 0});
    add(container_);
}

void ScrollView::setSize(Size size)
{
    Layer::setSize(size);
    setClips(clips_);
    scrolled();
}

void ScrollView::setClips(bool clips)
{
    clips_ = clips;
    setClip(clips ? std::optional(Rect({0, 0}, size())) : std::nullopt);
}

Point ScrollView::leastOffset() const
{
    const Size content = container_->bounds().size;
    return {size().width - content.width, size().height - content.height};
}

Point ScrollView::settled(Point offset) const
{
    const Point least = leastOffset();
    if (direction_ != Scroll::vertical) offset.x = std::min(std::max(offset.x, least.x), 0.f);
    if (direction_ != Scroll::horizontal) offset.y = std::max(std::min(offset.y, 0.f), least.y);
    return offset;
}

void ScrollView::place(Point offset)
{
    container_->setPosition(offset);
    scrolled();
}

void ScrollView::setOffset(Point offset, float seconds)
{
    unschedule(this, kMotion);
    if (seconds <= 0) return place(offset);
    everyFrame(this, kMotion, [=, this, from = this->offset(), gone = 0.f](float passed) mutable {
        gone = std::min(gone + passed, seconds);
        if (gone >= seconds) unschedule(this, kMotion);
        place(from + (offset - from) * (gone / seconds));
    });
}

void ScrollView::stopMoving()
{
    unschedule(this, kMotion);
    container_->rest(0);
}

void ScrollView::glide()
{
    container_->rest();
    everyFrame(this, kMotion, [this](float passed) {
        container_->rest();  // until it stands still by itself; cut short, a little longer
        const float frames = passed * 60;
        const Point next = offset() + speed_ * frames;
        speed_ = speed_ * std::pow(kSlowsTo, frames);
        if (settled(next) != next) return setOffset(settled(next), kSlidesBack);
        if (speed_.length() < kRests) stopMoving();
        place(next);
    });
}

void ScrollView::setTouchEnabled(bool enabled)
{
    enabled_ = enabled;
    if (!enabled) finger_.reset();
}

bool ScrollView::touchBegan(const Touch& touch)
{
    if (!enabled_ || (finger_ && finger_ != touch.id) || !isSeen(*this, touch.position)) return false;
    finger_ = touch.id;
    dragged_ = false;
    stopped_ = container_->rests();
    speed_ = {};
    stopMoving();
    return true;
}

void ScrollView::touchMoved(const Touch& touch)
{
    if (finger_ != touch.id) return;
    if (!dragged_ && distance(touch.start, touch.position) < kDragStarts) return;
    dragged_ = true;
    Point by = fromWorld(touch.position) - fromWorld(touch.previous);
    if (direction_ == Scroll::vertical) by.x = 0;
    if (direction_ == Scroll::horizontal) by.y = 0;
    addToSpeed(by);
    place(offset() + by);
}

void ScrollView::touchEnded(const Touch& touch)
{
    if (finger_ != touch.id) return;
    finger_.reset();
    addToSpeed({});
    const bool thrown = dragged_ && speed_.length() >= kRests;
    const Point end = settled(offset());
    if (thrown && (end == offset() || distance(touch.start, touch.position) >= kFlick)) return glide();
    if (end == offset()) return;
    if (stopped_) container_->rest();  // it moves again under his next touch
    setOffset(end, kSlidesBack);
}

void ScrollView::addToSpeed(Point move)
{
    const int64_t now = tickMilliseconds(), passed = now - std::exchange(movedAt_, now);
    // All the moves of a turn come at once, however long it was.
    const float turn = std::max(float(now - director().turnedAt()) * 0.06f, 0.1f);
    speed_ = speed_ * std::pow(kForgets, float(passed) * 0.06f) + move * ((1 - std::pow(kForgets, turn)) / turn);
}

ScrollView* scrollAround(const Node& node)
{
    for (Node* n = node.parent(); n; n = n->parent())
        if (auto* scroll = dynamic_cast<ScrollView*>(n)) return scroll;
    return nullptr;
}

bool becameDrag(TouchNode& control, const Touch& touch)
{
    ScrollView* view = scrollAround(control);
    if (!view) return false;
    const Point moved = touch.position - touch.start, least = view->leastOffset();
    const bool goesAcross = view->direction() != Scroll::vertical && least.x < 0 && std::abs(moved.x) > kPressEnds;
    const bool goesAlong = view->direction() != Scroll::horizontal && least.y < 0 && std::abs(moved.y) > kPressEnds;
    return (goesAcross || goesAlong) && control.passTouch(touch, *view);
}

}  // namespace engine
