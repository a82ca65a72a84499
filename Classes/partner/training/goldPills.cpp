#include "partner/training/goldPills.h"

#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/questions/toastResult.h"
#include "Components/texts/TimeAndMoney.h"
#include "Net/PacketIo.h"
#include "Net/messages/awaitedReplies.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/bag/ItemTemplateMgr.h"
#include "items/bag/PlayerItemsManager.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/GoldPillTemplateMgr.h"

namespace zav {

namespace {

constexpr int kLevelComplete = 2259, kTaken = 2261, kCannotTake = 2272, kNoSuchPill = 12582, kAttributeNames = 50000;
constexpr ResultToast kToasts[] = {{kAnyCode, 1530, kCannotTake}, {kAnyCode, 1531, kNoSuchPill}, {kAnyCode, 1532, kLacksGold}};
enum Payment : uint8_t { withPill, withGold };

using GroupStates = std::vector<std::vector<uint8_t>>;  // by level and position; 1: activated

const GoldPillTemplate* findPill(PillPlace place)
{
    const GoldPillTemplate* pill = g_GoldPillTplMgr.GetGoldPillTpl(place);
    if (!pill) engine::log("警告：找不到丹药配置数据--medicine.xml");
    return pill;
}

// False at a position that the table lacks.
bool fillLevel(GoldPillLvl& into, uint8_t group, uint8_t level, const std::vector<uint8_t>& states)
{
    into.setCount(states.size());
    for (uint8_t position = 0; position < into.count; ++position) {
        const GoldPillTemplate* pill = g_GoldPillTplMgr.GetGoldPillTpl({group, level, position});
        if (!pill) return false;
        const bool isActivated = states[position] == 1;
        into.positions[position] = {.value = isActivated ? pill->attributenum : 0, .activated = isActivated};
    }
    return true;
}

bool fillGrid(GoldPillMgr& grid, const std::vector<GroupStates>& groups)
{
    for (uint8_t group = 0; group < std::min(groups.size(), grid.groups.size()); ++group) {
        auto& levels = grid.groups[group].levels;
        for (uint8_t level = 0; level < std::min(groups[group].size(), levels.size()); ++level)
            if (!fillLevel(levels[level], group, level, groups[group][level])) return false;
    }
    return true;
}

void askForPill(uint32_t partnerId, PillPlace place, Payment payment)
{
    request(kTakeGoldPill).u32(partnerId).u8(payment).u8(place.group).u8(place.level).u8(place.position).sendOnce();
}

}  // namespace

void takeGoldPill(const PlayerPartner& partner, uint8_t group, uint8_t level)
{
    if (isAwaited(kTakeGoldPill)) return;  // else he would be asked about the same one again
    const GoldPillLvl& taken = partner.goldPills.groups[group].levels[level];
    if (taken.isComplete()) return Alert::show(text(kLevelComplete));
    const uint8_t position = taken.GetActivatedPosNum();  // the count, even where the server has left a gap
    const GoldPillTemplate* pill = findPill({group, level, position});
    if (!pill) return;
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(pill->itemid);
    if (!item) return engine::log("警告：找不到丹药item金币配置数据--item.xml");

    if (g_ItemsManager.HasItemInBagByItemId(pill->itemid)) {
        askForPill(partner.id, {group, level, position}, withPill);
    } else if (CheckVip(pill->viplevel)) {
        const bool isNamed = pill->attributeid >= 1 && pill->attributeid <= 3;
        spendGold(AlertGoldType::takeGoldPill,
                  {item->goldprice, partner.id, group, level, position, pill->levelName, pill->attributenum,
                   isNamed ? text(kAttributeNames + int(pill->attributeid)) : ""});
    }
}

void takeGoldPillForGold(const AlertParameters& p)
{
    askForPill(uint32_t(p.number(1)), {uint8_t(p.number(2)), uint8_t(p.number(3)), uint8_t(p.number(4))}, withGold);
}

void OnPartnerGoldPillActivate(PacketReader in)
{
    if (toastResult(kToasts, kTakeGoldPill, in.result())) return;
    PlayerPartner* partner = g_PartnerSystem.getPartner(in.u32());
    in.u8();  // how it was paid
    const PillPlace place{in.u8(), in.u8(), in.u8()};
    const uint32_t value = in.u32();
    if (!partner || !findPill(place)) return;
    partner->goldPills.activate(place, value);
    engine::post(kPartnerChanged, partner->id);
    Alert::show(text(kTaken), 3, kNewsIcon);
}

void OnGoldPillList(PacketReader in)
{
    struct Grid {
        uint32_t partner;
        std::vector<GroupStates> groups;
    };
    const auto readLevel = [&] { return in.list(in.u8(), [&] { return in.u8(); }); };
    const auto readGroup = [&] {
        in.u8();  // its number: the order counts instead
        return in.list(in.u8(), readLevel);
    };
    for (const Grid& grid : in.list(in.u8(), [&] { return Grid{in.u32(), in.list(in.u8(), readGroup)}; })) {
        PlayerPartner* partner = g_PartnerSystem.getPartner(grid.partner);
        if (!partner) return;
        if (!fillGrid(partner->goldPills, grid.groups)) return engine::log("警告：找不到丹药配置数据！！！");
        engine::post(kPartnerChanged, partner->id);
    }
}

}  // namespace zav
