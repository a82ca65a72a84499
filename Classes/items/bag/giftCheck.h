#pragma once
// Whether all that a gift may hold would find room. Both give 0, or the result with which the server would refuse it.
#include "items/bag/PlayerItemsManager.h"

namespace zav {

uint16_t CanOpenGiftItem(const ItemTemplate& gift);  // at the hero's level, and with the best of luck
uint16_t CanPickBoxGift(const GiftItemGroup& gifts);

}  // namespace zav
