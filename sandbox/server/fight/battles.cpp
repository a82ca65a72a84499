// Who fights, which battles are kept, and how a report is written. The fighting itself: playOut.cpp.
#include "sandbox/server/fight/battles.h"

#include "sandbox/server/Service.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

// Builds the two sides of a battle, has `playOut` fight it and writes the report for the client.
// `fight` stores the battle with its seed, not the report, and `keptReport` plays it out again on
// request. That works only as long as `playOut` depends on nothing but the battle, so whatever
// influences a fight has to be stored in it.
constexpr size_t kMostKept = 200;
constexpr int kCellsInOrder[] = {1, 3, 5, 7, 0, 2, 4, 6, 8};  // nobody stands right behind another for as long as it can be

// Ids only grow, so the first entry of the map is the oldest battle.
struct KeptBattles {
    static constexpr const char* key = "battles";
    uint64_t nextId = 700001;
    std::map<uint64_t, Battle> byId;
    SAVED(nextId, byId)
};

Fighter fighterOf(const Partner& partner, int cell)
{
    using enum Attribute;
    const int hitPoints = partner.value(hp);
    // The best of the three attacks counts: with 200 there and 1000 hit points, the attack is 100
    // + 250 = 350.
    const int best = std::max({partner.value(ninjitsuAttack), partner.value(magicAttack), partner.value(leixlaegAttack)});
    return {.templateId = partner.id,
            .level = partner.level,
            .cell = cell,
            .hitPoints = hitPoints,
            .maxHitPoints = hitPoints,
            .attack = best / 2 + hitPoints / 4};
}

FightMsgVO numbered(FightMsgVO report, uint64_t id)
{
    report.reportId = id;
    return report;
}

// --- writing

void writeSide(Request& out, const FightSide& side)
{
    out.u64(side.id).u32(side.initiative).u32(side.pvpBuffId).text(side.name).u32(side.templateId).u32(side.uniqueSkillId);
}

void writeAids(Request& out, const std::map<uint64_t, FightAidFriend>& aids)
{
    out.u8(aids.size());
    for (const auto& [id, aid] : aids) out.u64(id).u32(aid.extra).u32(aid.templateId).text(aid.name);
}

void writeFighters(Request& out, const FightMsgVO& report, uint8_t side, const Role& viewer)
{
    // Must count by the same test as the loop below, or the reader loses its place in the packet.
    out.u8(std::ranges::count(report.fighters, side, &Friends::side));
    for (const Friends& fighter : report.fighters) {
        if (fighter.side != side) continue;
        // The viewer's own figure gets a kind of its own, so the same report is written
        // differently for each reader.
        const bool isViewer = fighter.ownerId == viewer.id && fighter.templateId == viewer.templateId;
        out.u32(fighter.templateId).u16(fighter.level).u64(fighter.ownerId).u8(isViewer ? uint8_t(kOwnRole) : fighter.kind);
        out.u8(fighter.slot).u32(fighter.hitPoints).u32(fighter.maxHitPoints).u32(fighter.mana);
    }
}

void writeBuffs(Request& out, const std::vector<BufInfo>& buffs, bool afterRound)
{
    out.u8(buffs.size());
    for (const BufInfo& buff : buffs) {
        out.u32(buff.buffId).u8(buff.action);
        // Only the list after a round has this byte, so the flag must match what the reader
        // expects at that point.
        if (afterRound) out.u8(buff.critical);
        out.u16(buff.property1).u32(buff.value1).u16(buff.property2).u32(buff.value2).u8(buff.slot);
    }
}

void writeRound(Request& out, const FightRound& round)
{
    writeBuffs(out, round.buffsBefore, false);
    out.u8(round.attackerSlot);
    // Slot 0 stands for a round without an attack, in which nothing but the buffs is sent.
    if (round.attackerSlot != 0) {
        out.u32(round.skillId).u32(round.manaChange).u8(round.results.size());
        // Changes of hit points go out with the sign turned: a loss of 120, stored as -120, is
        // sent as 120.
        for (const AttackResult& hit : round.results)
            out.u8(hit.slot).u8(hit.code).u32(hit.counterSkillId).u32(-hit.hitPointChange).u32(hit.manaChange);
    }
    writeBuffs(out, round.buffsAfter, true);
}

}  // namespace

// --- sides

Side sideOf(Role& role)
{
    Side side{.id = role.id, .name = role.name, .initiative = role.initiative, .uniqueSkillId = role.uniqueSkill};
    Team& team = teamOf(role);
    // Partners without a cell, for whom `cellOf` is negative, stay out of the fight.
    for (const Partner& partner : team.partners)
        if (const int cell = team.cellOf(partner.id); cell >= 0) side.fighters.push_back(fighterOf(partner, cell));
    return side;
}

// One more partner every fifteen levels.
Side rivalSide(uint64_t id, const std::string& name, uint32_t templateId, int level)
{
    constexpr uint32_t kFirstPartner = 11, kPartners = 10;
    Side side{.id = id, .name = name, .initiative = uint32_t(10 + 2 * level)};
    // Level 24 brings two fighters, level 72 the full five.
    for (int i = 0; i <= std::min(level / 15, 4); ++i) {
        // The first is the rival himself. The others follow from his id, so he has the same team
        // each time: 800072 gives partner 16, then 19. Steps of 3 modulo 10 repeat none of the
        // four.
        const uint32_t partnerId = i == 0 ? templateId : kFirstPartner + uint32_t((id + 3 * i) % kPartners);
        // Each further partner is two levels lower, but not below 1.
        side.fighters.push_back(fighterOf({.id = partnerId, .level = std::max(1, level - 2 * i)}, kCellsInOrder[i]));
    }
    return side;
}

Side monsterSide(uint32_t npcId, int level)
{
    const XmlRow npc = rowWith(worldTable("npc").child(1), "id", npcId);
    // A `fierce` of 0 counts as 1. At level 10 and fierceness 2 that makes (160 + 400 + 100) * 2 =
    // 1320 hit points for every monster.
    const int fierceness = std::max(1, int(npc["fierce"])), hitPoints = (160 + 40 * level + level * level) * fierceness;
    Side side{.id = npcId, .name = npc["name"], .initiative = 1};
    for (XmlRow partner : npc.from("partner")) {
        if (side.fighters.size() == kSlotsASide) break;
        side.fighters.push_back({.templateId = partner["partnerid"],
                                 .level = level,
                                 .cell = kCellsInOrder[side.fighters.size()],
                                 .hitPoints = hitPoints,
                                 .maxHitPoints = hitPoints,
                                 .attack = (30 + 11 * level) * fierceness});
    }
    return side;
}

// --- keeping

FightMsgVO fightUnkept(Realm& realm, Battle battle)
{
    // This battle is not stored, so its report gets no number and cannot be asked for again.
    battle.seed = uint32_t(realm.roll(1'000'000));
    return playOut(battle);
}

FightMsgVO fight(Realm& realm, Battle battle)
{
    KeptBattles& kept = realm.part<KeptBattles>();
    // Drops the oldest before adding, so the map does not grow past the limit.
    if (kept.byId.size() >= kMostKept) kept.byId.erase(kept.byId.begin());
    battle.seed = uint32_t(realm.roll(1'000'000));
    const uint64_t id = kept.nextId++;
    // The assignment yields the stored battle, so the first report is played from the very data
    // that later replays use.
    return numbered(playOut(kept.byId[id] = std::move(battle)), id);
}

std::optional<FightMsgVO> keptReport(Realm& realm, uint64_t reportId)
{
    const KeptBattles& kept = realm.part<KeptBattles>();
    if (!kept.byId.contains(reportId)) return std::nullopt;
    return numbered(playOut(kept.byId.at(reportId)), reportId);
}

// --- reports

void writeReport(Request& out, const FightMsgVO& report, const Role& viewer)
{
    out.u64(report.reportId).u8(report.result);
    writeRewards(out, report.rewards);
    out.u8(report.header.type).u32(report.header.rebirthCopyId);
    writeSide(out, report.header.attacker);
    writeSide(out, report.header.defender);
    writeAids(out, report.attackerAids);
    writeAids(out, report.defenderAids);
    writeFighters(out, report, 1, viewer);
    writeFighters(out, report, 0, viewer);
    out.u8(report.rounds.size()).list(report.rounds, writeRound);
}

int hitPointsLeft(const FightMsgVO& report, int slot)
{
    const auto fighter = std::ranges::find(report.fighters, slot, &Friends::slot);
    // An empty slot counts as 0 hit points.
    if (fighter == report.fighters.end()) return 0;
    int left = int(fighter->hitPoints);
    // Adds up the signed changes from hits and from buffs on hit points: 500 with a hit of -120
    // and a buff of +30 leaves 410. The sum is not cut off at 0.
    for (const FightRound& round : report.rounds) {
        for (const AttackResult& hit : round.results) left += hit.slot == slot ? hit.hitPointChange : 0;
        for (const auto* buffs : {&round.buffsBefore, &round.buffsAfter})
            for (const BufInfo& buff : *buffs) left += buff.slot == slot && buff.property1 == kBuffsHitPoints ? buff.value1 : 0;
    }
    return left;
}

int damageDealt(const FightMsgVO& report)
{
    int damage = 0;
    // Looks only at the side whose slots lie above `kSlotsASide`. What a fighter there regained
    // lowers the sum.
    for (const Friends& fighter : report.fighters)
        if (fighter.slot > kSlotsASide) damage += int(fighter.hitPoints) - hitPointsLeft(report, fighter.slot);
    return damage;
}

}  // namespace zav::sandbox
