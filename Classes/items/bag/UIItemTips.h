#pragma once
// The card about an item that the player owns, with what he can do with it there. What the partner of the role window does
// not meet is red.
#include "items/bag/ItemCard.h"
#include "items/bag/PlayerItemsManager.h"

namespace zav {

class PressRecogniser;

enum class eTipsOpenWindow : uint8_t { worn, bag, buyBack };

using SellItem = std::function<void(uint64_t uid)>;  // of a bag in a shop

class UIItemTips : public ItemCard {
public:
    UIItemTips(const Player_Item& item, eTipsOpenWindow where, engine::Point upperLeft, const SellItem& sell = {});

    // The thing itself can still be pressed where the card hides it: the second of two slow taps comes when the card is there.
    void leaveOpen(PressRecogniser& presses);
    bool coversAt(engine::Point world) const override;

private:
    enum class Side { left, right };
    using Action = std::function<void(const Player_Item&)>;
    void addBagButtons(const ItemTemplate& kind, const SellItem& sell);
    UIButton3* addButton(Side side, int caption, Action act);

    const uint64_t uid_;
    engine::Weak<PressRecogniser> presses_;
};

}  // namespace zav
