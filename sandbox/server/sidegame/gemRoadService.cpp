// The gem road. A draw brings two cards. Squares of the events 2 to 6 give a gem of their colour, 7 a better one and two
// further steps, the start silver.
#include "activity/helper/tiles.h"
#include "map/MapMode.h"
#include "sandbox/server/Service.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

constexpr uint16_t kDone = 0, kFailed = 1;
constexpr int kDrawsADay = 3, kCardsADraw = 2, kLongestMove = 6, kFurtherSteps = 2;
enum Event { start, plain, firstGem, rainbow = 7 };

struct Road {
    static constexpr const char* key = "gemRoad";
    int square = 0, steps = 0;  // still to walk
    std::vector<int> cards;
    int draws = 0, paidMoves = 0;  // today
    SAVED(square, steps, cards, draws, paidMoves)

    int drawsLeft() const { return kDrawsADay - draws; }
    int paidMovesLeft() const { return int(worldTable("gemstoneroad").child("plays").child(1)["buymax"]) - paidMoves; }
};

XmlRow squareOf(int id) { return rowWith(worldTable("gemstoneroad").child(1), "chequerid", id); }

Request&& writeHand(Request& out, const Road& road)
{
    return out.u8(road.cards.size()).list(road.cards, [](Request& to, int steps) { to.u8(steps); });
}

uint16_t admit(Visit& visit, uint32_t, uint32_t)
{
    const Road& road = visit.kept<Road>();
    Request& push = visit.send(920);
    push.u8(road.drawsLeft()).u8(road.paidMovesLeft());
    writeHand(push, road).u8(road.square).u8(road.steps);
    return kDone;
}

void draw(PacketReader&, Visit& visit)
{
    Road& road = visit.kept<Road>();
    if (road.drawsLeft() == 0 || !road.cards.empty()) return visit.refuse(921, kFailed);
    ++road.draws;
    for (int i = 0; i < kCardsADraw; ++i) road.cards.push_back(1 + visit.realm.roll(kLongestMove));
    Request& reply = visit.send(921);
    reply.u16(kDone).u8(road.drawsLeft());
    writeHand(reply, road);
}

bool payFor(Visit& visit, bool isPaid, int steps)
{
    Road& road = visit.kept<Road>();
    if (!isPaid) {
        const auto card = std::ranges::find(road.cards, steps);
        return card != road.cards.end() && (road.cards.erase(card), true);
    }
    const XmlRow price = rowWith(worldTable("gemstoneroad").child("golds"), "buynum", road.paidMoves + 1);
    if (steps < 1 || steps > kLongestMove || road.paidMovesLeft() == 0 || !visit.pay(&Role::gold, price["gold"])) return false;
    ++road.paidMoves;
    return true;
}

void move(PacketReader& in, Visit& visit)
{
    const bool isPaid = in.flag();
    const int steps = in.u8();
    Road& road = visit.kept<Road>();
    if (!payFor(visit, isPaid, steps)) return visit.refuse(922, kFailed);
    road.steps = steps;
    visit.send(922).u16(kDone).u8(isPaid).u8(isPaid ? road.paidMovesLeft() : road.drawsLeft()).u8(steps);
}

std::vector<RewardVO> rewardsOf(int event)
{
    constexpr auto gem = uint8_t(RewardType::gem);
    if (event == start) return {{.type = uint8_t(RewardType::silver), .count = 2000}};
    if (event == plain) return {};
    if (event == rainbow) return {{.type = gem, .value = 102, .count = 1}, {.type = gem, .value = 301, .count = 3}};
    constexpr uint32_t kGems[] = {101, 501, 401, 201, 301};  // red, yellow, purple, blue, green
    return {{.type = gem, .value = kGems[event - firstGem], .count = 2}};
}

void trigger(PacketReader& in, Visit& visit)
{
    const int reported = in.u8();
    Road& road = visit.kept<Road>();
    const int steps = std::exchange(road.steps, 0), reached = squareOf(road.square + steps) ? road.square + steps : 0;
    road.square = reported;  // after a refusal too: that is where the player sees him
    if (steps == 0 || reported != reached) return visit.refuse(923, kFailed);
    const int event = squareOf(reached)["event"];
    const std::vector<RewardVO> rewards = rewardsOf(event);
    road.steps = event == rainbow ? kFurtherSteps : 0;
    const auto writeOne = [](Request& out, const RewardVO& one) { out.u8(one.type).u32(one.value).u32(one.count); };
    visit.send(923).u16(kDone).u8(rewards.size()).list(rewards, writeOne).u8(road.steps);
    for (const RewardVO& reward : rewards) visit.give(reward);
}

void beginDay(Visit& visit) { visit.kept<Road>().draws = visit.kept<Road>().paidMoves = 0; }

}  // namespace

const Service& gemRoadService()
{
    static const Service service{
        .handlers = {{921, draw}, {922, move}, {923, trigger}},
        .newDay = beginDay,
        .maps = {{kGemRoadMap, {.admit = admit}}},
        .tiles = {{int(eWorldActivityType::gemRoad),
                   [](Visit& visit) { return HubTile{.count = uint8_t(visit.kept<Road>().drawsLeft())}; }}},
    };
    return service;
}

}  // namespace zav::sandbox
