#pragma once
// What all controls share: handlers, and whether a finger means them.
#include "engine/scene/Node.h"

#include <functional>
#include <memory>

namespace engine {

// What a control calls. The function takes the control or nothing, and may replace itself while it runs.
template <class T>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class F>
    requires(std::is_invocable_v<F&, T&> || std::is_invocable_v<F&>) Callback(F f)
    {
        if constexpr (requires { f == nullptr; }) {
            if (f == nullptr) return;
        }
        call_ = std::make_shared<std::function<void(T&)>>([f = std::move(f)](T& sender) mutable {
            if constexpr (std::is_invocable_v<F&, T&>)
                f(sender);
            else
                f();
        });
    }

    void operator()(T& sender) const
    {
        if (auto now = call_) (*now)(sender);
    }
    explicit operator bool() const { return call_ != nullptr; }

private:
    std::shared_ptr<std::function<void(T&)>> call_;
};

// A finger at this point of the world means the node: it is seen there, and does not rest.
bool isHit(const Node& node, Point world);
bool isSeen(const Node& node, Point world);  // no parent is hidden, or clips it away there

}  // namespace engine
