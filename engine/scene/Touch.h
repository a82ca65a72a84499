#pragma once
// Touches, one finger at a time. A handler has a priority and may swallow. The LOWER priority number is asked first; among
// equals, the handler that registered last. z order plays no part. began() answers whether it claims the touch; moved, ended
// and cancelled go only to those who claimed. A claimer that swallows ends the search.
#include "engine/scene/Node.h"

namespace engine {

struct Touch {
    int id = 0;
    Point start, previous, position;  // in the world, design points
    Point delta() const { return position - previous; }
};

// A node that takes touches while it is in the running tree. It registers on entering, before its children do, so at equal
// priority its children are asked before it. The four handlers are public: a modal window drives its controls by hand.
class TouchNode : public Node {
public:
    virtual bool touchBegan(const Touch&) { return false; }
    virtual void touchMoved(const Touch&) {}
    virtual void touchEnded(const Touch&) {}
    virtual void touchCancelled(const Touch& touch) { touchEnded(touch); }

    // Off until asked for. Safe during a dispatch: one that has left is not called again, one that joined is asked from the
    // next touch on.
    void takeTouches(int priority, bool swallow = true);
    void ignoreTouches();
    bool takesTouches() const { return takes_; }
    int touchPriority() const { return priority_; }

    void onEnter() override;
    void onExit() override;

private:
    int priority_ = 0;
    bool swallow_ = true, takes_ = false;
};

// --- from the host, in design points
void touchBegan(int id, Point at);
void touchMoved(int id, Point at);
void touchEnded(int id, Point at);
void touchCancelled(int id, Point at);
void cancelTouches();  // all of them: the program goes to the background

size_t touchHandlerCount();  // for tests

}  // namespace engine
