#include "sidegame/escort/Convoy.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/messages/BattleReport.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "map/scene/MapScene.h"
#include "sidegame/escort/ConvoyRob.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace zav {

using engine::post;

Convoy g_Convoy;

namespace {

constexpr int kSpedUp = 8197, kPaidOut = 8199;

// clang-format off
constexpr ResultToast kToasts[] = {
    {Convoy::kRefresh, 1613, 8182}, {Convoy::kRefresh, 1614, 8183}, {Convoy::kRefresh, 1615, kLacksGold},
    {Convoy::kStart, 1602, 8184}, {Convoy::kStart, 1603, 8185},
    {Convoy::kRob, 1604, 8186}, {Convoy::kRob, 1605, 8187}, {Convoy::kRob, 1606, 8188}, {Convoy::kRob, 1607, 8189},
    {Convoy::kRob, 1608, 8190}, {Convoy::kRob, 1609, 8191}, {Convoy::kRob, 1610, 8192},
    {Convoy::kRob, 1861, 8193}, {Convoy::kRob, 1862, 8194}, {Convoy::kRob, 1863, 8195},
    {Convoy::kClearRobCD, 1611, 8196}, {Convoy::kClearRobCD, 1612, kLacksGold},
    {Convoy::kSpeedup, 0, kSpedUp, kNewsIcon}, {Convoy::kSpeedup, 1616, 8198}, {Convoy::kSpeedup, 1617, kLacksGold},
    {Convoy::kFinish, 0, kPaidOut, kNewsIcon},
    {Convoy::kFinish, 1618, 8200}, {Convoy::kFinish, 1619, kLacksVipLevel}, {Convoy::kFinish, 1620, kLacksGold},
    {Convoy::kBestTask, 1621, kLacksVipLevel}, {Convoy::kBestTask, 1622, kLacksGold},
    {Convoy::kArrived, 0, kPaidOut, kNewsIcon},
};
// clang-format on

ConvoyRewards readRewards(PacketReader& in) { return {in.u32(), in.u32()}; }
std::string readHelperName(PacketReader& in) { return in.u64() != 0 ? in.text() : ""; }  // after his id, if there is one

void OnFightReport(PacketReader& in)
{
    if (in.result() != 0) return;
    const FightMsgVO report = FightMsgVO::read(in);
    if (g_MapScene) g_MapScene->startFight(report, true);
}

}  // namespace

PlayerConvoy PlayerConvoy::read(PacketReader& in)
{
    return {.playerId = in.u64(),
            .isEnemy = in.flag(),
            .roleTemplateId = in.u32(),
            .level = in.u8(),
            .taskLevel = in.u8(),
            .remainTime = Deadline::in(in.u32()),
            .name = in.text(),
            .guildId = in.u64(),
            .guildName = in.text(),
            .power = in.u32(),
            .robbedCount = in.u8(),
            .helperId = in.u64()};
}

ConvoyRewards PlayerConvoy::loot() const { return g_NinjiaTaskTplMgr.robberShare(hero().level, level, taskLevel); }

ConvoyEnemy ConvoyEnemy::read(PacketReader& in)
{
    return {.playerId = in.u64(), .name = in.text(), .level = in.u8(), .guildId = in.u64(), .guildName = in.text()};
}

// --- what is known

const PlayerConvoy* Convoy::FindPlayerConvoy(uint64_t id) const
{
    const auto found = std::ranges::find(hallConvoys, id, &PlayerConvoy::playerId);
    return found == hallConvoys.end() ? nullptr : &*found;
}

std::vector<const PlayerConvoy*> Convoy::SortConvoyPlayers() const
{
    std::map<std::tuple<bool, int, unsigned, uint64_t>, const PlayerConvoy*> byRank;  // one that came twice stands once
    for (const PlayerConvoy& escort : hallConvoys)
        byRank.try_emplace({!escort.isEnemy, -escort.taskLevel, escort.remainTime.left(), escort.playerId}, &escort);
    std::vector<const PlayerConvoy*> sorted;
    for (const auto& [rank, escort] : byRank) sorted.push_back(escort);
    return sorted;
}

void Convoy::dropArrived()
{
    if (std::erase_if(hallConvoys, [](const PlayerConvoy& escort) { return escort.remainTime.isOver(); }) == 0) return;
    post(kConvoyHallChanged);
    if (hallConvoys.empty() && pageCount > 1) CmdAskConvoyList(1);  // an empty page has no buttons that lead to the others
}

uint32_t Convoy::refreshPrice() const
{
    const NinjiaTaskRules& rules = g_NinjiaTaskTplMgr.rules();
    return uint32_t(std::min<uint64_t>((uint64_t(refreshCount) + 1) * rules.refreshGold, rules.refreshTop));
}

uint32_t Convoy::speedupPrice() const { return (speedupCount + 1) * g_NinjiaTaskTplMgr.rules().speedupTaskGold; }

// No request asks for these, and the server may have told them already. Prices wait for its word: none is named too low.
void Convoy::beginDay()
{
    const NinjiaTaskRules& rules = g_NinjiaTaskTplMgr.rules();
    tasksLeft = std::max(tasksLeft, rules.taskNum);
    robLeft = std::max(robLeft, rules.robNum);
    post(kOwnConvoyChanged);
    post(kConvoyHallChanged);
}

// --- requests

void Convoy::CmdAskConvoyList(uint32_t page) { request(kList).u32(page).send(); }
void Convoy::CmdRefreshTask() { request(kRefresh).sendCalmly(); }
void Convoy::CmdStartConvoy() { request(kStart).sendOnce(); }
void Convoy::CmdClearRobCD() { request(kClearRobCD).sendOnce(); }
void Convoy::CmdSpeedupTask() { request(kSpeedup).sendOnce(); }
void Convoy::CmdImmediateFinish() { request(kFinish).sendOnce(); }
void Convoy::CmdAskEnemyList() { request(kEnemies).send(); }
void Convoy::CmdAskLog() { request(kLog).send(); }
void Convoy::CmdRefreshToBestTask() { request(kBestTask).sendOnce(); }
void Convoy::CmdDelEnemy(uint64_t id) { request(kDelEnemy).u64(id).send(); }
void Convoy::CmdViewFightReport(uint64_t reportId) { request(kFightReport).u64(reportId).sendOnce(); }
void Convoy::CmdLeaveConvoyHall() { request(kLeaveHall).send(); }

void Convoy::CmdRobConvoy(uint64_t target, bool callShadow, bool payGold)
{
    request(kRob).u64(target).u8(callShadow).u8(payGold).sendOnce();
}

// --- replies

void Convoy::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (const auto code = Code(packet->opcode())) {
        case kList:
            return OnConvoyList(in);
        case kRefresh:
        case kBestTask:
            return OnNewTask(in, code);
        case kStart:
            return OnStart(in);
        case kRob:
            return OnRob(in);
        case kClearRobCD:
            return OnClearRobCD(in);
        case kSpeedup:
            return OnSpeedup(in);
        case kFinish:
        case kArrived:
            return OnFinish(in, code);
        case kEnemies:
            return OnEnemyList(in);
        case kLog:
            return OnLog(in);
        case kOwnState:
            return OnOwnState(in);
        case kDelEnemy:
            return OnDelEnemy(in);
        case kRobCDOver:
            return setRobCooldown(0);
        case kRewardsCut:
            return OnRewardsCut(in);
        case kFightReport:
            return OnFightReport(in);
        case kTimeChanged:
            return OnTimeChanged(in);
        case kLeaveHall:
            return;
    }
}

// --- of his own task

void Convoy::OnOwnState(PacketReader& in)
{
    Convoy told = *this;
    told.taskState = ConvoyState(in.u8());
    told.helperName = readHelperName(in);
    told.taskRemainTime = Deadline::in(in.u32());
    told.rewards = readRewards(in);
    told.tasksLeft = in.u8();
    told.robLeft = in.u8();
    told.robCDTime = Deadline::in(in.u32());
    told.curTaskLevel = in.u8();
    told.refreshCount = in.u32();
    told.speedupCount = in.u32();
    *this = std::move(told);
    post(kOwnConvoyChanged);
    post(kConvoyHallChanged);
}

void Convoy::OnNewTask(PacketReader& in, Code code)
{
    if (toastResult(kToasts, code, in.result())) return;
    const uint8_t level = in.u8();
    if (code == kRefresh) refreshCount = in.u32();
    curTaskLevel = level;
    post(kOwnConvoyChanged);
}

void Convoy::OnStart(PacketReader& in)
{
    if (toastResult(kToasts, kStart, in.result())) return;
    Convoy told = *this;
    told.curTaskLevel = in.u8();
    told.taskRemainTime = Deadline::in(in.u32());
    told.tasksLeft = in.u8();
    told.rewards = readRewards(in);
    told.helperName = readHelperName(in);
    told.taskState = ConvoyState::escorting;
    *this = std::move(told);
    post(kOwnConvoyChanged);
    addToLog({{.kind = ConvoyLog::Kind::started, .time = engine::wallSeconds(), .taskLevel = curTaskLevel}});
}

void Convoy::OnSpeedup(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint32_t seconds = in.u32(), count = in.u32();
    if (toastResult(kToasts, kSpeedup, result)) return;
    taskRemainTime = Deadline::in(seconds);
    speedupCount = count;
    if (seconds == 0) taskState = ConvoyState::none;
    post(kOwnConvoyChanged);
}

void Convoy::OnFinish(PacketReader& in, Code code)
{
    const uint16_t result = in.result();
    const uint8_t level = in.u8();
    const uint32_t seconds = in.u32();
    const ConvoyRewards paid = readTypedRewards(in);
    if (toastResult(kToasts, code, result, {paid.silver, paid.fame})) return;
    curTaskLevel = 0;
    taskState = ConvoyState::none;
    taskRemainTime = Deadline::in(seconds);
    post(kOwnConvoyChanged);
    addToLog({{.kind = ConvoyLog::Kind::finished, .time = engine::wallSeconds(), .taskLevel = level, .rewards = paid}});
}

void Convoy::OnRewardsCut(PacketReader& in)
{
    rewards = readRewards(in);
    post(kOwnConvoyChanged);
    CmdAskLog();  // it tells of the robbery
}

// --- of the hall

void Convoy::OnConvoyList(PacketReader& in)
{
    Convoy told = *this;
    told.curPage = in.u32();
    told.pageCount = in.u32();
    told.hallConvoys = in.list(in.u8(), [&] { return PlayerConvoy::read(in); });
    told.taskState = ConvoyState(in.u8());
    told.taskRemainTime = Deadline::in(in.u32());
    told.robCDTime = Deadline::in(in.u32());
    *this = std::move(told);
    post(kOwnConvoyChanged);
    post(kConvoyHallChanged);
}

void Convoy::OnTimeChanged(PacketReader& in)
{
    const uint64_t id = in.u64();
    in.u8();  // of no use
    const Deadline end = Deadline::in(in.u32());
    for (PlayerConvoy& escort : hallConvoys)
        if (escort.playerId == id) escort.remainTime = end;
}

void Convoy::OnRob(PacketReader& in)
{
    if (toastResult(kToasts, kRob, in.result())) return;
    const uint64_t target = in.u64();
    in.u8();  // of no use, like the byte after the report
    const uint8_t robberiesLeft = in.u8();
    const uint32_t cooldown = in.u32();
    const uint8_t timesRobbed = in.u8();
    const FightMsgVO report = FightMsgVO::read(in);
    in.u8();
    const ConvoyLogList log = ConvoyLogList::read(in);
    if (log.isWhole)
        g_ConvoyRob.shadowLeft = in.u8();
    else
        ConvoyRob::CmdAskCallupShadowNum();

    robLeft = robberiesLeft;
    for (PlayerConvoy& escort : hallConvoys)
        if (escort.playerId == target) escort.robbedCount = timesRobbed;
    if (g_MapScene) g_MapScene->startFight(report, false);
    setRobCooldown(cooldown);
    addToLog(log.records);
    post(kConvoyAttacked);
}

void Convoy::OnClearRobCD(PacketReader& in)
{
    if (!toastResult(kToasts, kClearRobCD, in.result())) setRobCooldown(in.u32());
}

void Convoy::setRobCooldown(uint32_t seconds)
{
    robCDTime = Deadline::in(seconds);
    post(kConvoyHallChanged);
}

// --- of enemies and log

void Convoy::OnEnemyList(PacketReader& in)
{
    enemies = in.list(in.u8(), [&] { return ConvoyEnemy::read(in); });
    post(kConvoyEnemiesChanged);
}

void Convoy::OnDelEnemy(PacketReader& in)
{
    if (in.result() != 0) return;
    const auto enemy = std::ranges::find(enemies, in.u64(), &ConvoyEnemy::playerId);
    if (enemy != enemies.end()) enemies.erase(enemy);
    post(kConvoyEnemiesChanged);
}

void Convoy::OnLog(PacketReader& in)
{
    logQueue = ConvoyLogList::read(in).records;
    post(kConvoyLogChanged);
}

void Convoy::addToLog(const std::vector<ConvoyLog>& records)
{
    logQueue.insert(logQueue.end(), records.begin(), records.end());
    post(kConvoyLogChanged);
}

}  // namespace zav
