// The guild's help with escorts: two guild mates always ask for it. On the way a robber strikes and the owner speeds up; when
// he has arrived he asks again.
#include "activity/helper/tiles.h"
#include "sandbox/server/mainui/players.h"
#include "sandbox/server/sidegame/escorts.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace zav::sandbox {

namespace {

// Lets the player help a made-up guild mate with an escort and earn a share of its pay. answer
// stores a Journey with all its times fixed in advance; keepTime then plays the robbery, the
// speeding up and the arrival as those times pass, and arrive pays out and clears it. One journey
// runs at a time, and its owner is left out of the requests until it ends. The player's own
// request comes from the escort service and is listed behind the made-up ones.
constexpr uint16_t kDone = 0, kFailed = 1;
// Only paid help counts; after the third turn a player may go on helping, without a share.
constexpr int kTurnsADay = 3;
// Counted from the moment of the answer, not from the end of the journey.
constexpr int kRobberComesAfter = 10, kSpeedsUpAfter = 20;  // seconds
constexpr const char* kRobber = "檐下燕";
constexpr uint64_t kRobberId = 800045;

struct Asker {
    const SamplePlayer& player;
    int taskLevel;
    // Sent where the player's own request has the time at which he asked.
    uint64_t order;
};
constexpr Asker kAskers[] = {{kSamplePlayers[3], 4, 1}, {kSamplePlayers[1], 2, 2}};

// Gives nullptr for an id that is no asker's, which keepTime takes as no journey and answer
// refuses.
const Asker* asker(uint64_t id)
{
    const auto found = std::ranges::find(kAskers, id, [](const Asker& one) { return one.player.id; });
    return found == std::end(kAskers) ? nullptr : found;
}

struct Journey {
    uint64_t ownerId = 0;  // 0: he helps nobody
    bool isPaid = false, wasRobbed = false;
    EscortPay share = {};
    int64_t robberComesAt = 0, speedsUpAt = 0, endsAt = 0;  // 0: never
    SAVED(ownerId, isPaid, wasRobbed, share, robberComesAt, speedsUpAt, endsAt)
};

struct Help {
    static constexpr const char* key = "escortHelp";
    Journey journey;
    int turnsUsed = 0;  // today
    SAVED(journey, turnsUsed)
};

// Serves both the answer and the later question about the journey. Without a journey it still
// writes each field, with an empty name and zeros for the owner.
void writeJourney(Request& out, Visit& visit)
{
    const Journey& journey = visit.kept<Help>().journey;
    const Asker* owner = asker(journey.ownerId);
    out.u64(journey.ownerId).text(owner ? owner->player.name : "").u8(owner ? owner->taskLevel : 0).u8(journey.isPaid);
    out.u32(journey.share.silver).u32(journey.share.fame).u8(unsigned(escortRules()["berobbednum"])).u8(journey.wasRobbed);
    // The last byte tells the reader whether a robber's name follows.
    out.u8(kTurnsADay - visit.kept<Help>().turnsUsed).u32(visit.secondsUntil(journey.endsAt)).u8(journey.wasRobbed);
    if (journey.wasRobbed) out.text(kRobber);
}

void tellRequests(PacketReader&, Visit& visit)
{
    const Role& hero = visit.role();
    const uint64_t helped = visit.kept<Help>().journey.ownerId;
    const std::optional<OwnHelpRequest> own = ownHelpRequest(visit);
    Request& reply = visit.send(1100);
    // Must equal the number of entries written below: while one of the two is helped and the
    // player asks himself, 2 - 1 + 1 = 2.
    reply.u32(uint32_t(std::size(kAskers)) - (helped != 0) + own.has_value());
    for (const Asker& one : kAskers)
        if (one.player.id != helped)
            reply.u64(one.player.id).u8(one.player.level).text(one.player.name).u8(one.taskLevel).u64(one.order);
    if (own) reply.u64(hero.id).u8(hero.level).text(hero.name).u8(own->taskLevel).u64(uint64_t(own->since));
}

void answer(PacketReader& in, Visit& visit)
{
    const Asker* owner = asker(in.u64());
    Help& help = visit.kept<Help>();
    if (!owner || help.journey.ownerId != 0 || visit.role().guildId == 0) return visit.refuse(1102, kFailed);
    // Taken before the count goes up, so the third help is still paid; the fourth is not and
    // leaves the count at 3.
    const bool isPaid = help.turnsUsed < kTurnsADay;
    const uint32_t share = isPaid ? uint32_t(escortRules()["helpconvoyreward"]) : 0;
    help.turnsUsed += isPaid;
    // The pay follows the asker's level and task, not the helper's. wasRobbed is not named and so
    // starts as false.
    help.journey = {.ownerId = owner->player.id,
                    .isPaid = isPaid,
                    .share = escortPay(owner->player.level, owner->taskLevel).share(share),
                    .robberComesAt = visit.now() + kRobberComesAfter,
                    .speedsUpAt = visit.now() + kSpeedsUpAfter,
                    .endsAt = visit.now() + 60 * int(escortTask(owner->player.level, owner->taskLevel)["tasktime"])};
    Request& reply = visit.send(1102);
    reply.u16(kDone);
    writeJourney(reply, visit);
}

void arrive(Visit& visit, const Asker& owner)
{
    // Cleared before anything is handed out, so the next tick finds no journey and the owner can
    // be listed again. The owner passed in lives in kAskers and stays valid.
    const Journey journey = std::exchange(visit.kept<Help>().journey, {});
    if (journey.isPaid) journey.share.giveTo(visit);
    const SamplePlayer& player = owner.player;
    visit.send(1103)
        .u16(kDone)
        .u64(player.id)
        .text(player.name)
        .u8(owner.taskLevel)
        .u64(uint64_t(visit.now()))
        .u8(player.level);
}

void keepTime(Visit& visit)
{
    Journey& journey = visit.kept<Help>().journey;
    const Asker* owner = asker(journey.ownerId);
    if (!owner) return;
    // Sets a time that has come to 0, so each event happens once however many ticks follow.
    const auto comesNow = [&](int64_t& time) { return time != 0 && time <= visit.now() && std::exchange(time, 0) != 0; };
    // The robber must come before the arrival: if a late tick finds both due, the share is cut
    // first and then paid.
    if (comesNow(journey.robberComesAt)) {
        journey.wasRobbed = true;
        journey.share.lose(journey.share.share(kRobbersTake));
        visit.send(1107).u64(journey.ownerId).u64(kRobberId).text(kRobber).u32(journey.share.silver).u32(journey.share.fame);
    }
    // Moves the end forward, possibly into the past, which is why the arrival is checked last.
    if (comesNow(journey.speedsUpAt)) {
        journey.endsAt -= 60 * int(escortTask(owner->player.level, owner->taskLevel)["speeduptasktime"]);
        visit.send(1108).u64(journey.ownerId).u32(visit.secondsUntil(journey.endsAt));
    }
    if (journey.endsAt <= visit.now()) arrive(visit, *owner);
}

HubTile tile(Visit& visit) { return {.count = uint8_t(visit.kept<Help>().turnsUsed), .limit = kTurnsADay}; }

}  // namespace

const Service& escortHelpService()
{
    static const Service service{
        .handlers = {{1100, tellRequests},
                     {1102, answer},
                     {1105, [](PacketReader&, Visit& visit) { writeJourney(visit.send(1105), visit); }}},
        .newDay = [](Visit& visit) { visit.kept<Help>().turnsUsed = 0; },
        .tick = keepTime,
        .tiles = {{int(GuildActivity::escortHelp), tile}},
    };
    return service;
}

}  // namespace zav::sandbox
