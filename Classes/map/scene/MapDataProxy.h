#pragma once
// What the server says is on the current map: other players, monsters and NPCs, and how far the hero is in a copy. The scene's
// message reader writes it; each list that changes is told by one notification, whose MObect holds the ids in `texts`.
#include "Net/messages/CopyMessages.h"
#include "core/data/Records.h"
#include "core/data/RewardVO.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

inline constexpr std::string_view kPlayersAdded = " NOTE_ADD_PLAYERS", kPlayersMoved = " NOTE_CHANGE_PLAYER_POS",
                                  kPlayersRemoved = " NOTE_REMOVE_PLAYERS", kMonstersAdded = " NOTE_ADD_MONSTERS",
                                  kMonstersMoved = " NOTE_CHANGE_MONSTER_POS", kMonstersRemoved = " NOTE_REMOVE_MONSTERS";

struct MapCopyBoxRewardVO {  // the chest at the end of a copy
    bool isWaiting = false;  // from the server's message until it is opened
    uint32_t boxId = 0, value = 0;
    std::vector<RewardVO> rewards = {};
};

class MapDataProxy {
public:
    static MapDataProxy* getInstance();
    static void dispose() { *getInstance() = {}; }

    bool isInFight = false;  // from the attack until the battle's view has closed
    uint32_t battlesWon = 0;
    bool isScorePending = false;  // the copy is finished, and its score was not shown yet
    PSVRCopyScore score;
    MapCopyBoxRewardVO box;
    MapCopyVO currentCopy;
    std::optional<MapCopyVO> nextCopy;  // he has asked to enter it
    void reset();                       // for a new map; the copies and the figures stay

    // --- other players. All lists are in the order of the id texts: "10" comes before "9".
    void addPlayers(const std::vector<RoleBaseVO>& list);
    void changePlayersPosition(const std::vector<RoleBaseVO>& list);
    void removePlayers(const std::vector<std::string>& ids);
    void clearMapPlayer() { players_.clear(); }
    std::vector<const RoleBaseVO*> getPlayers() const;
    RoleBaseVO* getPlayerInfoById(const std::string& id);

    // --- monsters, NPCs and exits
    void addMonsters(const std::vector<NpcVO>& list);
    void changeMonstersPosition(const std::vector<RoleBaseVO>& list);
    void removeMonsters(const std::vector<std::string>& ids);
    void clearMapMonster() { monsters_.clear(); }
    std::vector<const NpcVO*> getMonsters() const;
    const NpcVO* getMonsterInfoById(const std::string& id) const;
    const NpcVO* getNPCInfoByTypeId(uint32_t npcId) const;  // by its row in "Config/npc.dat"
    std::vector<const NpcVO*> getNpcByType(int roleType) const;

    const RoleBaseVO* getRoleViewInfoById(const std::string& id) const;  // of either kind

private:
    std::map<std::string, RoleBaseVO> players_;
    std::map<std::string, NpcVO> monsters_;
};

inline MapDataProxy& mapData() { return *MapDataProxy::getInstance(); }

}  // namespace zav
