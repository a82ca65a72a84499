// The kinds of action, each told by what it does to its node at a progress of 0 to 1.
#include "engine/scene/Actions.h"

#include "engine/draw/Sprite.h"

#include <algorithm>
#include <numbers>

namespace engine {

namespace {

using Progress = std::function<void(float)>;
using Begin = std::function<Progress(Node&)>;
using Way = std::function<Ref<Action>()>;

// `begin` looks at the node when the action starts and gives back what moves it from there.
class Change : public Action {
public:
    Change(float seconds, Begin begin, Way back) : Action(seconds), begin_(std::move(begin)), back_(std::move(back)) {}

    void start(Node& node) override { change_ = begin_(node); }
    void update(Node&, float progress) override
    {
        if (change_) change_(progress);
    }
    Ref<Action> reversed() const override { return back_ ? back_() : Action::reversed(); }

private:
    Begin begin_;
    Way back_;
    Progress change_;
};

Ref<Action> change(float seconds, Begin begin, Way back = {})
{
    return make<Change>(seconds, std::move(begin), std::move(back));
}

// What happens at once. It is its own way back.
Ref<Action> once(std::function<void(Node&)> f, Way back = {})
{
    if (!back) back = [f] { return once(f); };
    return change(
        0, [f = std::move(f)](Node& node) { return [&f, &node](float) { f(node); }; }, std::move(back));
}

float between(float from, float to, float progress) { return progress == 1 ? to : from + (to - from) * progress; }
int between(int from, int to, float progress) { return int(std::lround(between(float(from), float(to), progress))); }

// --- paths. A path gives the way gone so far; where it leads is known at once, or only when the action starts.

using Path = std::function<Point(float)>;

Path line(Point by)
{
    return [by](float p) { return by * p; };
}
Path jumps(Point by, float height, int count)
{
    return [=](float p) {
        const float jump = std::fmod(p * float(count), 1.f);
        return Point{by.x * p, by.y * p + height * 4 * jump * (1 - jump)};
    };
}
Path curve(Point control1, Point control2, Point by)
{
    return [=](float p) {
        const float q = 1 - p;
        return control1 * (3 * p * q * q) + control2 * (3 * p * p * q) + by * (p * p * p);
    };
}

// Two of them on one node add up, and the node may be moved meanwhile.
Ref<Action> travelBy(float seconds, Path path)
{
    return change(
        seconds,
        [path](Node& node) {
            return [&node, path, from = node.position(), last = node.position()](float p) mutable {
                from = from + (node.position() - last);
                node.setPosition(last = from + path(p));
            };
        },
        [=] { return travelBy(seconds, [path](float p) { return path(1 - p) - path(1); }); });
}

Ref<Action> travelTo(float seconds, Point to, std::function<Path(Point from)> plan)
{
    return change(seconds, [to, plan = std::move(plan)](Node& node) {
        return [&node, to, from = node.position(), path = plan(node.position())](float p) {
            node.setPosition(p == 1 ? to : from + path(p));
        };
    });
}

}  // namespace

// --- place and shape

Ref<Action> moveBy(float seconds, Point by) { return travelBy(seconds, line(by)); }
Ref<Action> moveTo(float seconds, Point to)
{
    return travelTo(seconds, to, [to](Point from) { return line(to - from); });
}

Ref<Action> jumpBy(float seconds, Point by, float height, int count) { return travelBy(seconds, jumps(by, height, count)); }
Ref<Action> jumpTo(float seconds, Point to, float height, int count)
{
    return travelTo(seconds, to, [=](Point from) { return jumps(to - from, height, count); });
}

Ref<Action> bezierTo(float seconds, Point control1, Point control2, Point to)
{
    return travelTo(seconds, to, [=](Point from) { return curve(control1 - from, control2 - from, to - from); });
}

Ref<Action> scaleTo(float seconds, float x, float y)
{
    return change(seconds, [=](Node& node) {
        return [&node, x, y, fromX = node.scaleX(), fromY = node.scaleY()](float p) {
            node.setScale(between(fromX, x, p), between(fromY, y, p));
        };
    });
}
Ref<Action> scaleBy(float seconds, float x, float y)
{
    return change(
        seconds,
        [=](Node& node) {
            return [&node, x, y, fromX = node.scaleX(), fromY = node.scaleY()](float p) {
                node.setScale(fromX * between(1.f, x, p), fromY * between(1.f, y, p));
            };
        },
        [=] { return scaleBy(seconds, 1 / x, 1 / y); });
}

Ref<Action> rotateTo(float seconds, float degrees)
{
    return change(seconds, [=](Node& node) {
        const float from = node.rotation(), way = std::remainder(degrees - from, 360.f);
        return [&node, from, way, degrees](float p) { node.setRotation(p == 1 ? degrees : from + way * p); };
    });
}
Ref<Action> rotateBy(float seconds, float degrees)
{
    return change(
        seconds,
        [=](Node& node) { return [&node, degrees, from = node.rotation()](float p) { node.setRotation(from + degrees * p); }; },
        [=] { return rotateBy(seconds, -degrees); });
}

// --- look

static Begin fade(std::optional<int> from, int to)
{
    return [=](Node& node) {
        return [&node, to, from = from.value_or(node.opacity())](float p) { node.setOpacity(between(from, to, p)); };
    };
}
Ref<Action> fadeIn(float seconds)
{
    return change(seconds, fade(0, 255), [=] { return fadeOut(seconds); });
}
Ref<Action> fadeOut(float seconds)
{
    return change(seconds, fade({}, 0), [=] { return fadeIn(seconds); });
}
Ref<Action> fadeTo(float seconds, int opacity) { return change(seconds, fade({}, opacity)); }

Ref<Action> tintTo(float seconds, Color to)
{
    return change(seconds, [=](Node& node) {
        return [&node, to, from = node.color()](float p) {
            node.setColor(
                {uint8_t(between(from.r, to.r, p)), uint8_t(between(from.g, to.g, p)), uint8_t(between(from.b, to.b, p))});
        };
    });
}

namespace {
// Each time hidden first, then shown; at the end as it was before.
class Blink : public Action {
public:
    Blink(float seconds, int times) : Action(seconds), times_(times) {}
    void start(Node& node) override { wasVisible_ = node.isVisible(); }
    void update(Node& node, float progress) override { node.setVisible(std::fmod(progress * float(times_), 1.f) >= 0.5f); }
    void stop(Node& node) override { node.setVisible(wasVisible_); }
    Ref<Action> reversed() const override { return blink(seconds_, times_); }

private:
    int times_;
    bool wasVisible_ = true;
};

// Changes the picture of a sprite only when the next one is due: who sets one by hand in between keeps it that long.
class Animate : public Action {
public:
    Animate(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restoreFirst)
        : Action(secondsPerFrame * float(frames.size())), frames_(std::move(frames)), restoreFirst_(restoreFirst)
    {
    }
    void start(Node& node) override
    {
        sprite_ = dynamic_cast<Sprite*>(&node);
        if (sprite_) before_ = sprite_->frame();
        shown_ = -1;
    }
    void update(Node&, float progress) override
    {
        const int last = int(frames_.size()) - 1, due = std::min(int(progress * float(frames_.size())), last);
        if (sprite_ && due != shown_) sprite_->setFrame(frames_[size_t(due)]);
        shown_ = due;
    }
    void stop(Node&) override
    {
        if (sprite_ && restoreFirst_) sprite_->setFrame(before_);
    }
    Ref<Action> reversed() const override
    {
        return animate({frames_.rbegin(), frames_.rend()}, frames_.empty() ? 0 : seconds_ / float(frames_.size()),
                       restoreFirst_);
    }

private:
    std::vector<Ref<SpriteFrame>> frames_;
    Ref<SpriteFrame> before_;
    Sprite* sprite_ = nullptr;
    int shown_ = -1;
    bool restoreFirst_;
};
}  // namespace

Ref<Action> blink(float seconds, int times) { return make<Blink>(seconds, times); }

Ref<Action> animate(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restoreFirst)
{
    return make<Animate>(std::move(frames), secondsPerFrame, restoreFirst);
}

// --- at once

Ref<Action> call(std::function<void()> f)
{
    return once([f = std::move(f)](Node&) { f(); });
}
Ref<Action> show()
{
    return once([](Node& node) { node.setVisible(true); }, hide);
}
Ref<Action> hide()
{
    return once([](Node& node) { node.setVisible(false); }, show);
}
Ref<Action> vanish()
{
    return once([](Node& node) { node.removeSelf(); });
}

Ref<Action> delay(float seconds)
{
    return change(
        seconds, [](Node&) { return Progress(); }, [=] { return delay(seconds); });
}
Ref<Action> progress(float seconds, std::function<void(float)> f)
{
    return change(
        seconds, [f](Node&) { return f; }, [=] { return progress(seconds, [f](float p) { f(1 - p); }); });
}

// --- easing

namespace {
class Ease : public Action {
public:
    using Curve = std::function<float(float)>;
    Ease(Ref<Action> action, Curve curve) : Action(action->seconds()), action_(std::move(action)), curve_(std::move(curve)) {}
    void start(Node& node) override { action_->start(node); }
    void update(Node& node, float progress) override { action_->update(node, progress == 1 ? 1 : curve_(progress)); }
    void stop(Node& node) override { action_->stop(node); }
    Ref<Action> reversed() const override
    {
        Ref<Action> back = action_->reversed();
        return back ? make<Ease>(back, [curve = curve_](float p) { return 1 - curve(1 - p); }) : nullptr;
    }

private:
    Ref<Action> action_;
    Curve curve_;
};
}  // namespace

Ref<Action> easeIn(Ref<Action> action, float rate)
{
    return make<Ease>(std::move(action), [rate](float p) { return std::pow(p, rate); });
}
Ref<Action> easeOut(Ref<Action> action, float rate)
{
    return make<Ease>(std::move(action), [rate](float p) { return std::pow(p, 1 / rate); });
}
Ref<Action> easeInOut(Ref<Action> action, float rate)
{
    return make<Ease>(std::move(action),
                      [rate](float p) { return p < 0.5f ? std::pow(2 * p, rate) / 2 : 1 - std::pow(2 - 2 * p, rate) / 2; });
}
// Shoots a tenth past the end and comes back.
Ref<Action> easeBackOut(Ref<Action> action)
{
    return make<Ease>(std::move(action), [](float p) {
        constexpr float kOvershoot = 1.70158f;
        const float q = p - 1;
        return 1 + q * q * ((kOvershoot + 1) * q + kOvershoot);
    });
}
Ref<Action> easeElasticOut(Ref<Action> action, float period)
{
    return make<Ease>(std::move(action), [period](float p) {
        if (p == 0) return 0.f;
        return 1 + std::pow(2.f, -10 * p) * std::sin((p - period / 4) * 2 * std::numbers::pi_v<float> / period);
    });
}

}  // namespace engine
