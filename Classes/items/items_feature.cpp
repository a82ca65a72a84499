// What the bag and the shops plug into the game.
#include "core/Feature.h"
#include "items/bag/PlayerItemsManager.h"

namespace zav {

namespace {

std::function<void()> readActivityItems(const std::string& file)
{
    ItemTemplateMgr items;
    if (!items.loadOnlyItem(file)) return {};
    return [items] { g_ItemTemplateMgr.AppendDynData(items); };
}

std::optional<RewardLook> lookOfItem(const RewardVO& reward)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(reward.value);
    if (!item) return {};
    return RewardLook{.quality = item->quality,
                      .name = item->name,
                      .description = item->commenttext,
                      .icon = item->iconid,
                      .holdsPartner = item->canHold(RewardType::partner)};
}

std::optional<RewardVO> itemWithUid(uint64_t uid)
{
    const Player_Item* item = g_ItemsManager.getItemByUId(uid);
    if (!item) return {};
    return RewardVO{.type = uint8_t(RewardType::item), .value = item->id, .count = item->count};
}

std::optional<OwnedItem> itemsInBag(uint32_t id)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(id);
    if (!item) return {};
    return OwnedItem{item->name, g_ItemsManager.getBagItemNumByItemId(id)};
}

void destroyItem(const AlertParameters& parameters) { g_ItemsManager.CmdDestroyItem(parameters.number(0)); }

}  // namespace

const Feature& itemsFeature()
{
    static const Feature feature{
        .name = "items",
        .packets = {route({4, {30, 34}, 36, 37, {40, 42}}, [](NetPacket& packet) { g_ItemsManager.OnPacket(packet); })},
        .tables = {{LoadStep::item, "Config/item.dat", loadItemConfig}},
        .activityTables = {{"Config/activity_item.dat", readActivityItems}},
        .leavingWorld = {{Leaving::items, [] { g_ItemsManager.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::destroyItem, destroyItem}},
        .rewards = {{{RewardType::item}, lookOfItem, itemWithUid}},
        .ownedItem = itemsInBag,
    };
    return feature;
}

}  // namespace zav
