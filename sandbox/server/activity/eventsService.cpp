// The sign-in, the seven days, the chests, the first gift and the rebate. A rebate that has ended begins anew with the next
// visit.
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/payments.h"
#include "sandbox/server/items/items.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

enum Result : uint16_t {
    done = 0,
    bagFull = 6,
    notMet = 15,
    claimedAlready = 16,
    firstGiftClaimed = 1595,
    noSuchTier = 1597,
    tooLittleRecharged,
    tierClaimed,
    rebateIsOver = 1601,
    noRoomForFirstGift = 1900,
    noRoomForTier = 1920,
};
constexpr int64_t kRebateSeconds = 2 * 86400 + 3600;
constexpr int64_t kLongestTick = 5;  // seconds; after a longer one the client's countdown is behind

struct Events {
    static constexpr const char* key = "events";
    int signInDay = 1, signInKind = 0, multiple = 0;
    int loginDay = 1;
    std::set<int> claimedDays, claimedTiers, openedChests;
    bool hasFirstGift = false;
    int64_t rebateEnd = 0;
    SAVED(signInDay, signInKind, multiple, loginDay, claimedDays, claimedTiers, openedChests, hasFirstGift, rebateEnd)
};

struct LastTick {
    int64_t at = 0;
};

XmlRow signInRow(const Events& events)
{
    return rowWith(worldTable("act_signin_new").child(events.signInKind + 1), "signinnum", events.signInDay);
}
XmlRow rowOf(const char* table, int id) { return rowWith(worldTable(table).child(1), "id", id); }
RewardVO rewardIn(XmlRow row) { return {.type = row["rewardtype"], .value = row["itemid"], .count = row["count"]}; }

// False, and nothing is given, when one of them finds no room.
bool giveAll(Visit& visit, XmlRow rows)
{
    std::vector<RewardVO> rewards;
    for (XmlRow row : rows) rewards.push_back(rewardIn(row));
    if (!hasRoomFor(visit.role(), rewards)) return false;
    for (const RewardVO& reward : rewards) visit.give(reward);
    return true;
}

void writeNumbers(Request& out, const std::set<int>& numbers)
{
    out.u8(numbers.size()).list(numbers, [](Request& to, int number) { to.u8(number); });
}

// --- pushes

void sendState(Visit& visit)
{
    const Events& events = visit.kept<Events>();
    Request& out = visit.send(439);
    out.u8(false).u8(true).u8(true).u32(0).u8(0).u8(0);
    out.u8(events.signInDay).u8(events.signInKind).u8(events.multiple).u8(events.hasFirstGift);
    writeNumbers(out, events.claimedTiers);
    out.u32(visit.secondsUntil(events.rebateEnd));
}

void sendSevenDays(Visit& visit)
{
    Request& out = visit.send(1013);
    out.u8(visit.kept<Events>().loginDay);
    writeNumbers(out, visit.kept<Events>().claimedDays);
}

void enter(Visit& visit)
{
    if (int64_t& end = visit.kept<Events>().rebateEnd; end <= visit.now()) end = visit.now() + kRebateSeconds;
    sendState(visit);
    sendSevenDays(visit);
}

// A day that was not signed waits; after the last one comes the other set.
void beginDay(Visit& visit)
{
    Events& events = visit.kept<Events>();
    if (std::exchange(events.multiple, 0) > 0) ++events.signInDay;
    if (!signInRow(events)) {
        events.signInDay = 1;
        events.signInKind = 1 - events.signInKind;
    }
    visit.send(447).u8(events.signInDay).u8(events.signInKind).u8(events.multiple);
    events.loginDay = std::min(events.loginDay + 1, 7);
    events.openedChests.clear();
    sendSevenDays(visit);
}

void followClock(Visit& visit)
{
    const int64_t before = std::exchange(visit.passing<LastTick>().at, visit.now());
    if (before != 0 && visit.now() - before > kLongestTick) sendState(visit);
}

// --- claims

void signIn(PacketReader& in, Visit& visit)
{
    Events& events = visit.kept<Events>();
    if (in.u8() != events.signInDay) return visit.refuse(440, notMet);
    const XmlRow row = signInRow(events);
    const int multiple = visit.role().vipLevel >= uint32_t(row["viplevel"]) ? std::max<int>(row["viprate"], 1) : 1;
    if (multiple <= events.multiple) return visit.refuse(440, claimedAlready);
    RewardVO reward = rewardIn(row);
    reward.count *= uint32_t(multiple - events.multiple);
    if (!hasRoomFor(visit.role(), {reward})) return visit.refuse(440, bagFull);
    visit.give(reward);
    events.multiple = multiple;
    visit.send(440).u16(done).u8(events.signInDay).u8(multiple);
}

void claimFirstGift(PacketReader&, Visit& visit)
{
    const XmlRow gift = rowOf("act_first", 1);
    if (visit.kept<Events>().hasFirstGift) return visit.refuse(442, firstGiftClaimed);
    if (visit.role().rechargedForGift < uint32_t(gift["pay"])) return visit.refuse(442, tooLittleRecharged);
    if (!giveAll(visit, gift)) return visit.refuse(442, noRoomForFirstGift);
    visit.kept<Events>().hasFirstGift = true;
    visit.send(442).u16(done).u8(true);
}

void claimTier(PacketReader& in, Visit& visit)
{
    Events& events = visit.kept<Events>();
    const uint8_t id = in.u8();
    const XmlRow tier = rowOf("act_rebate", id);
    if (!tier) return visit.refuse(443, noSuchTier);
    if (events.rebateEnd <= visit.now()) return visit.refuse(443, rebateIsOver);
    if (events.claimedTiers.contains(id)) return visit.refuse(443, tierClaimed);
    if (visit.role().rechargedForGift < uint32_t(tier["pay"])) return visit.refuse(443, tooLittleRecharged);
    if (!giveAll(visit, tier)) return visit.refuse(443, noRoomForTier);
    events.claimedTiers.insert(id);
    visit.send(443).u16(done).u8(id);
}

void claimDay(PacketReader& in, Visit& visit)
{
    Events& events = visit.kept<Events>();
    const uint8_t day = in.u8();
    if (day < 1 || day > events.loginDay) return visit.refuse(1014, notMet);
    if (events.claimedDays.contains(day)) return visit.refuse(1014, claimedAlready);
    if (!giveAll(visit, rowOf("act_sevenday", day))) return visit.refuse(1014, bagFull);
    events.claimedDays.insert(day);
    visit.send(1014).u16(done).u8(day);
}

void openChest(PacketReader& in, Visit& visit)
{
    constexpr uint32_t silver = 300;
    const uint8_t chest = in.u8();
    if (!visit.kept<Events>().openedChests.insert(chest).second) return visit.refuse(200, claimedAlready);
    visit.give(RewardType::silver, silver);
    visit.send(200).u16(done).u8(chest).u32(silver);
}

void setUpVeteran(Role& role, Realm&)
{
    role.rechargedForGift = 1200;
    role.part<Events>() = {.signInDay = 8, .multiple = 1, .loginDay = 3, .claimedDays = {1}, .claimedTiers = {1}};
}

}  // namespace

void countForEvents(Visit& visit, uint32_t gold)
{
    const bool isFirst = visit.role().rechargedForGift == 0;
    visit.add(&Role::rechargedForGift, gold);
    if (isFirst) visit.send(444);
    int reached = 0;
    for (XmlRow tier : worldTable("act_rebate").child(1))
        if (visit.role().rechargedForGift >= uint32_t(tier["pay"])) reached = tier["id"];
    visit.send(445).u8(reached);
}

const Service& eventsService()
{
    static const Service service{
        .handlers = {{200, openChest}, {440, signIn}, {442, claimFirstGift}, {443, claimTier}, {1014, claimDay}},
        .veteran = setUpVeteran,
        .entering = enter,
        .newDay = beginDay,
        .tick = followClock,
    };
    return service;
}

}  // namespace zav::sandbox
