#include "holyweapon/HolyTemplateMgr.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

HolyTemplateMgr g_HolyTemplateMgr;

namespace {
// numbered(row, "attr%dnum", 0) is "attr1num".
XmlValue numbered(const XmlRow& row, std::string_view name, size_t index) { return row[formatText(name, index + 1).c_str()]; }

std::map<uint32_t, hwRandAttrBag> readBags(const XmlRow& section)
{
    std::map<uint32_t, hwRandAttrBag> bags;
    for (XmlRow row : section) bags[row["randattrid"]].push_back(hwRandAttrBagTemplate::read(row));
    return bags;
}
}  // namespace

// --- rows

HolyWeaponTemplate HolyWeaponTemplate::read(const XmlRow& row)
{
    const auto random = [&](size_t i) {
        return RandomAttribute{numbered(row, "randattrid%d", i), numbered(row, "elementtype%d", i),
                               numbered(row, "elementnum%d", i)};
    };
    return {.id = row["id"],
            .name = row["name"],
            .quality = row["quality"],
            .level = row["level"],
            .hwtype = row["hwtype"],
            .holenum = std::min<uint8_t>(row["holenum"], kMostHoles),
            .baseattr = row["baseattr"],
            .baseattrnum = row["baseattrnum"],
            .addattr = row["addattr"],
            .addattrgrow = row["addattrgrow"],
            .randomAttributes = {random(0), random(1), random(2), random(3), random(4)},
            .hwexp = row["hwexp"],
            .leveluptotalexp = row["leveluptotalexp"],
            .res = row["res"],
            .nexthwid = row["nexthwid"],
            .sellmoney = row["sellmoney"],
            .uselevel = row["uselevel"],
            .custommade = uint8_t(row["custommade"]) == 1};
}

hwRandAttrBagTemplate hwRandAttrBagTemplate::read(const XmlRow& row)
{
    return {row["randattrid"], row["attr"], row["minattrnum"], row["maxattrnum"], row["color"], row["weight"], row["desc"]};
}

hwDrawCDTemplate hwDrawCDTemplate::read(const XmlRow& row)
{
    return {row["drawtype"], row["cd"], row["cdtype"], row["usedgold"], row["limit"]};
}

hwGemTemplate hwGemTemplate::read(const XmlRow& row)
{
    hwGemTemplate gem{.gemid = row["gemid"],
                      .itemtype = row["itemtype"],
                      .gemtype = row["gemtype"],
                      .gemlevel = row["gemlevel"],
                      .gemname = row["gemname"],
                      .elementpower = row["elementpower"],
                      .levelupgemid = row["levelupgemid"],
                      .levelupgemnum = row["levelupgemnum"],
                      .text = row["text"],
                      .iconid = row["iconid"],
                      .quality = row["quality"],
                      .stackednumber = row["stackednumber"],
                      .saleprice = row["saleprice"]};
    if (gem.itemtype != kPackage) return gem;
    for (XmlRow in : row)
        gem.rewards.push_back({in["groupnum"], in["rewardgem"], in["mincount"], in["maxcount"], in["minnum"], in["maxnum"]});
    return gem;
}

BesetReward BesetReward::read(const XmlRow& row)
{
    const auto stage = [&](size_t i) { return Stage{numbered(row, "attr%dtype", i), numbered(row, "attr%dnum", i)}; };
    return {row["hwquality"], row["hwtype"], {stage(0), stage(1), stage(2), stage(3), stage(4)}};
}

// --- the file

bool HolyTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        constexpr Repeated kFirst = Repeated::keepsFirst;
        weapons_.read(root.child(1), kFirst, &HolyWeaponTemplate::id);
        attributeBags.replace(readBags(root.child(2)));
        secondAttributeBags.replace(readBags(root.child(3)));
        readDraws(root.child(4));
        weightAdd = root.child(5).child(1)["weightadd"];
        firstDraws.read(root.child(6));
        drawRules_.read(root.child(7), kFirst, &hwDrawCDTemplate::drawtype);
        gemShop.read(root.child(8), kFirst, &hwGemShopTemplate::gemid);
        slots_.read(root.child(9), kFirst, &hwRoleSlotOpenTemplate::gridnum);
        gems_.read(root.child(10), kFirst, &hwGemTemplate::gemid);
        helpTexts.readPairs(root.child(11), kFirst, "id", "des");
        goldHoly_.read(root.child(12), kFirst, &hwGoldHolyTemplate::index);
        goldHolyMaxIndex = goldHoly_.empty() ? 0 : std::prev(goldHoly_.end())->first;
        readGenes(root.child(13));
        vipLevel = root.child(14).child(1)["viplevel"];
        elementPower.read(root.child(15));
        besetReward.read(root.child(16));
        washStonConfig.readPairs(root.child(17), kFirst, "locknum", "consume");
        refineOpenLevel = 0;
        for (XmlRow row : root.child(18)) refineOpenLevel = row["refineopen"];
        readSeals(root.child(19).child(1));
    });
}

void HolyTemplateMgr::readDraws(const XmlRow& section)
{
    draws_.clear();
    for (XmlRow row : section) draws_.push_back({row["drawtype"], row["hwid"], row["weight"], row["isweightadd"]});
}

void HolyTemplateMgr::readGenes(const XmlRow& section)
{
    genes_.clear();
    goldHolyGeneTotal = 0;
    for (XmlRow row : section) {
        const uint32_t weight = row["weight"];
        genes_.push_back({row["hwid"], weight, goldHolyGeneTotal + 1, goldHolyGeneTotal + weight});
        goldHolyGeneTotal += weight;
    }
}

void HolyTemplateMgr::readSeals(const XmlRow& row)
{
    using enum eAFSealType;
    if (!row) return seals_.clear();
    seals_.replace({{bronze, {bronze, row["bronzematerial"], row["bronzecostnum"]}},
                    {silver, {silver, row["silvermaterial"], row["silvercostnum"]}},
                    {gold, {gold, row["goldmaterial"], row["goldcostnum"]}}});
}

// --- look-ups

const stAFSealInfo* HolyTemplateMgr::GetArticaftSealInfo(eAFSealType type) const
{
    const stAFSealInfo* seal = seals_.find(type);
    if (!seal) engine::log("HolyTemplateMgr::GetArticaftSealInfo=======ERROR");
    return seal;
}

const HolyWeaponTemplate& HolyTemplateMgr::testAddExp(const HolyWeaponTemplate& from, uint64_t exp) const
{
    const HolyWeaponTemplate* reached = &from;
    std::set<uint32_t> seen{from.id};  // the levels of a faulty table may form a ring
    while (reached->leveluptotalexp != HolyWeaponTemplate::kNone && exp >= reached->leveluptotalexp) {
        const HolyWeaponTemplate* next = GetHWTpl(reached->nexthwid);
        if (!next || !seen.insert(next->id).second) break;
        reached = next;
    }
    return *reached;
}

// --- rolls

uint32_t HolyTemplateMgr::GetHwDrawMaxRand(uint8_t drawType, uint32_t drawsMade)
{
    uint32_t total = 0;
    for (hwDrawTemplate& row : draws_) {
        if (row.drawtype != drawType) continue;
        row.low = total + 1;
        total += row.weight + (row.isweightadd ? drawsMade * weightAdd : 0);
        row.high = total;
    }
    return total;
}

const hwDrawTemplate* HolyTemplateMgr::GetHwDrawTpl(uint8_t drawType, uint32_t roll) const
{
    for (const hwDrawTemplate& row : draws_)
        if (row.drawtype == drawType && row.low <= roll && roll <= row.high) return &row;
    return nullptr;
}

const hwGoldHolyGeneTemplate* HolyTemplateMgr::GetGoldHolyGeneTplByRandVal(uint32_t roll) const
{
    for (const hwGoldHolyGeneTemplate& row : genes_)
        if (row.low <= roll && roll <= row.high) return &row;
    return nullptr;
}

uint32_t HolyTemplateMgr::GetRandAttrTplMaxRandVal(uint32_t bagId) const
{
    uint32_t total = 0;
    for (const hwRandAttrBagTemplate& row : attributeBags.value(bagId)) total += row.weight;
    return total;
}

const hwRandAttrBagTemplate* HolyTemplateMgr::GetRandAttrTpl(uint32_t bagId, uint32_t roll,
                                                             const std::set<uint8_t>& excluded) const
{
    const hwRandAttrBag* bag = attributeBags.find(bagId);
    if (!bag || roll == 0) return nullptr;
    uint32_t total = 0;
    for (const hwRandAttrBagTemplate& row : *bag) {
        if (excluded.contains(uint8_t(row.attr))) continue;
        total += row.weight;
        if (roll <= total) return &row;
    }
    return nullptr;
}

}  // namespace zav
