// Everything the world boss plugs into the game.
#include "core/Feature.h"
#include "fight/boss/BossFightController.h"

namespace zav {

const Feature& bossFeature()
{
    static const Feature feature{
        .name = "boss",
        .packets = {route({{PSVRBossMapInfo::code, PSVRBossClose::code}},
                          [](NetPacket& packet) { g_bossFightController.protocolHandler(&packet); })},
        .leavingWorld = {{Leaving::bossController, [] { g_bossFightController.reset(); }}},
        .confirmed = {{AlertGoldType::bossRebirth,
                       [](const AlertParameters&) {  // the wait may have ended before his yes
                           if (g_bossFightController.boss().isReviving) PBossCircleBorn::send();
                       }},
                      {AlertGoldType::bossInspire,
                       [](const AlertParameters&) {  // the boss may have fallen before his yes
                           if (g_bossFightController.isActive) PBossInspire::send(PBossInspire::forGold);
                       }}},
        .maps = {{{kWorldBossMap, kGuildBossMap}, []() -> MapMode& { return g_bossFightController; }}},
        .npcFunctions = {{npcLeadsToBoss,
                          [](uint32_t bossSettingId) {
                              g_bossFightController.start(bossSettingId);
                              return Dialogue::closes;
                          }}},
    };
    return feature;
}

}  // namespace zav
