#include "core/config/RebornTables.h"

#include <algorithm>
#include <iterator>

namespace zav {

RebornLimits RebornLimits::read(const XmlRow& row)
{
    return {.atkmax = row["atkmax"], .defmax = row["defmax"], .hpmax = row["hpmax"], .firstblood = row["firstblood"]};
}

RebornCopyInfo RebornCopyInfo::read(const XmlRow& row)
{
    return {.subdungeon = row["subdungeon"], .type = row["type"], .describe = row["describe"]};
}

RebornChapterCopyGroupInfo RebornChapterCopyGroupInfo::read(const XmlRow& row)
{
    RebornChapterCopyGroupInfo group{
        .groupid = row["groupid"], .pictype = row["pictype"], .boxtype = row["boxtype"], .groupname = row["groupname"]};
    for (XmlRow copy : row) group.copies.push_back(RebornCopyInfo::read(copy));
    return group;
}

RebornChapterInfo RebornChapterInfo::read(const XmlRow& row)
{
    RebornChapterInfo chapter{.chapterid = row["chapterid"], .show = row["show"]};
    for (XmlRow group : row) chapter.groups.insert_or_assign(group["groupid"], RebornChapterCopyGroupInfo::read(group));
    return chapter;
}

static std::vector<RebornBuffBuyInfo> readBuffs(const XmlRow& root)
{
    std::vector<RebornBuffBuyInfo> buffs;
    int kind = 0;
    for (const char* section : {"coinbuyatks", "coinbuydefs", "coinbuyhps"}) {
        ++kind;
        for (XmlRow row : root.child("coinbuybuff").child(section))
            buffs.push_back({.times = row["times"], .kind = kind, .ccostnum = row["ccostnum"]});
    }
    for (XmlRow row : root.child("randombuys")) buffs.push_back({.times = 0, .kind = 4, .ccostnum = row["ccostnum"]});
    return buffs;
}

bool RebornTables::loadReborthChapterConfig()
{
    auto store = [](XmlRow root) {
        rebornLimits = RebornLimits::read(root.child("configs").child(1));
        starRewards.readPairs(root.child("starrewards"), Repeated::keepsLast, "starnum", "rewardnum");
        chapters.read(root.child("gamecopys"), Repeated::keepsLast, &RebornChapterInfo::chapterid);
        buffs.replace(readBuffs(root));
        for (XmlRow row : root.child("helps")) rebornHelps = {row["des1"], row["des2"], row["des3"]};
    };
    return readTable("Config/reborn.dat", store, "");
}

std::vector<RebornChapterInfo> RebornTables::getAllCharpterInfos()
{
    std::vector<RebornChapterInfo> all;
    for (auto& [id, chapter] : chapters) all.push_back(chapter);
    return all;
}

const RebornChapterCopyGroupInfo* RebornTables::getRebornGroupInfo(uint32_t chapter, uint32_t group)
{
    auto* found = chapters.find(chapter);
    if (!found) return nullptr;
    auto at = found->groups.find(group);
    return at == found->groups.end() ? nullptr : &at->second;
}

const RebornChapterCopyGroupInfo* RebornTables::getRebornGroupInfoByGroup(uint32_t group)
{
    for (auto& [id, chapter] : chapters)
        if (auto* found = getRebornGroupInfo(id, group)) return found;
    return nullptr;
}

std::string RebornTables::getRebornCharpterDes(uint32_t copy)
{
    for (auto& [id, chapter] : chapters)
        for (auto& [groupId, group] : chapter.groups)
            for (const RebornCopyInfo& info : group.copies)
                if (info.subdungeon == copy) return info.describe;
    return "";
}

uint32_t RebornTables::getRebornStarRewardbystar(int stars) { return starRewards.value(stars); }

std::vector<RebornBuffBuyInfo> RebornTables::getRebornBuffBytype(int kind)
{
    std::vector<RebornBuffBuyInfo> found;
    std::ranges::copy_if(buffs, std::back_inserter(found), [&](const RebornBuffBuyInfo& buff) { return buff.kind == kind; });
    return found;
}

}  // namespace zav
