// Owned holy weapons: wearing, locking, feeding and washing them.
#include "sandbox/server/holyweapon/Armoury.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

// Sent to the client as numbers; those not written out count on from the last one given, so
// slotShut is 1632 and washingShut 1943. New members belong where they shift nothing.
enum Result : uint16_t {
    done,
    noSuchWearer = 1630,
    noSuchWeapon,
    slotShut,
    levelTooLow,
    isWorn,
    slotEmpty = 1636,
    bagFull,
    noSuchTarget,
    cannotBeEaten,
    cannotBeWashed = 1940,
    cannotPay,
    outOfTurn,
    washingShut,
};
constexpr uint8_t kSlots = 4;
// kGoldPerStone does two jobs in payForWashes(): it turns the table's price into stones, and
// missing stones back into gold.
constexpr uint32_t kWholeRatio = 10'000, kGoldPerStone = 20;

// Both the full list (900) and the push for a new weapon (915) begin with these fields, so a
// change here alters both. The level is not stored with the weapon but read from the row of its
// present id.
void writeHead(Request& out, const Weapon& weapon)
{
    const XmlRow row = weapon.row();
    out.u64(weapon.uid).u32(weapon.id).u32(weapon.wearer).u32(weapon.experience).u32(row["level"]);
    out.u8(row["addattr"]).u32(weapon.extraValue());
}

void tellWeapons(PacketReader&, Visit& visit)
{
    const Armoury& armoury = visit.kept<Armoury>();
    Request& reply = visit.send(900);
    reply.u32(uint32_t(armoury.weapons.size()));
    for (const auto& [uid, weapon] : armoury.weapons) {
        writeHead(reply, weapon);
        reply.u8(weapon.isLocked).u8(!weapon.washed.empty()).u32(weapon.power());
        writeAttributes(reply, weapon, Bonuses::with);
        // No count goes ahead of the gems; empty holes are sent as 0 so that the places stay
        // aligned.
        for (const uint32_t gem : weapon.gems) reply.u32(gem);
    }
    reply.u32(kWholeRatio).u32(kWholeRatio).u32(armoury.washStones);
}

void lock(PacketReader& in, Visit& visit)
{
    Weapon* weapon = visit.kept<Armoury>().weapon(in.u64());
    const bool isLocked = in.flag();
    if (!weapon) return visit.refuse(918, noSuchWeapon);
    // Sets the lock and sends the new value in one go. A locked weapon is refused as food by
    // feed(), but it can still be worn and washed.
    visit.send(918).u16(done).u64(weapon->uid).u8(weapon->isLocked = isLocked);
}

// --- wearing

bool isOpen(uint8_t slot, int level)
{
    const XmlRow row = rowWith(holyRows(HolySection::slots), "gridnum", slot + 1);
    return row && level >= int(row["level"]);
}

void tellSlots(PacketReader&, Visit& visit)
{
    const auto& partners = teamOf(visit.role()).partners;
    visit.send(901).u8(partners.size()).list(partners, [&](Request& out, const Partner& partner) {
        out.u32(partner.id);
        for (uint8_t slot = 0; slot < kSlots; ++slot) {
            const Weapon* worn = visit.kept<Armoury>().wornBy(partner.id, slot);
            out.u8(isOpen(slot, partner.level));
            // The uid is there for open slots only, 0 if nothing is worn; after a shut slot the
            // next flag follows at once.
            if (isOpen(slot, partner.level)) out.u64(worn ? worn->uid : 0);
        }
    });
}

void tellHerosSlots(Visit& visit, uint32_t, int levelBefore)
{
    const Partner& hero = teamOf(visit.role()).hero();
    // Growth that leaves the level as it was cannot open a slot, so nothing is sent.
    if (hero.level == levelBefore) return;
    Request& push = visit.send(912);
    push.u32(hero.id);
    for (uint8_t slot = 0; slot < kSlots; ++slot) push.u8(isOpen(slot, hero.level));
}

// The wearer is changed first, because an extra value that depends on him must be worked out for
// the new one. The slot is left as it was; takeOff() still reads it afterwards.
void setWearer(Visit& visit, Weapon& weapon, uint32_t partner)  // 0: back into the bag
{
    weapon.wearer = partner;
    if (weapon.extraNeedsWearer()) visit.send(910).u64(weapon.uid).u32(weapon.extraValue());
}

void wear(PacketReader& in, Visit& visit)
{
    Armoury& armoury = visit.kept<Armoury>();
    Weapon* weapon = armoury.weapon(in.u64());
    const Partner* partner = teamOf(visit.role()).find(in.u32());
    const uint8_t slot = in.u8();
    if (!partner) return visit.refuse(903, noSuchWearer);
    if (!weapon) return visit.refuse(903, noSuchWeapon);
    if (!isOpen(slot, partner->level)) return visit.refuse(903, slotShut);
    if (partner->level < int(weapon->row()["uselevel"])) return visit.refuse(903, levelTooLow);
    // A weapon that is worn has to be taken off first, even if the same partner is to wear it in
    // another slot.
    if (weapon->wearer) return visit.refuse(903, isWorn);

    // Looked up before the new weapon gets its wearer, or wornBy() could meet two weapons for one
    // slot. Unlike takeOff(), this asks for no room: one weapon leaves the bag as the displaced
    // one goes back, so the bag does not grow.
    Weapon* displaced = armoury.wornBy(partner->id, slot);
    if (displaced) setWearer(visit, *displaced, 0);
    setWearer(visit, *weapon, partner->id);
    weapon->slot = slot;
    visit.send(903).u16(done).u32(partner->id).u8(slot).u64(weapon->uid).u64(displaced ? displaced->uid : 0);
    tellWearer(visit, partner->id);
}

void takeOff(PacketReader& in, Visit& visit)
{
    const uint32_t partner = in.u32();
    Weapon* weapon = visit.kept<Armoury>().wornBy(partner, in.u8());
    if (!weapon) return visit.refuse(904, slotEmpty);
    if (visit.kept<Armoury>().isWeaponBagFull()) return visit.refuse(904, bagFull);
    setWearer(visit, *weapon, 0);
    visit.send(904).u16(done).u32(partner).u8(weapon->slot);
    tellWearer(visit, partner);
}

// --- feeding

void feed(PacketReader& in, Visit& visit)
{
    Armoury& armoury = visit.kept<Armoury>();
    Weapon* target = armoury.weapon(in.u64());
    const auto asked = in.list(in.u8(), [&] { return in.u64(); });
    // The set drops repeated uids. Without it a weapon named twice would be looked up again after
    // it had been erased.
    const std::set<uint64_t> food(asked.begin(), asked.end());
    // The target may not eat itself, which also keeps its pointer clear of the erasing below. Worn
    // and locked weapons are spared.
    const auto isEdible = [&](uint64_t uid) {
        const Weapon* one = armoury.weapon(uid);
        return one && one != target && !one->wearer && !one->isLocked;
    };
    if (!target) return visit.refuse(905, noSuchTarget);
    // The whole meal is checked before the first bite, so a refused request changes nothing.
    if (food.empty() || !std::ranges::all_of(food, isEdible)) return visit.refuse(905, cannotBeEaten);

    // Holds each stack once, however many gems went into it. The stacks are written at the end, so
    // the client gets their final counts.
    std::set<uint64_t> freed;  // stacks
    for (const uint64_t uid : food) {
        const Weapon& eaten = *armoury.weapon(uid);
        // The eaten weapon passes on its kind's worth and what it had eaten itself: an hwexp of 50
        // with 40 gathered gives 80 + 10 = 90.
        target->experience += uint32_t(eaten.row()["hwexp"]) + eaten.experience;
        for (const uint32_t gem : eaten.gems)
            if (gem) freed.insert(armoury.addGems(gem, 1).uid);
        armoury.weapons.erase(uid);
    }
    // One meal can lift the weapon by several levels, each pass reading the row of the new id.
    // Experience is not used up, so thresholds are running totals: with 100 and 250, an experience
    // of 260 passes both. A nexthwid of 0 or less ends the climb.
    while (int(target->row()["nexthwid"]) > 0 && target->experience >= uint32_t(target->row()["leveluptotalexp"]))
        target->id = target->row()["nexthwid"];

    Request& reply = visit.send(905);
    reply.u16(done).u64(target->uid).u32(target->id).u32(target->row()["level"]).u32(target->experience);
    reply.u8(target->row()["addattr"]).u32(target->extraValue());
    // One byte is enough, as the request's own count was one byte and the set can only be smaller.
    reply.u8(food.size()).list(food, [](Request& out, uint64_t uid) { out.u64(uid); });
    reply.u32(uint32_t(freed.size())).list(freed, [&](Request& out, uint64_t uid) { writeStack(out, *armoury.stack(uid)); });
    tellWearer(visit, target->wearer);
}

// --- washing

void writeWashed(Request& out, const Weapon& weapon)
{
    out.u8(weapon.washed.size());
    for (const RolledAttributes& result : weapon.washed)
        out.u8(result.size()).list(result, [](Request& item, const RolledAttribute& attribute) {
            writeNumbers(item, attribute);
            item.u8(attribute.wasLocked).text(attribute.color);
        });
}

void tellWashed(PacketReader&, Visit& visit)
{
    const auto& weapons = visit.kept<Armoury>().weapons;
    visit.send(925).u32(uint32_t(weapons.size())).list(weapons, [](Request& out, const auto& entry) {
        const Weapon& weapon = entry.second;
        out.u64(weapon.uid).u8(!weapon.washed.empty());
        if (!weapon.washed.empty()) writeWashed(out, weapon);
    });
}

// Stones go first and gold covers the rest. With a worth of 40 and 5 washes, 40 / 20 * 5 = 10
// stones are needed; if 4 are held, the other 6 cost 120 gold. The stones are taken only after the
// gold is paid, so a failed payment costs nothing.
bool payForWashes(Visit& visit, int locked, uint32_t times)
{
    const uint32_t worth = rowWith(holyRows(HolySection::washCosts), "locknum", locked)["consume"];
    uint32_t& held = visit.kept<Armoury>().washStones;
    const uint32_t needed = worth / kGoldPerStone * times, stones = std::min(needed, held);
    if (!visit.pay(&Role::gold, (needed - stones) * kGoldPerStone)) return false;
    held -= stones;
    return true;
}

void wash(PacketReader& in, Visit& visit)
{
    Armoury& armoury = visit.kept<Armoury>();
    Weapon* weapon = armoury.weapon(in.u64());
    const uint8_t times = in.u8();
    const auto locks = in.list(in.u8(), [&] { return in.flag(); });
    // One lock per attribute is required, since locks[i] is read for each of them below.
    if (!weapon || locks.size() != weapon->attributes.size()) return visit.refuse(916, cannotBeWashed);
    if (visit.role().level < int(holyRows(HolySection::washing).child(1)["refineopen"])) return visit.refuse(916, washingShut);
    // Earlier results have to be kept or given up first; otherwise this wash would overwrite them.
    if (!weapon->washed.empty()) return visit.refuse(916, outOfTurn);
    if (!payForWashes(visit, int(std::ranges::count(locks, true)), times)) return visit.refuse(916, cannotPay);

    // Each result starts as a copy of the present attributes, so locked ones carry over unchanged
    // and the others are rolled anew. The weapon's own attributes stay as they are until
    // keepWash().
    weapon->washed.assign(times, weapon->attributes);
    for (RolledAttributes& result : weapon->washed) {
        for (size_t i = 0; i < result.size(); ++i) {
            if (!locks[i]) result[i] = armoury.roll(*weapon, i);
            // Set after the roll, which replaces the whole attribute.
            result[i].wasLocked = locks[i];
        }
    }
    Request& reply = visit.send(916);
    reply.u16(done).u64(weapon->uid);
    writeWashed(reply, *weapon);
    reply.u8(true).u32(armoury.washStones);
}

void keepWash(PacketReader& in, Visit& visit)
{
    Weapon* weapon = visit.kept<Armoury>().weapon(in.u64());
    const uint8_t result = in.u8();
    if (!weapon) return visit.refuse(917, cannotBeWashed);
    // Also catches a weapon with no results, where the size is 0.
    if (result >= weapon->washed.size()) return visit.refuse(917, outOfTurn);
    // Clears the waiting results and takes the chosen one out of the old list, which lives until
    // the end of this statement.
    weapon->attributes = std::exchange(weapon->washed, {})[result];
    Request& reply = visit.send(917);
    reply.u16(done).u64(weapon->uid).u8(result);
    writeAttributes(reply, *weapon, Bonuses::with);
    reply.u8(false);
    tellWearer(visit, weapon->wearer);
}

void giveUpWash(PacketReader& in, Visit& visit)
{
    Weapon* weapon = visit.kept<Armoury>().weapon(in.u64());
    if (!weapon) return visit.refuse(919, cannotBeWashed);
    // The list is emptied and judged by what it held. The attributes were not touched, so the
    // wearer needs no update, and the price is not returned.
    if (std::exchange(weapon->washed, {}).empty()) return visit.refuse(919, outOfTurn);
    visit.send(919).u16(done).u64(weapon->uid).u8(false);
}

// --- getting them

void giveWeapons(Visit& visit, const RewardVO& reward)
{
    Armoury& armoury = visit.kept<Armoury>();
    if (!Weapon{.id = reward.value}.row()) return;
    // A count of 0 is taken as 1. The loop stops as soon as the bag is full, and the remaining
    // weapons are lost without a message.
    for (uint32_t given = 0; given < std::max(reward.count, 1u) && !armoury.isWeaponBagFull(); ++given) {
        const Weapon& weapon = armoury.addWeapon(reward.value);
        Request& push = visit.send(915);
        writeHead(push, weapon);
        writeAttributes(push, weapon, Bonuses::without);
    }
}

void giveWashStones(Visit& visit, const RewardVO& reward)
{
    // Sends the new total, not the number added.
    visit.send(924).u32(visit.kept<Armoury>().washStones += reward.count);
}

// Works on the role without a Visit, so no messages go out. addWeapon() hands back the stored
// weapon, which is why experience and lock can be set on its result.
void armVeteran(Role& role, Realm&)
{
    Armoury& armoury = role.part<Armoury>();
    armoury.addWeapon(151).experience = 40;
    armoury.addWeapon(241);
    armoury.addWeapon(132).experience = 130;
    armoury.addWeapon(331).isLocked = true;
    for (const uint32_t id : {231, 431, 121, 221, 321, 421, 121, 221, 321}) armoury.addWeapon(id);
    armoury.addWeapon(423).experience = 220;
    armoury.washStones = 5;
}

}  // namespace

const Service& weaponsService()
{
    // 910, 912, 915 and 924 are pushes and have no handler. The grown hook opens the hero's slots
    // on the client when he gains a level.
    static const Service service{
        .handlers = {{900, tellWeapons},
                     {901, tellSlots},
                     {903, wear},
                     {904, takeOff},
                     {905, feed},
                     {916, wash},
                     {917, keepWash},
                     {918, lock},
                     {919, giveUpWash},
                     {925, tellWashed}},
        .veteran = armVeteran,
        .grown = tellHerosSlots,
        .gifts = {{RewardType::holyWeapon, giveWeapons}, {RewardType::washStone, giveWashStones}},
        .commands = {{"addweapon", [](Visit& visit, int64_t id) { visit.give(RewardType::holyWeapon, 1, uint32_t(id)); }}},
    };
    return service;
}

}  // namespace zav::sandbox
