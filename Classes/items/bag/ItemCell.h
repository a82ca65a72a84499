#pragma once
// An item's icon in a bag, a list or a slot. Its name() is that of the item.
#include "Components/pictures/UIIcon.h"

namespace zav {

class ItemCell : public UIIcon {
public:
    explicit ItemCell(uint64_t key = 0, std::string_view frame = "ItemSlot");
    ItemCell* show(uint32_t id, uint8_t count = 1);  // 0, or an id without a row: empty

    // The key of the cell that shows at this point of the world, among all below a node.
    static std::optional<uint64_t> keyAt(engine::Node& within, engine::Point at);

private:
    const uint64_t key_;  // what its window knows it by: a position, an id, a uid
};

}  // namespace zav
