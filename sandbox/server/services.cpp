// The services of the practice server, one line each. What they push when a role enters goes out in this order.
#include "sandbox/server/Service.h"

namespace zav::sandbox {

// Adding a service takes a line here and an entry in services() below. The order of these lines
// has no meaning; that of the entries does.
const Service& loginService();
const Service& mapService();
const Service& tasksService();
const Service& copiesService();
const Service& festivalsService();
// gatherVeteransTeam adds the partners over whom trainVeteransTeam loops, so this one stands
// before trainingService in the list.
const Service& teamService();
const Service& itemsService();
const Service& mainScreenService();
const Service& chatService();
const Service& relationsService();
const Service& mailService();
const Service& shopsService();
// Its push names partners by bare id, and so follows tellTeam in the list.
const Service& formationService();
const Service& trainingService();
const Service& skillsService();
const Service& marksService();
const Service& markHuntService();
const Service& mallService();
const Service& rechargeService();
const Service& eventsService();
const Service& weaponsService();
const Service& forgeService();
const Service& gemsService();
const Service& arenaService();
const Service& bossService();
const Service& fightService();
const Service& rebirthService();
const Service& beastCardsService();
const Service& trainingGroundService();
const Service& forbiddenArtService();
const Service& guildService();
const Service& guildBossService();
const Service& warService();
const Service& helperService();
const Service& dailyTasksService();
const Service& achievementsService();
const Service& levelUpAwardsService();
const Service& escortService();
const Service& escortHelpService();
const Service& sealDemonService();
const Service& gemRoadService();
const Service& ninjaRoadService();

// The list is built once, on the first call, and calls the service functions in the order written.
// It holds pointers, so every function has to return something that outlives the call, as the
// static in teamService does. An entry's position decides what a player is told first: the team,
// then the formation, then pills and inheritances, then skills. Before moving an entry, check what
// the later ones rely on.
const std::vector<const Service*>& services()
{
    // clang-format off
    static const std::vector<const Service*> all{
        &loginService(),
        &teamService(),  // before all that gives partners something to wear
        &formationService(),
        &trainingService(),
        &skillsService(),
        &mapService(),
        &tasksService(),
        &copiesService(),
        &festivalsService(),
        &marksService(),
        &markHuntService(),
        &itemsService(),
        &mainScreenService(),
        &chatService(),
        &relationsService(),
        &mailService(),
        &mallService(),
        &weaponsService(),
        &forgeService(),
        &gemsService(),
        &rebirthService(),
        &guildService(),  // before all that gives a guild something
        &guildBossService(),
        &warService(),
        &shopsService(),
        &rechargeService(),
        &eventsService(),
        &arenaService(),
        &bossService(),
        &beastCardsService(),
        &trainingGroundService(),
        &forbiddenArtService(),
        &fightService(),
        &helperService(),
        &dailyTasksService(),
        &achievementsService(),
        &levelUpAwardsService(),
        &escortService(),
        &escortHelpService(),
        &sealDemonService(),
        &gemRoadService(),
        &ninjaRoadService(),
    };
    // clang-format on
    return all;
}

}  // namespace zav::sandbox
