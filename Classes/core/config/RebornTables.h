#pragma once
// The rebirth mode: chapters of copies, rewards for stars, prices of buffs. Callers reach all of it through MapModelLocator.
#include "core/config/Table.h"

namespace zav {

struct RebornLimits {  // the most that buffs may add
    uint32_t atkmax, defmax, hpmax;
    std::string firstblood;  // text on the first who cleared a copy
    static RebornLimits read(const XmlRow& row);
};

struct RebornCopyInfo {
    uint32_t subdungeon;
    uint8_t type;
    std::string describe;
    static RebornCopyInfo read(const XmlRow& row);
};

struct RebornChapterCopyGroupInfo {
    uint32_t groupid, pictype, boxtype;
    std::string groupname;
    std::vector<RebornCopyInfo> copies;
    static RebornChapterCopyGroupInfo read(const XmlRow& row);
};

struct RebornChapterInfo {
    uint32_t chapterid, show;
    std::map<uint32_t, RebornChapterCopyGroupInfo> groups;
    static RebornChapterInfo read(const XmlRow& row);
};

struct RebornBuffBuyInfo {
    uint32_t times;  // the n-th purchase; 0 for the random buff
    int kind;        // 1 attack, 2 defence, 3 hit points, 4 random
    uint32_t ccostnum;
};

struct RebornTables {
    static bool loadReborthChapterConfig();

    static const RebornChapterInfo* getRebornCharpterInfo(uint32_t chapter) { return chapters.find(chapter); }
    static std::vector<RebornChapterInfo> getAllCharpterInfos();
    static const RebornChapterCopyGroupInfo* getRebornGroupInfo(uint32_t chapter, uint32_t group);
    static const RebornChapterCopyGroupInfo* getRebornGroupInfoByGroup(uint32_t group);
    static std::string getRebornCharpterDes(uint32_t copy);
    static uint32_t getRebornStarRewardbystar(int stars);
    static std::vector<RebornBuffBuyInfo> getRebornBuffBytype(int kind);

    static inline RebornLimits rebornLimits{};
    static inline std::vector<std::string> rebornHelps;  // three texts

private:
    static inline Table<RebornChapterInfo> chapters;
    static inline Table<uint32_t> starRewards;
    static inline OrderedRows<RebornBuffBuyInfo> buffs;
};

}  // namespace zav
