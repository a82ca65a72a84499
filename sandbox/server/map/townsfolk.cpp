/*
 * Makes up a crowd of walkers without storing them one by one: each is just a number, from which
 * his name and id follow, and his place comes from that number and the current second. Only the
 * size of the crowd and its columns are kept. setCrowd tells the client who comes and goes, and
 * stroll sends the walks that begin in the present second.
 */
#include "sandbox/server/map/townsfolk.h"

#include "sandbox/server/Visit.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

namespace zav::sandbox {

namespace {

constexpr int kUsualCrowd = 4, kLargestCrowd = 200;
constexpr int kPause = 4;  // seconds between two walks of one
constexpr uint64_t kFirstId = 900001;

struct Crowd {
    int count = 0;
    int from = 2, to = 39;  // the columns where they may be
};

struct Stroller {
    int number;
    Crowd crowd;

    uint64_t id() const { return kFirstId + uint64_t(number); }
    // Numbers 1, 5, 9 and so on sit still: their walk is always 0, so stroll leaves them out.
    bool practises() const { return number % 4 == 1; }
    // Goes up by one every 4 seconds and starts over after 5. Adding the number keeps them from
    // all setting off together.
    int walksAt(int64_t second) const { return practises() ? 0 : int((second + number) / kPause % 6); }

    // Round and round near his own spot.
    void writePlace(Request& out, int64_t second) const
    {
        constexpr int kRound[] = {0, 3, 1, 4, 2, 5};
        const int walk = walksAt(second);
        // The remainder keeps him between from and to, both included. Number 2 on columns 2 to 39
        // has his spot at 2 + 20 = 22, and his walk 1 takes him to 25.
        const int column = crowd.from + ((6 + number * 7) % 32 + kRound[walk]) % (crowd.to - crowd.from + 1);
        out.u16(unsigned(column)).u16(unsigned(1 + (number + walk + 1) % 2));
    }

    void writeWhole(Request& out, int64_t second) const
    {
        constexpr const char* kNames[] = {"阿风", "静水", "白露", "石头", "晚晴", "芦笙", "长庚", "竹影"};
        // From number 8 on the names repeat with a figure behind them, beginning with 2.
        const int round = number / int(std::size(kNames));
        out.u64(id()).text(kNames[size_t(number) % std::size(kNames)] + (round > 0 ? std::to_string(round + 1) : ""));
        out.u32(uint32_t(1 + (number + 2) % 6));
        writePlace(out, second);
        out.u8(practises()).text(number % 3 == 0 ? "赤霞山庄" : "");
    }
};

std::vector<Stroller> strollers(Visit& visit, int from, int to)
{
    std::vector<Stroller> some;
    for (int number = from; number < to; ++number) some.push_back({number, visit.passing<Crowd>()});
    return some;
}

}  // namespace

void gatherTownsfolk(Visit& visit, bool isTown)
{
    visit.passing<Crowd>() = {};
    if (isTown) setCrowd(visit, kUsualCrowd);
}

void fenceCrowd(Visit& visit, int from, int to)
{
    Crowd& crowd = visit.passing<Crowd>();
    crowd.from = from;
    crowd.to = to;
}

void setCrowd(Visit& visit, int count)
{
    int& present = visit.passing<Crowd>().count;
    count = std::min(count, kLargestCrowd);
    // One of the two is always empty. Going from 4 to 7 brings in 4, 5 and 6; going back sends the
    // same three away. Both are worked out before present changes.
    const std::vector<Stroller> coming = strollers(visit, present, count), going = strollers(visit, count, present);
    present = count;
    if (!coming.empty())
        visit.send(14).u16(coming.size()).list(coming, [&](Request& out, Stroller one) { one.writeWhole(out, visit.now()); });
    if (!going.empty()) visit.send(15).u16(going.size()).list(going, [](Request& out, Stroller one) { out.u64(one.id()); });
}

void stroll(Visit& visit)
{
    const int64_t now = visit.now();
    std::vector<Stroller> walking = strollers(visit, 0, visit.passing<Crowd>().count);
    std::erase_if(walking, [now](Stroller one) { return one.walksAt(now) == one.walksAt(now - 1); });
    if (walking.empty()) return;
    visit.send(13).u16(walking.size()).list(walking, [now](Request& out, Stroller one) {
        out.u64(one.id());
        one.writePlace(out, now - 1);
        one.writePlace(out, now);
    });
}

}  // namespace zav::sandbox
