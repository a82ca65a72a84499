// The features of the game, one line each.
#include "core/Feature.h"

namespace zav {

const Feature& coreFeature();
const Feature& netFeature();
const Feature& loginFeature();
const Feature& updateFeature();
const Feature& mapFeature();
const Feature& tasksFeature();
const Feature& dungeonsFeature();
const Feature& itemsFeature();
const Feature& partnerFeature();
const Feature& trainingFeature();
const Feature& skillsFeature();
const Feature& marksFeature();
const Feature& mainuiFeature();
const Feature& friendsFeature();
const Feature& systemFeature();
const Feature& mallFeature();
const Feature& rechargeFeature();
const Feature& eventsFeature();
const Feature& holyweaponFeature();
const Feature& arenaFeature();
const Feature& bossFeature();
const Feature& fightFeature();
const Feature& rebirthFeature();
const Feature& beastCardsFeature();
const Feature& trainingGroundFeature();
const Feature& forbiddenArtFeature();
const Feature& guildBossFeature();
const Feature& guildFeature();
const Feature& warFeature();
const Feature& activityFeature();
const Feature& awardsFeature();
const Feature& escortFeature();
const Feature& escortHelpFeature();
const Feature& sealDemonFeature();
const Feature& gemRoadFeature();
const Feature& ninjaRoadFeature();

std::vector<const Feature*> allFeatures()
{
    // clang-format off
    return {
        &coreFeature(),
        &netFeature(),
        &loginFeature(),
        &updateFeature(),
        &mapFeature(),
        &tasksFeature(),
        &dungeonsFeature(),
        &partnerFeature(),
        &trainingFeature(),
        &skillsFeature(),
        &marksFeature(),
        &itemsFeature(),
        &mainuiFeature(),
        &friendsFeature(),
        &systemFeature(),
        &mallFeature(),
        &rechargeFeature(),
        &eventsFeature(),
        &holyweaponFeature(),
        &arenaFeature(),
        &bossFeature(),
        &fightFeature(),
        &rebirthFeature(),
        &guildBossFeature(),
        &guildFeature(),
        &warFeature(),
        &activityFeature(),
        &awardsFeature(),
        &beastCardsFeature(),
        &trainingGroundFeature(),
        &forbiddenArtFeature(),
        &escortFeature(),
        &escortHelpFeature(),
        &sealDemonFeature(),
        &gemRoadFeature(),
        &ninjaRoadFeature(),
    };
    // clang-format on
}

}  // namespace zav
