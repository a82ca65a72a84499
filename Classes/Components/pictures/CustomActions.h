#pragma once
// Timed actions of the game's own, beside those of the engine.
#include "engine/scene/Actions.h"

namespace zav {

// Flies along a parabola to a place in the parent.
struct ParabolaAction {
    static engine::Ref<engine::Action> createParabolaAction(float seconds, engine::Point end);
};

// Shakes more and more, at most by `strength` each way, and ends where it began.
struct ShakeAction {
    static engine::Ref<engine::Action> createShake(float seconds, engine::Point strength);
};

// Goes once round an ellipse. The start is given in turns; one that looks ahead turns with its way.
struct EclipseAction {
    static engine::Ref<engine::Action> create(float seconds, engine::Point centre, float radiusX, float radiusY,
                                              float startTurns = 0, bool looksAhead = false);
};

// Fades border and line width of a DrawSquareBg; reversed(), once it has run, leads back.
struct FrameAction {
    static engine::Ref<engine::Action> create(float seconds, engine::Color border, float lineWidth);
};

}  // namespace zav
