#pragma once
// What the journeys of recharge and events share.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/swipe.h"
#include "engine/ui/Button.h"

namespace desktop::recharge {

inline bool isOn(Tour& tour, std::string_view nameOrCaption)
{
    for (engine::Node* node = &tour.see(nameOrCaption); node; node = node->parent())
        if (const auto* button = dynamic_cast<engine::Button*>(node)) return button->isEnabled();
    throw Stuck(std::string(nameOrCaption) + " is no button");
}

}  // namespace desktop::recharge
