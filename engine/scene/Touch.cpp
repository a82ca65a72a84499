#include "engine/scene/Touch.h"

#include <algorithm>

namespace engine {

// Shared: a dispatch under way still knows a handler that has just left.
struct TouchNode::Handler {
    TouchNode* node;  // null: has left
};

static bool isShutAway(const Node* node)
{
    for (; node; node = node->parent())
        if (node->isShut()) return true;
    return false;
}

class TouchDispatcher {
public:
    using Handler = std::shared_ptr<TouchNode::Handler>;

    struct Finger {
        Touch touch;
        std::vector<Handler> claimers;
    };

    // The order to ask in: before all that have the same priority.
    void join(const Handler& handler)
    {
        auto place = std::ranges::lower_bound(handlers_, handler->node->priority_, {},
                                              [](const Handler& h) { return h->node->priority_; });
        handlers_.insert(place, handler);
    }
    void leave(const Handler& handler) { std::erase(handlers_, handler); }
    size_t count() const { return handlers_.size(); }

    void began(int id, Point at)
    {
        cancel(id);
        if (blocked_) return;
        const Touch touch{id, at, at, at};
        fingers_.push_back({touch, {}});
        const auto handlers = handlers_;
        for (const Handler& handler : handlers) {
            if (!handler->node || !handler->node->isShown() || isShutAway(handler->node)) continue;
            const bool swallows = handler->node->swallow_;  // it may leave inside the call
            if (!handler->node->touchBegan(touch)) continue;
            Finger* finger = find(id);
            if (!finger) {  // cancelled by the one who claimed it
                if (handler->node) handler->node->touchCancelled(touch);
                return;
            }
            finger->claimers.push_back(handler);
            if (swallows) return;
        }
    }

    void moved(int id, Point at)
    {
        Finger* finger = find(id);
        if (!finger) return;
        moveTo(*finger, at);
        tell(*finger, &TouchNode::touchMoved);
    }

    void ended(int id, Point at)
    {
        if (std::optional<Finger> finger = take(id)) {
            moveTo(*finger, at);
            tell(*finger, &TouchNode::touchEnded);
        }
    }

    void cancel(int id)
    {
        if (std::optional<Finger> finger = take(id)) tell(*finger, &TouchNode::touchCancelled);
    }

    void cancelAll()
    {
        while (!fingers_.empty()) cancel(fingers_.back().touch.id);
    }

    void block(bool block)
    {
        blocked_ = block;
        if (block) cancelAll();
    }

private:
    Finger* find(int id)
    {
        auto found = std::ranges::find(fingers_, id, [](const Finger& f) { return f.touch.id; });
        return found == fingers_.end() ? nullptr : &*found;
    }
    std::optional<Finger> take(int id)
    {
        Finger* found = find(id);
        if (!found) return {};
        Finger finger = std::move(*found);
        fingers_.erase(fingers_.begin() + (found - fingers_.data()));
        return finger;
    }
    static void moveTo(Finger& finger, Point at)
    {
        finger.touch.previous = finger.touch.position;
        finger.touch.position = at;
    }
    // By value: a callback may cancel the touch.
    static void tell(Finger finger, void (TouchNode::*what)(const Touch&))
    {
        for (const Handler& handler : finger.claimers)
            if (handler->node && !isShutAway(handler->node)) (handler->node->*what)(finger.touch);
    }

    std::vector<Handler> handlers_;  // in the order to ask in
    std::vector<Finger> fingers_;    // those that are down
    bool blocked_ = false;
};

static TouchDispatcher& dispatcher()
{
    static auto* one = new TouchDispatcher;
    return *one;
}

void TouchNode::takeTouches(int priority, bool swallow)
{
    swallow_ = swallow;
    if (takes_ && priority == priority_) return;
    takes_ = true;
    if (handler_) dispatcher().leave(handler_);
    priority_ = priority;
    if (!isRunning()) return;
    if (!handler_) handler_ = std::make_shared<Handler>(this);
    dispatcher().join(handler_);
}

void TouchNode::ignoreTouches()
{
    takes_ = false;
    TouchNode::onExit();
}

void TouchNode::onEnter()
{
    if (!takes_ || handler_) return;
    handler_ = std::make_shared<Handler>(this);
    dispatcher().join(handler_);
}

void TouchNode::onExit()
{
    if (!handler_) return;
    dispatcher().leave(handler_);
    handler_->node = nullptr;
    handler_ = nullptr;
}

void touchBegan(int id, Point at) { dispatcher().began(id, at); }
void touchMoved(int id, Point at) { dispatcher().moved(id, at); }
void touchEnded(int id, Point at) { dispatcher().ended(id, at); }
void touchCancelled(int id) { dispatcher().cancel(id); }
void cancelTouches() { dispatcher().cancelAll(); }
void blockTouches(bool block) { dispatcher().block(block); }
size_t touchHandlerCount() { return dispatcher().count(); }

}  // namespace engine
