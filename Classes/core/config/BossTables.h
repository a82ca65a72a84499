#pragma once
// The world boss and the guild boss, read when they are first asked for. Callers reach all of it through MapModelLocator.
#include "core/config/Table.h"

namespace zav {

enum class BossType : uint8_t { world, guild };

struct BossConfigVO {
    uint32_t id, opentime, waittime, duration, mapid;
    int16_t x, y, offsetx, offsety;
    uint16_t autofightlevel;
    std::string name;
    BossType type;
    static BossConfigVO read(const XmlRow& row, BossType type);
};

struct BossVO {  // the boss as a figure
    uint32_t npcid;
    uint16_t bosslevel;
    uint32_t bossblood;
    uint32_t id;  // its BossConfigVO
    static BossVO read(const XmlRow& row);
};

struct BossConfigInfo {  // prices and waiting times of one kind of boss
    uint32_t esofightused, goldfightused;
    uint8_t goldfightopviplevel;
    uint16_t reviveusegold;
    uint8_t cycleopviplevel;
    uint16_t revivetime;
    std::map<uint8_t, uint16_t> cycleusegold;  // gold of the n-th rebirth
    static BossConfigInfo read(const XmlRow& fight, const XmlRow& revive);
};

struct BossTables {
    static bool loadBossConfig();

    static const BossConfigVO* getBossConfigVO(uint32_t id);
    static const BossVO* getBossVO(uint32_t npc);
    static const BossConfigInfo* getBossOtherConfigInfo(BossType type);
    static std::vector<std::string> getDescriptionName();  // titles of the help on the world boss
    static std::vector<std::string> getDescriptionDes();   // and their texts

private:
    struct Description {
        std::string name, desc;
        static Description read(const XmlRow& row) { return {row["name"], row["desc"]}; }
    };
    static inline Table<BossConfigVO> bosses;
    static inline Table<BossVO> figures;
    static inline Table<BossConfigInfo, BossType> settings;
    static inline OrderedRows<Description> descriptions;
};

}  // namespace zav
