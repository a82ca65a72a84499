// Gems: buying, composing, inlaying them and taking them out.
#include "sandbox/server/holyweapon/Armoury.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

// Members without a number follow on from the one before: noSuchGem is 1641, tooLittleGold 1646.
// They are sent as they stand, so a member put in between would shift those after it.
// weaponsService.cpp has its own Result, where noSuchWeapon is 1631.
enum Result : uint16_t {
    done,
    impossible,
    noSuchWeapon = 1640,
    noSuchGem,
    staysIn,
    noSuchStack,
    tooFewGems,
    bagFull,
    tooLittleGold,
    holeUnusable = 1652,
};
constexpr uint32_t kGemsForOne = 3;

void tellGems(PacketReader&, Visit& visit)
{
    const auto& stacks = visit.kept<Armoury>().stacks;
    visit.send(907).u8(stacks.size()).list(stacks, [](Request& out, const auto& entry) { writeStack(out, entry.second); });
}

// The leading flag says whether the stack is new, so it has to be written before addGems() puts
// the gems there.
void addAndWrite(Request& out, Armoury& armoury, uint32_t id, uint32_t count)
{
    out.u8(!armoury.stackOf(id));
    writeStack(out, armoury.addGems(id, count));
}

// A package is opened at once.
std::pair<uint32_t, uint32_t> contentsOf(uint32_t id, uint32_t count)
{
    // A row with a child is a package and yields its rewardgem, minnum pieces per package: two
    // packages with a minnum of 5 give 10 gems. A row without a child stands for itself.
    const XmlRow packed = gemRow(id).child(1);
    return packed ? std::pair(uint32_t(packed["rewardgem"]), uint32_t(packed["minnum"]) * count) : std::pair(id, count);
}

void buy(PacketReader& in, Visit& visit)
{
    const XmlRow goods = rowWith(holyRows(HolySection::shop), "gemid", in.u32());
    const auto [id, count] = contentsOf(goods["gemid"], 1);
    if (!goods) return visit.refuse(909, impossible);
    // Room is asked for the gem that comes out, not for the package. Paying is the last check,
    // because it takes the gold.
    if (!visit.kept<Armoury>().hasRoomForGem(id)) return visit.refuse(909, bagFull);
    if (!visit.pay(&Role::gold, goods["gold"])) return visit.refuse(909, tooLittleGold);
    Request& reply = visit.send(909);
    reply.u16(done);
    addAndWrite(reply, visit.kept<Armoury>(), id, count);
}

void compose(PacketReader& in, Visit& visit)
{
    Armoury& armoury = visit.kept<Armoury>();
    const uint64_t uid = in.u64();
    // Rounds down: of 7 gems asked for, 6 are used and 2 are made. The product below cannot exceed
    // what was asked, so it does not overflow.
    const uint32_t made = in.u32() / kGemsForOne;
    GemStack* stack = armoury.stack(uid);
    if (!stack) return visit.refuse(908, noSuchStack);
    if (made == 0 || stack->count < made * kGemsForOne) return visit.refuse(908, tooFewGems);
    // Read while the stack is still untouched; nothing looks at the stack after takeGems().
    const uint32_t next = gemRow(stack->id)["levelupgemid"];
    if (next == 0 || !armoury.hasRoomForGem(next)) return visit.refuse(908, impossible);
    Request& reply = visit.send(908);
    reply.u16(done).u64(uid).u32(armoury.takeGems(*stack, made * kGemsForOne));
    addAndWrite(reply, armoury, next, made);
}

// --- holes

void writeBonuses(Request& out, const Weapon& weapon)
{
    out.u32(weapon.power()).u8(weapon.attributes.size());
    for (const RolledAttribute& attribute : weapon.attributes) out.u32(weapon.bonusOf(attribute));
}

// Another gem that lies in the hole goes back to the bag; the same gem again is refused.
void inlay(PacketReader& in, Visit& visit)
{
    Armoury& armoury = visit.kept<Armoury>();
    Weapon* weapon = armoury.weapon(in.u64());
    const uint64_t uid = in.u64();
    const uint8_t hole = in.u8();
    GemStack* stack = armoury.stack(uid);
    if (!weapon) return visit.refuse(906, noSuchWeapon);
    if (!stack) return visit.refuse(906, noSuchGem);
    // The order matters: the hole is held against the weapon's own number of holes before it
    // serves as an index.
    if (hole >= int(weapon->row()["holenum"]) || weapon->gems[hole] == stack->id) return visit.refuse(906, holeUnusable);
    if (weapon->gems[hole] && !armoury.hasRoomForGem(weapon->gems[hole])) return visit.refuse(906, bagFull);

    // 0 stands for an empty hole, so displaced is 0 when nothing has to go back to the bag.
    const uint32_t displaced = std::exchange(weapon->gems[hole], stack->id);
    Request& reply = visit.send(906);
    reply.u16(done).u64(weapon->uid).u8(hole).u32(stack->id).u32(weapon->extraValue());
    writeBonuses(reply, *weapon);
    // From here on the stack is not used, hence the uid from the request. The last byte tells the
    // client whether the displaced gem's stack follows.
    reply.u64(uid).u32(armoury.takeGems(*stack, 1)).u8(displaced != 0);
    if (displaced) addAndWrite(reply, armoury, displaced, 1);
    tellWearer(visit, weapon->wearer);
}

void takeOut(PacketReader& in, Visit& visit)
{
    Armoury& armoury = visit.kept<Armoury>();
    Weapon* weapon = armoury.weapon(in.u64());
    const uint8_t hole = in.u8();
    // An unknown weapon, a hole out of range and an empty hole all come out as 0 and share one
    // refusal with a full bag.
    const uint32_t id = weapon && hole < weapon->gems.size() ? weapon->gems[hole] : 0;
    if (id == 0 || !armoury.hasRoomForGem(id)) return visit.refuse(911, staysIn);

    weapon->gems[hole] = 0;
    // Asked before addGems(), for afterwards the stack exists in either case.
    const bool isNew = !armoury.stackOf(id);
    const GemStack& stack = armoury.addGems(id, 1);
    Request& reply = visit.send(911);
    reply.u16(done).u64(weapon->uid).u8(hole).u32(weapon->extraValue()).u8(isNew).u64(stack.uid).u32(stack.count);
    writeBonuses(reply, *weapon);
    tellWearer(visit, weapon->wearer);
}

// --- getting them

void giveGems(Visit& visit, const RewardVO& reward)
{
    Armoury& armoury = visit.kept<Armoury>();
    const auto [id, count] = contentsOf(reward.value, std::max(reward.count, 1u));
    if (gemRow(id) && armoury.hasRoomForGem(id)) writeStack(visit.send(914), armoury.addGems(id, count));
}

void enrichVeteran(Role& role, Realm&)
{
    Armoury& armoury = role.part<Armoury>();
    // Ids are kind * 100 + level, and counts fall as the level rises: 101 gets 13 pieces, 507 gets
    // 5. The smallest count, for 107, is 1, so the unsigned sum does not wrap.
    for (uint32_t kind = 1; kind <= 5; ++kind)
        for (const uint32_t level : {1, 2, 4, 7}) armoury.addGems(kind * 100 + level, 14 + kind - 2 * level);
    armoury.addGems(203, 2);
    armoury.addGems(110, 1);
}

}  // namespace

const Service& gemsService()
{
    // A reply bears the number of its request. 914 is pushed unasked and so has no handler.
    static const Service service{
        .handlers = {{906, inlay}, {907, tellGems}, {908, compose}, {909, buy}, {911, takeOut}},
        .newRole = [](Role& role, Realm&) { role.part<Armoury>().addGems(101, 3); },  // for the tutorial
        .veteran = enrichVeteran,
        .gifts = {{RewardType::gem, giveGems}},
        .commands = {{"addgem", [](Visit& visit, int64_t id) { visit.give(RewardType::gem, 1, uint32_t(id)); }}},
    };
    return service;
}

}  // namespace zav::sandbox
