#pragma once
// A role's holy weapons and gems on the practice server. Other services give them with `visit.give(RewardType::gem, 3, 101)`,
// likewise `holyWeapon` and `washStone`; what finds no room is lost.
#include "sandbox/server/Service.h"

#include <array>

namespace zav::sandbox {

enum class HolySection { weapons = 1, attributes, draws = 4, drawRules = 7, shop, slots, gems, washCosts = 17, washing, seals };
XmlRow holyRows(HolySection section);
XmlRow gemRow(uint32_t id);

struct RolledAttribute {
    uint32_t bag = 0;
    uint8_t type = 0;
    uint32_t value = 0;
    uint8_t element = 0;
    uint32_t need = 0;
    std::string color = {};
    bool wasLocked = false;  // in the result of a wash
    SAVED(bag, type, value, element, need, color, wasLocked)
};
using RolledAttributes = std::vector<RolledAttribute>;

struct Weapon {
    uint64_t uid = 0;
    uint32_t id = 0, experience = 0;
    uint32_t wearer = 0;
    uint8_t slot = 0;
    bool isLocked = false;
    RolledAttributes attributes = {};
    std::array<uint32_t, 5> gems = {};
    std::vector<RolledAttributes> washed = {};  // results that wait for his choice
    SAVED(uid, id, experience, wearer, slot, isLocked, attributes, gems, washed)

    XmlRow row() const;
    uint32_t power(int element = 0) const;  // of its gems; 0: of all elements
    bool extraNeedsWearer() const;
    uint32_t extraValue() const;
    uint32_t bonusOf(const RolledAttribute& attribute) const;
};

struct GemStack {
    uint64_t uid = 0;
    uint32_t id = 0, count = 0;
    SAVED(uid, id, count)
};

struct Armoury {
    static constexpr const char* key = "holy weapons";
    std::map<uint64_t, Weapon> weapons;
    std::map<uint64_t, GemStack> stacks;  // one for each kind
    uint32_t washStones = 0, rolls = 0;
    uint64_t lastUid = 0;
    SAVED(weapons, stacks, washStones, rolls, lastUid)

    Weapon& addWeapon(uint32_t id);
    Weapon* weapon(uint64_t uid);
    Weapon* wornBy(uint32_t partner, uint8_t slot);
    bool isWeaponBagFull() const;
    RolledAttribute roll(const Weapon& weapon, size_t position);  // the next of a fixed sequence

    GemStack* stack(uint64_t uid);
    GemStack* stackOf(uint32_t id);
    bool hasRoomForGem(uint32_t id);
    GemStack& addGems(uint32_t id, uint32_t count);
    uint32_t takeGems(GemStack& stack, uint32_t count);  // gives what is left; an empty stack is gone
};

enum class Bonuses { without, with };
void writeNumbers(Request& out, const RolledAttribute& attribute);
void writeAttributes(Request& out, const Weapon& weapon, Bonuses bonuses);
void writeStack(Request& out, const GemStack& stack);

void tellWearer(Visit& visit, uint32_t partnerId);  // what his weapons give him has changed; 0 is nobody

}  // namespace zav::sandbox
