#pragma once
// The rules of guilds, "Config/family.dat": who may join and found one, its levels, and the pictures that badges are made of.
#include "core/config/Table.h"

namespace zav {

struct FamilyLevelInfo {
    uint16_t familyLevel;
    uint32_t needFamilyMoney;              // for the next level
    uint16_t familyNumbers, elderNumbers;  // limits
    std::string describe;
    static FamilyLevelInfo read(const XmlRow& row);
};

enum class BadgePart : uint8_t { background, pattern };

struct FamilyIconInfo {
    uint16_t id = 0;  // a background and a pattern may share it
    std::string iconId = {};
    static FamilyIconInfo read(const XmlRow& row) { return {.id = row["id"], .iconId = row["iconid"]}; }
};

class FamilyConfigData {
public:
    static FamilyConfigData& getInstance();
    bool loadConfig(const std::string& file);

    uint8_t joinFamilyNeedLevel = 0, createFamilyNeedLevel = 0;  // of the hero
    uint32_t createUseGold = 0, createUseMoney = 0;              // either
    uint32_t offlineTime = 0;                                    // seconds, until a leader may be impeached

    const FamilyLevelInfo* getFamilyLevelInfo(int level) const { return levels_.find(uint16_t(level)); }
    int getFamilyLevelInfoHashSize() const { return int(levels_.size()); }  // which is the highest level

    const OrderedRows<FamilyIconInfo>& icons(BadgePart type) const
    {
        return type == BadgePart::pattern ? patterns_ : backgrounds_;
    }
    FamilyIconInfo getFamilyIconByIdAndType(int id, BadgePart type) const;  // an empty one when there is none

private:
    Table<FamilyLevelInfo, uint16_t> levels_;
    OrderedRows<FamilyIconInfo> patterns_, backgrounds_;
};

}  // namespace zav
