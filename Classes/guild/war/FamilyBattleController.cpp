#include "guild/war/FamilyBattleController.h"

#include "Components/questions/Alert.h"
#include "Net/PacketIo.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "guild/battlefield/FBFightLayer.h"
#include "guild/battlefield/FBMyBattleReport.h"
#include "guild/war/FBBiddingLayer.h"
#include "guild/war/FBStrongHoldLayer.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/FamilyHoldBetLayer.h"

#include <algorithm>

namespace zav {

using namespace engine;
using Data = FamilyBattleData;

namespace {

void showMap()
{
    post(kWarChanged);
    if (isWished(Data::kBaseInfo)) FBStrongHoldLayer::openOnce();
}

void showBids()
{
    if (isWished(Data::kBiddingInfo) && !FBBiddingLayer::live()) PopUpManager::addPopUp(true, make<FBBiddingLayer>());
}

void showBets()
{
    if (isWished(Data::kBetInfo) && FBStrongHoldLayer::live()) FamilyHoldBetLayer::openOnce();
}

void showBattlefield()
{
    if (FBFightLayer::live()) return;
    if (!isWished(Data::kEnterField)) return g_FamilyBattleData.sendLeaveHoldField();  // or the server believes him there
    if (!g_FamilyBattleData.battle().hasBothSides()) return Alert::show(text(kNoBattleHere));
    PopUpManager::addPopUp(true, make<FBFightLayer>());
}

void leaveBattlefield()
{
    post(kWarChanged);
    PopUpManager::removePopUp(FBFightLayer::live());
}

void showOwnReports()
{
    if (isWished(Data::kMyBattles)) FBMyBattleReport::openOnce();
}

struct Reply {
    uint16_t code;
    bool (Data::*read)(PacketReader&);  // null: what it says plays no part
    void (*then)();
};

// A bid and an attack show through the pushes that follow them, so their replies are not here.
const Reply kReplies[] = {
    {Data::kBaseInfo, &Data::getStrongHoldBaseInfo, showMap},
    {Data::kBiddingInfo, &Data::getBiddingBaseInfo, showBids},
    {Data::kBidNotice, &Data::getBiddingNotify, [] { post(kBidsChanged); }},
    {Data::kBetInfo, &Data::getFamilyHoldBetinfo, showBets},
    {Data::kBet, &Data::getFamilyHoldBet, [] { post(kBetPlaced); }},
    {Data::kDefenceInfo, &Data::getFamilyHoldDefencePlayerInfo, [] { post(kRosterArrived); }},
    {Data::kOneKey, &Data::getHoldGoToBattleOneKey, [] { post(kRosterArrived); }},
    {Data::kGotoBattle, &Data::getHoldGotoBattleInfo, [] { post(kLineUpChanged); }},
    {Data::kGoDownBattle, &Data::getHoldGoDownBattleInfo, [] { post(kLineUpChanged); }},
    {Data::kSwap, &Data::getHoldSwapInfo, [] { post(kLineUpChanged); }},
    {Data::kEnterField, &Data::getEnterHoldField, showBattlefield},
    {Data::kLeaveField, nullptr, leaveBattlefield},
    {Data::kSetAttacker, &Data::getSetAttacker, [] { post(kAttackerChosen); }},
    {Data::kAttackNotice, &Data::getAttackNotify, [] { post(kAttackFought); }},
    {Data::kRewardInfo, &Data::reqFamilyRewardInfo, [] { post(kSpoilsArrived); }},
    {Data::kAward, &Data::reqAward, [] { post(kYieldHandedOut); }},
    {Data::kWinnerRewardInfo, &Data::reqWinnerRewardInfo, [] { post(kWinnerRewardArrived); }},
    {Data::kWinReward, &Data::reqAward, [] { post(kSpoilsAllotted); }},
    {Data::kMyBattles, &Data::getMyFamilyBattle, showOwnReports},
};

uint8_t dayType()
{
    constexpr int kMonday = 1, kWednesday = 3;
    const int day = Util::getLocalTime(wallSeconds()).tm_wday;
    return day >= kMonday && day <= kWednesday ? 1 : 2;
}

}  // namespace

void FamilyBattleController::getPacketHandler(NetPacket* packet)
{
    const Reply* reply = std::ranges::find(kReplies, packet->opcode(), &Reply::code);
    if (reply == std::end(kReplies)) return;
    PacketReader in(*packet);
    if (reply->read && !(g_FamilyBattleData.*reply->read)(in))
        return log("the war's message %d is a refusal, or for no known hold", int(reply->code));
    reply->then();
}

void FamilyBattleController::sendEnterHoldField(uint32_t holdId)
{
    if (!FBFightLayer::live()) g_FamilyBattleData.sendEnterHoldField(holdId);
}

void FamilyBattleController::keepTime()
{
    Data& war = g_FamilyBattleData;
    if (!war.hasPhaseRunOut()) return;
    const auto next =
        war.holdState == eStringHoldType::fighting ? eStringHoldType::free : eStringHoldType(int(war.holdState) + 1);
    war.beginPhase(next, g_FamilyBattleConfig.getFamilyBattleTimeConfig(dayType(), next), war.phaseEnds);
    post(kWarChanged);
    war.askAtPhaseEnd();  // who has won the bids or the battles, and who defends now
}

}  // namespace zav
