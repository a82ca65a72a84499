#include "sidegame/beastcards/TailMonsterTemplateMgr.h"

#include <algorithm>

namespace zav {

TailMonsterTemplateMgr g_TailMonsterTemplateMgr;
TailMonsterPowerTemplateMgr g_TailMonsterPowerTemplateMgr;

TailMonsterTemplate TailMonsterTemplate::read(const XmlRow& row)
{
    return {.id = row["weishouid"],
            .name = row["weishouname"],
            .power = row["weishoupower"],
            .res = row["weishoures"],
            .goldSeal = row["goldseal"],
            .goldSealVipLevel = row["goldsealviplevel"]};
}

TailMonsterPowerTemplate TailMonsterPowerTemplate::read(const XmlRow& row)
{
    return {.id = row["powerid"],
            .name = row["powername"],
            .partnerlevel = row["partnerlevel"],
            .consumepower = row["consumepower"],
            .hp = row["hp"],
            .quality = row["powerquality"]};
}

bool TailMonsterTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        beasts_.read(root.child(1), Repeated::keepsFirst, &TailMonsterTemplate::id);
        pictures_.read(root.child(3), Repeated::keepsFirst, &CardResTemplate::id);
        runPrices_.read(root.child(4), Repeated::keepsFirst, &BuySealNumTemplate::purchase);
        flipPrices_.read(root.child(5));
        g_TailMonsterPowerTemplateMgr.read(root.child(6));
    });
}

const BuyOpenCardNumTemplate* TailMonsterTemplateMgr::GetBuyOpenCardTpl(uint32_t purchase) const
{
    for (const BuyOpenCardNumTemplate& row : flipPrices_)
        if (row.first <= purchase && purchase <= row.last) return &row;
    return nullptr;
}

uint32_t TailMonsterTemplateMgr::GetBuySealNumNeedMinVip() const
{
    uint32_t lowest = 255;
    for (const auto& [purchase, row] : runPrices_) lowest = std::min(lowest, row.vipLevel);
    return lowest;
}

uint32_t TailMonsterTemplateMgr::GetBuySealNumNeedMaxVip() const
{
    uint32_t highest = 0;
    for (const auto& [purchase, row] : runPrices_) highest = std::max(highest, row.vipLevel);
    return highest;
}

int TailMonsterTemplateMgr::GetBuySealNumMax(uint32_t vipLevel) const
{
    int last = 0;
    for (const auto& [purchase, row] : runPrices_) {
        if (row.vipLevel == vipLevel) return row.purchase;
        last = row.purchase;
    }
    return vipLevel > GetBuySealNumNeedMaxVip() ? last : 0;
}

}  // namespace zav
