// Everything the card game plugs into the game.
#include "core/Feature.h"
#include "sidegame/beastcards/TailMonsterTemplateMgr.h"
#include "sidegame/beastcards/UITailMonster.h"

namespace zav {

static void openCardGame(uint32_t) { UITailMonster::openOnce(); }

const Feature& beastCardsFeature()
{
    using Parameters = const AlertParameters&;
    static const Feature feature{
        .name = "beastCards",
        .packets = {route({{CardGamble::kStart, CardGamble::kData}}, to(g_TailMonster))},
        .tables = {{LoadStep::weishou, "Config/weishou.dat", into(g_TailMonsterTemplateMgr)}},
        .leavingWorld = {{Leaving::cardGamble, [] { g_TailMonster.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::buyBeastSeals, [](Parameters) { g_TailMonster.CmdGoldBuySealNum(); }},
                      {AlertGoldType::sealBeast, [](Parameters) { g_TailMonster.CmdGoldSeal(); }},
                      {AlertGoldType::openCard, [](Parameters p) { g_TailMonster.CmdOpenCard(uint8_t(p.number(1)), true); }},
                      {AlertGoldType::raiseBeastPower,
                       [](Parameters p) { g_TailMonster.CmdPowerStageLvlup(uint32_t(p.number(4))); }}},
        .doors = {{Door::beastCards, openCardGame}},
        .newDay =
            [] {
                if (g_TailMonster.dataReceived) g_TailMonster.CmdAskTailMonsterData();
            },
    };
    return feature;
}

}  // namespace zav
