#include "holyweapon/weaponTexts.h"

#include "Components/buttons/UIHelpMark.h"
#include "core/text/Util.h"
#include "core/ui/PopUpManager.h"

#include <algorithm>

namespace zav {

namespace {
constexpr int kFirstTypeName = 8117, kAttributeNames = 50000;
constexpr uint8_t kDamageDealt = 27, kDamageSpared = 28;  // attribute types

std::string amountText(uint8_t attrType, uint32_t amount)
{
    const bool isHundredthsOfAPercent = attrType == kDamageDealt || attrType == kDamageSpared;
    return isHundredthsOfAPercent ? formatText("%0.1f%%", amount / 100.) : std::to_string(amount);
}
}  // namespace

std::string getHolyWeaponName(uint8_t hwtype) { return text(kFirstTypeName + (hwtype >= 1 && hwtype <= 4 ? hwtype - 1 : 3)); }

ColorStyle getHolyWeaponColor(uint8_t quality)
{
    constexpr ColorStyle kStyles[] = {kWhiteText, kWhiteText, kGreenText, kBlueText, kPurpleText, kYellowText, kRedText};
    return quality < std::size(kStyles) ? kStyles[quality] : kWhiteText;
}

std::string getStoneIconName(uint8_t elementType)
{
    return formatText("generalgem%d", elementType >= 1 && elementType <= 5 ? elementType : 1);
}

std::string getAttributeName(uint32_t attrType) { return text(int(kAttributeNames + attrType)); }

std::string attributeText(const HolyRandAttr& attribute)
{
    return getAttributeName(attribute.attrType) + ":" + amountText(attribute.attrType, attribute.value);
}

std::string bonusText(const HolyRandAttr& attribute) { return "+ " + amountText(attribute.attrType, attribute.bonusValue); }

ColorStyle getColor(const std::string& code) { return code[0] >= 'B' && code[0] <= 'S' ? code[0] - 'A' : kWhiteText; }

ColorStyle getAttributeColor(const HolyRandAttr& attribute)
{
    if (const hwRandAttrBag* bag = g_HolyTemplateMgr.attributeBags.find(attribute.bagId))
        for (const hwRandAttrBagTemplate& row : *bag)
            if (row.attr == attribute.attrType && row.minattrnum <= attribute.value && attribute.value <= row.maxattrnum)
                return getColor(row.color);
    return kGreenText;
}

void showHelp(HelpText which)
{
    auto lines = Util::getSubstrString(g_HolyTemplateMgr.helpTexts.value(int(which)), "/w");
    lines.erase(std::ranges::find(lines, ""), lines.end());
    if (!lines.empty()) PopUpManager::addPopUp(engine::make<UIHelpMark>(lines));
}

}  // namespace zav
