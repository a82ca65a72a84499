/*
 * Reads NPCs, the points where they stand, their looks, their partners and the display of rewards
 * into static tables, and finds the point to walk to for an NPC. Points are keyed by NPC and map
 * together, so one NPC may stand on several maps; loading, searching and adding must all build
 * that key with TaskFindVO::key. The search without a given map depends on the hero's present map
 * and level and on the towns of MapTables. AppendDynNpcCfg changes the NPCs and points after
 * loading.
 */
#include "core/config/FigureTables.h"

#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"

namespace zav {

NPCFuncVO NPCFuncVO::read(const XmlRow& row)
{
    return {.functionid = row["functionid"],
            .functionparameter = row["functionparameter"],
            .condition = row["condition"],
            .parameter = row["parameter"],
            .describe = row["describe"]};
}

ConfigNpcVO ConfigNpcVO::read(const XmlRow& row)
{
    ConfigNpcVO npc{.id = row["id"],
                    .name = row["name"],
                    .type = row["type"],
                    .dialog = row["dialog"],
                    .headicon = row["headicon"],
                    .headname = row["headname"],
                    .modelid = row["modelid"],
                    .reborn_client = row["reborn_client"]};
    // Children are told apart by the attribute they carry, not by their place or tag. One with
    // neither attribute is passed over.
    for (XmlRow child : row) {
        if (child.has("functionid")) npc.functions.push_back(NPCFuncVO::read(child));
        if (child.has("partnerid")) npc.partners.push_back(ConfigNpcPartner2VO::read(child));
    }
    return npc;
}

// NPC 12 on map 101 gives "12_101". The underscore is needed: without it NPC 1 on map 23 and NPC
// 12 on map 3 would share a key.
std::string TaskFindVO::key(uint32_t npc, uint32_t map) { return formatText("%d_%d", npc, map); }

TaskFindVO TaskFindVO::read(const XmlRow& row)
{
    return {.npcid = row["npcid"],
            .name = row["name"],
            .mapid = row["mapid"],
            .centerx = row["centerx"],
            .centery = row["centery"]};
}

ConfigNpcModelVO ConfigNpcModelVO::read(const XmlRow& row)
{
    return {.id = row["id"],
            .commenttext = row["commenttext"],
            .modelresource = row["modelresource"],
            .fightresource = row["fightresource"],
            .modelhead = row["modelhead"],
            .modelbody = row["modelbody"],
            .headcoord = row["headcoord"],
            .npcresource = row["npcresource"]};
}

ConfigNpcPartnerVO ConfigNpcPartnerVO::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .modelid = row["modelid"],
            .activeskill = row["activeskill"],
            .reborn_client = row["reborn_client"]};
}

RewardConfigVO RewardConfigVO::read(const XmlRow& row)
{
    return {.restype = row["restype"],
            .resquality = row["resquality"],
            .resname = row["resname"],
            .icon = row["icon"],
            .tipsdes = row["tipsdes"]};
}

RewardPartnerConfigVO RewardPartnerConfigVO::read(const XmlRow& row)
{
    return {.id = row["id"], .name = row["name"], .callpic = row["callpic"], .iconname = row["iconname"]};
}

bool FigureTables::loadNpcConfig()
{
    auto store = [](XmlRow root) {
        npcs.read(root.child(1), Repeated::keepsLast, &ConfigNpcVO::id);
        // A point has no single attribute that identifies it, so its key is computed from the row
        // just read.
        points.read(root.child(2), Repeated::keepsLast, [](const TaskFindVO& point) { return point.key(); });
    };
    return readTable("Config/npc.dat", store, "CONFIG_NPC complete");
}

bool FigureTables::loadNpcModelConfig()
{
    auto store = [](XmlRow root) { models.read(root.child(1), Repeated::keepsLast, &ConfigNpcModelVO::id); };
    return readTable("Config/npc_model.dat", store, "CONFIG_NPCMODEL loaded complete");
}

bool FigureTables::loadNpcPartnerConfig()
{
    auto store = [](XmlRow root) { partners.read(root.child(1), Repeated::keepsLast, &ConfigNpcPartnerVO::id); };
    return readTable("Config/npcpartner.dat", store, "read CONFIG_NPC_PARTNER completed...!");
}

// The two parts are found by name here, so their order in the file doesn't matter.
bool FigureTables::loadRewardConfig()
{
    auto store = [](XmlRow root) {
        rewards.read(root.child("tipsconfigs"), Repeated::keepsLast, &RewardConfigVO::restype);
        rewardPartners.read(root.child("picconfigs"), Repeated::keepsLast, &RewardPartnerConfigVO::id);
    };
    return readTable("Config/tipsconfig.dat", store, "");
}

// Looks on the given map alone, with no fallback to other maps. A miss is logged and gives null,
// which callers must expect.
const TaskFindVO* FigureTables::getTaskFindVO(uint32_t npc, uint32_t map)
{
    auto* point = points.find(TaskFindVO::key(npc, map));
    if (!point) logMissing(formatText("未找到任务寻路配置数据项%d map %d", npc, map));
    return point;
}

const TaskFindVO* FigureTables::getTaskFindVOById(uint32_t npc)
{
    // Asks the table directly rather than through getTaskFindVO, which would log a miss although
    // the towns are still to be tried.
    if (auto* point = points.find(TaskFindVO::key(npc, hero().mapId))) return point;
    for (const TeleporterVO* town : MapTables::getTeleporters()) {
        // A town counts from its needlevel on: at level 20 the hero may use one that needs 20, but
        // one that needs 30 is passed over even if the NPC stands there.
        if (town->needlevel > hero().level) continue;
        if (auto* point = points.find(TaskFindVO::key(npc, town->destinationmapid))) return point;
    }
    logMissing(formatText("未找到任务寻路配置数据项%d", npc));
    return nullptr;
}

// Walks all points, since the map is only the second half of their key.
std::vector<const TaskFindVO*> FigureTables::getTaskFindsByMapId(uint32_t map)
{
    return points.select([&](const TaskFindVO& point) { return point.mapid == map; });
}

void FigureTables::AppendDynNpcCfg(const std::vector<ConfigNpcVO>& more, const std::vector<TaskFindVO>& morePoints)
{
    // Works on a copy of the present rows, lets the new ones overwrite those with the same id,
    // then swaps in the whole set. If more holds an id twice, the later row stays.
    std::map<uint32_t, ConfigNpcVO> allNpcs(npcs.begin(), npcs.end());
    for (const ConfigNpcVO& npc : more) allNpcs.insert_or_assign(npc.id, npc);
    npcs.replace(std::move(allNpcs));

    // The key includes the map, so a new point for NPC 12 on map 101 replaces that one and leaves
    // the point of NPC 12 on map 102 alone.
    std::map<std::string, TaskFindVO> allPoints(points.begin(), points.end());
    for (const TaskFindVO& point : morePoints) allPoints.insert_or_assign(point.key(), point);
    points.replace(std::move(allPoints));
}

}  // namespace zav
