#include "engine/scene/Touch.h"

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <set>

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

static bool isOpen(const Node* node) { return node && node->isShown() && !isShutAway(node); }

class TouchDispatcher {
public:
    using Handler = std::shared_ptr<TouchNode::Handler>;

    struct Finger {
        Touch touch;
        std::vector<Handler> claimers = {};
        int64_t refusedAt = 0;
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
    int underWay() const { return underWay_; }

    void began(int id, Point at)
    {
        cancel(id);
        noteLosses();  // the reply may have come since the last turn
        const bool isNewScene = blocked_ || isSceneResting();
        if (isResting(at) && !isNewScene) return;
        const Touch touch{id, at, at, at};
        fingers_.push_back({touch});
        if (isNewScene) fingers_.back().refusedAt = tickMilliseconds();
        if (isNewScene || isCoverResting(at)) return;
        Spot& spot = spots_[id];
        if (distance(at, spot.at) >= kFinger) spot = {};
        spot.at = at;
        for (const Handler& handler : whomToAsk(at)) {
            if (!isOpen(handler->node)) continue;
            const bool swallows = handler->node->swallow_;  // it may leave inside the call
            if (!handler->node->touchBegan(touch)) continue;
            Finger* finger = find(id);
            if (!finger) {  // cancelled by the one who claimed it
                if (handler->node) handler->node->touchCancelled(touch);
                return;
            }
            finger->claimers.push_back(handler);
            if (!swallows) continue;
            spot.takers.insert(handler);
            return;
        }
    }

    // A finger that came with the scene, and is no tap any more, is meant for it. Not for a window: there it could still buy
    // something.
    void beginHeld()
    {
        for (const auto& [touch, _, refusedAt] : fingers_)
            if (refusedAt != 0 && director().turnedAt() - refusedAt > kHeld && !coverAt(touch.position))
                return began(touch.id, touch.position);
    }

    void moved(int id, Point at)
    {
        cancelLost(id);
        Finger* finger = find(id);
        if (!finger) return;
        moveTo(*finger, at);
        tell(*finger, &TouchNode::touchMoved);
    }

    void ended(int id, Point at)
    {
        cancelLost(id);
        if (std::optional<Finger> finger = take(id)) {
            moveTo(*finger, at);
            underWay_ = ++ended_;
            tell(*finger, &TouchNode::touchEnded);
            underWay_ = 0;
        }
    }

    void cancel(int id)
    {
        if (std::optional<Finger> finger = take(id)) tell(*finger, &TouchNode::touchCancelled);
    }

    // The finger goes on for the other claimers.
    template <class F>
    void cancelFor(int id, F isMeant)
    {
        Finger* finger = find(id);
        if (!finger) return;
        Finger lost{finger->touch};
        std::erase_if(finger->claimers, [&](const Handler& handler) {
            if (!handler->node || !isMeant(*handler->node)) return false;
            lost.claimers.push_back(handler);
            return true;
        });
        tell(std::move(lost), &TouchNode::touchCancelled);
    }

    bool pass(const Touch& touch, const TouchNode& from, const Handler& to)
    {
        const Finger* finger = find(touch.id);
        const Handler own = from.handler_;  // the first move may take it away
        if (!finger || !to) return false;
        if (!std::ranges::count(finger->claimers, to)) {
            if (!to->node->touchBegan({touch.id, touch.start, touch.start, touch.start})) return false;
            if (Finger* now = find(touch.id)) now->claimers.push_back(to);
            if (to->node) to->node->touchMoved(touch);
        }
        spots_[touch.id].takers.erase(own);  // it was no tap
        cancelFor(touch.id, [&](const TouchNode& claimer) { return &claimer == &from; });
        return true;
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

    // Whom the player has tapped at a spot may go, or be covered, long after: with the reply. From then on it rests.
    void noteLosses()
    {
        for (auto& [id, spot] : spots_) {
            if (spot.takers.empty()) continue;
            const TouchNode* cover = coverAt(spot.at);
            const auto isLost = [cover](const Handler& taker) {
                return !isOpen(taker->node) || (cover && taker->node->liesUnder(*cover));
            };
            if (std::erase_if(spot.takers, isLost) > 0) spot.lostAt = tickMilliseconds();
        }
    }
    // A touch may be as old as the turn.
    bool isResting(Point at, float around = kFinger) const
    {
        return std::ranges::any_of(spots_, [=](const auto& entry) {
            const Spot& spot = entry.second;
            return distance(at, spot.at) < around && director().turnedAt() - spot.lostAt < kQuick;
        });
    }

private:
    static bool isSceneResting() { return director().scene() && director().scene()->rests(); }
    bool isCoverResting(Point at) const
    {
        const TouchNode* cover = coverAt(at);
        return cover && cover->rests();
    }

    static constexpr float kFinger = 24;
    static constexpr int64_t kQuick = 300, kHeld = 500;  // milliseconds

    // The uppermost one, or null. A finger that is down already goes on under a tip.
    const TouchNode* coverAt(Point at, bool isDown = false) const
    {
        const TouchNode* top = nullptr;
        for (const Handler& handler : handlers_) {
            const TouchNode* node = handler->node;
            const bool covers =
                node->covers_ == Covers::screen || (!isDown && node->covers_ == Covers::ownRect && node->coversAt(at));
            if (covers && isOpen(node) && (!top || top->liesUnder(*node))) top = node;
        }
        return top;
    }
    std::vector<Handler> whomToAsk(Point at) const
    {
        std::vector<Handler> asked = handlers_;
        const TouchNode* cover = coverAt(at);
        if (!cover) return asked;
        std::erase_if(asked, [&](const Handler& h) { return h->node->liesUnder(*cover); });
        std::stable_partition(std::ranges::find(asked, cover->handler_), asked.end(),
                              [&](const Handler& h) { return h->node != cover && h->node->isInside(*cover); });
        return asked;
    }
    // For those who were shut or covered meanwhile.
    void cancelLost(int id)
    {
        const Finger* finger = find(id);
        const TouchNode* cover = finger ? coverAt(finger->touch.start, true) : nullptr;
        cancelFor(id, [&](const TouchNode& claimer) { return isShutAway(&claimer) || (cover && claimer.liesUnder(*cover)); });
    }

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
    // By value: a callback may cancel the touch, or shut those who are told after it.
    static void tell(Finger finger, void (TouchNode::*what)(const Touch&))
    {
        for (const Handler& handler : finger.claimers)
            if (TouchNode* node = handler->node) (node->*(isShutAway(node) ? &TouchNode::touchCancelled : what))(finger.touch);
    }

    std::vector<Handler> handlers_;  // in the order to ask in
    std::vector<Finger> fingers_;    // those that are down
    bool blocked_ = false;
    int ended_ = 0, underWay_ = 0;  // how many so far, and which of them is being told
    struct Spot {
        Point at;
        std::set<Handler> takers;  // who have swallowed a touch there
        int64_t lostAt = -kQuick;  // when one of them was last lost
    };
    std::map<int, Spot> spots_;  // where each finger taps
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

void TouchNode::setCovers(Covers covers)
{
    covers_ = covers;
    if (covers != Covers::nothing) takeTouches(priority_, swallow_);
}

void TouchNode::keepTouch(const Touch& touch)
{
    dispatcher().cancelFor(touch.id, [this](const TouchNode& claimer) { return &claimer != this; });
}

bool TouchNode::passTouch(const Touch& touch, TouchNode& to) { return dispatcher().pass(touch, *this, to.handler_); }

void TouchNode::ignoreTouches()
{
    takes_ = false;
    TouchNode::onExit();
}

void TouchNode::onEnter()
{
    if (covers_ != Covers::nothing) rest();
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
int touchUnderWay() { return dispatcher().underWay(); }
void endTouchTurn()
{
    dispatcher().noteLosses();
    dispatcher().beginHeld();
}
bool isAnySpotResting() { return dispatcher().isResting({}, INFINITY); }
size_t touchHandlerCount() { return dispatcher().count(); }

}  // namespace engine
