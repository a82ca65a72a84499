// The ninja road. A green square gives its points, a blue or red one sends the hero so far on or back, each once. The end pays
// by his points, and his next visit begins a new run. On Monday the week's rewards come by mail, if he has a guild.
#include "activity/helper/tiles.h"
#include "map/MapMode.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/guild/guilds.h"
#include "sandbox/server/mainui/mail.h"
#include "sandbox/server/mainui/players.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

constexpr uint16_t kDone = 0, kFailed = 1;
constexpr int kGame = 1, kRunsOfOthers = 6;
enum Event { start, green, red, blue, end };

struct Run {
    int square = 0;
    uint32_t score = 0;
    std::set<int> visited = {};
    SAVED(square, score, visited)
};
struct Road {
    static constexpr const char* key = "ninjaRoad";
    Run run;
    uint32_t best = 0, runs = 0;  // this week
    int casts = 0;                // today
    int nextDie = 0;              // by a command; 0: by chance
    SAVED(run, best, runs, casts)
};

XmlRow rules() { return worldTable("ninjiaroad").child("plays").child(1); }
XmlRow squareOf(int id) { return rowWith(worldTable("ninjiaroad").child(1).child(1), "chequerid", id); }
int castsLeft(Visit& visit) { return int(rules()["dicenum"]) - visit.kept<Road>().casts; }

int nearestSquare(int id)
{
    while (id > 0 && !squareOf(id)) --id;
    return std::max(id, 0);
}

struct Line {
    uint64_t id;
    std::string name;
    uint32_t score;
};

std::vector<Line> ranking(Visit& visit)
{
    std::vector<Line> lines{{visit.role().id, visit.role().name, visit.kept<Road>().best}};
    uint32_t score = 14;
    for (const SamplePlayer& player : kSamplePlayers) lines.push_back({player.id, player.name, score += 13});
    std::ranges::stable_sort(lines, std::greater(), &Line::score);
    return lines;
}

void writeRanks(Request& out, Visit& visit)
{
    const std::vector<Line> lines = ranking(visit);
    int rank = 0;
    out.u8(lines.size()).list(lines, [&](Request& to, const Line& one) {
        to.u8(++rank).u64(one.id).text(one.name).u32(one.score);
    });
}

// What waits on his square, once. Only the end has rewards.
std::vector<RewardVO> meetEvent(Road& road)
{
    Run& run = road.run;
    const XmlRow square = squareOf(run.square);
    const int event = run.visited.insert(run.square).second ? int(square["event"]) : start, point = square["point"];
    if (event == green || event == end) run.score += uint32_t(point);
    if (event == red || event == blue) run.square = nearestSquare(run.square + (event == blue ? point : -point));
    if (event != end) return {};
    ++road.runs;
    road.best = std::max(road.best, run.score);
    return {{.type = uint8_t(RewardType::silver), .count = 50 * run.score},
            {.type = uint8_t(RewardType::fame), .count = run.score / 2}};
}

uint16_t admit(Visit& visit, uint32_t, uint32_t)
{
    if (!guildOf(visit)) return kFailed;
    Road& road = visit.kept<Road>();
    if (int(squareOf(road.run.square)["event"]) == end) {
        for (const RewardVO& reward : meetEvent(road)) visit.give(reward);  // he left on the way there
        road.run = {};
    }
    Request& push = visit.send(617);
    push.u8(castsLeft(visit)).u32(road.run.score).u32(road.best).u32(contributionOf(visit.role())).u8(road.run.square);
    push.u8(road.run.visited.size()).list(road.run.visited, [](Request& out, int square) { out.u8(square); });
    writeRanks(push, visit);
    return kDone;
}

void cast(PacketReader&, Visit& visit)
{
    Road& road = visit.kept<Road>();
    uint32_t& contribution = contributionOf(visit.role());
    const uint32_t price = rules()["dedcontribution"];
    if (castsLeft(visit) == 0 || contribution < price || !squareOf(road.run.square + 1)) return visit.refuse(618, kFailed);
    const int points = road.nextDie ? std::exchange(road.nextDie, 0) : 1 + visit.realm.roll(6);
    ++road.casts;
    contribution -= price;
    road.run.square = nearestSquare(road.run.square + points);
    visit.send(618).u16(kDone).u8(castsLeft(visit)).u8(points).u8(road.run.square).u32(contribution);
}

void trigger(PacketReader& in, Visit& visit)
{
    Road& road = visit.kept<Road>();
    if (in.u8() != road.run.square) return visit.refuse(619, kFailed);
    const std::vector<RewardVO> rewards = meetEvent(road);
    Request& reply = visit.send(619);
    reply.u16(kDone).u32(road.run.score).u32(road.best).u8(road.run.square).u8(!rewards.empty());
    writeRewards(reply, rewards);
    for (const RewardVO& reward : rewards) visit.give(reward);
    if (!rewards.empty()) writeRanks(visit.send(620), visit);
}

uint32_t runsOfGuild(Visit& visit) { return kRunsOfOthers + visit.kept<Road>().runs; }

void tellStanding(PacketReader&, Visit& visit)
{
    const Guild* guild = guildOf(visit);
    if (!guild) return visit.refuse(621, kFailed);
    Request& reply = visit.send(621);
    reply.u16(kDone).u8(guild->level).u32(runsOfGuild(visit));
    writeRanks(reply, visit);
}

void mailReward(Visit& visit, XmlRow reward)
{
    if (!reward) return;
    sendMail(visit, "忍者之路的奖励", std::string("上周的成绩：") + std::string(reward["des"]),
             {{.type = uint8_t(RewardType::silver), .count = reward["silver"]},
              {.type = uint8_t(RewardType::fame), .count = reward["fame"]}});
}

void payWeek(Visit& visit)
{
    const Guild* guild = guildOf(visit);
    if (!guild) return;
    XmlRow reached;
    for (XmlRow tier : worldTable("ninjiaroad").child("rewards"))
        if (int(tier["familylevel"]) == guild->level && uint32_t(tier["passing"]) < runsOfGuild(visit)) reached = tier;
    mailReward(visit, reached);
    if (runsOfGuild(visit) < uint32_t(rules()["passing"])) return;
    const std::vector<Line> lines = ranking(visit);
    const auto rank = std::ranges::find(lines, visit.role().id, &Line::id) - lines.begin() + 1;
    mailReward(visit, rowWith(worldTable("ninjiaroad").child("starrewards"), "weekrank", rank <= 3 ? rank : 0));
}

void beginWeek(Visit& visit)
{
    payWeek(visit);
    Road& road = visit.kept<Road>();
    road.best = road.runs = 0;
}

HubTile tile(Visit& visit) { return {.id = kGame, .count = uint8_t(visit.kept<Road>().casts), .limit = rules()["dicenum"]}; }

}  // namespace

const Service& ninjaRoadService()
{
    static const Service service{
        .handlers = {{618, cast}, {619, trigger}, {621, tellStanding}},
        .newDay = [](Visit& visit) { visit.kept<Road>().casts = 0; },
        .newWeek = beginWeek,
        .maps = {{kNinjaRoadMap, {.admit = admit}}},
        .commands = {{"die",
                      [](Visit& visit, int64_t points) { visit.kept<Road>().nextDie = int(std::min<int64_t>(points, 6)); }}},
        .tiles = {{int(GuildActivity::ninjaRoad), tile}},
    };
    return service;
}

}  // namespace zav::sandbox
