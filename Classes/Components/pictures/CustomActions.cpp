#include "Components/pictures/CustomActions.h"

#include "Components/pictures/DrawnShapes.h"
#include "engine/base/Clock.h"
#include "engine/scene/Node.h"

#include <cmath>

namespace zav {

using namespace engine;

namespace {

constexpr float kBend = 0.16f;  // how far the parabola rises above the straight line

class Parabola : public Action {
public:
    Parabola(float seconds, Point end) : Action(seconds), end_(end) {}
    void start(Node& node) override { start_ = node.position(); }
    void update(Node& node, float t) override
    {
        const Point way = end_ - start_;
        node.setPosition(start_ + way * t + Point{0, kBend * way.x * way.x * t * (1 - t)});
    }

private:
    Point start_, end_;
};

class Shake : public Action {
public:
    Shake(float seconds, Point strength) : Action(seconds), strength_(strength) {}
    void start(Node& node) override { start_ = node.position(); }
    void update(Node& node, float t) override
    {
        const auto offset = [&](float strength) { return float(2 * random01() - 1) * strength * t; };
        const float x = offset(strength_.x), y = offset(strength_.y);
        node.setPosition(start_ + Point{x, y});
    }
    void stop(Node& node) override { node.setPosition(start_); }

private:
    Point start_, strength_;
};

class Ellipse : public Action {
public:
    Ellipse(float seconds, Point centre, Point radius, float startTurns, bool looksAhead)
        : Action(seconds), centre_(centre), radius_(radius), startTurns_(startTurns), looksAhead_(looksAhead)
    {
    }
    void update(Node& node, float t) override
    {
        const double angle = (t + startTurns_) * 6.28;
        const Point at = centre_ + Point{float(radius_.x * std::cos(angle)), float(radius_.y * std::sin(angle))};
        const Point way = at - node.position();
        if (looksAhead_) node.setRotation(float(90 - std::atan2(way.y, way.x) * 180 / 3.14));
        node.setPosition(at);
    }

private:
    Point centre_, radius_;
    float startTurns_;
    bool looksAhead_;
};

class Frame : public Action {
public:
    Frame(float seconds, Color border, float lineWidth) : Action(seconds), end_(border), endWidth_(lineWidth) {}
    void start(Node& node) override
    {
        const auto& box = dynamic_cast<DrawSquareBg&>(node);
        start_ = box.border().color;
        startWidth_ = box.lineWidth();
    }
    void update(Node& node, float t) override
    {
        const auto between = [t](uint8_t from, uint8_t to) { return uint8_t(float(from) + float(to - from) * t); };
        const Color color{between(start_.r, end_.r), between(start_.g, end_.g), between(start_.b, end_.b)};
        dynamic_cast<DrawSquareBg&>(node).setBorder({color}, startWidth_ + (endWidth_ - startWidth_) * t);
    }
    Ref<Action> reversed() const override { return make<Frame>(seconds_, start_, startWidth_); }

private:
    Color start_, end_;
    float startWidth_ = 1, endWidth_;
};

}  // namespace

Ref<Action> FrameAction::create(float seconds, Color border, float lineWidth)
{
    return make<Frame>(seconds, border, lineWidth);
}
Ref<Action> ParabolaAction::createParabolaAction(float seconds, Point end) { return make<Parabola>(seconds, end); }
Ref<Action> ShakeAction::createShake(float seconds, Point strength) { return make<Shake>(seconds, strength); }
Ref<Action> EclipseAction::create(float seconds, Point centre, float radiusX, float radiusY, float startTurns, bool looksAhead)
{
    return make<Ellipse>(seconds, centre, Point{radiusX, radiusY}, startTurns, looksAhead);
}

}  // namespace zav
