// The parts of the tour: one list for each package.
#include "desktop/tour/Tour.h"

namespace desktop {

TourParts bagParts();
TourParts screenParts();
TourParts friendsParts();
TourParts systemParts();
TourParts kitParts();
TourParts loginParts();
TourParts marksParts();
TourParts mallParts();
TourParts holyweaponParts();
TourParts rebirthParts();
TourParts beastCardsParts();
TourParts trainingGroundParts();
TourParts forbiddenArtParts();
TourParts guildBossParts();
TourParts guildParts();
TourParts warParts();
TourParts hubParts();
TourParts awardsParts();
TourParts teamParts();
TourParts trainingParts();
TourParts skillsParts();
TourParts sceneParts();
TourParts tasksParts();
TourParts dungeonsParts();
TourParts rechargeParts();
TourParts eventsParts();
TourParts arenaParts();
TourParts bossParts();
TourParts battleParts();
TourParts guideParts();
TourParts escortParts();
TourParts boardsParts();
TourParts firstHourParts();
TourParts lateParts();

TourParts tourParts()
{
    // clang-format off
    const std::vector<TourParts> lists{
        firstHourParts(),  // the longest
        lateParts(),
        kitParts(),
        loginParts(),
        marksParts(),
        mallParts(),
        holyweaponParts(),
        rebirthParts(),
        guildBossParts(),
        guildParts(),
        warParts(),
        bagParts(),
        hubParts(),
        awardsParts(),
        teamParts(),
        trainingParts(),
        skillsParts(),
        sceneParts(),
        screenParts(),
        friendsParts(),
        systemParts(),
        tasksParts(),
        dungeonsParts(),
        rechargeParts(),
        eventsParts(),
        arenaParts(),
        bossParts(),
        beastCardsParts(),
        trainingGroundParts(),
        forbiddenArtParts(),
        battleParts(),
        guideParts(),
        escortParts(),
        boardsParts(),
    };
    // clang-format on
    TourParts all;
    for (const TourParts& list : lists) all.insert(all.end(), list.begin(), list.end());
    return all;
}

}  // namespace desktop
