// The arena: ten rivals who keep their order, and the hero somewhere among them. The greater power wins.
#include "activity/helper/tiles.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/fight/arena.h"
#include "sandbox/server/fight/battles.h"

#include <algorithm>
#include <iterator>

namespace zav::sandbox {

namespace {

// Runs the arena from one saved `Standing` per hero and a fixed table of rivals. Only the hero's
// rank is stored; where the rivals stand follows from it, so a win moves them down without a
// write. `challenge` checks the target, has `duel` build and log the battle, and then changes the
// rank, the count and the cool-down. The reward goes by `rewardRank`, which `beginDay` copies from
// the rank, so a climb counts from the next day on.
enum Result : uint16_t { done = 0, failed = 1, tooLittleGold = 1002 };
enum Trend : uint8_t { rising, falling, unchanged };
enum Buff : uint32_t { noBuff, winningStreak, longStreak, backToTheWall };
constexpr uint32_t kTargets = 5;
constexpr size_t kLongestLog = 5;

struct Rival {
    const char *name, *guild;
    uint32_t templateId;
    int level;
    uint32_t power;
    // Derived from the level, so no two rivals may share one: level 72 gives 800072.
    uint64_t id() const { return 800'000 + uint64_t(level); }
};
// The order is the ranking, best first; `rivalAt` turns ranks into indices here.
constexpr Rival kRivals[] = {{"孤峰不语", "听雨阁", 3, 72, 168'000},
                             {"霜降", "北斗阁", 6, 66, 126'000},
                             {"一苇渡江", "听雨阁", 5, 60, 88'400},
                             {"红泥小炉", "", 2, 55, 71'900},
                             {"铁算盘", "北斗阁", 1, 49, 28'600},
                             {"檐下燕", "听雨阁", 4, 45, 21'200},
                             {"竹里馆主", "", 5, 36, 9600},
                             {"南山樵夫", "青石帮", 3, 24, 4300},
                             {"小铃铛", "", 2, 12, 1500},
                             {"初来乍到", "", 1, 3, 350}};
// Ten rivals and the hero make eleven places, and he starts at the last.
constexpr uint32_t kLastRank = std::size(kRivals) + 1;

// `isWon` is the hero's own result, whether he attacked or defended.
struct LogEntry {
    uint64_t reportId = 0;
    std::string attacker = {}, defender = {};
    bool isWon = false;
    SAVED(reportId, attacker, defender, isWon)
};

// `rivalAt` closes the gap that the hero leaves: with him at 7, rank 5 is index 4 and rank 8 is
// index 6. It must not be asked for his own rank.
struct Standing {
    static constexpr const char* key = "arena";
    uint32_t rank = kLastRank, rewardRank = kLastRank;
    int wins = 0, defeats = 0, bought = 0;  // today
    int used = 0;
    bool isRewardTaken = false;
    int64_t coolsUntil = 0;
    std::vector<LogEntry> log;  // the newest first
    SAVED(rank, rewardRank, wins, defeats, bought, used, isRewardTaken, coolsUntil, log)

    const Rival& rivalAt(uint32_t other) const { return kRivals[other < rank ? other - 1 : other - 2]; }
};

XmlRow section(const char* name) { return worldTable("arena").child(name); }
XmlRow rules() { return section("times").child("time"); }

// `used` grows with challenges only, while wins and defeats also count fights in which the hero
// defended.
int challengesLeft(const Standing& hero) { return int(rules()["freetime"]) + hero.bought - hero.used; }
uint32_t cooldownLeft(Visit& visit) { return visit.secondsUntil(visit.kept<Standing>().coolsUntil); }
uint32_t untilMidnight(Visit& visit) { return uint32_t(kDay - visit.realm.secondOfDay()); }

// The five above him, or as near the top as he is, those below too.
std::vector<uint32_t> targetsOf(const Standing& hero)
{
    std::vector<uint32_t> ranks;
    // Ends when five are found, not at a rank: a hero at 7 gets 2 to 6, one at 3 gets 1, 2, 4, 5
    // and 6. With eleven places there are always enough.
    for (uint32_t rank = hero.rank > kTargets ? hero.rank - kTargets : 1; ranks.size() < kTargets; ++rank)
        if (rank != hero.rank) ranks.push_back(rank);
    return ranks;
}

// --- what the window shows

void writeTarget(Request& out, const Standing& hero, uint32_t rank)
{
    const Rival& rival = hero.rivalAt(rank);
    out.u64(rival.id()).text(rival.name).text(rival.guild).u32(rival.templateId).u8(rival.level).u32(rank).u32(rival.power);
}

void writeLists(Request& out, const Standing& hero)
{
    out.u8(kTargets);
    for (const uint32_t rank : targetsOf(hero)) writeTarget(out, hero, rank);
    out.u8(hero.log.size());
    for (const LogEntry& entry : hero.log)
        out.u64(entry.reportId).text(entry.attacker).text(entry.defender).u8(entry.isWon).u8(0).u32(0).u32(0);
}

void tellStanding(PacketReader&, Visit& visit)
{
    const Standing& hero = visit.kept<Standing>();
    Request& reply = visit.send(150);
    reply.u32(hero.rank).u32(hero.rewardRank).u8(hero.wins).u8(hero.defeats).u8(hero.bought).u32(cooldownLeft(visit));
    reply.u8(challengesLeft(hero)).u8(hero.isRewardTaken).u32(untilMidnight(visit));
    writeLists(reply, hero);
}

void tellLists(PacketReader&, Visit& visit)
{
    Request& reply = visit.send(155);
    reply.u32(visit.kept<Standing>().rank);
    writeLists(reply, visit.kept<Standing>());
}

void tellNearestRival(PacketReader&, Visit& visit)
{
    // From rank 6 downwards the last target is the place directly above the hero.
    writeTarget(visit.send(157), visit.kept<Standing>(), targetsOf(visit.kept<Standing>()).back());
}

void tellRanking(PacketReader&, Visit& visit)
{
    const Standing& hero = visit.kept<Standing>();
    const Role& role = visit.role();
    Request& reply = visit.send(152);
    // The eleventh place is left out, so a hero who stands there is missing from his own list.
    reply.u8(kLastRank - 1);
    for (uint32_t rank = 1; rank < kLastRank; ++rank) {
        if (rank == hero.rank) {
            reply.u64(role.id).text(role.name).u8(role.level).u32(rank).u32(role.power);
            reply.u8(rank < hero.rewardRank ? rising : unchanged);
        } else {
            const Rival& rival = hero.rivalAt(rank);
            reply.u64(rival.id()).text(rival.name).u8(rival.level).u32(rank).u32(rival.power);
            // These rivals were overtaken today. If the hero went from 7 to 4, those now at 5, 6
            // and 7 stood one place higher before.
            reply.u8(rank > hero.rank && rank <= hero.rewardRank ? falling : unchanged);
        }
    }
}

// --- battles

FightMsgVO duel(Realm& realm, Role& role, const Rival& rival, bool heroAttacks)
{
    Standing& hero = role.part<Standing>();
    // Decided by power before the battle is played, and a tie goes to the hero.
    const bool heroWins = role.power >= rival.power;
    // The outcome is told from the attacker's side, hence the comparison: a hero who wins as
    // defender makes it `lost`.
    Battle battle{.type = kArenaFight,
                  .attacker = sideOf(role),
                  .defender = rivalSide(rival.id(), rival.name, rival.templateId, rival.level),
                  .outcome = heroWins == heroAttacks ? Outcome::won : Outcome::lost};
    // Goes by the newest entry alone, so it must be read before this duel is logged.
    battle.attacker.pvpBuffId = hero.log.empty() ? noBuff : hero.log.front().isWon ? winningStreak : backToTheWall;
    battle.defender.pvpBuffId = rival.level >= 45 ? longStreak : noBuff;
    if (heroAttacks) {
        battle.rewardsIfWon = {{.type = uint8_t(RewardType::silver), .count = 800},
                               {.type = uint8_t(RewardType::fame), .count = 20}};
        battle.rewardsIfLost = {{.type = uint8_t(RewardType::silver), .count = 300}};
    } else {
        // The sides were filled with the hero as attacker. Swapping them last takes each buff
        // along with its fighter.
        std::swap(battle.attacker, battle.defender);
    }

    // `fight` takes its own copy, so the names in `battle` can still be used for the log.
    FightMsgVO report = fight(realm, battle);
    ++(heroWins ? hero.wins : hero.defeats);
    hero.log.insert(hero.log.begin(), {report.reportId, battle.attacker.name, battle.defender.name, heroWins});
    if (hero.log.size() > kLongestLog) hero.log.pop_back();
    return report;
}

void challenge(PacketReader& in, Visit& visit)
{
    const uint32_t rank = in.u32();
    Standing& hero = visit.kept<Standing>();
    // The rank must be among the current targets, which also keeps it within what `rivalAt` can
    // answer.
    if (std::ranges::count(targetsOf(hero), rank) == 0 || cooldownLeft(visit) > 0 || challengesLeft(hero) == 0)
        return visit.refuse(153, failed);

    const FightMsgVO report = duel(visit.realm, visit.role(), hero.rivalAt(rank), true);
    const uint32_t before = hero.rank;
    // Beating someone lower costs no place: a hero at 3 who beats rank 5 stays at 3, while one at
    // 7 who beats rank 4 moves to 4.
    if (report.result == kAttackerWon) hero.rank = std::min(hero.rank, rank);
    // A lost challenge is used up too, and starts the same cool-down.
    ++hero.used;
    hero.coolsUntil = visit.now() + 60 * int(rules()["cdtime"]);
    Request& reply = visit.send(153);
    reply.u16(done).u8(report.result).u32(before).u32(hero.rank);
    writeReport(reply, report, visit.role());
    for (const RewardVO& reward : report.rewards) visit.give(reward);
    countDeed(visit, Deed::arenaFight);
}

void replay(PacketReader& in, Visit& visit)
{
    // Reports can be gone, as only a limited number of battles is kept; that is refused like other
    // failures.
    const std::optional<FightMsgVO> report = keptReport(visit.realm, in.u64());
    if (!report) return visit.refuse(158, failed);
    Request& reply = visit.send(158);
    reply.u16(done);
    writeReport(reply, *report, visit.role());
}

// --- gold and rewards

void buyChallenge(PacketReader&, Visit& visit)
{
    Standing& hero = visit.kept<Standing>();
    // The table has a row for each purchase of the day, so running out of rows is the limit.
    const XmlRow offer = rowWith(section("challenges"), "buytime", hero.bought + 1);
    if (!offer || visit.role().vipLevel == 0) return visit.refuse(154, failed);
    if (!visit.pay(&Role::gold, offer["needgold"])) return visit.refuse(154, tooLittleGold);
    visit.send(154).u16(done).u8(++hero.bought);
}

XmlRow rangeOf(const char* rewards, uint32_t rank)
{
    // `highlevel` is the first rank outside the range, and 0 leaves it open: rank 5 is not in a
    // range that ends at 5.
    for (XmlRow range : section(rewards))
        if (const uint32_t end = range["highlevel"]; end == 0 || rank < end) return range;
    return XmlRow();
}

void payReward(PacketReader&, Visit& visit)
{
    Standing& hero = visit.kept<Standing>();
    // Marks the reward as taken and refuses if it already was.
    if (std::exchange(hero.isRewardTaken, true)) return visit.refuse(151, failed);
    const XmlRow coins = rangeOf("coins", hero.rewardRank);
    // In a range with an end, better ranks earn more: with a `highlevel` of 10, rank 7 gets
    // `rewardcoin` plus three times `addcoin`.
    const uint32_t silver =
        uint32_t(coins["rewardcoin"]) + uint32_t(coins["addcoin"]) * (uint32_t(coins["highlevel"]) - hero.rewardRank);
    const uint32_t fame = rangeOf("fames", hero.rewardRank)["rewardfame"];
    visit.send(151).u16(done).u32(hero.rewardRank).u32(silver).u32(fame).u32(untilMidnight(visit));
    visit.give(RewardType::silver, silver);
    visit.give(RewardType::fame, fame);
    countDeed(visit, Deed::arenaReward);
}

void beginDay(Visit& visit)
{
    Standing& hero = visit.kept<Standing>();
    // Fields not named here fall back to their defaults: the wins, defeats, purchases, used
    // challenges and the taken reward. The cool-down and the log live on.
    hero = {.rank = hero.rank, .rewardRank = hero.rank, .coolsUntil = hero.coolsUntil, .log = hero.log};
}

void giveHistory(Role& veteran, Realm& realm)
{
    Standing& hero = veteran.part<Standing>();
    hero.rank = hero.rewardRank = 7;
    // These are indices of the table, not ranks. `duel` only logs and counts, so the veteran keeps
    // rank 7 and has all his challenges left.
    duel(realm, veteran, kRivals[7], false);
    duel(realm, veteran, kRivals[3], false);
    duel(realm, veteran, kRivals[6], true);
}

bool payOffArenaCooldown(Visit& visit)
{
    const uint32_t left = cooldownLeft(visit);
    // The first price that covers the time left is taken, so the rows must ascend. With no time
    // left every row is skipped and the answer is false.
    for (XmlRow price : section("cooldowns")) {
        if (left == 0 || left > 60 * uint32_t(price["cdtime"])) continue;
        if (!visit.pay(&Role::gold, price["needgold"])) return false;
        visit.kept<Standing>().coolsUntil = 0;
        return true;
    }
    return false;
}

HubTile tile(Visit& visit) { return {.count = uint8_t(challengesLeft(visit.kept<Standing>())), .time = cooldownLeft(visit)}; }

}  // namespace

uint32_t arenaRewardRank(Visit& visit) { return visit.kept<Standing>().rewardRank; }
bool isArenaRewardWaiting(Visit& visit) { return !visit.kept<Standing>().isRewardTaken; }

const Service& arenaService()
{
    static const Service service{
        .handlers = {{150, tellStanding},
                     {151, payReward},
                     {152, tellRanking},
                     {153, challenge},
                     {154, buyChallenge},
                     {155, tellLists},
                     {156,
                      [](PacketReader&, Visit& visit) {
                          const Result result = payOffArenaCooldown(visit) ? done : failed;
                          visit.send(156).u16(result);
                      }},
                     {157, tellNearestRival},
                     {158, replay}},
        .veteran = giveHistory,
        .newDay = beginDay,
        .tiles = {{int(eWorldActivityType::arena), tile}},
        .cooldowns = {{int(Cooldown::arena), [](Visit& visit, uint32_t) { return payOffArenaCooldown(visit); }}},
    };
    return service;
}

}  // namespace zav::sandbox
