#include "core/config/BossTables.h"

#include "engine/base/Log.h"

namespace zav {

BossConfigVO BossConfigVO::read(const XmlRow& row, BossType type)
{
    return {.id = row["id"],
            .opentime = row["opentime"],
            .waittime = row["waittime"],
            .duration = row["duration"],
            .mapid = row["mapid"],
            .x = row["x"],
            .y = row["y"],
            .offsetx = row["offsetx"],
            .offsety = row["offsety"],
            .autofightlevel = row["autofightlevel"],
            .name = row["name"],
            .type = type};
}

BossVO BossVO::read(const XmlRow& row)
{
    return {.npcid = row["npcid"], .bosslevel = row["bosslevel"], .bossblood = row["bossblood"], .id = row["id"]};
}

BossConfigInfo BossConfigInfo::read(const XmlRow& fight, const XmlRow& revive)
{
    BossConfigInfo info{.esofightused = fight["esofightused"],
                        .goldfightused = fight["goldfightused"],
                        .goldfightopviplevel = fight["goldfightopviplevel"],
                        .reviveusegold = revive["reviveusegold"],
                        .cycleopviplevel = revive["cycleopviplevel"],
                        .revivetime = revive["revivetime"]};
    uint8_t cycle = 0;
    for (const std::string& gold : std::vector<std::string>(revive["cycleusegold"]))
        info.cycleusegold[++cycle] = XmlValue(gold);
    return info;
}

bool BossTables::loadBossConfig()
{
    std::map<uint32_t, BossConfigVO> newBosses;
    std::map<uint32_t, BossVO> newFigures;
    std::map<BossType, BossConfigInfo> newSettings;
    for (auto [type, name] :
         {std::pair(BossType::world, "Config/boss.dat"), std::pair(BossType::guild, "Config/familyboss.dat")}) {
        auto file = XmlFile::open(name, "没有找到Boss资源： %s");
        if (!file) break;
        XmlRow root = file->root();
        for (XmlRow row : root.child(1)) {
            if (!row.has("id")) continue;
            bool isNew = newBosses.try_emplace(row["id"], BossConfigVO::read(row, type)).second;
            if (!isNew) engine::log("%s 重复", name);
        }
        for (XmlRow row : root.child("bosses")) newFigures.try_emplace(row["npcid"], BossVO::read(row));
        XmlRow fight = root.child("fight").record(), revive = root.child("revive").record();
        newSettings.emplace(type, BossConfigInfo::read(fight, revive));
        if (type == BossType::world) descriptions.read(root.child("description"));
    }
    if (newSettings.empty()) return false;
    bosses.replace(std::move(newBosses));
    figures.replace(std::move(newFigures));
    settings.replace(std::move(newSettings));
    engine::log("read CONFIG_BOSS completed...!");
    return true;
}

const BossConfigVO* BossTables::getBossConfigVO(uint32_t id)
{
    if (bosses.empty()) loadBossConfig();
    return bosses.find(id);
}

const BossVO* BossTables::getBossVO(uint32_t npc)
{
    if (figures.empty()) loadBossConfig();
    return figures.find(npc);
}

const BossConfigInfo* BossTables::getBossOtherConfigInfo(BossType type)
{
    if (settings.empty()) loadBossConfig();
    return settings.find(type);
}

std::vector<std::string> BossTables::getDescriptionName()
{
    if (descriptions.empty()) loadBossConfig();
    std::vector<std::string> titles;
    for (const Description& description : descriptions) titles.push_back(description.name);
    return titles;
}

std::vector<std::string> BossTables::getDescriptionDes()
{
    if (descriptions.empty()) loadBossConfig();
    std::vector<std::string> texts;
    for (const Description& description : descriptions) texts.push_back(description.desc);
    return texts;
}

}  // namespace zav
