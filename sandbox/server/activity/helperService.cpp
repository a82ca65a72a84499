// The helper hub: its lists of tiles, the salary, touch gold and the quiz. Other services say how their own tiles stand and
// clear their own cool-downs. A tile is listed once the `module` of its row is open.
#include "activity/helper/tiles.h"
#include "core/config/WelfareTables.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/fight/arena.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

// Answers the client's packets for the hub, each handler replying under the number of its request,
// with `done` and data or with a refusal. Tiles and cool-downs are looked up by number in the maps
// that the services fill, and the quiz enters its own functions in those maps, so it is listed and
// unpaused the same way as the arena. The day's counters sit in `Today`: a handler checks them,
// takes gold where it is due, changes them and then writes the reply from the new values.
enum Result : uint16_t { done, impossible, tooLittleGold, needsVip = 5, usedUp = 8, coolsDown, claimedAlready = 16 };

constexpr int kQuestionsADay = 10;
constexpr uint32_t kPaidAnswerStep = 5;  // gold: each paid answer costs so much more than the last

// Replaced as a whole when a new day begins, so a quiz pause still running then ends with it.
struct Today {
    static constexpr const char* key = "helper";
    bool hasSalary = false;
    int touches = 0;
    int answers = 0, paidAnswers = 0;
    // On the clock of `visit.now()`, in seconds; `endPause` sets it to 0 to end the pause.
    int64_t nextQuestionAt = 0;
    SAVED(hasSalary, touches, answers, paidAnswers, nextQuestionAt)
};

// Of the first service that has one under this number; null without one.
template <class Hooks>
const typename Hooks::mapped_type* hookOf(Hooks Service::*hooks, int number)
{
    // The first service with the number wins. The pointer leads into that service's own map, not
    // to a copy.
    for (const Service* service : services())
        if ((service->*hooks).contains(number)) return &(service->*hooks).at(number);
    return nullptr;
}

std::vector<XmlRow> openTiles(Visit& visit, eHelpTabType tab)
{
    // Collected first because both replies send the number of rows ahead of the rows.
    std::vector<XmlRow> open;
    for (XmlRow row : worldTable("helper").child(int(tab)))
        if (visit.role().modules.contains(int(row["module"]))) open.push_back(row);
    return open;
}

// --- activities

// One that no service keeps can always be played: as a boss it is under way.
HubTile tileOf(Visit& visit, XmlRow row)
{
    if (const auto* tile = hookOf(&Service::tiles, row["typeid"])) return (*tile)(visit);
    return {.id = row["Parameter"], .state = 1};
}

void listActivities(PacketReader& in, Visit& visit)
{
    const auto tab = eHelpTabType(in.u8());
    const std::vector<XmlRow> rows = openTiles(visit, tab);
    visit.send(170).u8(rows.size()).list(rows, [&](Request& out, XmlRow row) {
        const HubTile tile = tileOf(visit, row);
        out.u8(row["typeid"]).u32(tile.id).u8(0).u8(tile.count).u8(tile.limit).u32(tile.time).u16(tile.state);
    });
}

// The hook does its own charging. The quiz and arena hooks return false both when nothing is
// cooling down and when the gold is lacking, so the client gets `impossible` for either.
void clearCooldown(PacketReader& in, Visit& visit)
{
    const uint8_t kind = in.u8();
    const uint32_t value = in.u32();
    const auto* clear = hookOf(&Service::cooldowns, kind);
    if (!clear || !(*clear)(visit, value)) return visit.refuse(175, impossible);
    visit.send(175).u16(done).u8(kind).u32(value);
}

// --- welfare

XmlRow touchRules(int section) { return worldTable("welfare").child(2).child(section); }
ConfigVip touchRights(Visit& visit) { return ConfigVip::read(rowWith(touchRules(3), "viplevel", visit.role().vipLevel)); }

// 0 beyond the last one of the day.
uint32_t priceOfTouch(Visit& visit, int number)
{
    // `touchGold` has checked the limit before it asks; this line serves the reply after the last
    // touch, where the next price has to read 0.
    if (number > int(touchRights(visit).usetime)) return 0;
    // `hightime` is the first number outside its row, and the rows must ascend: with a `hightime`
    // of 5, the fourth touch belongs to the row and the fifth to the next one.
    for (XmlRow row : touchRules(2))
        if (number < int(row["hightime"])) return row["usegold"];
    return 0;
}

// A batch is made whole or not at all: the limit and the gold are settled before the counter moves
// or silver is given.
Result touchGold(Visit& visit, int times)
{
    int& touches = visit.kept<Today>().touches;
    if (touches + times > int(touchRights(visit).usetime)) return usedUp;
    uint32_t price = 0;
    // Each touch has its own price: after 3 touches, a batch of 2 costs the prices of the fourth
    // and the fifth.
    for (int i = 1; i <= times; ++i) price += priceOfTouch(visit, touches + i);
    if (!visit.pay(&Role::gold, price)) return tooLittleGold;
    touches += times;
    visit.give(RewardType::silver, uint32_t(times) * uint32_t(rowWith(touchRules(1), "level", visit.role().level)["coin"]));
    countDeed(visit, Deed::goldTouch, uint32_t(times));
    return done;
}

Result paySalary(Visit& visit)
{
    // `exchange` sets the flag and hands back its old value, so a second claim on the same day
    // ends here.
    if (std::exchange(visit.kept<Today>().hasSalary, true)) return claimedAlready;
    visit.give(RewardType::silver, rowWith(worldTable("welfare").child(1), "level", visit.role().level)["coin"]);
    countDeed(visit, Deed::salary);
    return done;
}

// Reads the counter afresh, so it must run after `touchGold` to show the new count and the next
// price. It returns `out` so that the caller can append more.
Request&& writeTouches(Request&& out, Visit& visit)
{
    const int touches = visit.kept<Today>().touches;
    return out.u16(touches).u16(priceOfTouch(visit, touches + 1));
}

void listWelfare(PacketReader&, Visit& visit)
{
    const std::vector<XmlRow> rows = openTiles(visit, eHelpTabType::promotion);
    // Each branch writes two u16 and one u32 after the type, so the rows keep one width.
    visit.send(163).u8(rows.size()).list(rows, [&](Request& out, XmlRow row) {
        const auto type = ePromotionType(uint8_t(row["typeid"]));
        out.u8(unsigned(type));
        if (type == ePromotionType::touchGold)
            writeTouches(std::move(out), visit).u32(0);
        else if (type == ePromotionType::arenaReward)
            out.u16(isArenaRewardWaiting(visit)).u16(0).u32(arenaRewardRank(visit));
        else
            out.u16(type == ePromotionType::salary && !visit.kept<Today>().hasSalary).u16(0).u32(0);
    });
}

void receiveWelfare(PacketReader& in, Visit& visit)
{
    const auto type = ePromotionType(in.u8());
    // The arena's reward is listed above but not paid here; the arena has its own packet for it.
    if (type != ePromotionType::salary && type != ePromotionType::touchGold) return visit.refuse(164, impossible);
    // `done` is 0, so the condition holds just for refusals.
    if (const Result result = type == ePromotionType::salary ? paySalary(visit) : touchGold(visit, 1))
        return visit.refuse(164, result);
    writeTouches(visit.send(164).u16(done).u8(unsigned(type)), visit);
}

void touchOften(PacketReader& in, Visit& visit)
{
    const int times = in.u8();
    // The right to batches is tested first: without it neither the limit nor the gold is looked
    // at.
    if (const Result result = touchRights(visit).batch ? touchGold(visit, times) : needsVip) return visit.refuse(166, result);
    writeTouches(visit.send(166).u16(done), visit);
}

// --- the quiz: the questions of the table, in their order

// A value of the first row of a section that reaches so far.
uint32_t quizRule(int section, const char* key, int64_t reaches, const char* value)
{
    // The first row that fits is taken, so the bounds must ascend: with bounds 3 and 6, a value of
    // 4 takes the second row.
    for (XmlRow row : worldTable("answer_config").child(1).child(section))
        if (int64_t(row[key]) >= reaches) return row[value];
    return 0;
}

HubTile quiz(Visit& visit)
{
    const Today& today = visit.kept<Today>();
    // `id` is the number of the next question, 0 after the tenth; `state` carries the price of a
    // paid answer. After two paid ones it is 5 * 3 = 15 gold.
    return {.id = uint32_t(today.answers < kQuestionsADay ? today.answers + 1 : 0),
            .count = uint8_t(kQuestionsADay - today.answers),
            .time = visit.secondsUntil(today.nextQuestionAt),
            .state = uint16_t(kPaidAnswerStep * uint32_t(today.paidAnswers + 1))};
}

void answer(PacketReader& in, Visit& visit)
{
    const bool isRight = in.u32() == 1, isPaid = in.flag();
    // Taken before the counters change: its `state` is the price of this answer, not of the next.
    const HubTile asked = quiz(visit);
    if (asked.count == 0 || asked.time > 0) return visit.refuse(171, asked.count == 0 ? usedUp : coolsDown);
    // Paying is the last check, so a refusal leaves the day's counters as they were.
    if (isPaid && !visit.pay(&Role::gold, asked.state)) return visit.refuse(171, tooLittleGold);

    Today& today = visit.kept<Today>();
    today.paidAnswers += isPaid;
    // The answer is counted before the lookup, so the first one takes the pause for number 1.
    // `cdtime` is in minutes.
    today.nextQuestionAt = visit.now() + 60 * quizRule(3, "number", ++today.answers, "cdtime");
    // A right answer that was paid for has factor 6: 4800 silver and 30 fame. A wrong unpaid one
    // brings 800 and 5.
    const uint32_t factor = (isRight ? 3 : 1) * (isPaid ? 2 : 1);
    const std::vector<RewardVO> rewards{{.type = uint8_t(RewardType::silver), .count = 800 * factor},
                                        {.type = uint8_t(RewardType::fame), .count = 5 * factor}};
    for (const RewardVO& reward : rewards) visit.give(reward);
    countDeed(visit, Deed::quizAnswer);

    const HubTile next = quiz(visit);
    Request& reply = visit.send(171);
    reply.u16(done).u8(next.count);
    writeRewards(reply, rewards);
    reply.u32(next.time).u32(next.id);
    // The price follows only if a question is left; the reader must go by the id before it.
    if (next.id != 0) reply.u16(next.state);
}

bool endPause(Visit& visit, uint32_t)
{
    const uint32_t seconds = quiz(visit).time;
    // Begun minutes count in full: 61 seconds are priced as 2 minutes, 60 as 1. Without a pause
    // `pay` is not reached.
    if (seconds == 0 || !visit.pay(&Role::gold, quizRule(4, "cdtime", (seconds + 59) / 60, "needgold"))) return false;
    visit.kept<Today>().nextQuestionAt = 0;
    return true;
}

}  // namespace

const Service& helperService()
{
    static const Service service{
        .handlers = {{163, listWelfare},
                     {164, receiveWelfare},
                     {166, touchOften},
                     {170, listActivities},
                     {171, answer},
                     {175, clearCooldown}},
        .newDay = [](Visit& visit) { visit.kept<Today>() = {}; },
        .tiles = {{int(eWorldActivityType::quiz), quiz}},
        .cooldowns = {{int(Cooldown::quiz), endPause}},
    };
    return service;
}

}  // namespace zav::sandbox
