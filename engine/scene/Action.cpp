// How an action runs, and how actions are put together.
#include "engine/base/Log.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace engine {

static constexpr float kRounding = 1e-4f;  // eighteen frames may fall short of 0.3 s by a trifle

Ref<Action> Action::reversed() const
{
    log("This action has no way back");
    return nullptr;
}

bool Action::step(Node& node, float& seconds)
{
    if (!started_) {
        started_ = true;
        start(node);
    }
    elapsed_ += seconds;
    const bool isOver = elapsed_ + kRounding >= seconds_;
    seconds = isOver ? std::max(0.f, elapsed_ - seconds_) : 0;
    if (!halted_) update(node, isOver ? 1 : elapsed_ / seconds_);
    if (isOver && !halted_) {
        started_ = false;
        stop(node);
    }
    return isOver;
}

void Action::restart()
{
    elapsed_ = 0;
    started_ = halted_ = false;
}

void Action::halt(Node& node)
{
    if (halted_) return;
    halted_ = true;
    if (std::exchange(started_, false)) stop(node);
}

namespace {

class Sequence : public Action {
public:
    explicit Sequence(ActionList actions) : actions_(std::move(actions))
    {
        for (const Ref<Action>& action : actions_) seconds_ += action->seconds();
    }

    bool step(Node& node, float& seconds) override
    {
        while (!isHalted() && next_ < actions_.size()) {
            if (!actions_[next_]->step(node, seconds)) return false;
            ++next_;
        }
        return true;
    }
    void restart() override
    {
        Action::restart();
        next_ = 0;
        for (const Ref<Action>& action : actions_) action->restart();
    }
    void halt(Node& node) override
    {
        Action::halt(node);
        if (next_ < actions_.size()) actions_[next_]->halt(node);
    }
    Ref<Action> reversed() const override
    {
        ActionList back;
        for (auto action = actions_.rbegin(); action != actions_.rend(); ++action) {
            back.push_back((*action)->reversed());
            if (!back.back()) return nullptr;
        }
        return sequence(std::move(back));
    }
    void update(Node&, float) override {}

private:
    ActionList actions_;
    size_t next_ = 0;
};

class Together : public Action {
public:
    explicit Together(ActionList actions) : actions_(std::move(actions)), isOver_(actions_.size())
    {
        for (const Ref<Action>& action : actions_) seconds_ = std::max(seconds_, action->seconds());
    }

    bool step(Node& node, float& seconds) override
    {
        const float given = seconds;
        bool allOver = true;
        for (size_t i = 0; i < actions_.size() && !isHalted(); ++i) {
            if (isOver_[i]) continue;
            float left = given;
            isOver_[i] = actions_[i]->step(node, left);
            allOver &= isOver_[i];
            seconds = std::min(seconds, left);
        }
        return allOver;
    }
    void restart() override
    {
        Action::restart();
        isOver_.assign(actions_.size(), false);
        for (const Ref<Action>& action : actions_) action->restart();
    }
    void halt(Node& node) override
    {
        Action::halt(node);
        for (size_t i = 0; i < actions_.size(); ++i)
            if (!isOver_[i]) actions_[i]->halt(node);
    }
    Ref<Action> reversed() const override
    {
        ActionList back;
        for (const Ref<Action>& action : actions_) {
            back.push_back(action->reversed());
            if (!back.back()) return nullptr;
        }
        return together(std::move(back));
    }
    void update(Node&, float) override {}

private:
    ActionList actions_;
    std::vector<bool> isOver_;
};

class Repeat : public Action {
public:
    Repeat(Ref<Action> action, int times) : Action(action->seconds() * float(times)), action_(std::move(action)), times_(times)
    {
    }

    bool step(Node& node, float& seconds) override
    {
        while (!isHalted() && done_ != times_) {
            const float before = seconds;
            if (!action_->step(node, seconds)) return false;
            if (isHalted()) return true;
            if (times_ != kForever) ++done_;
            action_->restart();
            if (times_ == kForever && seconds >= before) return false;  // what takes no time comes once a turn
        }
        return true;
    }
    void restart() override
    {
        Action::restart();
        done_ = 0;
        action_->restart();
    }
    void halt(Node& node) override
    {
        Action::halt(node);
        action_->halt(node);
    }
    Ref<Action> reversed() const override
    {
        Ref<Action> back = action_->reversed();
        return back ? make<Repeat>(back, times_) : nullptr;
    }
    void update(Node&, float) override {}

    static constexpr int kForever = -1;

private:
    Ref<Action> action_;
    int times_, done_ = 0;
};

}  // namespace

Ref<Action> sequence(ActionList actions) { return make<Sequence>(std::move(actions)); }
Ref<Action> together(ActionList actions) { return make<Together>(std::move(actions)); }
Ref<Action> repeat(Ref<Action> action, int times) { return make<Repeat>(std::move(action), std::max(times, 0)); }
Ref<Action> repeatForever(Ref<Action> action) { return make<Repeat>(std::move(action), Repeat::kForever); }

}  // namespace engine
