#pragma once
// Every window of the game by name, with sample values where it needs some, and by the feature that it belongs to: for the
// tour, and for the tests and benchmarks that open them all. Each folder lists its own in its windows.cpp.
#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

struct WindowEntry {
    std::string name;
    std::function<engine::Ref<engine::Node>()> open;
};
template <class T>
WindowEntry window(std::string name)
{
    return {std::move(name), [] { return engine::Ref<engine::Node>(engine::make<T>().get()); }};
}

struct WindowList {
    std::string feature;
    std::vector<WindowEntry> windows;
};
using WindowLists = std::vector<WindowList>;
const WindowLists& windowLists();

engine::Ref<engine::Node> openWindow(std::string_view name);  // null, with a log line, when there is none of that name

}  // namespace desktop
