#include "Net/messages/BattleReport.h"

namespace zav {

namespace {

FightSide readSide(PacketReader& in)
{
    return {.id = in.u64(),
            .initiative = in.u32(),
            .pvpBuffId = in.u32(),
            .name = in.text(),
            .templateId = in.u32(),
            .uniqueSkillId = in.u32()};
}

FightMsg readHeader(PacketReader& in)
{
    const uint8_t type = in.u8();
    return {.type = type == 8 || type == 10 ? uint8_t(kBossFight) : type,  // played the same way
            .rebirthCopyId = in.u32(),
            .attacker = readSide(in),
            .defender = readSide(in)};
}

std::map<uint64_t, FightAidFriend> readAids(PacketReader& in)
{
    std::map<uint64_t, FightAidFriend> aids;
    for (int left = in.u8(); left > 0; --left) {
        FightAidFriend aid{.id = in.u64(), .extra = in.u32(), .templateId = in.u32(), .name = in.text()};
        aids[aid.id] = std::move(aid);
    }
    return aids;
}

void readFighters(PacketReader& in, uint8_t side, std::vector<Friends>& fighters)
{
    for (int left = in.u8(); left > 0; --left)
        fighters.push_back({.side = side,
                            .templateId = in.u32(),
                            .level = in.u16(),
                            .ownerId = in.u64(),
                            .kind = in.u8(),
                            .slot = in.u8(),
                            .hitPoints = in.u32(),
                            .maxHitPoints = in.u32(),
                            .mana = in.u32()});
}

std::vector<BufInfo> readBuffs(PacketReader& in, bool afterRound)
{
    return in.list(in.u8(), [&] {
        return BufInfo{.buffId = in.u32(),
                       .action = in.u8(),
                       .critical = afterRound ? in.u8() : uint8_t(0),
                       .property1 = in.u16(),
                       .value1 = in.i32(),
                       .property2 = in.u16(),
                       .value2 = in.i32(),
                       .slot = in.u8()};
    });
}

AttackResult readResult(PacketReader& in)
{
    return {.slot = in.u8(),
            .code = in.u8(),
            .counterSkillId = in.u32(),
            .hitPointChange = int32_t(-in.u32()),  // sent as damage
            .manaChange = in.i32()};
}

FightRound readRound(PacketReader& in)
{
    FightRound round{.buffsBefore = readBuffs(in, false), .attackerSlot = in.u8()};
    if (round.attackerSlot != 0) {
        round.skillId = in.u32();
        round.manaChange = in.i32();
        round.results = in.list(in.u8(), [&] { return readResult(in); });
    }
    round.buffsAfter = readBuffs(in, true);
    return round;
}

}  // namespace

FightMsgVO FightMsgVO::read(PacketReader& in)
{
    FightMsgVO report{.reportId = in.u64(),
                      .result = in.u8(),
                      .rewards = Util::parseRewards(in),
                      .header = readHeader(in),
                      .attackerAids = readAids(in),
                      .defenderAids = readAids(in)};
    readFighters(in, 1, report.fighters);
    readFighters(in, 0, report.fighters);
    report.rounds = in.list(in.u8(), [&] { return readRound(in); });
    return report;
}

const FightAidFriend* FightMsgVO::getAidFriendInfo(const Friends& fighter) const
{
    if (!isAidFriend(fighter)) return nullptr;
    for (const auto* aids : {&attackerAids, &defenderAids}) {
        const auto found = aids->find(fighter.ownerId);
        if (found == aids->end()) continue;
        const FightAidFriend& aid = found->second;
        if (aid.templateId == fighter.templateId || aid.extra == fighter.templateId) return &aid;
    }
    return nullptr;
}

void Util::parseFightMsgVO(PacketReader& in, FightMsgVO& report)
{
    FightMsgVO next = FightMsgVO::read(in);
    next.attackerAids.merge(report.attackerAids);
    next.defenderAids.merge(report.defenderAids);
    if (next.header.defender.name.empty()) next.header.defender.name = report.header.defender.name;
    report = std::move(next);
}

}  // namespace zav
