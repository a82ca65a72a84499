#include "sidegame/sidegame.h"

#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Net/messages/awaitedReplies.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sidegame/beastcards/CardGamble.h"
#include "sidegame/beastcards/TailMonsterTemplateMgr.h"

namespace zav {

namespace {

constexpr int kNeedsLevel = 2326, kNeedsPower = 2327;

const TailMonsterPowerTemplate* stageRow(uint32_t stage) { return g_TailMonsterPowerTemplateMgr.GetTailMonPowerTpl(stage); }

}  // namespace

std::string beastName(uint8_t id)
{
    const TailMonsterTemplate* beast = g_TailMonsterTemplateMgr.GetTailMonsterTpl(id);
    return beast ? beast->name : "";
}

std::string beastStageName(uint32_t stage) { return stageRow(stage) ? stageRow(stage)->name : ""; }
std::string beastStageNameOf(uint32_t partnerId) { return g_TailMonster.GetTailMonsterStageShow(partnerId); }
engine::Color beastStageColorOf(uint32_t partnerId) { return g_TailMonster.GetTailMonsterStageShowColor(partnerId); }
bool canRaiseBeastStage(uint32_t partnerId) { return g_TailMonster.IsLvlupStageEnable(partnerId); }

bool hasNextBeastStage(uint32_t partnerId)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    return partner && stageRow(partner->tailPowerStage + 1u);
}

void raiseBeastStage(uint32_t partnerId, engine::Node* window)
{
    if (!hasNextBeastStage(partnerId) || isAwaited(CardGamble::kRaiseStage)) return;  // the stage after it costs more
    const PlayerPartner& partner = *g_PartnerSystem.getPartner(partnerId);
    const TailMonsterPowerTemplate* now = stageRow(partner.tailPowerStage);
    const TailMonsterPowerTemplate& next = *stageRow(partner.tailPowerStage + 1u);
    if (hero().level < next.partnerlevel) return Alert::show(text(kNeedsLevel, next.partnerlevel));
    if (hero().tailMonsterPower < next.consumepower) return Alert::show(text(kNeedsPower, next.consumepower));
    spendGold(AlertGoldType::raiseBeastPower,
              {next.consumepower, partner.name(), next.name, next.hp - (now ? now->hp : 0), partnerId}, window);
}

}  // namespace zav
