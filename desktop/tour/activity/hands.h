#pragma once
// What the journeys of recharge and events share.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/Tour.h"
#include "engine/ui/Button.h"

namespace desktop::recharge {

inline bool isOn(Tour& tour, std::string_view nameOrCaption)
{
    for (engine::Node* node = &tour.see(nameOrCaption); node; node = node->parent())
        if (const auto* button = dynamic_cast<engine::Button*>(node)) return button->isEnabled();
    throw Stuck(std::string(nameOrCaption) + " is no button");
}

inline void swipe(Tour& tour, std::string_view on, float by)
{
    const engine::Point from = tour.at(on);
    tour.drag(from, from + engine::Point{by, 0});
    tour.turn(0.7f);
}

}  // namespace desktop::recharge
