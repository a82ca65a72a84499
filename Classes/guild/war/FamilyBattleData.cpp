#include "guild/war/FamilyBattleData.h"

#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

FamilyBattleData g_FamilyBattleData;

namespace {

struct RoleInSlot {
    uint64_t roleId;  // 0: nobody
    HOLDDEFENCEINFO slot;
};

struct RoleState {
    uint64_t roleId;
    FightRoleInfo::State state;
};

// Every list of the war has a count of one byte.
template <class Read>
auto readList(PacketReader& in, Read readOne)
{
    return in.list(in.u8(), [&] { return readOne(in); });
}

template <class Row, class Key>
std::map<Key, Row> byKey(const std::vector<Row>& rows, Key Row::*key)
{
    std::map<Key, Row> all;
    for (const Row& row : rows) all.emplace(row.*key, row);
    return all;
}

WarFamily readFamily(PacketReader& in) { return {in.u64(), in.text()}; }
HOLDDEFENCEINFO readSlot(PacketReader& in) { return {in.u8(), in.u8()}; }
RoleInSlot readRoleInSlot(PacketReader& in) { return {in.u64(), readSlot(in)}; }
RoleState readRoleState(PacketReader& in) { return {in.u64(), FightRoleInfo::State(in.u8())}; }
HoldBid readBid(PacketReader& in, WarFamily family) { return {std::move(family), in.u32(), in.u8(), Deadline::in(in.u32())}; }

// Its bid and its battle stay: he reads on who has won, or watches.
StrongHoldInfo readHold(PacketReader& in)
{
    const uint32_t id = in.u32();
    const StrongHoldInfo* before = g_FamilyBattleData.hold(id);
    StrongHoldInfo now = before ? *before : StrongHoldInfo{.holdId = id};
    now.owner = readFamily(in);
    now.defender = readFamily(in);
    now.attacker = readFamily(in);
    now.winnerFamilyId = in.u64();
    return now;
}

HOLDBETINFO readBets(PacketReader& in)
{
    const auto side = [&] { return HOLDBETINFO::Side{readFamily(in), in.u64(), in.u8(), in.u64(), in.u32()}; };
    return {in.u32(), side(), side()};
}

FAMILYHOLDDEFENCEINFODEL readMember(PacketReader& in, uint64_t roleId)
{
    return {roleId, in.text(), in.u32(), in.u8(), in.u32()};
}

FightRoleInfo readFighter(PacketReader& in)
{
    return {in.u64(), in.text(), in.u8(), in.u32(), FightRoleInfo::State(in.u8()), in.u32()};
}

FightReportInfo readReport(PacketReader& in)
{
    FightReportInfo report{in.u8(), in.u64(), in.u8() == 1, in.u64(), in.text()};
    readFamily(in);  // after each fighter come an id and a name that nothing shows
    in.u64();
    report.defenderRoleName = in.text();
    readFamily(in);
    return report;
}

HOLDWINNERREWARDINFO readReceiver(PacketReader& in)
{
    return {in.u64(), in.text(), GuildPost(in.u8()), in.u32(), in.u8(), in.u8(), in.u32(), in.u8(), in.u32()};
}

void setState(std::vector<FightRoleInfo>& fighters, RoleState change)
{
    for (FightRoleInfo& fighter : fighters)
        if (fighter.roleId == change.roleId) fighter.state = change.state;
}

}  // namespace

// --- questions

bool WarFamily::isMine() const { return id != 0 && id == hero().familyId; }

const FightRoleInfo* StrongHoldInfo::readyAttacker() const
{
    const auto ready = std::ranges::find(attackers, readyAttackerId, &FightRoleInfo::roleId);
    return ready == attackers.end() || ready->isOut() ? nullptr : &*ready;
}

const StrongHoldInfo* FamilyBattleData::hold(uint32_t id) const
{
    const auto found = std::ranges::find(holdList, id, &StrongHoldInfo::holdId);
    return found == holdList.end() ? nullptr : &*found;
}

StrongHoldInfo* FamilyBattleData::holdToChange(uint32_t id) { return const_cast<StrongHoldInfo*>(hold(id)); }

const StrongHoldInfo& FamilyBattleData::battle() const
{
    static const StrongHoldInfo none;
    const StrongHoldInfo* entered = hold(fightHoldId);
    return entered ? *entered : none;
}

WarView FamilyBattleData::getMyView(uint32_t holdId) const
{
    if (holdId == 0 || holdId > kHolds) engine::log("FamilyBattleData::getMyView() ====== error!");
    const StrongHoldInfo* fought = hold(holdId);
    const auto byOffice = [this](WarView leader, WarView elder, WarView member) {
        return myPost == GuildPost::leader ? leader : myPost == GuildPost::elder ? elder : member;
    };
    if (fought && fought->attacker.isMine())
        return byOffice(WarView::attackLeader, WarView::attackElder, WarView::attackMember);
    if (fought && fought->defender.isMine())
        return byOffice(WarView::defenceLeader, WarView::defenceElder, WarView::defenceMember);
    return WarView::onlooker;
}

// A guild bids for one hold at a time, and not for its own.
bool FamilyBattleData::mayBid(const StrongHoldInfo& hold) const
{
    const auto isOurs = [](const StrongHoldInfo& other) { return other.bid.family.isMine(); };
    return hold.bid.isOpen() && myPost != GuildPost::member && !hold.defender.isMine() &&
           std::ranges::none_of(holdList, isOurs);
}

void FamilyBattleData::beginPhase(eStringHoldType phase, uint32_t seconds, Deadline start)
{
    if (phase == eStringHoldType::free)
        for (StrongHoldInfo& one : holdList) one.bid = {};  // of the war that is over
    holdState = phase;
    phaseEnds = start.then(seconds);
    isPhaseTimed_ = seconds > 0 && phase >= eStringHoldType::free && phase <= eStringHoldType::fighting;
}

// --- the map

void FamilyBattleData::enterWar() { request(kBaseInfo).look(); }

void FamilyBattleData::askAtPhaseEnd()
{
    if (atPhaseEnd_.beginAsking()) request(kBaseInfo).send();
}

bool FamilyBattleData::getStrongHoldBaseInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    const auto post = GuildPost(in.u8());
    const auto phase = eStringHoldType(in.u8());
    const uint32_t phaseSeconds = in.u32(), resourceSeconds = in.u32();
    holdList = readList(in, readHold);
    myPost = post;
    beginPhase(phase, atPhaseEnd_.endAsking(phaseSeconds == 0) ? 1 : phaseSeconds);
    nextResource = Deadline::in(resourceSeconds);
    return true;
}

// --- bidding

void FamilyBattleData::sendBiddingBaseInfo() { request(kBiddingInfo).look(); }
void FamilyBattleData::sendBidding(uint8_t option, uint32_t holdId) { request(kBid).u8(option).u32(holdId).sendOnce(); }

bool FamilyBattleData::getBiddingBaseInfo(PacketReader& in)
{
    struct Row {
        uint32_t holdId;
        uint8_t attackerCount;
        HoldBid bid;
    };
    const auto post = GuildPost(in.u8());
    const uint32_t fund = in.u32();
    const uint8_t level = in.u8();
    const auto rows = in.list(in.u8(), [&] {
        const uint32_t holdId = in.u32();
        const WarFamily family = readFamily(in);
        return Row{holdId, in.u8(), readBid(in, family)};
    });

    myPost = post;
    familyFund = fund;
    familyLevel = level;
    for (StrongHoldInfo& one : holdList) one.bid = {};  // may be of the last war
    for (const Row& row : rows) {
        StrongHoldInfo* changed = holdToChange(row.holdId);
        if (!changed) continue;
        changed->attackerCount = row.attackerCount;
        changed->bid = row.bid;
    }
    return true;
}

bool FamilyBattleData::getBiddingNotify(PacketReader& in)
{
    const uint32_t fund = in.u32(), holdId = in.u32();
    const HoldBid bid = readBid(in, readFamily(in));

    familyFund = fund;
    if (StrongHoldInfo* changed = holdToChange(holdId)) {
        changed->bid = bid;
        if (bid.state == 1) changed->attacker = bid.family;
    }
    return true;
}

// --- betting

void FamilyBattleData::cmdFamilyHoldBetinfo() { request(kBetInfo).look(); }

void FamilyBattleData::cmdFamilyHoldBet(uint32_t holdId, BetSide side, uint8_t tier)
{
    request(kBet).u32(holdId).u8(uint8_t(side)).u8(tier).sendOnce();
}

bool FamilyBattleData::getFamilyHoldBetinfo(PacketReader& in)
{
    betInfoMap = byKey(readList(in, readBets), &HOLDBETINFO::holdId);
    return true;
}

bool FamilyBattleData::getFamilyHoldBet(PacketReader& in)
{
    if (in.result() != 0) return false;
    const HOLDBETINFO bets = readBets(in);
    if (const auto known = betInfoMap.find(bets.holdId); known != betInfoMap.end() && bets.isStaked()) known->second = bets;
    return true;
}

// --- the line-up

void FamilyBattleData::cmdHoldDefenceInfo(uint32_t holdId) { request(kDefenceInfo).u32(holdId).send(); }
void FamilyBattleData::sendHoldGoToBattleOneKey(uint32_t holdId) { request(kOneKey).u32(holdId).sendOnce(); }

void FamilyBattleData::cmdHoldGotoBattle(uint32_t holdId, uint64_t roleId, HOLDDEFENCEINFO slot)
{
    request(kGotoBattle).u32(holdId).u64(roleId).u8(slot.gate).u8(slot.place).send();
}

void FamilyBattleData::cmdHoldGoDownBattle(uint32_t holdId, HOLDDEFENCEINFO slot)
{
    constexpr uint64_t kNoSuccessor = 0;
    request(kGoDownBattle).u32(holdId).u8(slot.gate).u8(slot.place).u64(kNoSuccessor).send();
}

void FamilyBattleData::cmdHoldSwap(uint32_t holdId, uint64_t roleId, HOLDDEFENCEINFO slot)
{
    request(kSwap).u32(holdId).u64(roleId).u8(slot.gate).u8(slot.place).send();
}

bool FamilyBattleData::getFamilyHoldDefencePlayerInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    const auto members = in.list(in.u8(), [&] { return readMember(in, in.u64()); });
    const auto placed = readList(in, readRoleInSlot);

    defenceInfo = {byKey(members, &FAMILYHOLDDEFENCEINFODEL::roleId), {}};
    for (const RoleInSlot& one : placed) defenceInfo.slots.emplace(one.roleId, one.slot);
    return true;
}

bool FamilyBattleData::getHoldGotoBattleInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    const RoleInSlot comes = readRoleInSlot(in);
    const uint64_t goes = in.u64();

    defenceInfo.slots.erase(goes);  // first: after a repeated drag he takes his own place
    if (comes.roleId != 0) defenceInfo.slots[comes.roleId] = comes.slot;
    return true;
}

bool FamilyBattleData::getHoldGoDownBattleInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    const RoleInSlot goes = readRoleInSlot(in);
    const uint64_t comes = in.u64();

    if (comes != 0) defenceInfo.slots[comes] = goes.slot;
    defenceInfo.slots.erase(goes.roleId);
    return true;
}

bool FamilyBattleData::getHoldSwapInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    for (const RoleInSlot& moved : {readRoleInSlot(in), readRoleInSlot(in)})
        if (defenceInfo.slots.contains(moved.roleId)) defenceInfo.slots[moved.roleId] = moved.slot;
    return true;
}

bool FamilyBattleData::getHoldGoToBattleOneKey(PacketReader& in)
{
    if (in.result() != 0) return false;
    const auto placed = in.list(in.u8(), [&] {
        const RoleInSlot one = readRoleInSlot(in);
        return std::pair(one.slot, readMember(in, one.roleId));
    });

    defenceInfo.slots.clear();
    for (const auto& [slot, member] : placed) {
        defenceInfo.slots.emplace(member.roleId, slot);
        if (defenceInfo.members.contains(member.roleId)) defenceInfo.members[member.roleId] = member;
    }
    return true;
}

// --- the battlefield. Its messages are read into a copy of the hold.

void FamilyBattleData::sendEnterHoldField(uint32_t holdId)
{
    if (hold(holdId) && !isAwaited(kEnterField) && request(kEnterField).u32(holdId).look()) fightHoldId = holdId;
}

void FamilyBattleData::sendLeaveHoldField() const { request(kLeaveField).u32(fightHoldId).send(); }
void FamilyBattleData::sendSetAttacker(uint64_t roleId) const { request(kSetAttacker).u32(fightHoldId).u64(roleId).send(); }
void FamilyBattleData::sendAttack() const { request(kAttack).u32(fightHoldId).sendOnce(); }
void FamilyBattleData::sendMyFamilyBattle() { request(kMyBattles).look(); }

bool FamilyBattleData::getEnterHoldField(PacketReader& in)
{
    if (in.result() != 0) return false;
    StrongHoldInfo now = battle();
    now.fightResult = StrongHoldInfo::Result(in.u8());
    now.fightArena = in.u8();
    now.attacker = readFamily(in);
    now.attackerBuffId = in.u32();
    now.readyAttackerId = in.u64();
    now.attackerCount = in.u8();
    now.attackers = readList(in, readFighter);
    now.defender = readFamily(in);
    now.defenderCount = in.u8();
    now.defenders = readList(in, readFighter);
    now.reports = readList(in, readReport);
    std::erase_if(now.attackers, [](const FightRoleInfo& fighter) { return fighter.isOut(); });

    StrongHoldInfo* entered = holdToChange(fightHoldId);
    if (entered) *entered = std::move(now);
    return entered;
}

bool FamilyBattleData::getSetAttacker(PacketReader& in)
{
    if (in.result() != 0) return false;
    StrongHoldInfo* changed = holdToChange(in.u32());
    const uint64_t next = in.u64(), last = in.u64();
    if (!changed) return false;

    changed->readyAttackerId = next;
    setState(changed->attackers, {next, FightRoleInfo::fighting});
    setState(changed->attackers, {last, FightRoleInfo::waiting});
    return true;
}

bool FamilyBattleData::getAttackNotify(PacketReader& in)
{
    StrongHoldInfo now = battle();
    now.fightResult = StrongHoldInfo::Result(in.u8());
    now.attackerBuffId = in.u32();
    now.attackerCount = in.u8();
    now.fightArena = in.u8();
    now.lastAttackResult = in.u8();
    const RoleState attacker = readRoleState(in);
    setState(now.defenders, readRoleState(in));
    now.defenderCount = in.u8();
    for (const RoleState& change : readList(in, readRoleState)) setState(now.defenders, change);
    for (const FightReportInfo& report : readList(in, readReport)) now.reports.push_back(report);

    if (std::ranges::count(now.attackers, attacker.roleId, &FightRoleInfo::roleId) > 0) {
        setState(now.attackers, attacker);
        now.readyAttackerId = attacker.state == FightRoleInfo::fighting ? attacker.roleId : 0;
    }
    if (now.fightResult == StrongHoldInfo::attackersWon) now.winnerFamilyId = now.attacker.id;
    if (now.fightResult == StrongHoldInfo::defendersWon) now.winnerFamilyId = now.defender.id;

    StrongHoldInfo* entered = holdToChange(fightHoldId);
    if (entered) *entered = std::move(now);
    return entered;
}

bool FamilyBattleData::getMyFamilyBattle(PacketReader& in)
{
    if (in.result() != 0) return false;
    const auto section = [&] {
        in.u32();  // nothing shows it
        return readList(in, readReport);
    };
    auto first = section();
    defenceReports = section();
    attackReports = std::move(first);
    return true;
}

// --- the spoils

void FamilyBattleData::cmdFamilyRewardInfo() { request(kRewardInfo).send(); }
void FamilyBattleData::cmdAward(uint32_t holdId) { request(kAward).u32(holdId).sendOnce(); }
void FamilyBattleData::cmdWinnerRewardInfo(uint32_t holdId) { request(kWinnerRewardInfo).u32(holdId).send(); }

void FamilyBattleData::cmdHoldWinReward(uint32_t holdId, const std::map<uint64_t, uint8_t>& bagsByRole)
{
    const auto write = [](Request& out, const auto& share) { out.u64(share.first).u8(share.second); };
    request(kWinReward).u32(holdId).u8(unsigned(bagsByRole.size())).list(bagsByRole, write).sendOnce();
}

bool FamilyBattleData::reqFamilyRewardInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    spoils = {.ownHoldId = in.u32(),
              .nextFight = Deadline::in(in.u32()),
              .defended = {in.u32(), in.u8()},
              .attacked = {in.u32(), in.u8()},
              .autoReward = Deadline::in(in.u32())};
    return true;
}

bool FamilyBattleData::reqAward(PacketReader& in)
{
    if (in.result() != 0) return false;
    spoils.ownHoldId = in.u32();
    return true;
}

bool FamilyBattleData::reqWinnerRewardInfo(PacketReader& in)
{
    if (in.result() != 0) return false;
    winnerReward = {in.u32(), in.u32(), in.u8(), byKey(readList(in, readReceiver), &HOLDWINNERREWARDINFO::roleId)};
    return true;
}

}  // namespace zav
