#include "items/bag/equipment.h"

#include "Components/questions/Alert.h"
#include "core/text/Language.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>

namespace zav {

namespace {

constexpr int kNothingToWear = 1196;

struct NamedAttribute {
    int name;
    EquipAttribute ItemTemplate::*value;
};
constexpr NamedAttribute kAttributes[] = {
    {50009, &ItemTemplate::ninjitsudefence}, {50011, &ItemTemplate::leixlaegdefence}, {50006, &ItemTemplate::ninjitsuattack},
    {50007, &ItemTemplate::magicattack},     {50008, &ItemTemplate::leixlaegattack},  {9003, &ItemTemplate::hp},
    {50012, &ItemTemplate::initiative},
};

}  // namespace

std::vector<std::string> attributeLines(const ItemTemplate& item, int strengthenLevel, Initiative initiative)
{
    std::vector<std::string> lines;
    for (const auto& [name, value] : kAttributes) {
        if ((item.*value).base == 0 || (value == &ItemTemplate::initiative && initiative == Initiative::leftOut)) continue;
        lines.push_back(formatText("%s +%d", text(name), (item.*value).at(strengthenLevel)));
    }
    return lines;
}

void wearBest(uint32_t partnerId, int bodySlot)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    if (!partner) return;
    auto fitting = g_ItemsManager.getItemsInfoByItemType(equipTypeAt(bodySlot), partnerId);
    std::erase_if(fitting, [partner](const Player_Item* item) { return item->tpl()->needlevel > partner->level; });
    if (fitting.empty()) return Alert::show(text(kNothingToWear));
    const auto rank = [](const Player_Item* item) { return std::pair(item->id, item->strengthenLevel); };
    g_ItemsManager.CmdEquipOn(std::ranges::max(fitting, {}, rank)->uid, bodySlot, partnerId);
}

}  // namespace zav
