#include "guild/spoils/SpoilsPage.h"

#include "Net/messages/awaitedReplies.h"
#include "engine/base/Log.h"
#include "guild/spoils/FBHoldRewardDistributeLayer.h"
#include "guild/spoils/FBRewardHolds.h"
#include "guild/spoils/FBRewardLayer.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

namespace zav {

using namespace engine;

SpoilsPage::SpoilsPage(Size size) : Form(size)
{
    observe(this, kSpoilsArrived, [this] {
        if (children().empty()) showHolds();  // a second reply, as he tapped the menu twice: he may be further by now
    });
    observe(this, kWinnerRewardArrived, [this] { showAllotment(); });
    observe(this, kYieldHandedOut, [this] { ask(); });
    observe(this, kSpoilsAllotted, [this] { ask(); });
    ask();
}

void SpoilsPage::ask()
{
    removeAll();
    FamilyData::SendFamilyBaseInfo();  // handing out costs funds
    FamilyBattleData::cmdFamilyRewardInfo();
}

void SpoilsPage::show(Ref<Node> panel)
{
    removeAll();
    add(std::move(panel));
}

void SpoilsPage::showHolds()
{
    const auto distribute = [this] { show(make<FBHoldRewardDistributeLayer>(size(), g_FamilyBattleData.spoils.ownHoldId)); };
    show(make<FBRewardHolds>(size(), distribute));
    holds_ = children().back().get();
}

void SpoilsPage::showAllotment()
{
    if (isUnanswered(FamilyBattleData::kWinnerRewardInfo)) return;  // he has chosen the other battle since
    const SpoilsInfo& spoils = g_FamilyBattleData.spoils;
    const WinnerReward& reward = g_FamilyBattleData.winnerReward;
    const bool wasDefended = reward.holdId == spoils.defended.holdId;
    if (!holds_ || (!wasDefended && reward.holdId != spoils.attacked.holdId)) return;
    if (reward.itemId == 0) return log("没有战利品 不能打开发放界面!");

    const eFBRewardKind defence = spoils.defended.lost == 1 ? eFBRewardKind::defenceLost : eFBRewardKind::defenceWon;
    const eFBRewardKind attack = spoils.attacked.lost == 1 ? eFBRewardKind::attackLost : eFBRewardKind::attackWon;
    show(make<FBRewardLayer>(size(), reward, wasDefended ? defence : attack));
}

}  // namespace zav
