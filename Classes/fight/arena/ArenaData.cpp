#include "fight/arena/ArenaData.h"

#include "Components/questions/toastResult.h"
#include "Net/messages/BattleReport.h"
#include "activity/activity.h"
#include "core/text/commonTexts.h"
#include "engine/Host.h"
#include "engine/base/Notifications.h"
#include "fight/arena/ArenaLayer.h"
#include "fight/arena/HeroRankingLayer.h"
#include "map/scene/MapScene.h"

#include <utility>

namespace zav {

ArenaData g_ArenaData;

namespace {

constexpr int kBetweenChallenges = 3000;  // milliseconds
constexpr int kTooLittleGold = 1002;
constexpr int kRewardTaken = 12386, kNoReward = 12387, kBought = 12388, kCleared = 12389, kNoReport = 12390;

// clang-format off
constexpr ResultToast kToasts[] = {
    {ArenaData::kReward, 0, kRewardTaken, kNewsIcon},
    {ArenaData::kReward, kAnyRefusal, kNoReward},
    {ArenaData::kAddChallenge, 0, kBought, kNewsIcon},
    {ArenaData::kAddChallenge, kTooLittleGold, kLacksGold},
    {ArenaData::kClearCD, 0, kCleared, kNewsIcon},
    {ArenaData::kBattleReport, kAnyRefusal, kNoReport},
};
// clang-format on

Request arenaRequest(ArenaData::Code code) { return {code, 0}; }  // without the area

ARENA_ROLE_INFO readTarget(PacketReader& in)
{
    return {.roleId = in.u64(),
            .name = in.text(),
            .familyName = in.text(),
            .templateId = in.u32(),
            .level = in.u8(),
            .rank = in.u32(),
            .power = in.u32()};
}

std::vector<ARENA_ROLE_INFO> readTargets(PacketReader& in)
{
    return in.list(in.u8(), [&] { return readTarget(in); });
}

// They come with every battle, and nothing shows them.
void skipBattleFigures(PacketReader& in) { in.u8(), in.u32(), in.u32(); }

std::vector<ARENA_BATTLE_INFO> readRecords(PacketReader& in)
{
    return in.list(in.u8(), [&] {
        ARENA_BATTLE_INFO record{
            .reportId = in.u64(), .attackerName = in.text(), .defenderName = in.text(), .isWon = in.u8() == 1};
        skipBattleFigures(in);
        return record;
    });
}

void OnChallenge(PacketReader& in)
{
    if (in.result() != 0) return;
    skipBattleFigures(in);
    const FightMsgVO report = FightMsgVO::read(in);
    ArenaData::CmdBaseOfArenaInfo();  // the window is renewed while the battle plays
    if (g_MapScene) g_MapScene->startFight(report, false);
}

void OnAddChallengeCount(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u8();  // the new count, which the standing brings too
    if (toastResult(kToasts, ArenaData::kAddChallenge, result)) return;
    ++g_ArenaData.baseInfo.boughtCount;  // the next one may be bought before the standing comes
    ArenaData::CmdBaseOfArenaInfo();
}

void OnClearCD(PacketReader& in)
{
    if (!toastResult(kToasts, ArenaData::kClearCD, in.result())) ArenaData::CmdBaseOfArenaInfo();
}

void OnCheckBattleReport(PacketReader& in)
{
    if (toastResult(kToasts, ArenaData::kBattleReport, in.result())) return;
    const FightMsgVO report = FightMsgVO::read(in);
    if (g_MapScene) g_MapScene->startFight(report, true);
}

}  // namespace

// --- requests

void ArenaData::CmdBaseOfArenaInfo() { arenaRequest(kBaseInfo).send(); }
void ArenaData::askAtRewardEnd()
{
    if (atRewardEnd_.beginAsking()) CmdBaseOfArenaInfo();
}
void ArenaData::enter() { arenaRequest(kBaseInfo).look(); }
void ArenaData::CmdRewardOfArena() { arenaRequest(kReward).sendOnce(); }
void ArenaData::CmdHeroRank() { arenaRequest(kHeroRank).look(); }
void ArenaData::CmdAddChallengeCount() { arenaRequest(kAddChallenge).sendOnce(); }
void ArenaData::CmdArenaRankChange() { arenaRequest(kRankChange).send(); }
void ArenaData::CmdClearCD() { arenaRequest(kClearCD).sendOnce(); }
void ArenaData::CmdChallengeChange() { arenaRequest(kChallengeChange).send(); }
void ArenaData::CmdCheckBattleReport(uint64_t reportId) { arenaRequest(kBattleReport).u64(reportId).sendOnce(); }

void ArenaData::CmdChallenge(uint32_t rank)
{
    if (challenging_.take(kBetweenChallenges)) arenaRequest(kChallenge).u32(rank).sendOnce();
}

// --- replies

void ArenaData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kBaseInfo:
            return OnBaseOfArenaInfo(in);
        case kReward:
            return OnRewardOfArenaInfo(in);
        case kHeroRank:
            return OnHeroRank(in);
        case kChallenge:
            return OnChallenge(in);
        case kAddChallenge:
            return OnAddChallengeCount(in);
        case kRankChange:
            return OnArenaRankChange(in);
        case kClearCD:
            return OnClearCD(in);
        case kChallengeChange:
            return OnChallengeChange(in);
        case kBattleReport:
            return OnCheckBattleReport(in);
        default:
            return engine::showMessage("ArenaData OnPacket 异常", "WARING");
    }
}

void ArenaData::OnBaseOfArenaInfo(PacketReader& in)
{
    baseInfo = {.rank = in.u32(),
                .rewardRank = in.u32(),
                .winCount = in.u8(),
                .loseCount = in.u8(),
                .boughtCount = in.u8(),
                .cdSeconds = Deadline::in(in.u32()),
                .leftChallenges = in.u8(),
                .rewardTaken = in.flag(),
                .rewardSeconds = Deadline::in(in.u32()),
                .targets = readTargets(in),
                .records = readRecords(in)};
    if (atRewardEnd_.endAsking(baseInfo.rewardTaken && baseInfo.rewardSeconds.isOver()))
        baseInfo.rewardSeconds = Deadline::in(1);
    refreshPending_ = HeroRankingLayer::live() != nullptr;
    if (ArenaLayer* window = ArenaLayer::live()) {
        if (!refreshPending_) window->update();
    } else if (isWished(kBaseInfo)) {
        ArenaLayer::openOnce();
        engine::post(kArenaEntered);
    }
}

void ArenaData::OnRewardOfArenaInfo(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u32(), in.u32(), in.u32();  // what was paid
    const uint32_t secondsToNext = in.u32();
    if (!toastResult(kToasts, kReward, result)) {
        baseInfo.rewardTaken = true;
        baseInfo.rewardSeconds = Deadline::in(secondsToNext);
        askForDailyWelfare();
    }
    engine::post(kArenaRewardAnswered, int(result));
}

void ArenaData::OnHeroRank(PacketReader& in)
{
    heroRanking = in.list(in.u8(), [&] {
        return ARENA_ROLE_INFO{
            .roleId = in.u64(), .name = in.text(), .level = in.u8(), .rank = in.u32(), .power = in.u32(), .trend = in.u8()};
    });
    if (!ArenaLayer::live() || !isWished(kHeroRank)) return;
    if (HeroRankingLayer* older = HeroRankingLayer::live()) older->removeSelf();
    ArenaLayer::live()->add(engine::make<HeroRankingLayer>());
}

void ArenaData::OnArenaRankChange(PacketReader& in)
{
    ARENA_BASE_INFO changed{.rank = in.u32(), .targets = readTargets(in), .records = readRecords(in)};
    baseInfo.rank = changed.rank;
    baseInfo.targets = std::move(changed.targets);
    baseInfo.records = std::move(changed.records);
    if (ArenaLayer::live()) CmdBaseOfArenaInfo();
}

void ArenaData::OnChallengeChange(PacketReader& in)
{
    readTarget(in);  // the opponent, whom the new standing lists
    if (HeroRankingLayer::live())
        refreshPending_ = true;
    else if (ArenaLayer::live())
        CmdBaseOfArenaInfo();
}

void ArenaData::onRankingClosed()
{
    if (std::exchange(refreshPending_, false)) CmdBaseOfArenaInfo();
}

}  // namespace zav
