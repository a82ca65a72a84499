#pragma once
// Touches, one finger at a time. A handler has a priority and may swallow. The LOWER priority number is asked first; among
// equals, the handler that registered last. z order plays no part. began() answers whether it claims the touch; moved, ended
// and cancelled go only to those who claimed. A claimer that swallows ends the search. Hidden handlers are not asked.
//
// Only covering looks at what is drawn where. What lies under a handler that covers, its parents included, is not asked,
// whatever its priority; under one that covers the screen, touches under way are cancelled too. What is inside it is asked
// before it, whatever its priority. What is drawn over it is asked as ever. A handler that is hidden or shut covers nothing.
//
// What covers rests when it comes (Node::rest()): a finger on its way was meant for what it hides. A finger that goes down
// while a scene fades in or rests, and that stays down, begins after half a second. When what was tapped goes or is covered, be
// it long after, its spot rests for a moment: a tap just then is not meant for what is there now. So whatever a player taps
// through, such as a story, keeps what takes his taps.
#include "engine/scene/Node.h"

namespace engine {

struct Touch {
    int id = 0;
    Point start, previous, position;  // in the world, design points
    Point delta() const { return position - previous; }
};

enum class Covers { nothing, ownRect, screen };

// A node that takes touches while it is in the running tree. It registers on entering, before its children do, so at equal
// priority its children are asked before it. The four handlers are public: a modal window drives its controls by hand.
class TouchNode : public Node {
public:
    virtual bool touchBegan(const Touch&) { return false; }
    virtual void touchMoved(const Touch&) {}
    virtual void touchEnded(const Touch&) {}
    virtual void touchCancelled(const Touch&) {}  // a call came in, the scene is leaving: no tap

    // Off until asked for. Safe during a dispatch: one that has left is not called again, one that joined is asked from the
    // next touch on. A new priority counts as registering again, but keeps the touches claimed before.
    void takeTouches(int priority, bool swallow = true);
    void ignoreTouches();
    bool takesTouches() const { return takes_; }
    int touchPriority() const { return priority_; }

    void setCovers(Covers covers);  // it takes touches from now on, if it did not
    Covers covers() const { return covers_; }
    virtual bool coversAt(Point world) const { return holds(world); }  // of one that covers its own rectangle
    void keepTouch(const Touch& touch);  // one that it has claimed is cancelled for all others: a press became a drag
    bool passTouch(const Touch& touch, TouchNode& to);  // the same for itself, if another one wants it

    void onEnter() override;
    void onExit() override;

private:
    struct Handler;
    friend class TouchDispatcher;
    std::shared_ptr<Handler> handler_;  // while registered
    int priority_ = 0;
    Covers covers_ = Covers::nothing;
    bool swallow_ = true, takes_ = false;
};

// --- from the host, in design points
void touchBegan(int id, Point at);
void touchMoved(int id, Point at);
void touchEnded(int id, Point at);
void touchCancelled(int id);
void cancelTouches();           // all of them: the program goes to the background
void blockTouches(bool block);  // while one scene fades into another; cancels those that are down

void endTouchTurn();  // the director has ended a turn

// While a touch that has ended is told to its handlers: a number of its own. Else 0.
int touchUnderWay();

// --- for tests
bool isAnySpotResting();
size_t touchHandlerCount();

}  // namespace engine
