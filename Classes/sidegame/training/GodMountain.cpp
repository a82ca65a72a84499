#include "sidegame/training/GodMountain.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/messages/BattleReport.h"
#include "engine/base/Notifications.h"
#include "map/scene/MapScene.h"

namespace zav {

GodMountain g_GodMountain;

namespace {

constexpr uint16_t kLadderBeginsAnew = 1623, kTooLittleGold = 1624;
constexpr ResultToast kToasts[] = {{GodMountain::kOil, kTooLittleGold, 1006}, {GodMountain::kFight, kLadderBeginsAnew, 2251}};

}  // namespace

void GodMountain::CmdAskData() { request(kData).send(); }
void GodMountain::CmdPutOil() { request(kOil).sendOnce(); }
void GodMountain::CmdFightMonster(uint8_t stage) { request(kFight).u8(stage).sendOnce(); }

void GodMountain::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kData:
            *this = {.levelBand = in.u8(), .stage = in.u8(), .isOiled = in.flag(), .isCleared = in.u8() == 1};
            break;
        case kOil:
            if (!toastResult(kToasts, kOil, in.result())) isOiled = in.flag();
            break;
        case kFight:
            OnFightMonsterRet(in);
            break;
    }
    engine::post(kTrainingGroundChanged);
}

void GodMountain::OnFightMonsterRet(PacketReader& in)
{
    const uint16_t result = in.result();
    if (result == kLadderBeginsAnew) {
        stage = 1;
        isCleared = false;
    }
    if (toastResult(kToasts, kFight, result)) return;

    const uint8_t oilUsed = in.u8(), newStage = in.u8(), cleared = in.u8();
    const FightMsgVO report = FightMsgVO::read(in);
    stage = newStage;
    isCleared = cleared == 1;
    if (oilUsed == 1) isOiled = false;
    if (g_MapScene) g_MapScene->startFight(report, false);
}

}  // namespace zav
