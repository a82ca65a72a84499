#pragma once
// All that the practice server knows of one role. Change what the client shows through a Visit, which tells the client.
#include "sandbox/server/Parts.h"

#include <set>

namespace zav::sandbox {

struct Role {
    uint64_t id = 0;
    std::string user = {};
    uint16_t area = 0;  // names are taken for one area each
    std::string name = {};
    uint32_t templateId = 0;
    bool mustRename = false;
    int played = 0;   // a higher number than the user's other roles when it was the last one in the game
    int64_t day = 0;  // on which its daily counts began

    uint32_t mapId = 1;
    uint16_t x = 6, y = 3;
    uint8_t level = 1;
    uint32_t experience = 0;       // since the last level
    std::set<int> modules = {45};  // the recharge page

    // The numbered properties of the client's PlayerVO
    uint32_t gold = 300, silver = 5000, vigour = 200, insight = 0, fame = 10, initiative = 12, ninjaSoul = 0, power = 500,
             uniqueSkill = 0, rankLevel = 0, vipLevel = 0, vigourBought = 0, recharged = 0, beastSoul = 0, rechargedForGift = 0,
             shadowPills = 0;

    uint32_t achievePoints = 0;
    uint64_t guildId = 0;
    std::string guildName = {};
    uint8_t fightSpeed = 1;

    SAVED(id, user, area, name, templateId, mustRename, played, day, mapId, x, y, level, experience, modules, gold, silver,
          vigour, insight, fame, initiative, ninjaSoul, power, uniqueSkill, rankLevel, vipLevel, vigourBought, recharged,
          beastSoul, rechargedForGift, shadowPills, achievePoints, guildId, guildName, fightSpeed)

    template <class T>
    T& part()  // what a feature keeps of this role
    {
        return parts.get<T>();
    }
    Parts parts{};
};

}  // namespace zav::sandbox
