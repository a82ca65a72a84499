#include "sandbox/server/holyweapon/Armoury.h"

#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

constexpr size_t kWeaponBagSize = 96, kGemBagSize = 50;

XmlRow holyRows(HolySection section) { return worldTable("holyweapon").child(int(section)); }

XmlRow gemRow(uint32_t id) { return rowWith(holyRows(HolySection::gems), "gemid", id); }

// --- weapons

XmlRow Weapon::row() const { return rowWith(holyRows(HolySection::weapons), "id", id); }

uint32_t Weapon::power(int element) const
{
    uint32_t sum = 0;
    for (const uint32_t gem : gems)
        if (gem && (element == 0 || int(gemRow(gem)["gemtype"]) == element)) sum += uint32_t(gemRow(gem)["elementpower"]);
    return sum;
}

bool Weapon::extraNeedsWearer() const { return Attribute(int(row()["addattr"])) == Attribute::hp; }

uint32_t Weapon::extraValue() const
{
    return extraNeedsWearer() && !wearer ? 0 : uint32_t(float(power()) * float(row()["addattrgrow"]));
}

uint32_t Weapon::bonusOf(const RolledAttribute& attribute) const
{
    return power(attribute.element) >= attribute.need ? attribute.value / 2 : 0;
}

Weapon& Armoury::addWeapon(uint32_t id)
{
    Weapon made{.uid = ++lastUid, .id = id};
    for (size_t i = 0; made.row().has(("randattrid" + std::to_string(i + 1)).c_str()); ++i)
        made.attributes.push_back(roll(made, i));
    return weapons[lastUid] = made;
}

Weapon* Armoury::weapon(uint64_t uid) { return weapons.contains(uid) ? &weapons[uid] : nullptr; }

Weapon* Armoury::wornBy(uint32_t partner, uint8_t slot)
{
    for (auto& [uid, one] : weapons)
        if (partner != 0 && one.wearer == partner && one.slot == slot) return &one;
    return nullptr;
}

bool Armoury::isWeaponBagFull() const
{
    return size_t(std::ranges::count_if(weapons, [](const auto& entry) { return entry.second.wearer == 0; })) >= kWeaponBagSize;
}

RolledAttribute Armoury::roll(const Weapon& weapon, size_t position)
{
    const auto column = [&](const std::string& name) { return weapon.row()[(name + std::to_string(position + 1)).c_str()]; };
    const uint32_t bag = column("randattrid");
    std::vector<XmlRow> choices;
    for (XmlRow row : holyRows(HolySection::attributes))
        if (uint32_t(row["randattrid"]) == bag) choices.push_back(row);
    ++rolls;
    const XmlRow row = choices.at((rolls * 3 + rolls / 7) % choices.size());
    const uint32_t least = row["minattrnum"], most = row["maxattrnum"];
    return {bag,         row["attr"], least + rolls * 37 % (most - least + 1), column("elementtype"), column("elementnum"),
            row["color"]};
}

// --- gems

GemStack* Armoury::stack(uint64_t uid) { return stacks.contains(uid) ? &stacks[uid] : nullptr; }

GemStack* Armoury::stackOf(uint32_t id)
{
    for (auto& [uid, one] : stacks)
        if (one.id == id) return &one;
    return nullptr;
}

bool Armoury::hasRoomForGem(uint32_t id) { return stackOf(id) || stacks.size() < kGemBagSize; }

GemStack& Armoury::addGems(uint32_t id, uint32_t count)
{
    if (!stackOf(id)) {
        ++lastUid;
        stacks[lastUid] = {lastUid, id};
    }
    stackOf(id)->count += count;
    return *stackOf(id);
}

uint32_t Armoury::takeGems(GemStack& stack, uint32_t count)
{
    const uint32_t left = stack.count -= count;
    if (left == 0) stacks.erase(uint64_t(stack.uid));
    return left;
}

// --- to the client

void writeNumbers(Request& out, const RolledAttribute& attribute)
{
    out.u32(attribute.bag).u8(attribute.type).u32(attribute.value).u8(attribute.element).u32(attribute.need);
}

void writeAttributes(Request& out, const Weapon& weapon, Bonuses bonuses)
{
    out.u8(weapon.attributes.size());
    for (const RolledAttribute& attribute : weapon.attributes) {
        writeNumbers(out, attribute);
        if (bonuses == Bonuses::with) out.u32(weapon.bonusOf(attribute));
        out.text(attribute.color);
    }
}

void writeStack(Request& out, const GemStack& stack) { out.u64(stack.uid).u32(stack.id).u32(stack.count); }

void tellWearer(Visit& visit, uint32_t partnerId)
{
    Partner* partner = teamOf(visit.role()).find(partnerId);
    if (!partner) return;
    Bonus& bonus = partner->bonuses["holy weapons"] = {};
    for (const auto& [uid, weapon] : visit.kept<Armoury>().weapons) {
        if (weapon.wearer != partnerId) continue;
        bonus[Attribute(int(weapon.row()["baseattr"]))] += int(weapon.row()["baseattrnum"]);
        bonus[Attribute(int(weapon.row()["addattr"]))] += int(weapon.extraValue());
        for (const RolledAttribute& one : weapon.attributes) bonus[Attribute(one.type)] += int(one.value + weapon.bonusOf(one));
    }
    tellPartner(visit, *partner);
}

}  // namespace zav::sandbox
