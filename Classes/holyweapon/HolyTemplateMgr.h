#pragma once
// "Config/holyweapon.dat": holy weapons, gems, and what drawing, washing and buying them costs. Its nineteen sections count by
// their place. A look-up gives null when there is no such row.
#include "core/config/Table.h"

#include <array>
#include <set>

namespace zav {

inline constexpr size_t kMostHoles = 5, kMostAttributes = 5;

struct HolyWeaponTemplate {                        // one level of one weapon
    static constexpr uint32_t kNone = UINT32_MAX;  // -1 in the file
    struct RandomAttribute {
        uint32_t randattrid, elementtype, elementnum;
    };
    uint32_t id;
    std::string name;
    uint8_t quality;
    uint32_t level;
    uint8_t hwtype;
    uint8_t holenum;  // never above kMostHoles
    uint32_t baseattr, baseattrnum, addattr;
    float addattrgrow;
    std::array<RandomAttribute, kMostAttributes> randomAttributes;
    uint32_t hwexp;            // what it is worth as food
    uint32_t leveluptotalexp;  // to leave this level, counted from the first; kNone at the top
    std::string res;           // "Icon/RES.png"
    uint32_t nexthwid, sellmoney;
    uint8_t uselevel;
    bool custommade;
    static HolyWeaponTemplate read(const XmlRow& row);
};

struct hwRandAttrBagTemplate {
    uint32_t randattrid, attr, minattrnum, maxattrnum;
    std::string color;
    uint32_t weight;
    std::string desc;
    static hwRandAttrBagTemplate read(const XmlRow& row);
};
using hwRandAttrBag = std::vector<hwRandAttrBagTemplate>;

struct hwDrawTemplate {
    uint8_t drawtype;
    uint32_t hwid, weight;
    bool isweightadd;
    uint32_t low = 0, high = 0;  // the rolls that draw it
};

struct hwFirstDrawTemplate {
    uint32_t hwid, weight;
    static hwFirstDrawTemplate read(const XmlRow& row) { return {row["hwid"], row["weight"]}; }
};

struct hwDrawCDTemplate {
    uint8_t drawtype;
    uint32_t cd;
    uint8_t cdtype;
    uint32_t usedgold, limit;  // the price of a gold draw, and how many a day
    static hwDrawCDTemplate read(const XmlRow& row);
};

struct hwGemShopTemplate {
    uint32_t gemid;
    std::string gemname;
    uint32_t gold;
    static hwGemShopTemplate read(const XmlRow& row) { return {row["gemid"], row["gemname"], row["gold"]}; }
};

struct hwRoleSlotOpenTemplate {
    uint32_t level;   // of the partner
    uint8_t gridnum;  // from 1
    static hwRoleSlotOpenTemplate read(const XmlRow& row) { return {row["level"], row["gridnum"]}; }
};

struct hwGemPkgRewardTemplate {
    uint32_t groupnum, rewardgem, mincount, maxcount, minnum, maxnum;
};

struct hwGemTemplate {
    static constexpr uint8_t kPackage = 2;  // an item type
    uint32_t gemid;
    uint8_t itemtype;
    uint8_t gemtype;  // its element
    uint32_t gemlevel;
    std::string gemname;
    uint32_t elementpower, levelupgemid, levelupgemnum;
    std::string text;
    std::string iconid;  // a frame
    uint8_t quality;
    uint32_t stackednumber, saleprice;
    std::vector<hwGemPkgRewardTemplate> rewards = {};  // of a package
    static hwGemTemplate read(const XmlRow& row);
};

struct hwGoldHolyTemplate {
    int index;
    uint32_t serverpro;
    uint32_t clientpro;  // the chance that is shown, in hundredths of a percent
    static hwGoldHolyTemplate read(const XmlRow& row) { return {row["index"], row["serverpro"], row["clientpro"]}; }
};

struct hwGoldHolyGeneTemplate {
    uint32_t hwid, weight;
    uint32_t low, high;  // the rolls that draw it
};

struct ElementPower {
    uint8_t attrid, quality;
    uint32_t para;
    static ElementPower read(const XmlRow& row) { return {row["attrid"], row["quality"], row["para"]}; }
};

struct BesetReward {  // what a weapon gains when its first 1 to 5 attributes are switched on
    struct Stage {
        uint8_t type;
        uint32_t num;
    };
    uint8_t hwquality, hwtype;
    std::array<Stage, kMostAttributes> stages;
    static BesetReward read(const XmlRow& row);
};

enum class eAFSealType : uint8_t { bronze, silver, gold };  // of the draw types 1 to 3
struct stAFSealInfo {
    eAFSealType type;
    uint32_t material;  // an item
    uint16_t cost;      // so many for one draw
};

class HolyTemplateMgr {
public:
    bool LoadConfig(const std::string& file);  // false, and all stays as it was, when it is missing or damaged

    const HolyWeaponTemplate* GetHWTpl(uint32_t id) const { return weapons_.find(id); }
    const hwGemTemplate* GetGemTpl(uint32_t gemId) const { return gems_.find(gemId); }
    const hwGemShopTemplate* GetGemShopTpl(uint32_t gemId) const { return gemShop.find(gemId); }
    const hwDrawCDTemplate* GetHwDrawCDTpl(uint8_t drawType) const { return drawRules_.find(drawType); }
    const hwRoleSlotOpenTemplate* GetHwRoleSlotOpenTpl(uint8_t slotNumber) const { return slots_.find(slotNumber); }
    const hwGoldHolyTemplate* GetGoldHolyRatioTpl(int index) const { return goldHoly_.find(index); }
    const stAFSealInfo* GetArticaftSealInfo(eAFSealType type) const;
    static constexpr int GetArticaftSealInfoNum() { return 3; }

    // The level that a weapon reaches with this much experience in all.
    const HolyWeaponTemplate& testAddExp(const HolyWeaponTemplate& from, uint64_t exp) const;

    // --- the odds: what a roll, counted from 1, stands for. Only the server rolls.
    uint32_t GetHwDrawMaxRand(uint8_t drawType, uint32_t drawsMade);  // and sets the rows' ranges for GetHwDrawTpl()
    const hwDrawTemplate* GetHwDrawTpl(uint8_t drawType, uint32_t roll) const;
    const hwGoldHolyGeneTemplate* GetGoldHolyGeneTplByRandVal(uint32_t roll) const;
    uint32_t GetRandAttrTplMaxRandVal(uint32_t bagId) const;
    const hwRandAttrBagTemplate* GetRandAttrTpl(uint32_t bagId, uint32_t roll, const std::set<uint8_t>& excluded) const;

    Table<hwRandAttrBag> attributeBags, secondAttributeBags;
    OrderedRows<hwFirstDrawTemplate> firstDraws;
    Table<hwGemShopTemplate> gemShop;
    Table<std::string, int> helpTexts;
    OrderedRows<ElementPower> elementPower;
    OrderedRows<BesetReward> besetReward;
    Table<uint32_t, uint8_t> washStonConfig;  // what a wash is worth in gold, by the number of locked attributes
    uint32_t weightAdd = 0, vipLevel = 0, refineOpenLevel = 0, goldHolyGeneTotal = 0;
    int goldHolyMaxIndex = 0;

private:
    void readDraws(const XmlRow& section);
    void readGenes(const XmlRow& section);
    void readSeals(const XmlRow& row);

    Table<HolyWeaponTemplate> weapons_;
    Table<hwGemTemplate> gems_;
    Table<hwDrawCDTemplate, uint8_t> drawRules_;
    Table<hwRoleSlotOpenTemplate, uint8_t> slots_;
    Table<hwGoldHolyTemplate, int> goldHoly_;
    Table<stAFSealInfo, eAFSealType> seals_;
    std::vector<hwDrawTemplate> draws_;
    std::vector<hwGoldHolyGeneTemplate> genes_;
};

extern HolyTemplateMgr g_HolyTemplateMgr;

}  // namespace zav
