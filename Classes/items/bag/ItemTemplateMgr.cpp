#include "items/bag/ItemTemplateMgr.h"

#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"
#include "items/marks/UIMarkSlot.h"

#include <algorithm>

namespace zav {

ItemTemplateMgr g_ItemTemplateMgr;
ItemConfirmCfgMgr g_ItemConfirmCfgMgr;

namespace {

std::vector<uint32_t> numbersIn(const std::string& text, std::string_view separator)
{
    std::vector<uint32_t> numbers;
    for (const std::string& piece : strSplit(text, separator)) numbers.push_back(uint32_t(toInterger(piece)));
    return numbers;
}

// "1001-3"
std::optional<ItemCount> pairIn(const std::string& text)
{
    const auto numbers = numbersIn(text, "-");
    if (numbers.size() < 2) return {};
    return ItemCount{numbers[0], numbers[1]};
}

// "1001-2:1003-4"
std::vector<ItemCount> materialsIn(const std::string& text)
{
    std::vector<ItemCount> materials;
    for (const std::string& piece : strSplit(text, ":"))
        if (const auto numbers = numbersIn(piece, "-"); numbers.size() == 2)
            materials.push_back({numbers[0], uint8_t(numbers[1])});
    return materials;
}

std::vector<ItemCount> productIn(const std::string& text)
{
    const auto product = pairIn(text);
    if (!product) return {};
    return {{product->id, uint8_t(product->count)}};
}

}  // namespace

// --- rows

SvrDropItem SvrDropItem::read(const XmlRow& row)
{
    const ItemCount ratio = pairIn(row["rewardratio"]).value_or(ItemCount{});
    return {.rewardtype = row["rewardtype"],
            .groupno = row["groupno"],
            .lower_level = row["lower_level"],
            .upper_level = row["upper_level"],
            .rewardratio = {ratio.id, ratio.count},
            .itemid = row["itemid"],
            .mincount = row["mincount"],
            .maxcount = row["maxcount"]};
}

ItemTemplate ItemTemplate::read(const XmlRow& row)
{
    ItemTemplate item{.id = row["id"],
                      .type = ITEM_TYPE(int32_t(row["type"])),
                      .stackednumber = std::max<uint8_t>(row["stackednumber"], 1),
                      .name = row["name"],
                      .commenttext = row["commenttext"],
                      .iconid = row["iconid"],
                      .sound = row["sound"],
                      .needclass = numbersIn(row["needclass"], ":"),
                      .needlevel = row["needlevel"],
                      .itemlevel = row["itemlevel"],
                      .quality = row["quality"],
                      .strengthenlevel = row["strengthenlevel"],
                      .strengthenuseratio = row["strengthenuseratio"],
                      .ninjitsudefence = {row["ninjitsudefence"], row["ninjitsudefencestrengthen"]},
                      .leixlaegdefence = {row["leixlaegdefence"], row["leixlaegdefencestrengthen"]},
                      .hp = {row["hp"], row["hpstrengthen"]},
                      .ninjitsuattack = {row["ninjitsuattack"], row["ninjitsuattackstrengthen"]},
                      .magicattack = {row["magicattack"], row["magicattackstrengthen"]},
                      .leixlaegattack = {row["leixlaegattack"], row["leixlaegattackstrengthen"]},
                      .initiative = {row["initiative"], row["strengtheninitiative"]},
                      .goldprice = row["goldprice"],
                      .buyprice = row["buyprice"],
                      .itemprice = pairIn(row["itemprice"]).value_or(ItemCount{}),
                      .saleprice = row["saleprice"],
                      .baseitem = pairIn(row["baseitem"]).value_or(ItemCount{}),
                      .materials = materialsIn(row["materials"]),
                      .newitem = productIn(row["newitem"]),
                      .givegold = row["givegold"],
                      .givecoin = row["givecoin"],
                      .giveexp = row["giveexp"],
                      .outputcopy = row["outputcopy"],
                      .effect = row["effect"]};
    if (!item.isGift()) return item;
    for (XmlRow content : row) {
        const SvrDropItem drop = SvrDropItem::read(content);
        (drop.groupno == 0 ? item.contents : item.groups[drop.groupno]).push_back(drop);
    }
    return item;
}

ItemConfirmCfg ItemConfirmCfg::read(const XmlRow& row)
{
    return {.strengthenlevel = row["strengthenlevel"],
            .strengthenname = row["strengthenname"],
            .strengthenusecoin = row["strengthenusecoin"],
            .enhbasicsales = row["enhbasicsales"]};
}

// --- files

bool loadItemConfig(const std::string& file)
{
    return readTable(file, [](XmlRow root) {
        g_ItemTemplateMgr.loadItem(root.child(1));
        g_ItemTemplateMgr.needviplevel = root.child(2).record()["needviplevel"];
        g_ItemConfirmCfgMgr.loadCfg(root.child(3));
    });
}

bool ItemTemplateMgr::loadOnlyItem(const std::string& file)
{
    return readTable(file, [this](XmlRow root) { loadItem(root.child(1)); });
}

void ItemTemplateMgr::AppendDynData(const ItemTemplateMgr& other)
{
    if (other.items_.empty()) return;
    std::map<uint32_t, ItemTemplate> all(other.items_.begin(), other.items_.end());
    all.insert(items_.begin(), items_.end());
    items_.replace(std::move(all));
}

// --- questions

bool ItemTemplate::canHold(RewardType reward) const
{
    const auto isIn = [reward](const std::vector<SvrDropItem>& drops) {
        return std::ranges::count(drops, int32_t(reward), &SvrDropItem::rewardtype) > 0;
    };
    return isIn(contents) || std::ranges::any_of(groups, [&](const auto& group) { return isIn(group.second); });
}

bool ItemTemplate::fitsClass(uint32_t partnerClass) const { return std::ranges::count(needclass, partnerClass) > 0; }

int getPosByEquipType(ITEM_TYPE type)
{
    return type >= equipTypeAt(0) && type < equipTypeAt(kBodySlots) ? int(type) - int(equipTypeAt(0)) : kBodySlots;
}

uint32_t CalculateItemSalePrice(int strengthenLevel, const ItemTemplate& item)
{
    const ItemConfirmCfg* level = item.isEquipment() ? g_ItemConfirmCfgMgr.GetItemConfirmCfg(strengthenLevel) : nullptr;
    return item.saleprice + (level ? uint32_t(float(level->enhbasicsales) * item.strengthenuseratio) : 0);
}

engine::Color GetEquipColor(int quality) { return GetMarkColor(quality); }

}  // namespace zav
