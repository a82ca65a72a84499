#pragma once
// A window onto a larger container that the finger drags. It claims touches without swallowing, so the panel around it sees
// the same touch.
#include "engine/scene/Scene.h"

#include <functional>

namespace engine {

enum class Scroll { horizontal, vertical, both };

class ScrollView : public Layer {
public:
    // The container's size() is what can be scrolled over. Without one the view makes its own.
    explicit ScrollView(Size view, Ref<Node> container = {}, Scroll direction = Scroll::both);

    Node* container() const { return container_.get(); }
    void setContainer(Ref<Node> container);
    Size viewSize() const { return size(); }
    void setViewSize(Size view) { setSize(view); }
    Size contentSize() const { return container_->size(); }
    void setContentSize(Size size) { container_->setSize(size); }
    void setDirection(Scroll direction) { direction_ = direction; }

    // The container's place in the view. Not clamped; a drag that ends outside the limits slides back.
    Point offset() const { return container_->position(); }
    void setOffset(Point offset, float seconds = 0);
    Point leastOffset() const;
    Point mostOffset() const;
    void scrollToTop() { setOffset({0, leastOffset().y}); }

    void setTouchEnabled(bool enabled);  // switched off in the middle of a touch, it drops it
    bool isTouchEnabled() const { return enabled_; }
    void setBounces(bool bounces) { bounces_ = bounces; }
    void setClips(bool clips);
    bool wasDragged() const { return dragged_; }  // since the last touch began: then it was no tap
    void stopMoving();
    // Whether a point of the world lies in what the view shows.
    bool shows(Point world) const { return holds(world); }
    void onScroll(std::function<void()> f) { onScroll_ = std::move(f); }

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch&) override;
    void setSize(Size size) override;

protected:
    virtual void scrolled();  // after every move

private:
    Ref<Node> container_;
    Scroll direction_;
    bool enabled_ = true, bounces_ = true, clips_ = true, dragged_ = false, touched_ = false;
    Point speed_;
    std::function<void()> onScroll_;
};

// Rows of one size, made when they come into view and used again. Filled from the top.
class TableView : public ScrollView {
public:
    struct Source {
        size_t count = 0;
        Size cell;
        // `old` is a cell that left the view, or null.
        std::function<Ref<Node>(size_t index, Node* old)> make;
        std::function<void(size_t index, Node& cell)> tapped = {};
    };
    TableView(Size view, Source source);
    void reload();  // keeps the offset where that still makes sense
    void setCount(size_t count);
    Node* cellAt(size_t index) const;  // null when out of view

    void touchEnded(const Touch&) override;

protected:
    void scrolled() override;

private:
    Source source_;
    std::vector<std::pair<size_t, Ref<Node>>> cells_;
    std::vector<Ref<Node>> unused_;
};

}  // namespace engine
