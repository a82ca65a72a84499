/*
 * Works out how strong the hero and his partners are and tells the client. teamOf is the way in:
 * it makes sure that the hero is there and copies his level and experience from the role. A
 * partner's values are reckoned anew from his table row, level, training and bonuses at each call,
 * and the power of those in the formation is summed from them. tellPartner ends with tellPower, so
 * a change to one partner also brings the role's power up to date.
 */
#include "sandbox/server/partner/Team.h"

#include "sandbox/server/Service.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

constexpr int kHerosCell = 1;  // the middle of the front column

// The levels that the client was told in this visit: it takes every level that comes for a new one.
struct ToldLevels {
    std::map<uint32_t, int> byPartner;
};

uint32_t powerOf(Team& team)
{
    uint32_t power = 0;
    // Only those who stand in the formation count. Empty cells and ids that aren't owned add
    // nothing.
    for (uint32_t id : team.formation)
        if (const Partner* partner = team.find(id)) power += partner->power();
    return power;
}

int baseValue(const Partner& partner, Attribute attribute)
{
    const auto grown = [&](const char* column, int levelsToDouble) {
        const int first = rowWith(worldTable("partnerbattle").child(1), "id", partner.id)[column];
        // Grows evenly from the value at level 1. With a first value of 40 and 10 levels to
        // double, level 6 gives 40 + 40 * 5 / 10 = 60 and level 11 gives 80. Multiplying first
        // keeps the fraction from being lost too early.
        return first + first * (partner.level - 1) / levelsToDouble;
    };
    const auto trained = [&](size_t index) { return int(partner.trained[index]); };
    using enum Attribute;
    switch (attribute) {
        case ninjitsu:
            return grown("ninjitsu", 10) + trained(0);
        case magic:
            return grown("magic", 10) + trained(1);
        case leixlaeg:
            return grown("leixlaeg", 10) + trained(2);
        case hp:
            return grown("hp", 5);
        case chakra:
            return grown("chakra", 100);
        case ninjitsuAttack:
        case magicAttack:
        case leixlaegAttack:
            // Finds the main value by its distance in the enum: magicAttack is 7, and 7 - 6 + 1 =
            // 2 is magic. The three groups must therefore keep the same order. It asks value, so
            // bonuses on magic count threefold here.
            return 3 * partner.value(Attribute(int(attribute) - int(ninjitsuAttack) + int(ninjitsu)));
        case ninjitsuDefence:
        case magicDefence:
        case leixlaegDefence:
            return partner.value(Attribute(int(attribute) - int(ninjitsuDefence) + int(ninjitsu))) + partner.level;
        case damageDealt:
            // Level 20 gives 500, which is 5 percent.
            return 25 * partner.level;
        case damageSpared:
            return 15 * partner.level;
        default:
            return int(attribute) + partner.level;
    }
}

}  // namespace

int Partner::value(Attribute attribute) const
{
    int sum = baseValue(*this, attribute);
    for (const auto& [source, bonus] : bonuses)
        if (bonus.contains(attribute)) sum += bonus.at(attribute);
    return sum;
}

void Partner::gain(uint32_t points, int heroLevel)
{
    // Reads the level afresh at each call, so it changes as the loop below lifts him.
    const auto needed = [&] { return uint32_t(rowWith(worldTable("exp"), "level", level)["exp"]); };
    experience += points;
    for (; level < heroLevel && experience >= needed(); ++level) experience -= needed();
    // Held at one full level when he may not outgrow the hero. If level 3 needs 100 and level 4
    // needs 150, a partner of level 3 with 490 under a hero of level 4 rises to 4 with 390 left,
    // which is cut to 150.
    experience = std::min(experience, needed());
}

uint32_t Partner::power() const
{
    int sum = value(Attribute::hp) / 5;
    // Runs through 6 to 26, including numbers without a name, which the default case of baseValue
    // answers. The three main values enter only through the attacks and defences built on them.
    for (int n = int(Attribute::ninjitsuAttack); n <= int(Attribute::counter); ++n) sum += value(Attribute(n));
    return uint32_t(sum);
}

Partner* Team::find(uint32_t id)
{
    const auto at = std::ranges::find(partners, id, &Partner::id);
    // Points into the vector, so it must not be kept while partners are added or removed.
    return at == partners.end() ? nullptr : &*at;
}

int Team::cellOf(uint32_t id) const
{
    const auto at = std::ranges::find(formation, id);
    return at == formation.end() ? -1 : int(at - formation.begin());
}

Team& teamOf(Role& role)
{
    Team& team = role.part<Team>();
    if (team.partners.empty()) {
        team.partners.push_back({.id = role.templateId});
        team.formation[kHerosCell] = role.templateId;
    }
    // Done at each call, so the role is the source: a level or experience set on the hero's own
    // entry is overwritten.
    team.hero().level = role.level;
    team.hero().experience = role.experience;
    return team;
}

void rateTeam(Role& role) { role.power = powerOf(teamOf(role)); }

void tellPower(Visit& visit)
{
    if (const uint32_t power = powerOf(teamOf(visit.role())); power != visit.role().power) visit.set(&Role::power, power);
}

void tellTeam(Visit& visit)
{
    Team& team = teamOf(visit.role());
    visit.send(23).u8(team.partners.size()).u32(team.hero().id).list(team.partners, [&](Request& out, const Partner& partner) {
        // Remembered so that tellPartner doesn't send the same level again.
        visit.passing<ToldLevels>().byPartner[partner.id] = partner.level;
        out.u32(partner.id).u16(partner.level).u32(partner.value(Attribute::hp)).u32(partner.experience);
        out.u8(partner.left).u8(team.cellOf(partner.id) >= 0 ? kFormationId : 0);
        for (Attribute main : {Attribute::ninjitsu, Attribute::magic, Attribute::leixlaeg}) out.u32(partner.value(main));
        for (uint32_t trained : partner.trained) out.u32(trained);
        out.u32(partner.markPower).u8(partner.beastStage);
        for (uint64_t uid : partner.equipment) out.u64(uid);
    });
}

void tellPartner(Visit& visit, const Partner& partner)
{
    using enum Attribute;
    std::map<uint8_t, uint32_t> values = {{1, partner.experience},         {2, partner.value(ninjitsu)},
                                          {3, partner.value(magic)},       {4, partner.value(leixlaeg)},
                                          {5, partner.value(hp)},          {7, partner.value(ninjitsuAttack)},
                                          {8, partner.value(magicAttack)}, {9, partner.value(leixlaegAttack)},
                                          {20, partner.markPower},         {21, partner.beastStage}};
    // A partner of whom the client has heard nothing is taken to be at level 1.
    int& told = visit.passing<ToldLevels>().byPartner.try_emplace(partner.id, 1).first->second;
    // Stores the new level and compares the old one. If 5 was told and he is still at 5, entry 0
    // is left out; at 6 it is sent once.
    if (std::exchange(told, partner.level) != partner.level) values[0] = partner.level;
    visit.send(25).u32(partner.id).u32(values.size()).list(values, [](Request& out, const auto& one) {
        out.u8(one.first).u32(one.second);
    });
    tellPower(visit);
}

}  // namespace zav::sandbox
