#pragma once
// The card game's table, "Config/weishou.dat": beasts, pictures of the prizes, prices, and the partners' stages of beast power.
// The chances and the prizes themselves are the server's business.
#include "core/config/Table.h"

namespace zav {

struct TailMonsterTemplate {
    uint8_t id;
    std::string name;
    uint32_t power;
    std::string res;  // its picture's frame
    uint32_t goldSeal, goldSealVipLevel;
    static TailMonsterTemplate read(const XmlRow& row);
};

struct CardResTemplate {
    uint32_t id;
    std::string res;
    static CardResTemplate read(const XmlRow& row) { return {.id = row["rewardcardid"], .res = row["rewardcardres"]}; }
};

struct BuySealNumTemplate {
    uint8_t purchase;
    uint32_t gold, vipLevel;
    static BuySealNumTemplate read(const XmlRow& row) { return {row["buyweishousealnum"], row["gold"], row["viplevel"]}; }
};

struct BuyOpenCardNumTemplate {
    uint32_t first, last, gold;  // the price of these paid flips
    static BuyOpenCardNumTemplate read(const XmlRow& row) { return {row["mindrawcard"], row["maxdrawcard"], row["gold"]}; }
};

struct TailMonsterPowerTemplate {
    uint32_t id;
    std::string name;
    uint32_t partnerlevel;  // of the hero
    uint32_t consumepower, hp, quality;
    static TailMonsterPowerTemplate read(const XmlRow& row);
};

class TailMonsterPowerTemplateMgr {
public:
    void read(const XmlRow& section) { stages_.read(section, Repeated::keepsFirst, &TailMonsterPowerTemplate::id); }
    const TailMonsterPowerTemplate* GetTailMonPowerTpl(uint32_t id) const { return stages_.find(id); }

private:
    Table<TailMonsterPowerTemplate> stages_;
};

class TailMonsterTemplateMgr {
public:
    bool LoadConfig(const std::string& file);  // the stages too

    const TailMonsterTemplate* GetTailMonsterTpl(uint32_t id) const { return beasts_.find(id); }
    const CardResTemplate* GetCardResTpl(uint32_t id) const { return pictures_.find(id); }
    const BuySealNumTemplate* GetBuySealNumTpl(uint32_t purchase) const { return runPrices_.find(purchase); }
    const BuyOpenCardNumTemplate* GetBuyOpenCardTpl(uint32_t purchase) const;
    uint32_t GetBuySealNumNeedMinVip() const;       // 255 when no run is sold
    uint32_t GetBuySealNumNeedMaxVip() const;       // 0 when no run is sold
    int GetBuySealNumMax(uint32_t vipLevel) const;  // 0 for a level below the highest that no row names

private:
    Table<TailMonsterTemplate> beasts_;
    Table<CardResTemplate> pictures_;
    Table<BuySealNumTemplate> runPrices_;
    OrderedRows<BuyOpenCardNumTemplate> flipPrices_;
};

extern TailMonsterTemplateMgr g_TailMonsterTemplateMgr;
extern TailMonsterPowerTemplateMgr g_TailMonsterPowerTemplateMgr;

}  // namespace zav
