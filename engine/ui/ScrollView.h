#pragma once
// A window onto a larger container that the finger drags. It claims touches without swallowing, so the panel around it sees
// the same touch.
#include "engine/scene/Scene.h"
#include "engine/ui/Control.h"

#include <algorithm>
#include <optional>

namespace engine {

enum class Scroll { horizontal, vertical, both };

class ScrollView : public Layer {
public:
    // The container's size() is what can be scrolled over. Without one the view makes its own.
    explicit ScrollView(Size view, Ref<Node> container = {}, Scroll direction = Scroll::both);

    Node* container() const { return container_.get(); }  // what scrolls goes in here
    void setContainer(Ref<Node> container);
    Size viewSize() const { return size(); }
    void setViewSize(Size view) { setSize(view); }
    Size contentSize() const { return container_->size(); }
    void setContentSize(Size size) { container_->setSize(size); }
    Scroll direction() const { return direction_; }
    void setDirection(Scroll direction) { direction_ = direction; }

    // The container's place in the view. Not clamped; a drag that ends outside the limits slides back. Content smaller than
    // the view rests at the upper left.
    Point offset() const { return container_->position(); }
    void setOffset(Point offset, float seconds = 0);
    Point leastOffset() const;
    void scrollToTop() { setOffset({0, leastOffset().y}); }
    void scrollToBottom() { setOffset({0, std::max(leastOffset().y, 0.f)}); }

    void setTouchEnabled(bool enabled);  // switched off in the middle of a touch, it drops it
    void setClips(bool clips);
    // The last touch dragged it, stopped its glide, or came while it rested: it was no tap.
    bool wasDragged() const { return dragged_ || stopped_; }
    void stopMoving();
    // Whether a point of the world lies in what the view shows.
    bool shows(Point world) const { return holds(world); }
    void onScroll(Callback<ScrollView> f) { onScroll_ = std::move(f); }

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch& touch) override { ScrollView::touchEnded(touch); }
    void setSize(Size size) override;

protected:
    virtual void scrolled() { onScroll_(*this); }  // after every move
    Point settled(Point offset) const;             // the nearest one within the limits
    bool follows(const Touch& touch) const { return finger_ == touch.id; }

private:
    void place(Point offset);
    // The last move alone would not tell how fast the finger is: a phone gathers the moves for each picture, and hands over
    // what is left just before the finger goes.
    void addToSpeed(Point move);
    void glide();  // goes on by itself, slower and slower. What scrolls rests meanwhile: a touch only stops it

    Ref<Node> container_;
    Scroll direction_;
    bool enabled_ = true, clips_ = true, dragged_ = false, stopped_ = false;
    std::optional<int> finger_;
    Point speed_;  // points in 1/60 s
    int64_t movedAt_ = 0;
    Callback<ScrollView> onScroll_;
};

// The scroll view that a node lies in, or null.
ScrollView* scrollAround(const Node& node);
// A press on a control that swallows has moved on, and the scroll view around it has taken the finger over: it was no tap.
bool becameDrag(TouchNode& control, const Touch& touch);

}  // namespace engine
