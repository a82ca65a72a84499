#pragma once
// A role's team on the practice server: the hero and his partners, what they wear and where they stand. Other services keep
// their own things and only say here what these add:
//
//     Partner* partner = teamOf(visit.role()).find(id);
//     partner->equipment[slot] = uid;
//     partner->bonuses["equipment"] = {{Attribute::ninjitsuAttack, 120}, {Attribute::hp, 300}};
//     tellPartner(visit, *partner);
#include "sandbox/server/saved.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace zav::sandbox {

struct Role;
class Visit;

// As the tables number them; the name of each is text 50000 + its number.
enum class Attribute {
    ninjitsu = 1,
    magic,
    leixlaeg,
    hp,
    chakra,
    ninjitsuAttack,
    magicAttack,
    leixlaegAttack,
    ninjitsuDefence,
    magicDefence,
    leixlaegDefence,
    initiative,
    accuracy,
    dodge = 15,
    critical = 17,
    toughness = 19,
    pierce = 21,
    block = 23,
    criticalDamage = 25,
    counter,
    damageDealt,   // hundredths of a percent
    damageSpared,  // hundredths of a percent
};
using Bonus = std::map<Attribute, int>;

struct Partner {
    uint32_t id = 0;  // his row in "partner"; of the hero: the role's template
    int level = 1;    // the hero's level and experience follow those of the role
    uint32_t experience = 0;
    bool left = false;
    std::array<uint32_t, 3> trained = {};    // added to ninjitsu, magic and leixlaeg
    std::array<uint64_t, 6> equipment = {};  // uids by body slot
    uint32_t markPower = 0;
    uint8_t beastStage = 0;
    std::map<std::string, Bonus> bonuses = {};  // by their source: "equipment", "marks", "pills"
    SAVED(id, level, experience, left, trained, equipment, markPower, beastStage, bonuses)

    int value(Attribute attribute) const;  // by his template and level, with training and bonuses
    uint32_t power() const;
    void gain(uint32_t points, int heroLevel);  // of experience; nobody outgrows the hero
};

struct Team {
    static constexpr const char* key = "team";
    std::vector<Partner> partners;  // the hero first
    // Partner ids, 0 = empty. Cells 0 to 2 are the front column from the top, 6 to 8 the rear one.
    std::array<uint32_t, 9> formation = {};
    int formationLevel = 1;
    SAVED(partners, formation, formationLevel)

    Partner& hero() { return partners.front(); }
    Partner* find(uint32_t id);     // also one who has left; null: not owned
    int cellOf(uint32_t id) const;  // -1: on none
};

inline constexpr uint8_t kFormationId = 1;  // a role has this one

Team& teamOf(Role& role);  // always with its hero

// After a partner was changed: tells the client his level and values, and the role's new fighting power.
void tellPartner(Visit& visit, const Partner& partner);
void tellPower(Visit& visit);  // if it has changed
void tellTeam(Visit& visit);   // the whole list
void rateTeam(Role& role);     // for a role that is not in the world: sets its fighting power

void leaveFormation(Visit& visit, uint32_t id);  // if he stands on it; tells the client

}  // namespace zav::sandbox
