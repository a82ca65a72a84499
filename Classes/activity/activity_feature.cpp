// Everything the helper hub plugs into the game.
#include "activity/helper/HelperConfig.h"
#include "activity/helper/HelperData.h"
#include "core/Feature.h"
#include "fight/boss/BossFightController.h"

namespace zav {

namespace {
// Once the server has answered. The guide points at the tile of a newly opened module.
void openHub(uint32_t newModule)
{
    g_HelperData.setMTenum(int(newModule));
    g_HelperData.CmdLittleAssistBaseInfo(eHelpTabType::world);
}

void clearCooldown(const AlertParameters& chosen)
{
    const auto kind = Cooldown(chosen.number(1));
    HelperData::CmdClearCD(kind, kind == Cooldown::seal ? uint32_t(chosen.number(2)) : 0);
}
}  // namespace

const Feature& activityFeature()
{
    using Chosen = const AlertParameters&;
    static const Feature feature{
        .name = "activity",
        .packets = {route({{163, 166}, 170, 171, 175, 1010, 1011}, to(g_HelperData))},
        .tables = {{LoadStep::helper, "Config/helper.dat", into(g_HelperConfig)}},
        .leavingWorld = {{Leaving::helper, [] { g_HelperData.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::clearCooldown, clearCooldown},
                      {AlertGoldType::bossRevive,
                       [](Chosen) {  // the wait may have ended before his yes
                           if (g_bossFightController.boss().isReviving) HelperData::CmdClearCD(Cooldown::bossRevival, 0);
                       }},
                      {AlertGoldType::touchGold, [](Chosen) { HelperData::CmdReceiveDailyWelfare(ePromotionType::touchGold); }},
                      {AlertGoldType::touchGoldOften,
                       [](Chosen chosen) { HelperData::CmdTouchGoldBat(uint8_t(chosen.number(0))); }}},
        .doors = {{Door::helperHub, openHub}},
        .newDay = [] { g_HelperData.beginDay(); },
    };
    return feature;
}

}  // namespace zav
