// The team: recruiting, leaving and coming back, and how partners grow with the hero.
#include "sandbox/server/Service.h"
#include "sandbox/server/map/tasks.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t {
    done = 0,
    failed = 1,
    tooLittleSilver = 1500,
    ownedAlready = 1501,
    teamFull = 1506,
    tooLittleFame = 1507
};

XmlRow partnerRow(uint32_t id) { return rowWith(worldTable("partner").child(1), "id", id); }

bool isFull(const Team& team)
{
    const int most = worldTable("partner").child(3).record()["maxpartner"];
    // Counts those whose left is false, the hero among them; partners who left stay in the list
    // but take up no place.
    return std::ranges::count(team.partners, false, &Partner::left) >= most;
}

// --- coming and going

void join(Visit& visit, uint32_t id)
{
    // Shared by recruiting, gifts and the command. An unknown or owned id is passed over without a
    // word, and neither the price nor the room in the team is looked at, so recruit checks both
    // beforehand.
    Team& team = teamOf(visit.role());
    if (!partnerRow(id) || team.find(id)) return;
    team.partners.push_back({.id = id});
    visit.send(64).u16(done).u32(id).u8(false);
    tellPartner(visit, team.partners.back());
}

void recruit(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    const XmlRow row = partnerRow(id);
    Team& team = teamOf(visit.role());
    if (!row || int(row["partnertype"]) != 0) return visit.refuse(64, failed);
    // find also returns partners who left, so they are not recruited twice; they return through
    // callBack, which takes no payment.
    if (team.find(id)) return visit.refuse(64, ownedAlready);
    if (isFull(team)) return visit.refuse(64, teamFull);
    const uint32_t fame = rowWith(worldTable("partner").child(2), "prestige", row["prestige"])["fame"];
    if (visit.role().fame < fame) return visit.refuse(64, tooLittleFame);
    // Paying comes after every reason to refuse; join then cannot turn the id down, as the row and
    // the ownership were checked.
    if (!visit.pay(&Role::silver, row["coin"])) return visit.refuse(64, tooLittleSilver);
    join(visit, id);
}

void dismiss(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    Partner* partner = team.find(in.u32());
    if (!partner || partner == &team.hero() || partner->left) return visit.refuse(65, failed);
    // Without this a partner who is gone would keep his cell, since putHero looks at left only
    // when placing someone.
    leaveFormation(visit, partner->id);
    // Only the flag changes: the partner stays in the list with his level, training and bonuses
    // for callBack.
    partner->left = true;
    visit.send(65).u16(done).u32(partner->id);
}

void callBack(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    Partner* partner = team.find(in.u32());
    if (!partner || !partner->left) return visit.refuse(66, failed);
    if (isFull(team)) return visit.refuse(66, teamFull);
    partner->left = false;
    visit.send(66).u16(done).u32(partner->id);
}

void tellNeededTasks(PacketReader& in, Visit& visit)
{
    const std::vector<uint32_t> tasks = in.list(in.u32(), [&] { return in.u32(); });
    visit.send(72).u32(tasks.size()).list(tasks, [&](Request& out, uint32_t task) {
        out.u32(task).u8(hasDoneTask(visit.role(), task));
    });
}

// --- values

void tellDetails(PacketReader& in, Visit& visit)
{
    const Partner* partner = teamOf(visit.role()).find(in.u32());
    if (!partner) return;
    using enum Attribute;
    Request& reply = visit.send(760);
    reply.u32(partner->id);
    // The order of this list is the order on the wire. The values go out without a name or number,
    // so moving one shifts the meaning of the others.
    for (Attribute attribute :
         {hp, chakra, ninjitsuAttack, ninjitsuDefence, magicAttack, magicDefence, leixlaegAttack, leixlaegDefence, accuracy,
          dodge, critical, toughness, block, pierce, criticalDamage, counter, initiative, damageDealt, damageSpared})
        reply.u32(partner->value(attribute));
}

// Those on the formation gain what the hero gains.
void grow(Visit& visit, uint32_t experience, int)
{
    Team& team = teamOf(visit.role());
    // The hero is left out, as he is the one whose gain is passed on, but he is told below with
    // the others.
    for (Partner& partner : team.partners)
        if (team.cellOf(partner.id) >= 0 && &partner != &team.hero()) partner.gain(experience, team.hero().level);
    for (const Partner& partner : team.partners)  // afterwards, so the power rises in one step
        if (team.cellOf(partner.id) >= 0) tellPartner(visit, partner);
}

void gatherVeteransTeam(Role& role, Realm&)
{
    Team& team = teamOf(role);
    const std::pair<uint32_t, int> levels[] = {{11, 46}, {12, 44}, {13, 48}, {14, 37}, {15, 41}, {16, 22}, {4001, 12}};
    // Level 46, for example, comes with 9 * 46 * 46 = 19044 experience.
    for (const auto& [id, level] : levels)
        team.partners.push_back({.id = id, .level = level, .experience = 9u * level * level});
    // Ids by cell: 12 in cell 0, the hero in 1, 13 in 2 and 11 in 7. That is four of the five
    // allowed, so one more can be put in.
    team.formation = {12, team.hero().id, 13, 0, 0, 0, 0, 11, 0};
    rateTeam(role);
}

}  // namespace

const Service& teamService()
{
    static const Service service{
        .handlers = {{64, recruit}, {65, dismiss}, {66, callBack}, {72, tellNeededTasks}, {760, tellDetails}},
        .newRole = [](Role& role, Realm&) { rateTeam(role); },
        .veteran = gatherVeteransTeam,
        .entering = tellTeam,
        .grown = grow,
        .gifts = {{RewardType::partner, [](Visit& visit, const RewardVO& gift) { join(visit, gift.value); }}},
        .commands = {{"addpartner", [](Visit& visit, int64_t id) { join(visit, uint32_t(id)); }}},
    };
    return service;
}

}  // namespace zav::sandbox
