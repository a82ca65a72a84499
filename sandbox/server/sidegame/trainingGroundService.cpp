// The training ground. The battle decides, and the oil doubles the hero's side for one fight. Each day the ladder begins anew.
#include "sandbox/server/Service.h"
#include "sandbox/server/fight/battles.h"
#include "sidegame/training/GodMountain.h"
#include "sidegame/training/GodMountainTemplateMgr.h"

#include <utility>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1, ladderBeginsAnew = 1623, tooLittleGold };
constexpr uint8_t kBand = 1;

struct Ladder {
    static constexpr const char* key = "trainingGround";
    uint8_t stage = 1;
    bool isOiled = false, isCleared = false;
    SAVED(stage, isOiled, isCleared)
};

void sendLadder(PacketReader&, Visit& visit)
{
    const Ladder& ladder = visit.kept<Ladder>();
    visit.send(750).u8(kBand).u8(ladder.stage).u8(ladder.isOiled).u8(ladder.isCleared);
}

void sellOil(PacketReader&, Visit& visit)
{
    Ladder& ladder = visit.kept<Ladder>();
    if (ladder.isOiled || ladder.isCleared) return visit.refuse(751, failed);
    if (!visit.pay(&Role::gold, worldTable("sorvelhill").child(2).child(1)["gold"])) return visit.refuse(751, tooLittleGold);
    ladder.isOiled = true;
    visit.send(751).u16(done).u8(true);
}

Side oiled(Side side)
{
    for (Fighter& fighter : side.fighters) {
        fighter.attack *= 2;
        fighter.hitPoints = fighter.maxHitPoints *= 2;
    }
    return side;
}

void fightGuardian(PacketReader& in, Visit& visit)
{
    Ladder& ladder = visit.kept<Ladder>();
    if (in.u8() != ladder.stage || ladder.isCleared) return visit.refuse(752, ladder.stage == 1 ? ladderBeginsAnew : failed);
    const auto guardian = GodMountainMonsterTemplate::read(rowWith(worldTable("sorvelhill").child(1), "index", ladder.stage));
    const bool wasOiled = std::exchange(ladder.isOiled, false);
    const FightMsgVO report =
        fightUnkept(visit.realm, {.type = wasOiled ? kBlessedFight : kStagedFight,
                                  .attacker = wasOiled ? oiled(sideOf(visit.role())) : sideOf(visit.role()),
                                  .defender = monsterSide(guardian.npcid, guardian.monsterlevel),
                                  .rewardsIfWon = {{.type = guardian.rewardtype, .count = guardian.rewardnum},
                                                   {.type = uint8_t(RewardType::silver), .count = guardian.rewardmoney}}});
    if (!report.rewards.empty()) {  // only a victory has any
        ladder.isCleared = ladder.stage == GodMountain::kStages;
        if (!ladder.isCleared) ++ladder.stage;
    }
    Request& reply = visit.send(752);
    reply.u16(done).u8(wasOiled).u8(ladder.stage).u8(ladder.isCleared);
    writeReport(reply, report, visit.role());
    for (const RewardVO& reward : report.rewards) visit.give(reward);
}

}  // namespace

const Service& trainingGroundService()
{
    static const Service service{
        .handlers = {{750, sendLadder}, {751, sellOil}, {752, fightGuardian}},
        .newDay = [](Visit& visit) { visit.kept<Ladder>() = {.isOiled = visit.kept<Ladder>().isOiled}; },
    };
    return service;
}

}  // namespace zav::sandbox
