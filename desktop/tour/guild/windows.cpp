// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "guild/battlefield/FBFightLayer.h"
#include "guild/battlefield/FBMyBattleReport.h"
#include "guild/battlefield/FamilyHoldDefencePlayerLayer.h"
#include "guild/management/FamilyImpeach.h"
#include "guild/management/FamilyManagement.h"
#include "guild/members/FamilyLayer.h"
#include "guild/prayer/PrayPopWindow.h"
#include "guild/spoils/SpoilsPage.h"
#include "guild/war/FBBiddingCheck.h"
#include "guild/war/FBBiddingLayer.h"
#include "guild/war/FBStrongHoldLayer.h"
#include "guild/war/FamilyBattleConfig.h"
#include "guild/war/FamilyHoldBetChooseLayer.h"
#include "guild/war/FamilyHoldBetLayer.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

WindowEntry guildTab(std::string name, FAMILY_LAYER_TYPE tab)
{
    return {std::move(name), [tab] { return make<FamilyLayer>(tab); }};
}

engine::Ref<engine::Node> sampleBidBox()
{
    const FamilyBattle_Forts* fort = fortOf(1);
    if (!fort) return nullptr;
    return make<FBBiddingCheck>(*fort);
}

}  // namespace

WindowLists guildWindows()
{
    return {
        {"guild",
         {guildTab("guild", FAMILY_LAYER_TYPE::members), guildTab("guild list", FAMILY_LAYER_TYPE::list),
          guildTab("guild founding", FAMILY_LAYER_TYPE::founding), guildTab("guild management", FAMILY_LAYER_TYPE::management),
          window<FamilyEmpeachResult>("guild votes"), window<PrayPopWindow>("guild prayer")}},
        {"stronghold war",
         {window<FBStrongHoldLayer>("war map"),
          window<FBBiddingLayer>("war bids"),
          {"war bid box", sampleBidBox},
          window<FamilyHoldBetLayer>("war bets"),
          {"war stake box",
           []() -> engine::Ref<engine::Node> { return make<FamilyHoldBetChooseLayer>(1, BetSide::attack, ""); }},
          {"war line-up", []() -> engine::Ref<engine::Node> { return make<FamilyHoldDefencePlayerLayer>(1, true); }},
          window<FBFightLayer>("battlefield"),
          window<FBMyBattleReport>("war reports"),
          {"war spoils", []() -> engine::Ref<engine::Node> { return make<SpoilsPage>(FamilyManagement::kPageSize); }}}},
    };
}

}  // namespace desktop
