// The training ground: a weak hero loses his oil, the veteran clears the ladder.
#include "core/text/Language.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/team/UIRolePartnerList.h"
#include "sandbox/server/Role.h"
#include "sidegame/training/GodMountain.h"

namespace desktop {

using namespace zav;

namespace {

void fightGuardian(Tour& tour, uint8_t stage)
{
    tour.tap("guardian");
    tour.expectSent(request(752).u8(stage));
    finishBattle(tour);
}

void buyOil(Tour& tour)
{
    tour.tap("withOil_A");
    tour.tap("确定");
    tour.expectSent(751);
    tour.seeNo("withOil_A");
}

void loseTheOil(Tour& tour)
{
    tour.enterAsNewRole();
    tour.open("training ground");
    buyOil(tour);
    fightGuardian(tour, 1);
    tour.expect(g_GodMountain.stage == 1, "he has lost");
    tour.see("withOil_A");
}

void clearTheGround(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, eWorldActivityType::trainingGround);
    tour.expectSent(750);
    tour.tap("help");
    tour.picture("the help");
    tour.tap("help");
    for (uint8_t stage = 1; stage <= GodMountain::kStages; ++stage) {
        if (stage == 3) {
            buyOil(tour);
            tour.picture("oiled for the third guardian");
        }
        fightGuardian(tour, stage);
    }
    tour.see("cleared");
    tour.seeNo("guardian");
    tour.picture("cleared");
    tour.tap("withOil_A");
    tour.seeToast(text(2253));

    tour.tap("role");
    tour.see<UIRolePartnerList>().close();
    tour.tap("phalanx");
    tour.see<UIPhalanx>();
}

}  // namespace

TourParts trainingGroundParts() { return {{"sidegame-training", clearTheGround}, {"sidegame-training-defeat", loseTheOil}}; }

}  // namespace desktop
