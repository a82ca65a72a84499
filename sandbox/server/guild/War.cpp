#include "sandbox/server/guild/War.h"

#include "sandbox/server/Service.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/mainui/mail.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace zav::sandbox {

namespace {

constexpr int kFightsOfOthers = 3;
constexpr uint8_t kSpareBags = 4;

int lengthOf(WarPhase phase)
{
    constexpr const char* kAttributes[] = {"free_use_time", "bidding_use_time", "prepare_use_time", "attack_use_time"};
    return std::max<int>(worldTable("familyfortbattle").child("times").child(1)[kAttributes[int(phase) - 1]], 1);
}

WarPhase after(WarPhase phase) { return phase == WarPhase::fighting ? WarPhase::free : WarPhase(int(phase) + 1); }

// Holds 1 and 3 have their attackers, and somebody is about to get hold 4.
void stageHolds(War& war, int64_t now)
{
    const uint64_t first = war.guildId > kSampleGuilds ? war.guildId : kOpenGuild;
    war.holds = {{.id = 1, .owner = first, .attacker = 3, .bidder = 3, .price = 60'000},
                 {.id = 2, .owner = 2},
                 {.id = 3, .owner = 4, .attacker = 5, .bidder = 5, .price = 80'000},
                 {.id = 4, .owner = 6, .bidder = 7, .price = 40'000, .bidEndsAt = now + lengthOf(WarPhase::bidding)},
                 {.id = 5},
                 {.id = 6, .owner = 8},
                 {.id = 7, .owner = 9}};
    for (WarHold& hold : war.holds) hold.defender = hold.owner;
    war.wasOutbid = false;
}

War newWar(Visit& visit)
{
    War war{.guildId = visit.role().guildId, .phase = WarPhase::bidding};
    war.endsAt = visit.now() + lengthOf(war.phase);
    stageHolds(war, visit.now());
    if (!war.isOurs(war.holds[0].owner)) return war;

    const auto members = membersOf(visit, war.guildId);
    for (size_t gate = 0; gate < std::min<size_t>(War::kGates, members.size()); ++gate)
        war.lineUp[gate * War::kPlaces] = members[gate].id;
    war.defended.holdId = 1;  // of the war before
    for (const GuildMember& member : members)
        war.defended.given[member.id] = war.defended.fights[member.id] = member.level % 3 + 1;
    return war;
}

void callDefenders(WarField& field)
{
    for (WarFighter& defender : field.defenders)
        if (defender.gate == field.arena) defender.state = WarFighter::fighting;
}

void keepSpoils(Visit& visit, War& war, const WarHold& hold)
{
    const bool weAttacked = war.isOurs(hold.attacker);
    if (!weAttacked && !war.isOurs(hold.defender)) return;
    WarSpoils spoils{.holdId = hold.id, .isLost = !war.isOurs(hold.winner()), .endsAt = visit.now() + kDay};
    for (const WarFighter& fighter : weAttacked ? hold.field.attackers : hold.field.defenders)
        spoils.given[fighter.member.id] = 0;
    spoils.bags = uint8_t(spoils.given.size() + kSpareBags);

    size_t won = 0;
    for (const WarReport& report : hold.field.reports) {
        ++spoils.fights[weAttacked ? report.attacker.id : report.defender.id];
        won += report.isWon == weAttacked;
    }
    const Guild* rival = findGuild(visit.realm, weAttacked ? hold.defender : hold.attacker);
    if (Guild* guild = guildOf(visit); guild && rival)
        guild->note({visit.now(),
                     kFought,
                     {weAttacked ? "0" : "1", std::to_string(hold.id), spoils.isLost ? "0" : "1", rival->name,
                      std::to_string(won), std::to_string(hold.field.reports.size() - won)}});

    if (spoils.given.empty()) return;
    WarSpoils& kept = weAttacked ? war.attacked : war.defended;
    if (kept.bags > 0) shareEvenly(visit, war, kept);
    kept = std::move(spoils);
}

void decide(Visit& visit, War& war, WarHold& hold, WarField::Result result)
{
    hold.field.result = result;
    hold.owner = hold.winner();
    keepSpoils(visit, war, hold);
    if (const uint32_t stake = hold.stakes[result == WarField::taken ? 0 : 1])
        sendMail(visit, "下注的奖金", "你押中了据点战的胜方，这是你的奖金。",
                 {{.type = uint8_t(RewardType::silver), .count = 2 * stake}});
}

// Other guilds have had a few fights by the time that he looks. They send their weakest first.
void beginBattle(Visit& visit, War& war, WarHold& hold)
{
    WarField& field = hold.field;
    for (const GuildMember& member : membersOf(visit, hold.attacker)) field.attackers.push_back({member});
    for (const GuildMember& member : membersOf(visit, hold.defender)) {
        const auto slot = size_t(std::ranges::find(war.lineUp, member.id) - war.lineUp.begin());
        const size_t gate = war.isOurs(hold.defender) ? slot / War::kPlaces : field.defenders.size() % War::kGates;
        if (gate < War::kGates) field.defenders.push_back({member, WarFighter::waiting, uint8_t(gate)});
    }
    callDefenders(field);
    if (war.isOurs(hold.attacker)) return;
    for (int fights = 0; fights < kFightsOfOthers && field.result == WarField::undecided; ++fights) {
        const auto next = std::ranges::find_if(field.attackers | std::views::reverse,
                                               [](const WarFighter& f) { return f.state < WarFighter::held; });
        if (next == field.attackers.rend()) return;
        field.readyId = next->member.id;
        next->state = WarFighter::fighting;
        fightOnce(visit, war, hold);
    }
}

Side sideOfMember(Visit& visit, const GuildMember& member)
{
    return member.id == visit.role().id ? sideOf(visit.role())
                                        : rivalSide(member.id, member.name, member.templateId, member.level);
}

}  // namespace

WarFighter* WarField::attacker(uint64_t id)
{
    const auto found = std::ranges::find_if(attackers, [id](const WarFighter& fighter) { return fighter.member.id == id; });
    return found == attackers.end() ? nullptr : &*found;
}

XmlRow fortRow(uint32_t holdId) { return rowWith(worldTable("familyfortbattle").child("forts"), "id", holdId); }

std::vector<GuildMember> membersOf(Visit& visit, uint64_t guildId)
{
    Guild* guild = findGuild(visit.realm, guildId);
    if (!guild) return {};
    if (guildId == visit.role().guildId) joinGuild(*guild, visit.role());  // he has grown since
    std::vector<GuildMember> members = guild->roster;
    std::ranges::stable_sort(members, std::greater(), &GuildMember::power);
    return members;
}

// --- the phases

War& warOf(Visit& visit)
{
    War& war = visit.kept<War>();
    if (war.holds.empty() || war.guildId != visit.role().guildId) war = newWar(visit);
    for (int phases = 0; phases < 3 && war.endsAt <= visit.now(); ++phases) beginNextPhase(visit, war, war.endsAt);
    if (war.endsAt <= visit.now()) beginNextPhase(visit, war, visit.now());  // it has waited for one who was long away
    return war;
}

void beginNextPhase(Visit& visit, War& war, int64_t at)
{
    war.phase = after(war.phase);
    war.endsAt = at + lengthOf(war.phase);
    war.isDeedDone = false;
    if (war.phase == WarPhase::bidding) return stageHolds(war, at);
    for (WarHold& hold : war.holds) {
        if (war.phase == WarPhase::prepare) hold.attacker = hold.bidder;
        if (!hold.hasBattle()) continue;
        if (war.phase == WarPhase::fighting) beginBattle(visit, war, hold);
        if (war.phase == WarPhase::free && hold.field.result == WarField::undecided) decide(visit, war, hold, WarField::held);
    }
}

uint32_t secondsToNextBattle(Visit& visit)
{
    const War& war = warOf(visit);
    int64_t time = war.endsAt;
    for (WarPhase phase = after(war.phase); phase != WarPhase::fighting; phase = after(phase)) time += lengthOf(phase);
    return visit.secondsUntil(time);
}

// --- the battle

void fightOnce(Visit& visit, War& war, WarHold& hold)
{
    WarField& field = hold.field;
    WarFighter& attacker = *field.attacker(field.readyId);
    const auto defender = std::ranges::find(field.defenders, WarFighter::fighting, &WarFighter::state);
    const auto weaker = size_t(&field.attackers.back() - &attacker);  // the strongest come first
    const bool isManned = defender != field.defenders.end();
    const bool isWon = !isManned || (weaker + 1) * War::kGates > field.attackers.size() * field.arena;
    if (isManned) {
        const FightMsgVO report = fight(visit.realm, {.type = kStrongholdFight,
                                                      .attacker = sideOfMember(visit, attacker.member),
                                                      .defender = sideOfMember(visit, defender->member),
                                                      .outcome = isWon ? Outcome::won : Outcome::lost});
        field.reports.push_back({field.arena, report.reportId, isWon, attacker.member, defender->member});
    }
    if (!isWon) {
        attacker.state = WarFighter::dead;
        field.readyId = 0;
        field.buffId = 1;
        return;
    }
    for (WarFighter& beaten : field.defenders)
        if (beaten.state == WarFighter::fighting) beaten.state = &beaten == &*defender ? WarFighter::dead : WarFighter::held;
    if (field.arena == War::kGates - 1) return decide(visit, war, hold, WarField::taken);
    ++field.arena;
    callDefenders(field);
}

// --- the spoils

uint32_t bagOf(const War& war, const WarSpoils& spoils, Office office)
{
    constexpr const char* kOffices[] = {"member", "elder", "leader"};
    const std::string side = &spoils == &war.attacked ? "offence" : "defence";
    return fortRow(spoils.holdId)[(side + (spoils.isLost ? "_lose_" : "_win_") + kOffices[int(office)] + "_bag").c_str()];
}

void handOut(Visit& visit, const War& war, WarSpoils& spoils)
{
    spoils.bags = 0;
    const auto own = spoils.given.find(visit.role().id);
    if (own == spoils.given.end() || own->second == 0) return;
    sendMail(visit, "据点战的战利品", "这是分给你的一份，请收下。",
             {{.type = uint8_t(RewardType::item), .value = bagOf(war, spoils, officeOf(visit)), .count = own->second}});
}

void shareEvenly(Visit& visit, const War& war, WarSpoils& spoils)
{
    for (auto& [_, bags] : spoils.given) bags = 1;
    handOut(visit, war, spoils);
}

}  // namespace zav::sandbox
