// Watching the moon in the guild's territory: once a day, and the more members watch the more each gains.
#include "sandbox/server/Service.h"

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, notAtHome = 2043, watchedToday = 2045 };
constexpr uint32_t kTerritory = 401;
constexpr uint8_t kWanted = 10, kVigourForEach = 3;

struct Moon {
    static constexpr const char* key = "moon";
    uint8_t watchers = 6, gained = 0;
    SAVED(watchers, gained)
};

struct Latecomer {  // a member who follows the hero's example
    int64_t comesAt = 0;
};

void describe(Request& out, const Moon& moon) { out.u8(kWanted).u8(moon.watchers).u8(moon.gained); }

void watch(PacketReader&, Visit& visit)
{
    Moon& moon = visit.kept<Moon>();
    if (visit.role().mapId != kTerritory) return visit.refuse(5000, notAtHome);
    if (moon.gained > 0) return visit.refuse(5000, watchedToday);
    moon.gained = ++moon.watchers * kVigourForEach;
    Request& reply = visit.send(5000);
    reply.u16(done);
    describe(reply, moon);
    visit.give(RewardType::energy, moon.gained);
    visit.passing<Latecomer>().comesAt = visit.now() + 3;
}

void letLatecomerIn(Visit& visit)
{
    int64_t& comesAt = visit.passing<Latecomer>().comesAt;
    if (comesAt == 0 || visit.now() < comesAt) return;
    comesAt = 0;
    visit.send(5001).u64(visit.role().guildId).u8(kWanted).u8(++visit.kept<Moon>().watchers);
}

}  // namespace

const Service& festivalsService()
{
    static const Service service{
        .handlers = {{5000, watch},
                     {5002, [](PacketReader&, Visit& visit) { describe(visit.send(5002), visit.kept<Moon>()); }}},
        .newDay = [](Visit& visit) { visit.kept<Moon>() = {}; },
        .tick = letLatecomerIn,
    };
    return service;
}

}  // namespace zav::sandbox
