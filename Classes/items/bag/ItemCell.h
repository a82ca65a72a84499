#pragma once
// An item's icon in a bag, a list or a slot. Its name() is that of the item.
#include "Components/pictures/UIIcon.h"

namespace zav {

class ItemCell : public UIIcon {
public:
    explicit ItemCell(uint64_t key = 0, std::string_view frame = "ItemSlot");
    // An id of 0 or without a row: empty. With a uid another piece of the same kind is another thing too.
    ItemCell* show(uint32_t id, uint8_t count = 1, uint64_t uid = 0);

    // The key of the cell that shows at this point of the world, among all below a node.
    static std::optional<uint64_t> keyAt(engine::Node& within, engine::Point at);

private:
    const uint64_t key_;  // what its window knows it by: a position, an id, a uid
    uint64_t shownUid_ = 0;
};

}  // namespace zav
