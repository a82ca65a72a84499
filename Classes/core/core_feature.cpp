// What the core itself plugs into the game.
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/MapResourceManager.h"

namespace zav {

namespace {
std::optional<RewardLook> lookOfMoney(const RewardVO& reward)
{
    const RewardConfigVO* kind = MapModelLocator::getRewardConfigByType(RewardType(reward.type));
    if (!kind) return {};
    return RewardLook{.quality = kind->resquality,
                      .name = kind->resname,
                      .description = formatText(kind->tipsdes, reward.count),
                      .icon = kind->icon};
}

std::optional<RewardLook> lookOfPartner(const RewardVO& reward)
{
    const RewardPartnerConfigVO* partner = MapModelLocator::getRewardPartnerConfigById(reward.value);
    if (!partner) return {};
    return RewardLook{.name = partner->name, .icon = partner->iconname, .largePicture = partner->callpic};
}
}  // namespace

const Feature& coreFeature()
{
    using enum RewardType;
    static const Feature feature{
        .name = "core",
        .packets = {route({770}, PlayerDataProxy::OnModuleOpen)},
        .leavingWorld = {{Leaving::gameData, GameData::dispose}, {Leaving::mapResources, MapResourceManager::removeAllMapRes}},
        .rewards = {{{gold, silver, fame, insight, energy, experience, ninjaSoul, secondGold, beastSoul, washStone, shadowPill,
                      guildContribution},
                     lookOfMoney},
                    {{partner}, lookOfPartner}},
    };
    return feature;
}

}  // namespace zav
