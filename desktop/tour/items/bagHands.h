#pragma once
// Finding things in the bag that is open, for journeys and tests.
#include "desktop/tour/Tour.h"
#include "items/bag/ItemCell.h"
#include "items/bag/UIBag.h"

namespace desktop {

inline const zav::Player_Item& inBag(Tour& tour, uint32_t id)
{
    const zav::Player_Item* item = zav::g_ItemsManager.getBagItemByItemId(id);
    tour.expect(item != nullptr, "the bag holds item " + std::to_string(id));
    return *item;
}

// The middle of a slot; its page is turned to.
inline engine::Point slotAt(Tour& tour, int position)
{
    tour.settle();
    zav::UIBag& bag = tour.see<zav::UIBag>();
    bag.ShowBagPageByPos(position);
    tour.settle();
    int ahead = position % 20;
    const engine::Node* cell = engine::findNode(
        &bag, [&](engine::Node& node) { return dynamic_cast<zav::ItemCell*>(&node) && node.isShown() && ahead-- == 0; });
    return cell->toWorld(cell->size().center());
}

inline engine::Point slotOf(Tour& tour, uint32_t id) { return slotAt(tour, inBag(tour, id).position); }

inline void openTipOf(Tour& tour, uint32_t id)
{
    tour.tap(slotOf(tour, id));
    tour.see<zav::UIItemTips>();
}

}  // namespace desktop
