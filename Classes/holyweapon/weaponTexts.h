#pragma once
// Names, numbers and colours as every window of the holy weapons shows them.
#include "core/ui/UiHelpers.h"
#include "holyweapon/PlayerHolyWeapon.h"

namespace zav {

std::string getHolyWeaponName(uint8_t hwtype);  // of the type
ColorStyle getHolyWeaponColor(uint8_t quality);
std::string getStoneIconName(uint8_t elementType);  // a frame of "articaftRes"

std::string getAttributeName(uint32_t attrType);
std::string attributeText(const HolyRandAttr& attribute);     // "命中:35", "伤害加成:1.5%"
std::string bonusText(const HolyRandAttr& attribute);         // "+ 12"
ColorStyle getColor(const std::string& code);                 // its first letter: "B" is 1, "S" is 18
ColorStyle getAttributeColor(const HolyRandAttr& attribute);  // by the row of its bag that holds the value

enum class HelpText { weapon = 1, washing, forge, feeding };
void showHelp(HelpText which);

}  // namespace zav
