// The requests of the stronghold war; its rules are in War.h. The hero's first bid is outbid at once, and his second wins.
#include "activity/helper/tiles.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/guild/War.h"
#include "sandbox/server/mainui/mail.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

constexpr uint16_t kDone = 0, kRefused = 1;
constexpr uint64_t kRivalBidder = 10;
constexpr int kBidSeconds = 60;

void writeGuild(Request& out, Visit& visit, uint64_t id)
{
    const Guild* guild = findGuild(visit.realm, id);
    out.u64(id).text(guild ? guild->name : "");
}

uint32_t fundsOf(Visit& visit) { return guildOf(visit) ? guildOf(visit)->funds : 0; }

// The hold, while the hero leads the guild on that side of it in that phase; else null.
WarHold* commanded(Visit& visit, uint32_t holdId, uint64_t WarHold::*side, WarPhase phase)
{
    War& war = warOf(visit);
    WarHold* hold = war.hold(holdId);
    return hold && war.phase == phase && war.isOurs(hold->*side) && officeOf(visit) == Office::leader ? hold : nullptr;
}

// --- the map

void tellMap(PacketReader&, Visit& visit)
{
    War& war = warOf(visit);
    if (war.isDeedDone) beginNextPhase(visit, war, visit.now());
    war.isDeedDone = war.phase == WarPhase::free;

    Request& reply = visit.send(930);
    reply.u16(kDone).u8(uint8_t(officeOf(visit))).u8(uint8_t(war.phase)).u32(visit.secondsUntil(war.endsAt));
    reply.u32(0);  // until the hold yields again: it always does, for the guild's funds
    reply.u8(war.holds.size()).list(war.holds, [&](Request& out, const WarHold& hold) {
        out.u32(hold.id);
        for (const uint64_t guild : {hold.owner, hold.defender, hold.attacker}) writeGuild(out, visit, guild);
        out.u64(hold.winner());
    });
}

// --- bidding

void writeBid(Request& out, Visit& visit, const WarHold& hold)
{
    out.u32(hold.price).u8(hold.attacker != 0).u32(visit.secondsUntil(hold.bidEndsAt));
}

void tellBids(PacketReader&, Visit& visit)
{
    const War& war = warOf(visit);
    Request& reply = visit.send(931);
    reply.u8(uint8_t(officeOf(visit))).u32(fundsOf(visit)).u8(guildOf(visit) ? guildOf(visit)->level : 0);
    reply.u8(war.holds.size()).list(war.holds, [&](Request& out, const WarHold& hold) {
        out.u32(hold.id);
        writeGuild(out, visit, hold.bidder);
        out.u8(fortRow(hold.id)["standard_num"]);
        writeBid(out, visit, hold);
    });
}

void announceBid(Visit& visit, const WarHold& hold)
{
    Request& push = visit.send(933);
    push.u32(fundsOf(visit)).u32(hold.id);
    writeGuild(push, visit, hold.bidder);
    writeBid(push, visit, hold);
}

uint32_t nextPrice(const WarHold& hold, bool isHigh)
{
    const XmlRow fort = fortRow(hold.id);
    const uint32_t base = hold.bidder ? hold.price : uint32_t(fort["origin_price"]);
    if (isHigh) return base + uint32_t(fort["add_price10"]);
    return hold.bidder ? base + uint32_t(fort["add_price"]) : base;
}

void bid(PacketReader& in, Visit& visit)
{
    const bool isHigh = in.flag();
    War& war = warOf(visit);
    WarHold* hold = war.hold(in.u32());
    Guild* guild = guildOf(visit);
    if (officeOf(visit) == Office::member) return visit.refuse(932, kOfficeTooLow);
    if (!hold || hold->attacker || war.phase != WarPhase::bidding || war.isDeedDone) return visit.refuse(932, kRefused);
    const uint32_t price = nextPrice(*hold, isHigh);
    if (guild->funds < price) return visit.refuse(932, kTooLittleFunds);

    hold->bidder = guild->id;
    hold->price = price;
    hold->bidEndsAt = visit.now() + (war.wasOutbid ? 0 : kBidSeconds);
    if (war.wasOutbid) {
        guild->funds -= price;
        hold->attacker = guild->id;
        war.isDeedDone = true;
    }
    Request& reply = visit.send(932);
    reply.u16(kDone).u32(guild->funds).u32(hold->id).u64(guild->id);
    writeBid(reply, visit, *hold);
    announceBid(visit, *hold);
    if (std::exchange(war.wasOutbid, true)) return;

    hold->bidder = kRivalBidder;
    hold->price = nextPrice(*hold, false);
    announceBid(visit, *hold);
}

// --- betting

void writeBets(Request& out, Visit& visit, const WarHold& hold)
{
    out.u32(hold.id);
    for (const size_t side : {0, 1}) {
        const uint64_t guild = side == 0 ? hold.attacker : hold.defender;
        const auto members = membersOf(visit, guild);
        uint64_t power = 0;
        for (const GuildMember& member : members) power += member.power;
        writeGuild(out, visit, guild);
        out.u64(power).u8(members.size()).u64(power * (2 + hold.id % 3) + hold.stakes[side]).u32(hold.stakes[side]);
    }
}

void tellBets(PacketReader&, Visit& visit)
{
    const auto& holds = warOf(visit).holds;
    Request& reply = visit.send(934);
    reply.u8(unsigned(std::ranges::count_if(holds, &WarHold::hasBattle)));
    for (const WarHold& hold : holds)
        if (hold.hasBattle()) writeBets(reply, visit, hold);
}

uint32_t stakeOf(int level, int tier)
{
    for (XmlRow row : worldTable("familyfortbattle").child("bets"))
        if (level <= int(row["max_level"])) return row[("price" + std::to_string(tier)).c_str()];
    return 0;
}

void bet(PacketReader& in, Visit& visit)
{
    War& war = warOf(visit);
    WarHold* hold = war.hold(in.u32());
    const size_t side = in.flag();
    const uint32_t stake = stakeOf(visit.role().level, in.u8());
    const bool isOpen = hold && hold->hasBattle() && hold->stakes[0] + hold->stakes[1] == 0 && war.phase == WarPhase::prepare;
    if (!isOpen || stake == 0 || !visit.pay(&Role::silver, stake)) return visit.refuse(935, kRefused);
    hold->stakes[side] = stake;
    war.isDeedDone = true;
    Request& reply = visit.send(935);
    reply.u16(kDone);
    writeBets(reply, visit, *hold);
}

// --- the line-up

size_t readSlot(PacketReader& in)
{
    const size_t gate = in.u8();
    return gate * War::kPlaces + in.u8();
}

void writeSlot(Request& out, uint64_t roleId, size_t slot) { out.u64(roleId).u8(slot / War::kPlaces).u8(slot % War::kPlaces); }
void writeDefender(Request& out, const GuildMember& one)
{
    out.text(one.name).u32(one.templateId).u8(one.level).u32(one.power);
}

// Begins the reply when the hero may change the slot, which is this phase's deed. Else null, and he is refused.
Request* acceptChange(Visit& visit, uint16_t code, uint32_t holdId, size_t slot)
{
    War& war = warOf(visit);
    const bool may = commanded(visit, holdId, &WarHold::defender, WarPhase::prepare) && slot < war.lineUp.size();
    Request& reply = visit.send(code);
    reply.u16(may ? kDone : kRefused);
    war.isDeedDone |= may;
    return may ? &reply : nullptr;
}

void tellLineUp(PacketReader& in, Visit& visit)
{
    War& war = warOf(visit);
    const WarHold* hold = war.hold(in.u32());
    if (!hold || !war.isOurs(hold->defender)) return visit.refuse(936, kRefused);
    const auto members = membersOf(visit, war.guildId);
    for (uint64_t& placed : war.lineUp)
        if (!guildOf(visit)->member(placed)) placed = 0;

    Request& reply = visit.send(936);
    reply.u16(kDone).u8(members.size()).list(members, [](Request& out, const GuildMember& member) {
        out.u64(member.id);
        writeDefender(out, member);
    });
    reply.u8(war.lineUp.size() - size_t(std::ranges::count(war.lineUp, 0u)));
    for (size_t slot = 0; slot < war.lineUp.size(); ++slot)
        if (war.lineUp[slot] != 0) writeSlot(reply, war.lineUp[slot], slot);
}

void place(PacketReader& in, Visit& visit)
{
    const uint32_t holdId = in.u32();
    const uint64_t roleId = in.u64();
    const size_t slot = readSlot(in);
    Request* reply = acceptChange(visit, 937, holdId, slot);
    if (!reply) return;
    auto& lineUp = warOf(visit).lineUp;
    std::ranges::replace(lineUp, roleId, 0u);  // he may stand elsewhere: the player drags faster than we answer
    writeSlot(*reply, roleId, slot);
    reply->u64(std::exchange(lineUp[slot], roleId));
}

void takeOut(PacketReader& in, Visit& visit)
{
    const uint32_t holdId = in.u32();
    const size_t slot = readSlot(in);
    const uint64_t successor = in.u64();
    Request* reply = acceptChange(visit, 938, holdId, slot);
    if (!reply) return;
    writeSlot(*reply, std::exchange(warOf(visit).lineUp[slot], successor), slot);
    reply->u64(successor);
}

void swapPlaces(PacketReader& in, Visit& visit)
{
    auto& lineUp = warOf(visit).lineUp;
    const uint32_t holdId = in.u32();
    const auto from = size_t(std::ranges::find(lineUp, in.u64()) - lineUp.begin());
    const size_t to = readSlot(in);
    Request* reply = acceptChange(visit, 939, holdId, std::max(from, to));
    if (!reply) return;
    std::swap(lineUp[from], lineUp[to]);
    writeSlot(*reply, lineUp[to], to);
    writeSlot(*reply, lineUp[from], from);
}

// The strongest guard the keep.
void fillLineUp(PacketReader& in, Visit& visit)
{
    Request* reply = acceptChange(visit, 949, in.u32(), 0);
    if (!reply) return;
    War& war = warOf(visit);
    auto members = membersOf(visit, war.guildId);
    members.resize(std::min(members.size(), war.lineUp.size()));
    war.lineUp = {};
    reply->u8(members.size());
    for (size_t i = 0; i < members.size(); ++i) {
        const size_t slot = (War::kGates - 1 - i % War::kGates) * War::kPlaces + i / War::kGates;
        war.lineUp[slot] = members[i].id;
        writeSlot(*reply, members[i].id, slot);
        writeDefender(*reply, members[i]);
    }
}

// --- the battlefield

unsigned stillIn(const std::vector<WarFighter>& fighters)
{
    return unsigned(std::ranges::count_if(fighters, [](const WarFighter& one) { return one.state < WarFighter::held; }));
}

void writeFighters(Request& out, const std::vector<WarFighter>& fighters)
{
    out.u8(stillIn(fighters)).u8(fighters.size());
    for (const auto& [member, state, gate] : fighters)
        out.u64(member.id).text(member.name).u8(member.level).u32(member.templateId).u8(state).u32(member.power);
}

void writeReports(Request& out, const std::vector<WarReport>& reports)
{
    out.u8(reports.size());
    for (const WarReport& report : reports) {
        out.u8(report.arena).u64(report.id).u8(report.isWon);
        for (const GuildMember* fighter : {&report.attacker, &report.defender})
            out.u64(fighter->id).text(fighter->name).u64(0).text("");
    }
}

void enterField(PacketReader& in, Visit& visit)
{
    const WarHold* hold = warOf(visit).hold(in.u32());
    if (!hold) return visit.refuse(940, kRefused);
    const WarField& field = hold->field;
    Request& reply = visit.send(940);
    reply.u16(kDone).u8(field.result).u8(field.arena);
    writeGuild(reply, visit, hold->attacker);
    reply.u32(field.buffId).u64(field.readyId);
    writeFighters(reply, field.attackers);
    writeGuild(reply, visit, hold->defender);
    writeFighters(reply, field.defenders);
    writeReports(reply, field.reports);
}

void leaveField(PacketReader& in, Visit& visit)
{
    in.u32();
    visit.send(941).u16(kDone);
}

void setAttacker(PacketReader& in, Visit& visit)
{
    WarHold* hold = commanded(visit, in.u32(), &WarHold::attacker, WarPhase::fighting);
    const uint64_t roleId = in.u64();
    WarFighter* next = hold ? hold->field.attacker(roleId) : nullptr;
    if (!next || next->state != WarFighter::waiting) return visit.refuse(942, kRefused);
    const uint64_t lastId = std::exchange(hold->field.readyId, roleId);
    if (WarFighter* last = hold->field.attacker(lastId)) last->state = WarFighter::waiting;
    next->state = WarFighter::fighting;
    visit.send(942).u16(kDone).u32(hold->id).u64(roleId).u64(lastId);
}

void attack(PacketReader& in, Visit& visit)
{
    WarHold* hold = commanded(visit, in.u32(), &WarHold::attacker, WarPhase::fighting);
    if (!hold || hold->field.readyId == 0 || hold->field.result != WarField::undecided) return visit.refuse(943, kRefused);
    visit.send(943).u16(kDone);
    War& war = warOf(visit);
    WarField& field = hold->field;
    const WarFighter& attacker = *field.attacker(field.readyId);
    const auto before = std::ptrdiff_t(field.reports.size());
    fightOnce(visit, war, *hold);
    war.isDeedDone = field.result != WarField::undecided;

    const auto writeState = [](Request& out, const WarFighter& one) { out.u64(one.member.id).u8(one.state); };
    Request& push = visit.send(944);
    push.u8(field.result)
        .u32(field.buffId)
        .u8(stillIn(field.attackers))
        .u8(field.arena)
        .u8(attacker.state == WarFighter::fighting);
    writeState(push, attacker);
    writeState(push, {});  // his opponent is in the list of all defenders
    push.u8(stillIn(field.defenders)).u8(field.defenders.size()).list(field.defenders, writeState);
    writeReports(push, {field.reports.begin() + before, field.reports.end()});
}

void tellOwnReports(PacketReader&, Visit& visit)
{
    const War& war = warOf(visit);
    Request& reply = visit.send(950);
    reply.u16(kDone);
    for (const auto side : {&WarHold::attacker, &WarHold::defender}) {
        const auto ours = std::ranges::find_if(war.holds, [&](const WarHold& hold) { return war.isOurs(hold.*side); });
        reply.u32(ours == war.holds.end() ? 0 : ours->id);
        writeReports(reply, ours == war.holds.end() ? std::vector<WarReport>() : ours->field.reports);
    }
}

// --- the spoils

uint32_t ownHoldId(const War& war)
{
    const auto ours = std::ranges::find_if(war.holds, [&](const WarHold& hold) { return war.isOurs(hold.owner); });
    return ours == war.holds.end() ? 0 : ours->id;
}

WarSpoils* spoilsOf(War& war, uint32_t holdId)
{
    for (WarSpoils* spoils : {&war.defended, &war.attacked})
        if (holdId != 0 && holdId == spoils->holdId) return spoils;
    return nullptr;
}

void tellSpoils(PacketReader&, Visit& visit)
{
    const War& war = warOf(visit);
    Request& reply = visit.send(945);
    reply.u16(kDone).u32(ownHoldId(war)).u32(secondsToNextBattle(visit));
    reply.u32(war.defended.holdId).u8(war.defended.isLost).u32(war.attacked.holdId).u8(war.attacked.isLost);
    int64_t nextEnd = 0;
    for (const WarSpoils* spoils : {&war.defended, &war.attacked})
        if (spoils->bags > 0) nextEnd = nextEnd == 0 ? spoils->endsAt : std::min(nextEnd, spoils->endsAt);
    reply.u32(visit.secondsUntil(nextEnd));
}

void handOutYield(PacketReader& in, Visit& visit)
{
    War& war = warOf(visit);
    const WarHold* hold = war.hold(in.u32());
    if (!hold || !war.isOurs(hold->owner) || officeOf(visit) != Office::leader) return visit.refuse(946, kRefused);
    const XmlRow fort = fortRow(hold->id);
    const uint32_t cost = fort["family_money"];
    if (fundsOf(visit) < cost) return visit.refuse(946, kTooLittleFunds);
    guildOf(visit)->funds -= cost;
    visit.send(946).u16(kDone).u32(hold->id);
    sendMail(visit, "据点物资", "据点的出产送到了，请收下。",
             {{.type = uint8_t(RewardType::item), .value = fort["resource_bag"], .count = 1}});
}

void tellReceivers(PacketReader& in, Visit& visit)
{
    War& war = warOf(visit);
    WarSpoils* spoils = spoilsOf(war, in.u32());
    if (!spoils) return visit.refuse(947, kRefused);
    auto members = membersOf(visit, war.guildId);
    std::erase_if(members, [&](const GuildMember& member) { return !spoils->given.contains(member.id); });
    Request& reply = visit.send(947);
    reply.u16(kDone).u32(spoils->holdId).u32(bagOf(war, *spoils, Office::member)).u8(spoils->bags);
    reply.u8(members.size()).list(members, [&](Request& out, const GuildMember& one) {
        out.u64(one.id).text(one.name).u8(uint8_t(one.office)).u32(one.templateId).u8(spoils->given[one.id]).u8(0);
        out.u32(one.power).u8(spoils->fights[one.id]).u32(one.secondsAway);
    });
}

void shareOverdueSpoils(Visit& visit)
{
    War& war = visit.kept<War>();
    for (WarSpoils* spoils : {&war.defended, &war.attacked})
        if (spoils->bags > 0 && spoils->endsAt <= visit.now()) shareEvenly(visit, war, *spoils);
}

void allot(PacketReader& in, Visit& visit)
{
    War& war = warOf(visit);
    WarSpoils* spoils = spoilsOf(war, in.u32());
    std::map<uint64_t, uint8_t> shares;
    int sum = 0;
    for (int count = in.u8(); count > 0; --count) {
        const uint64_t roleId = in.u64();
        sum += shares[roleId] = in.u8();
    }
    if (!spoils || sum == 0 || sum != spoils->bags || officeOf(visit) != Office::leader) return visit.refuse(948, kRefused);
    visit.send(948).u16(kDone).u32(ownHoldId(war));
    spoils->given = std::move(shares);
    handOut(visit, war, *spoils);
}

HubTile tile(Visit& visit)
{
    const bool hasBegun = !visit.kept<War>().holds.empty();
    return {.state = uint16_t(int(hasBegun ? warOf(visit).phase : WarPhase::bidding) - 1)};  // the hub counts from 0
}

}  // namespace

const Service& warService()
{
    static const Service service{
        .handlers = {{930, tellMap},
                     {931, tellBids},
                     {932, bid},
                     {934, tellBets},
                     {935, bet},
                     {936, tellLineUp},
                     {937, place},
                     {938, takeOut},
                     {939, swapPlaces},
                     {940, enterField},
                     {941, leaveField},
                     {942, setAttacker},
                     {943, attack},
                     {945, tellSpoils},
                     {946, handOutYield},
                     {947, tellReceivers},
                     {948, allot},
                     {949, fillLineUp},
                     {950, tellOwnReports}},
        .tick = shareOverdueSpoils,
        .tiles = {{int(eWorldActivityType::strongholdWar), tile}},
    };
    return service;
}

}  // namespace zav::sandbox
