#pragma once
// The tables of the guild's reborn boss, "Config/rebornboss.dat": its week, its bosses, and what more attacks cost.
#include "core/config/Table.h"

#include <array>

namespace zav {

enum class RFStatus : uint8_t { rest, attack, auction };  // the periods of a week, in their order

struct stBossAttr {
    uint16_t groupid;
    std::string groupname;
    uint64_t npcid;
    std::array<uint8_t, 3> needs;  // of the guild, before it may face him
    std::vector<uint32_t> loot;    // item ids
    static stBossAttr read(const XmlRow& row);

    bool isHard() const;  // every fifth, by the number after the "-" of its name
    std::string bossName() const;
    uint32_t modelId() const;  // 0 when the NPC is unknown
};

struct stBuyBack {  // an attack for gold
    uint8_t id;     // 1 = the first of a period
    uint32_t cost;
    static stBuyBack read(const XmlRow& row) { return {.id = row["id"], .cost = row["cost"]}; }
};

struct stAuctionGoods {  // a treasure of the auction; its prices now are the server's
    uint32_t itemid;
    uint16_t startprice, addstep;
    static stAuctionGoods read(const XmlRow& row)
    {
        return {.itemid = row["itemid"], .startprice = row["startprice"], .addstep = row["addstep"]};
    }
};

class RFConfig {
public:
    bool LoadConfig(const std::string& file);

    const Table<stBossAttr, uint8_t>& groups() const { return groups_; }  // by the low byte of their ids
    const stBossAttr* getBossAttrByGroupId(int group) const;
    const stBossAttr* getBossAttrByNPCId(uint64_t npcId) const;
    const stAuctionGoods* getAuctionGoods(uint32_t itemId) const;
    const stBuyBack* getBuyBack(unsigned step) const;  // null, without a complaint, past the last one
    const std::string& help() const { return help_; }

    int lengthOf(RFStatus period) const;  // seconds; all three add up to a week

private:
    std::array<int, 3> ends_{};  // of each period, in seconds since Sunday 00:00
    Table<stBossAttr, uint8_t> groups_;
    Table<stAuctionGoods> auctionGoods_;
    Table<stBuyBack, uint8_t> buyBacks_;
    std::string help_;
};

extern RFConfig g_RFConfig;

}  // namespace zav
