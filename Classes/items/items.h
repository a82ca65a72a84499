#pragma once
// What the player owns and buys: the bag and the equipment (bag/), the marks (marks/), three shops and a merchant (shops/), and
// the gold mall (mall/). The server decides every change: a command only asks, the reply changes the data and posts, and the
// windows follow. Keep uids and ids, never pointers; a table may lack any row. This is the front door, for the floors below.
#include "engine/base/Geometry.h"

#include <cstdint>

namespace engine {
class Node;
}

namespace zav {

struct FriendPartnerEquipData {  // an item that is not the player's own
    uint32_t itemId = 0;
    uint8_t strengthenLevel = 1;
};

// What an item is, on a card below a point of the world. It goes with the next touch outside, or with its parent.
void showItemTip(engine::Node& parent, engine::Point at, uint32_t itemId);

// Each is false, and opens nothing, while that shop is open.
bool openItemShop(uint32_t shopId);
bool openActivityShop(uint32_t shopId);
bool openShadowPillShop(uint32_t shopId = 0);  // 0: the first one of the table
bool openMerchant();

}  // namespace zav
