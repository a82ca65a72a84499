#pragma once
// What the windows that show equipment have in common.
#include "items/bag/PlayerItemsManager.h"

namespace zav {

// "攻击 +120" for each attribute that it has.
enum class Initiative { listed, leftOut };
std::vector<std::string> attributeLines(const ItemTemplate& item, int strengthenLevel,
                                        Initiative initiative = Initiative::listed);

// Puts on the best that the bag holds for this slot and that he may wear, or says that there is nothing.
void wearBest(uint32_t partnerId, int bodySlot);

}  // namespace zav
