// The guild's reborn boss, staged for each role alone. His guild rests for ten seconds from his first look. His mates strike
// when the attacks begin and after each of his, and leave him the last blow. In the auction they outbid him once on each item.
#include "core/text/Util.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/guild/guilds.h"

#include <algorithm>
#include <array>

namespace zav::sandbox {

namespace {

// Leads one role through a cycle of resting, attacking and bidding, kept in his saved GuildBoss.
// sendInfo starts it by setting the first endsAt; from then on keepTime, called by the tick and by
// sendInfo, ends each period that is over and begins what follows. A blow of his that kills the
// boss opens the auction at once. The boss's hit points are not stored but worked out from the
// damage totals, so whoever adds damage caps it at what is left. Contribution is taken at the bid
// and given back when he is outbid.
enum Result : uint16_t {
    done = 0,
    failed = 1,
    tooLittleGold = 2,
    tooLittleContribution = 2080,
    leadsAlready,
    noGuild,
    coolingDown,
    allBought,
};
// The values index kEndOfPeriod in keepTime and are also sent to the client, so the order is
// fixed.
enum Period : uint8_t { resting, attacking, bidding };
constexpr int kRestSeconds = 10, kOutbidSeconds = 5, kTurns = 12, kWeek = 7 * kDay;
constexpr uint32_t kContributionForAnAttack = 50;

struct Need {
    const char* count;
    uint8_t level;
};
constexpr Need kNeeds[] = {{"anum", 0}, {"bnum", 40}, {"cnum", 50}};  // of a group: so many members from this level on

struct Mate {
    const char* name;
    uint32_t share;  // of the boss's hit points that a blow takes, in ten-thousandths
};
constexpr std::array<Mate, 4> kMates{{{"竹影清风", 873}, {"晚舟", 712}, {"灯下客", 506}, {"小寒", 341}}};

struct Lot {
    uint32_t itemId = 0, price = 0, step = 0;
    bool heroLeads = false, wasOutbid = false;
    int64_t bidAt = 0;
    SAVED(itemId, price, step, heroLeads, wasOutbid, bidAt)
};

struct Week {
    Period period = resting;
    int64_t endsAt = 0;  // 0: he has not looked yet
    uint32_t damage = 0;
    std::array<uint32_t, kMates.size()> matesDamage = {};
    uint8_t attacks = 0;
    int64_t cooledAt = 0;
    std::vector<Lot> lots = {};
    SAVED(period, endsAt, damage, matesDamage, attacks, cooledAt, lots)
};

struct GuildBoss {
    static constexpr const char* key = "guild boss";
    uint16_t group = 1;
    Week week;
    SAVED(group, week)
};

struct Watching {  // his window is open
    bool isSo = false;
};

XmlRow section(const char* name) { return worldTable("rebornboss").child(name); }
XmlRow settings() { return section("configs").child(1); }
XmlRow groupRow(int group) { return rowWith(section("bossattrs"), "groupid", group); }

GuildBoss& bossOf(Visit& visit) { return visit.kept<GuildBoss>(); }
Week& weekOf(Visit& visit) { return bossOf(visit).week; }
uint32_t maxHitPoints(Visit& visit) { return 500'000 + 100'000u * bossOf(visit).group; }

uint32_t hitPoints(Visit& visit)
{
    // Unsigned, so the totals must not exceed the maximum: attack adds at most what is left,
    // matesStrike at most one less.
    uint32_t left = maxHitPoints(visit) - weekOf(visit).damage;
    for (uint32_t damage : weekOf(visit).matesDamage) left -= damage;
    return left;
}

unsigned membersFrom(Visit& visit, int level)
{
    const Guild* guild = guildOf(visit);
    return guild ? unsigned(std::ranges::count_if(guild->roster, [=](const auto& one) { return one.level >= level; })) : 0;
}

bool isOpen(Visit& visit, XmlRow group)
{
    // A group without a row is not open, which keeps endAuction from going beyond the last one.
    return group && std::ranges::all_of(kNeeds, [&](const Need& need) {
               return membersFrom(visit, need.level) >= uint32_t(group[need.count]);
           });
}

uint8_t freeLeft(const Week& week) { return uint8_t(std::max(0, int(settings()["freetimes"]) - week.attacks)); }
uint8_t bought(const Week& week) { return uint8_t(std::max(0, week.attacks - int(settings()["freetimes"]))); }

// When that hour of the week next comes after a time.
int64_t next(int64_t time, const char* day, const char* hour)
{
    const std::tm local = Util::getLocalTime(time);
    const int second = local.tm_wday * kDay + local.tm_hour * kHour + local.tm_min * 60 + local.tm_sec;
    // Adds from one second to a whole week, so the result is later than the given time. An hour
    // ahead gives 3,600, an hour past a week less 3,600, and exactly that hour a full week.
    return time + (int(settings()[day]) * kDay + int(settings()[hour]) * kHour - second + kWeek - 1) % kWeek + 1;
}

// --- what he is told

void writeRanking(Request& out, Visit& visit)
{
    std::vector<std::pair<uint32_t, std::string>> ranking{{weekOf(visit).damage, visit.role().name}};
    for (size_t i = 0; i < kMates.size(); ++i) ranking.emplace_back(weekOf(visit).matesDamage[i], kMates[i].name);
    std::erase_if(ranking, [](const auto& one) { return one.first == 0; });
    std::ranges::sort(ranking, std::ranges::greater());
    out.u8(ranking.size());
    unsigned position = 0;
    for (const auto& [damage, name] : ranking) out.u8(++position).text(name).u32(damage).u16(0);
}

void writeAttacks(Request& out, Visit& visit)
{
    const Week& week = weekOf(visit);
    out.u32(week.damage).u16(0).u32(visit.secondsUntil(week.cooledAt)).u8(freeLeft(week)).u8(bought(week));
}

void writePrices(Request& out, const Lot& lot) { out.u8(lot.heroLeads).u32(lot.price).u32(lot.price + lot.step); }

void writeLot(Request& out, Visit& visit, size_t index)
{
    out.u8(index);
    writePrices(out, weekOf(visit).lots[index]);
    out.u32(contributionOf(visit.role()));
}

// --- the periods

void matesStrike(Visit& visit)
{
    // The cap is worked out anew for each mate, as the one before has lowered the hit points. In
    // group 1 the first takes 600,000 * 873 / 10,000 = 52,380; with 16,320 left he takes 16,319
    // and the others nothing. The boss must be alive, or the subtraction would wrap.
    for (size_t i = 0; i < kMates.size(); ++i)
        weekOf(visit).matesDamage[i] += std::min(maxHitPoints(visit) * kMates[i].share / 10'000, hitPoints(visit) - 1);
}

void beginAttacks(Visit& visit, int64_t time)
{
    // Replaces the whole Week, so old damage, attacks and lots are gone. The end is counted from
    // when the rest was over, not from now, which lets keepTime catch up.
    weekOf(visit) = {.period = attacking, .endsAt = next(time, "attack_end_day", "attack_end_hour")};
    matesStrike(visit);
}

void beginAuction(Visit& visit, int64_t time)
{
    Week& week = weekOf(visit);
    week.period = bidding;
    week.endsAt = next(time, "auction_end_day", "auction_end_hour");
    // If the boss lives, the period still runs its course, but without lots, and sendLots refuses.
    if (hitPoints(visit) == 0)
        for (XmlRow row : section("auctiongoods"))
            week.lots.push_back({.itemId = row["itemid"], .price = row["startprice"], .step = row["addstep"]});
    if (visit.passing<Watching>().isSo) visit.send(10012).u8(0);
}

void endAuction(Visit& visit, int64_t)
{
    GuildBoss& boss = bossOf(visit);
    for (const Lot& lot : boss.week.lots)
        if (lot.heroLeads) visit.give(RewardType::item, 1, lot.itemId);
    // Must come before the week is cleared, since hitPoints reads its damage. Clearing it then
    // sets endsAt to 0, which ends the loop in keepTime.
    if (hitPoints(visit) == 0 && isOpen(visit, groupRow(boss.group + 1))) ++boss.group;
    boss.week = {};
    if (visit.passing<Watching>().isSo) visit.send(10012).u8(1);
}

void outbid(Visit& visit)
{
    for (size_t index = 0; index < weekOf(visit).lots.size(); ++index) {
        Lot& lot = weekOf(visit).lots[index];
        if (!lot.heroLeads || lot.wasOutbid || visit.now() < lot.bidAt + kOutbidSeconds) continue;
        // Refunds before the price goes up, so he gets back what he paid. At price 100 and step 10
        // he bids 110, gets 110 back, and the price becomes 120; his next bid of 130 stands,
        // because wasOutbid is set.
        contributionOf(visit.role()) += lot.price;
        lot.price += lot.step;
        lot.heroLeads = false;
        lot.wasOutbid = true;
        if (visit.passing<Watching>().isSo) writeLot(visit.send(10011), visit, index);
    }
}

void keepTime(Visit& visit)
{
    const Week& week = weekOf(visit);
    // Comes before any period ends, so that a mate's bid that is due still counts before
    // endAuction hands out the lots.
    outbid(visit);
    // In the order of Period. Several periods may end in one call; the time is passed by value,
    // because beginAttacks overwrites the week it comes from.
    constexpr std::array kEndOfPeriod{beginAttacks, beginAuction, endAuction};
    while (week.endsAt != 0 && week.endsAt <= visit.now()) kEndOfPeriod[week.period](visit, week.endsAt);  // he was away
}

// --- requests

void sendInfo(PacketReader&, Visit& visit)
{
    Guild* guild = guildOf(visit);
    if (!guild) return visit.refuse(1025, noGuild);
    joinGuild(*guild, visit.role());  // he has grown since
    keepTime(visit);
    Week& week = weekOf(visit);
    // The cycle starts here and nowhere else; while endsAt is 0, keepTime ends no period.
    if (week.endsAt == 0) week.endsAt = visit.now() + kRestSeconds;
    visit.passing<Watching>().isSo = true;

    std::vector<uint16_t> groups;
    for (XmlRow row : section("bossattrs")) groups.push_back(row["groupid"]);
    Request& reply = visit.send(1025);
    reply.u16(done).u8(week.period).u32(visit.secondsUntil(week.endsAt)).u8(groups.size());
    for (uint16_t group : groups) {
        reply.u16(group).u8(std::size(kNeeds));
        for (unsigned kind = 0; const Need& need : kNeeds) reply.u8(++kind).u8(membersFrom(visit, need.level));
    }
    reply.u16(bossOf(visit).group).u32(hitPoints(visit)).u32(maxHitPoints(visit));
    writeRanking(reply, visit);
    writeAttacks(reply, visit);
}

FightMsgVO fightBoss(Visit& visit)
{
    Side boss = monsterSide(groupRow(bossOf(visit).group)["npcid"], visit.role().level);
    // Leaves the boss alone on his side, so damageDealt counts nobody else's loss.
    boss.fighters.resize(1);
    boss.fighters.front().hitPoints = int(hitPoints(visit));
    boss.fighters.front().maxHitPoints = int(maxHitPoints(visit));
    // For the report, the same whether won or lost; attack gives the contribution itself.
    const std::vector<RewardVO> rewards{{.type = uint8_t(RewardType::guildContribution), .count = kContributionForAnAttack}};
    return fightUnkept(visit.realm, {.type = kBossFight,
                                     .attacker = sideOf(visit.role()),
                                     .defender = boss,
                                     .turns = kTurns,
                                     .rewardsIfWon = rewards,
                                     .rewardsIfLost = rewards});
}

void attack(PacketReader& in, Visit& visit)
{
    const bool isBought = in.flag();
    Week& week = weekOf(visit);
    // The request must say rightly whether it buys: a paid attack is refused while a free one is
    // left, and a free one when none is.
    if (week.period != attacking || isBought != (freeLeft(week) == 0)) return visit.refuse(1026, failed);
    if (visit.now() < week.cooledAt) return visit.refuse(1026, coolingDown);
    // Rows count from 1: with 3 free attacks and 4 made, bought gives 1 and row 2 sets price and
    // cooldown. While free attacks are left the row goes unused.
    const XmlRow step = rowWith(section("buybacks"), "id", bought(week) + 1);
    if (isBought && !step) return visit.refuse(1026, allBought);
    if (isBought && !visit.pay(&Role::gold, step["cost"])) return visit.refuse(1026, tooLittleGold);

    const FightMsgVO report = fightBoss(visit);
    week.damage += std::min(uint32_t(std::max(damageDealt(report), 0)), hitPoints(visit));
    ++week.attacks;
    // Both tables give minutes. step was looked up before the count rose, so it is the row he paid
    // for.
    week.cooledAt = visit.now() + 60 * int(isBought ? step["atkcd"] : settings()["freecd"]);
    visit.give(RewardType::guildContribution, kContributionForAnAttack);
    Request& reply = visit.send(1026);
    reply.u16(done);
    writeAttacks(reply, visit);
    writeReport(reply, report, visit.role());

    // Not after a kill, as matesStrike needs at least 1 hit point. The reply is already written,
    // so the mates' new blows show in 10009 and 10010.
    if (hitPoints(visit) > 0) matesStrike(visit);
    visit.send(10009).u32(hitPoints(visit)).u32(maxHitPoints(visit));
    writeRanking(visit.send(10010), visit);
    if (hitPoints(visit) == 0) beginAuction(visit, visit.now());
}

void sendLots(PacketReader&, Visit& visit)
{
    const std::vector<Lot>& lots = weekOf(visit).lots;
    if (lots.empty()) return visit.refuse(1028, failed);
    visit.send(1028)
        .u16(done)
        .u32(0)
        .u32(contributionOf(visit.role()))
        .u8(lots.size())
        .list(lots, [](Request& out, const Lot& lot) {
            out.u32(lot.itemId);
            writePrices(out, lot);
        });
}

void bid(PacketReader& in, Visit& visit)
{
    const uint8_t index = in.u8();
    if (index >= weekOf(visit).lots.size()) return visit.refuse(1029, failed);
    Lot& lot = weekOf(visit).lots[index];
    if (lot.heroLeads) return visit.refuse(1029, leadsAlready);
    if (contributionOf(visit.role()) < lot.price + lot.step) return visit.refuse(1029, tooLittleContribution);
    lot.price += lot.step;
    lot.heroLeads = true;
    lot.bidAt = visit.now();
    // Takes the raised price, the same sum that was checked above and that outbid gives back.
    contributionOf(visit.role()) -= lot.price;
    Request& reply = visit.send(1029);
    reply.u16(done);
    writeLot(reply, visit, index);
}

void stopWatching(PacketReader&, Visit& visit)
{
    // Ends the unasked 10011 and 10012; periods and mates' bids go on with the tick.
    visit.passing<Watching>() = {};
    visit.send(1030);
}

}  // namespace

const Service& guildBossService()
{
    static const Service service{
        .handlers = {{1025, sendInfo}, {1026, attack}, {1028, sendLots}, {1029, bid}, {1030, stopWatching}},
        .veteran = [](Role& role, Realm&) { role.part<GuildBoss>().group = 2; },
        .tick = keepTime,
    };
    return service;
}

}  // namespace zav::sandbox
