/*
 * Reads the battle data files into static tables and answers what depends on them: battle speed,
 * background and skip delay. Each load gives readTable a path and a function that fills the tables
 * from the parsed rows, through the read methods of the row types. The three lookups at the end
 * read their file themselves while their table is empty. Skills, their displays, buff effects and
 * PVP buffs have no such step here, so their loads must have run before they are looked up.
 */
#include "core/config/FightTables.h"

#include "engine/base/Clock.h"

namespace zav {

// Converts the pieces one for one and in order, so the nth number belongs to the nth hit. No
// pieces give an empty list.
static std::vector<float> secondsIn(const std::vector<std::string>& pieces)
{
    std::vector<float> seconds;
    for (const std::string& piece : pieces) seconds.push_back(XmlValue(piece));
    return seconds;
}

BattleMapVO BattleMapVO::read(const XmlRow& row)
{
    return {.fighttype = row["fighttype"], .mapid = row["mapid"], .fromx = row["fromx"]};
}

BattleSpeedVO BattleSpeedVO::read(const XmlRow& row) { return {.needviplevel = row["needviplevel"], .speed = row["speed"]}; }

ConfigSkillVO ConfigSkillVO::read(const XmlRow& row)
{
    return {.id = row["id"],
            .type = row["type"],
            .name = row["name"],
            .desc = row["desc"],
            .icon = row["icon"],
            .modelid = row["modelid"]};
}

BuffEffectVO BuffEffectVO::read(const XmlRow& row)
{
    return {.effectid = row["effectid"],
            .singleeffectid = row["singleeffectid"],
            .singleposition = row["singleposition"],
            .repeateffectid = row["repeateffectid"],
            .repeatposition = row["repeatposition"]};
}

// sectiontime and sectiondamage hold several numbers in one attribute, so they go through
// secondsIn, while actiontime and attacktime are one number each.
ConfigSkillDisplayVO ConfigSkillDisplayVO::read(const XmlRow& row)
{
    bool hasBoard = row.has("boardtime");  // without it its two sounds don't count
    return {.id = row["id"],
            .name = row["name"],
            .resourceid = row["resourceid"],
            .actiontime = row["actiontime"],
            .attacktime = row["attacktime"],
            .sectiontime = secondsIn(row["sectiontime"]),
            .sectiondamage = secondsIn(row["sectiondamage"]),
            .attackeffect = row["attackeffect"],
            .attackedeffect = row["attackedeffect"],
            .soundeffect = row["soundeffect"],
            .animationboard = row["animationboard"],
            .boardtime = row["boardtime"],
            .attacksound = row[hasBoard ? "attacksound" : ""],
            .hitsound = row[hasBoard ? "hitsound" : ""],
            .showeffect = row["showeffect"],
            .showname = row["showname"],
            .moveenable = row["moveenable"]};
}

PVPBuff PVPBuff::read(const XmlRow& row)
{
    return {.buffid = row["buffid"],
            .buffeff = row["buffeff"],
            .buffname = row["buffname"],
            .icon = row["icon"],
            .buffdes = row["buffdes"]};
}

// Both tables come from one file and are found by position, so backgrounds must stay first and
// speeds second. The backgrounds have no key because several may share a fight type.
bool FightTables::loadBattleMap()
{
    auto store = [](XmlRow root) {
        battleMaps.read(root.child(1));
        speeds.read(root.child(2), Repeated::keepsLast, &BattleSpeedVO::needviplevel);
    };
    return readTable("Config/battlemap.dat", store, "CONFIG_BATTLEMAP complete");
}

bool FightTables::loadJumpFightConfig()
{
    auto store = [](XmlRow root) { skipDelays.readPairs(root.from("jump"), Repeated::keepsLast, "battletype", "jumpsec"); };
    return readTable("Config/jumpconfig.dat", store, "");
}

bool FightTables::loadSkillConfig()
{
    auto store = [](XmlRow root) {
        skills.read(root.child(1), Repeated::keepsLast, &ConfigSkillVO::id);
        buffEffects.read(root.child(2), Repeated::keepsLast, &BuffEffectVO::effectid);
    };
    return readTable("Config/skill.dat", store, "read CONFIG_SKILL completed...!");
}

bool FightTables::loadSkillDisplayConfig()
{
    auto store = [](XmlRow root) { displays.read(root.child(1), Repeated::keepsLast, &ConfigSkillDisplayVO::id); };
    return readTable("Config/skilldisplay.dat", store, "read CONFIG_SKILL_DISPLAY completed...!");
}

bool FightTables::loadPvpBuffConfig()
{
    auto store = [](XmlRow root) { pvpBuffs.read(root.from("pvpbuff"), Repeated::keepsLast, &PVPBuff::buffid); };
    return readTable("Config/pvpbuff.dat", store, "");
}

const BattleSpeedVO* FightTables::getFightSpeedByVIPLevel(uint8_t vip)
{
    // Fills battleMaps as well, since both sit in the same file.
    if (speeds.empty()) loadBattleMap();
    // The last level not above vip wins, which counts on the table walking its levels upwards.
    // With rows for 0, 3 and 6, vip 4 ends on the row of 3. Below the lowest level the answer is
    // null.
    const BattleSpeedVO* reached = nullptr;
    for (auto& [level, speed] : speeds)
        if (level <= vip) reached = &speed;
    return reached;
}

const BattleMapVO* FightTables::getBattleMapInfoByFightType(uint32_t type)
{
    if (battleMaps.empty()) loadBattleMap();
    // Still empty means the file gave no rows; the fallback to battleMaps[0] below needs at least
    // one.
    if (battleMaps.empty()) return nullptr;
    std::vector<const BattleMapVO*> fitting;
    for (const BattleMapVO& map : battleMaps)
        if (map.fighttype == type) fitting.push_back(&map);
    // A type without a background of its own gets the first one in the table. Otherwise the index
    // runs from 0 to one below the number of fitting maps.
    return fitting.empty() ? &battleMaps[0] : fitting[size_t(engine::randomBelow(int(fitting.size())))];
}

float FightTables::getJumpDelayTimer(uint32_t fightType)
{
    if (skipDelays.empty()) loadJumpFightConfig();
    const float* seconds = skipDelays.find(fightType);
    // A type without a row waits 1 second, as does every type when the file gave nothing.
    return seconds ? *seconds : 1;
}

}  // namespace zav
