#pragma once
// For tests and benchmarks that go through every window of the game.
#include "core/data/TimerManager.h"
#include "core/ui/PopUpManager.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/windows.h"
#include "engine/engine.h"

#include <map>

inline std::vector<const desktop::WindowEntry*> allWindows()
{
    std::vector<const desktop::WindowEntry*> all;
    for (const desktop::WindowList& list : desktop::windowLists())
        for (const desktop::WindowEntry& entry : list.windows) all.push_back(&entry);
    return all;
}

inline engine::Ref<engine::Node> show(const desktop::WindowEntry& entry)
{
    engine::Ref<engine::Node> window = entry.open();
    if (!window) throw std::runtime_error("it does not open");
    if (!window->parent()) zav::PopUpManager::addPopUp(window);
    return window;
}

// With whatever it has opened besides.
inline void close(desktop::Tour& tour, engine::Ref<engine::Node> window)
{
    zav::PopUpManager::removePopUp(window.get());
    window = nullptr;
    tour.settle();
    zav::PopUpManager::removeAllPopUp();
    tour.turn();
}

inline std::map<std::string, size_t> registrations()
{
    return {{"observers", engine::observerCount()},
            {"schedules", engine::scheduledCount()},
            {"touch handlers", engine::touchHandlerCount()},
            {"actions", engine::runningActions()},
            {"timers", zav::TimerManager::getInstance().count()}};
}
