// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "Net/messages/BattleReport.h"
#include "fight/arena/ArenaLayer.h"
#include "fight/arena/HeroRankingLayer.h"
#include "fight/boss/BossInspireTip.h"
#include "fight/boss/BossView.h"
#include "fight/boss/waitingViews.h"
#include "fight/guildboss/RFAuctionFrame.h"
#include "fight/guildboss/RFChallenge.h"
#include "fight/rebirth/RFightView.h"
#include "fight/rebirth/RRankView.h"
#include "fight/rebirth/RebirthDataProxy.h"
#include "fight/rebirth/RebirthView.h"
#include "fight/rebirth/RebornController.h"
#include "fight/rebirth/RebornPropTipView.h"
#include "fight/result/FightResultPanel.h"
#include "fight/result/FightingCapacityLayer.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

constexpr RebirthStage kSampleStage{1, 101, kCommonRebirth};

engine::Ref<engine::Node> openMainView()
{
    RebornController::openMainView(RebornController::kAtChapters);
    return RebirthView::live();
}

}  // namespace

WindowLists fightWindows()
{
    return {
        {"arena", {window<HeroRankingLayer>("hero ranking"), window<ArenaLayer>("arena")}},
        {"boss",
         {window<BossView>("boss display"), window<LeftTimeCountDownView>("boss countdown"),
          window<FightResultTip>("boss revival"), window<BossInspireTip>("boss inspire"),
          window<InspireTip>("boss inspire question")}},
        {"fight", {window<FightingCapacityLayer>("advisor"), {"defeat", [] { return make<FightResultPanel>(FightMsgVO()); }}}},
        {"guild boss", {window<RFChallenge>("guild boss"), window<RFAuctionFrame>("guild auction")}},
        {"rebirth",
         {{"rebirth", openMainView},
          {"rebirth group", [] { return make<RFightView>(kSampleStage.chapterId, ProtocolRebirthInfo{kSampleStage.groupId}); }},
          {"rebirth bonus", [] { return make<RebornPropTipView>(kSampleStage, ProtocolRebirthGroupInfo(), true); }},
          {"rebirth random bonus", [] { return make<RebornPropTipView>(kSampleStage, ProtocolRebirthGroupInfo(), false); }},
          window<RRankView>("rebirth ranking")}},
    };
}

}  // namespace desktop
