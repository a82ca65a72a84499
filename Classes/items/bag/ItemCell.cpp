#include "items/bag/ItemCell.h"

#include "core/ui/UiHelpers.h"
#include "engine/ui/Control.h"
#include "items/bag/ItemTemplateMgr.h"

#include <utility>

namespace zav {

using namespace engine;

ItemCell::ItemCell(uint64_t key, std::string_view frame) : UIIcon(make<Sprite>(getUISpriteFrame(frame))), key_(key) {}

ItemCell* ItemCell::show(uint32_t id, uint8_t count, uint64_t uid)
{
    const bool isOther = std::exchange(shownUid_, uid) != uid || id != itemId();
    if (isOther && itemId() != 0) rest();  // a finger on its way was meant for the other one
    if (id == itemId() && count == stack()) return this;
    SetItemId(id, count);
    setName(g_ItemTemplateMgr.nameOf(id));
    return this;
}

std::optional<uint64_t> ItemCell::keyAt(Node& within, Point at)
{
    const Node* cell = findNode(&within, [at](Node& node) { return dynamic_cast<ItemCell*>(&node) && isHit(node, at); });
    if (!cell) return {};
    return static_cast<const ItemCell*>(cell)->key_;
}

}  // namespace zav
