// The forge. Each furnace goes through its weapons in turn.
#include "sandbox/server/holyweapon/Armoury.h"
#include "sandbox/server/items/items.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done, coolingDown = 1647, usedUp, tooLittleGold, bagFull, tooFewSeals };
enum Mode : uint8_t { forFree, forGold, forSeals };
constexpr uint8_t kFreeDraws[] = {4, 3, 2};  // a day, by draw type
constexpr uint32_t kGoldHolyRows = 3;

struct Furnace {
    uint8_t freeDone = 0, goldDone = 0;
    int64_t coolsAt = 0;
    uint32_t drawn = 0;  // ever
    SAVED(freeDone, goldDone, coolsAt, drawn)
};

struct Forge {
    static constexpr const char* key = "forge";
    std::array<Furnace, 3> furnaces;  // by draw type less 1
    SAVED(furnaces)

    unsigned freeLeft(size_t furnace) const { return kFreeDraws[furnace] - furnaces[furnace].freeDone; }
    uint32_t goldHolyCount() const { return furnaces.back().drawn % kGoldHolyRows; }
};

uint32_t countdown(Visit& visit, size_t furnace)
{
    const Forge& forge = visit.kept<Forge>();
    if (forge.freeLeft(furnace) == 0) return uint32_t(86'400 - visit.realm.secondOfDay());
    return visit.secondsUntil(forge.furnaces[furnace].coolsAt);
}

void tellForge(PacketReader&, Visit& visit)
{
    const Forge& forge = visit.kept<Forge>();
    Request& reply = visit.send(913);
    for (const size_t furnace : {2, 1, 0}) reply.u8(forge.freeLeft(furnace));
    for (const size_t furnace : {2, 1, 0}) reply.u8(forge.furnaces[furnace].goldDone);
    for (const size_t furnace : {2, 1, 0}) reply.u32(countdown(visit, furnace));
    reply.u32(forge.goldHolyCount());
}

Result paySeals(Visit& visit, size_t furnace)
{
    const std::string metal = std::array{"bronze", "silver", "gold"}[furnace];
    const XmlRow seals = holyRows(HolySection::seals).child(1);
    return takeItems(visit, seals[(metal + "material").c_str()], seals[(metal + "costnum").c_str()]) ? done : tooFewSeals;
}

Result pay(Visit& visit, size_t index, uint8_t mode)
{
    Furnace& furnace = visit.kept<Forge>().furnaces[index];
    const XmlRow rules = rowWith(holyRows(HolySection::drawRules), "drawtype", int64_t(index) + 1);
    if (mode == forSeals) return paySeals(visit, index);
    if (mode == forGold) {
        if (furnace.goldDone >= int(rules["limit"])) return usedUp;
        if (!visit.pay(&Role::gold, rules["usedgold"])) return tooLittleGold;
        ++furnace.goldDone;
        return done;
    }
    if (visit.kept<Forge>().freeLeft(index) == 0) return usedUp;
    if (countdown(visit, index) > 0) return coolingDown;
    ++furnace.freeDone;
    furnace.coolsAt = visit.now() + int(rules["cd"]);
    return done;
}

void draw(PacketReader& in, Visit& visit)
{
    Forge& forge = visit.kept<Forge>();
    const uint8_t type = in.u8(), mode = in.u8();
    const size_t index = type - 1u;
    if (index >= forge.furnaces.size()) return visit.refuse(902, usedUp);
    if (visit.kept<Armoury>().isWeaponBagFull()) return visit.refuse(902, bagFull);
    if (const Result result = pay(visit, index, mode)) return visit.refuse(902, result);

    std::vector<uint32_t> ids;
    for (XmlRow row : holyRows(HolySection::draws))
        if (uint8_t(row["drawtype"]) == type) ids.push_back(row["hwid"]);
    const Weapon& weapon = visit.kept<Armoury>().addWeapon(ids[forge.furnaces[index].drawn++ % ids.size()]);
    Request& reply = visit.send(902);
    reply.u16(done).u8(type).u8(mode).u64(weapon.uid).u32(weapon.id).u32(0).u32(weapon.row()["level"]).u32(0);
    writeAttributes(reply, weapon, Bonuses::without);
    reply.u8(forge.freeLeft(index)).u32(forge.goldHolyCount()).u32(countdown(visit, index));
}

void relight(Visit& visit)
{
    for (Furnace& furnace : visit.kept<Forge>().furnaces) furnace = {.drawn = furnace.drawn};
}

}  // namespace

const Service& forgeService()
{
    static const Service service{
        .handlers = {{902, draw}, {913, tellForge}},
        .veteran = [](Role& role, Realm&) { stockItems(role, holyRows(HolySection::seals).child(1)["bronzematerial"], 3); },
        .newDay = relight,
    };
    return service;
}

}  // namespace zav::sandbox
