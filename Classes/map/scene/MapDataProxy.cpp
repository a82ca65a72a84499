#include "map/scene/MapDataProxy.h"

#include "core/app/MapConfig.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/Host.h"
#include "engine/base/Notifications.h"
#include "map/figures/IRoleBaseView.h"

#include <utility>

namespace zav {

namespace {

constexpr int kUnknownNpc = 2158;

void tell(std::string_view notification, std::vector<std::string> ids)
{
    engine::post(notification, MObect{.texts = std::move(ids)});
}

template <class Records>
auto* recordOf(Records& records, const std::string& id)
{
    const auto at = records.find(id);
    return at == records.end() ? nullptr : &at->second;
}

template <class Record, class F>
std::vector<const Record*> those(const std::map<std::string, Record>& records, F isMeant)
{
    std::vector<const Record*> found;
    for (const auto& [id, record] : records)
        if (isMeant(record)) found.push_back(&record);
    return found;
}

constexpr auto kAll = [](const RoleBaseVO&) { return true; };

// The ids of those that are known, and were moved. An NPC does not walk.
template <class Records>
std::vector<std::string> moveKnown(Records& records, const std::vector<RoleBaseVO>& moves)
{
    std::vector<std::string> ids;
    for (const RoleBaseVO& to : moves) {
        RoleBaseVO* record = recordOf(records, to.id);
        if (!record || record->roleType == kNpcRole) continue;
        record->posX = to.posX;
        record->posY = to.posY;
        record->desX = to.desX;
        record->desY = to.desY;
        ids.push_back(to.id);
    }
    return ids;
}

}  // namespace

MapDataProxy* MapDataProxy::getInstance()
{
    static MapDataProxy only;
    return &only;
}

void MapDataProxy::reset()
{
    isInFight = isScorePending = false;
    battlesWon = 0;
    box = {};
}

// --- other players

void MapDataProxy::addPlayers(const std::vector<RoleBaseVO>& list)
{
    std::vector<std::string> ids;
    for (RoleBaseVO player : list) {
        if (player.id == hero().id) continue;
        const ConfigPartnerVO* figure = ConfigData::GetPartnerTpl(player.templateId);
        player.modelId = figure ? figure->modelid : 0;
        player.roleType = kPlayerRole;
        player.speed = int(ROLE_SPEED);
        ids.push_back(player.id);
        players_[ids.back()] = std::move(player);
    }
    tell(kPlayersAdded, std::move(ids));
}

void MapDataProxy::changePlayersPosition(const std::vector<RoleBaseVO>& list)
{
    tell(kPlayersMoved, moveKnown(players_, list));
}

void MapDataProxy::removePlayers(const std::vector<std::string>& ids)
{
    for (const std::string& id : ids) players_.erase(id);
    tell(kPlayersRemoved, ids);
}

std::vector<const RoleBaseVO*> MapDataProxy::getPlayers() const { return those(players_, kAll); }
RoleBaseVO* MapDataProxy::getPlayerInfoById(const std::string& id) { return recordOf(players_, id); }

// --- monsters, NPCs and exits

void MapDataProxy::addMonsters(const std::vector<NpcVO>& list)
{
    std::vector<std::string> ids;
    for (NpcVO monster : list) {
        const ConfigNpcVO* config = monster.getConfigNPCVO();
        if (!config) {
            engine::showMessage(text(kUnknownNpc, monster.npcId), "Error");
            continue;
        }
        monster.name = config->name;
        monster.roleType = int(config->type);
        monster.modelId = config->modelid;
        monster.speed = int(ROLE_SPEED);
        ids.push_back(monster.id);
        monsters_[ids.back()] = std::move(monster);
    }
    tell(kMonstersAdded, std::move(ids));
}

void MapDataProxy::changeMonstersPosition(const std::vector<RoleBaseVO>& list)
{
    tell(kMonstersMoved, moveKnown(monsters_, list));
}

void MapDataProxy::removeMonsters(const std::vector<std::string>& ids)
{
    for (const std::string& id : ids) monsters_.erase(id);
    tell(kMonstersRemoved, ids);
}

std::vector<const NpcVO*> MapDataProxy::getMonsters() const { return those(monsters_, kAll); }
const NpcVO* MapDataProxy::getMonsterInfoById(const std::string& id) const { return recordOf(monsters_, id); }

const NpcVO* MapDataProxy::getNPCInfoByTypeId(uint32_t npcId) const
{
    const auto found = those(monsters_, [npcId](const NpcVO& npc) { return npc.npcId == npcId; });
    return found.empty() ? nullptr : found.front();
}

std::vector<const NpcVO*> MapDataProxy::getNpcByType(int roleType) const
{
    return those(monsters_, [roleType](const NpcVO& npc) { return npc.roleType == roleType; });
}

const RoleBaseVO* MapDataProxy::getRoleViewInfoById(const std::string& id) const
{
    const NpcVO* npc = getMonsterInfoById(id);
    return npc ? npc : recordOf(players_, id);
}

}  // namespace zav
