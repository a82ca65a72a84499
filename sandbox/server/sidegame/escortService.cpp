// Escorts: the hero's own, and a hall of made-up ones that are always on the road. Every second escort of his meets a robber
// half way, who wins unless a guild mate helps. In his own robberies the higher level wins; a shadow is worth twenty.
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/mainui/mainui.h"
#include "sandbox/server/sidegame/escorts.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace zav::sandbox {

namespace {

using std::to_string;

// Runs the player's escorts and his robberies of made-up travellers, all on one saved Escorts
// record. A task goes from idle, if he likes through askingForHelp, to escorting, and arrive pays
// it and sets it back to idle. keepTime drives what happens without a request: the helper's
// answer, the robber, the arrival and the end of the cooldown. Outcomes are decided by rule before
// a fight is made, so the fight only shows them. Prices and limits come from tables, while the
// day's counts sit in Today and are cleared together.
enum State : uint8_t { idle, escorting, askingForHelp };
// Sent as a number and kept in saved logs, so new kinds belong at the end. writeLogEntry picks the
// fields to write by kind.
enum LogKind : uint8_t { started, defended, wasRobbed, robbed, robberyFailed, finished };
// The value is looked up as viptype in the vips section.
enum Shortcut { bestTask = 1, finishNow };
enum Owl : uint16_t { arrivedOwl = 130, robbedOwl, defendedOwl };
constexpr uint16_t kDone = 0, kFailed = 1;
// Task levels run from 0 to 4. The shadow's levels are added to the player's in rob, and the
// helper comes five seconds after the request.
constexpr int kBest = 4, kShadowLevels = 20, kHelpComesAfter = 5;
constexpr size_t kPageSize = 6, kLongestLog = 20;
// A marker, not an id: guildIdOf and guildNameOf put the player's own guild in its place before it
// is sent.
constexpr uint64_t kOwnGuild = UINT64_MAX;
constexpr const SamplePlayer& kHelper = kSamplePlayers[1];

struct Traveller {
    uint64_t id;
    const char* name;
    uint32_t templateId;
    int level, taskLevel;
    uint64_t guildId = 0;
    const char* guild = "";
    // Where the count of robberies starts, before the player has added his own.
    int robbedAlready = 0;
    bool hasHelper = false;
};

// Leaves the guild name empty, as a traveller with kOwnGuild takes it from the player.
constexpr Traveller sample(size_t index, int taskLevel, uint64_t guildId = 0)
{
    const SamplePlayer& player = kSamplePlayers[index];
    return {player.id, player.name, player.templateId, player.level, taskLevel, guildId};
}

// Places matter: the first is kRobber, and giveHistory picks others by index. Ids must stay too,
// because saved enemies refer to them.
constexpr Traveller kTravellers[] = {{800060, "一苇渡江", 5, 60, 2, 901, "听雨阁", 0, true},
                                     sample(0, 3, kOwnGuild),
                                     {800049, "铁算盘", 1, 49, 4, 902, "北斗阁", 2},
                                     sample(4, 0),
                                     sample(5, 1),
                                     {800012, "小铃铛", 2, 12, 0},
                                     sample(3, 3),
                                     {800045, "檐下燕", 4, 45, 2, 901, "听雨阁", 1},
                                     {800055, "红泥小炉", 2, 55, 4},
                                     {800024, "南山樵夫", 3, 24, 0, 903, "青石帮"}};
constexpr const Traveller& kRobber = kTravellers[0];

const Traveller* traveller(uint64_t id)
{
    const auto found = std::ranges::find(kTravellers, id, &Traveller::id);
    return found == std::end(kTravellers) ? nullptr : found;
}

// Several places fill this by position, so the order of the fields must not change. The pay is the
// loss in wasRobbed, the loot in robbed and the reward in finished.
struct LogEntry {
    LogKind kind = started;
    int64_t time = 0;
    std::string name = {}, guild = {};
    // Set for attacks on the player, where replay can fetch the fight by it; otherwise 0.
    uint64_t reportId = 0;
    int taskLevel = 0;
    EscortPay pay = {};
    SAVED(kind, time, name, guild, reportId, taskLevel, pay)
};

struct Today {
    int tasks = 0, robberies = 0, shadows = 0;
    // Each count raises the price of the next refresh or speed-up, so both start cheap again every
    // day.
    uint32_t refreshes = 0, speedUps = 0;
    std::map<uint64_t, int> robbed = {};  // how often, by traveller
    SAVED(tasks, robberies, shadows, refreshes, speedUps, robbed)
};

// A fresh Task is the idle state, so arrive ends a task by putting one in its place.
struct Task {
    State state = idle;
    int level = 0;
    int64_t askedAt = 0, robberComesAt = 0, endsAt = 0;  // 0: never
    bool hasHelper = false;
    EscortPay pay = {};
    SAVED(state, level, askedAt, robberComesAt, endsAt, hasHelper, pay)
};

struct Escorts {
    static constexpr const char* key = "escort";
    Task task;
    Today today;
    // Kept outside Today, so a cooldown lasts over the change of day.
    int64_t coolsUntil = 0;
    std::set<uint64_t> enemies;
    std::vector<LogEntry> log;  // the oldest first
    SAVED(task, today, coolsUntil, enemies, log)

    void note(const LogEntry& entry)
    {
        log.push_back(entry);
        // One entry comes in at a time, so dropping one is enough to keep to 20.
        if (log.size() > kLongestLog) log.erase(log.begin());
    }
    int tasksLeft() const { return int(escortRules()["tasknum"]) - today.tasks; }
    int robberiesLeft() const { return int(escortRules()["robnum"]) - today.robberies; }
    int shadowsLeft() const { return int(escortRules()["freeimage"]) - today.shadows; }
    // Adds the player's wins of today to the fixed start: a traveller with 2 already, robbed once
    // by him, gives 3. Looking up an unknown id enters it with 0, so this can't be const.
    int timesRobbed(const Traveller& one) { return one.robbedAlready + today.robbed[one.id]; }
};

XmlRow section(const char* name) { return worldTable("ninjiatask").child(name); }
Task& taskOf(Visit& visit) { return visit.kept<Escorts>().task; }
// Goes by the player's level now, while the pay of a running task was fixed at its start.
XmlRow ownRow(Visit& visit) { return escortTask(visit.role().level, taskOf(visit).level); }
bool isVipFor(Visit& visit, Shortcut what)
{
    return visit.role().vipLevel >= uint32_t(rowWith(section("vips"), "viptype", what)["viplevel"]);
}

uint64_t guildIdOf(const Traveller& one, const Role& hero) { return one.guildId == kOwnGuild ? hero.guildId : one.guildId; }
std::string guildNameOf(const Traveller& one, const Role& hero)
{
    return one.guildId == kOwnGuild ? hero.guildName : one.guild;
}

// --- writing

void writeTypedPay(Request& out, const EscortPay& pay)
{
    out.u8(unsigned(RewardType::silver)).u32(pay.silver).u8(unsigned(RewardType::fame)).u32(pay.fame);
}

// Without a helper only the id 0 is written and no name follows.
void writeHelper(Request& out, const Task& task) { task.hasHelper ? out.u64(kHelper.id).text(kHelper.name) : out.u64(0); }

void writeLogEntry(Request& out, const LogEntry& entry)
{
    out.u8(entry.kind).u64(uint64_t(entry.time));
    if (entry.kind != started && entry.kind != finished) out.text(entry.name).text(entry.guild);
    // Attacks on the player carry the eight-byte report id, the other kinds a single byte with the
    // task level, so a reader must look at the kind first.
    entry.kind == defended || entry.kind == wasRobbed ? out.u64(entry.reportId) : out.u8(entry.taskLevel);
    if (entry.kind == wasRobbed || entry.kind == robbed || entry.kind == finished) writeTypedPay(out, entry.pay);
}

// Pushed when the player enters and when a new day has cleared his counts.
void tellOwnState(Visit& visit)
{
    const Escorts& hero = visit.kept<Escorts>();
    Request& push = visit.send(709);
    push.u8(hero.task.state);
    writeHelper(push, hero.task);
    push.u32(visit.secondsUntil(hero.task.endsAt)).u32(hero.task.pay.silver).u32(hero.task.pay.fame);
    push.u8(hero.tasksLeft()).u8(hero.robberiesLeft()).u32(visit.secondsUntil(hero.coolsUntil));
    push.u8(hero.task.level).u32(hero.today.refreshes).u32(hero.today.speedUps);
}

void tellHall(PacketReader& in, Visit& visit)
{
    // Rounds up: ten travellers at six a page give (10 + 5) / 6 = 2 pages.
    constexpr uint32_t kPages = (std::size(kTravellers) + kPageSize - 1) / kPageSize;
    // A page of 0 becomes 1 and a page of 9 becomes 2, so first can't lie past the end of the
    // table.
    const uint32_t page = std::clamp(in.u32(), 1u, kPages);
    const size_t first = (page - 1) * kPageSize, end = std::min(first + kPageSize, std::size(kTravellers));
    Escorts& hero = visit.kept<Escorts>();
    Request& reply = visit.send(700);
    reply.u32(page).u32(kPages).u8(end - first);
    for (size_t i = first; i < end; ++i) {
        const Traveller& one = kTravellers[i];
        // Keeps travellers on the road for ever: for the first one the time falls from 1500 to 301
        // and then starts again. It can't go below zero, since at most 1199 is taken off.
        const auto secondsLeft = uint32_t(1500 + 97 * i - size_t(visit.now() % 1200));
        reply.u64(one.id)
            .u8(hero.enemies.contains(one.id))
            .u32(one.templateId)
            .u8(one.level)
            .u8(one.taskLevel)
            .u32(secondsLeft);
        reply.text(one.name).u64(guildIdOf(one, visit.role())).text(guildNameOf(one, visit.role()));
        // The helper's id is made up from the traveller's own; 0 stands for none.
        reply.u32(uint32_t(one.level * one.level * 13)).u8(hero.timesRobbed(one)).u64(one.hasHelper ? one.id + 1 : 0);
    }
    reply.u8(hero.task.state).u32(visit.secondsUntil(hero.task.endsAt)).u32(visit.secondsUntil(hero.coolsUntil));
}

void tellLog(PacketReader&, Visit& visit)
{
    const std::vector<LogEntry>& log = visit.kept<Escorts>().log;
    visit.send(708).u8(log.size()).list(log, writeLogEntry);
}

void tellEnemies(PacketReader&, Visit& visit)
{
    const std::set<uint64_t>& enemies = visit.kept<Escorts>().enemies;
    visit.send(707).u8(enemies.size()).list(enemies, [](Request& out, uint64_t id) {
        // Needs no test for null, because noteAttack enters only robbers out of kTravellers. Those
        // it enters have no kOwnGuild either, so the guild can be written as it stands.
        const Traveller& enemy = *traveller(id);
        out.u64(id).text(enemy.name).u8(enemy.level).u64(enemy.guildId).text(enemy.guild);
    });
}

void tellShadows(PacketReader&, Visit& visit) { visit.send(1106).u8(visit.kept<Escorts>().shadowsLeft()); }

void forgive(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    // erase gives the number removed, so 0 means that he was no enemy.
    if (visit.kept<Escorts>().enemies.erase(id) == 0) return visit.refuse(712, kFailed);
    visit.send(712).u16(kDone).u64(id);
}

// --- his own task

void redraw(PacketReader&, Visit& visit)
{
    Escorts& hero = visit.kept<Escorts>();
    if (hero.task.level == kBest) return visit.refuse(701, 1613);
    if (hero.task.state != idle) return visit.refuse(701, 1614);
    const uint32_t step = escortRules()["refreshgold"], top = escortRules()["refreshtop"];
    // The price climbs by one step per refresh up to the top: with a step of 5 and a top of 20 it
    // would be 5, 10, 15, 20, 20.
    if (!visit.pay(&Role::gold, std::min((hero.today.refreshes + 1) * step, top))) return visit.refuse(701, 1615);
    // Task levels count from 0 here and from 1 in the table.
    const XmlRow chances = rowWith(section("refreshes"), "tasklevel", hero.task.level + 1);
    const int roll = 1 + visit.realm.roll(100);
    // With a successmax of 40 and a holdmax of 75, a roll of 40 raises the level, 41 to 75 keep it
    // and 76 lowers it. The row for level 0 must leave no room for the last case, as there is no
    // level below.
    hero.task.level += roll <= int(chances["successmax"]) ? 1 : roll <= int(chances["holdmax"]) ? 0 : -1;
    visit.send(701).u16(kDone).u8(hero.task.level).u32(++hero.today.refreshes);
}

void takeBest(PacketReader&, Visit& visit)
{
    if (taskOf(visit).state != idle || taskOf(visit).level == kBest) return visit.refuse(710, kFailed);
    if (!isVipFor(visit, bestTask)) return visit.refuse(710, 1621);
    if (!visit.pay(&Role::gold, escortRules()["maxlevelgold"])) return visit.refuse(710, 1622);
    visit.send(710).u16(kDone).u8(taskOf(visit).level = kBest);
}

void askForHelp(PacketReader& in, Visit& visit)
{
    Task& task = taskOf(visit);
    // The level sent must be the current one. Once he asks, the state is no longer idle, so redraw
    // and takeBest refuse and the level in the request stays true.
    if (in.u8() != task.level || task.state != idle || visit.role().guildId == 0) return visit.refuse(1101, kFailed);
    task.state = askingForHelp;
    task.askedAt = visit.now();
    visit.send(1101).u16(kDone).u8(task.level).u64(uint64_t(task.askedAt));
}

// Works from idle and from askingForHelp alike. A helper who has already agreed stays in the task
// and is there when the robber comes.
void start(PacketReader&, Visit& visit)
{
    Escorts& hero = visit.kept<Escorts>();
    Task& task = hero.task;
    if (task.state == escorting) return visit.refuse(702, 1603);
    if (hero.tasksLeft() == 0) return visit.refuse(702, 1602);
    // Takes back a request that nobody has answered. It has to come before the state changes,
    // since ownHelpRequest finds one only while he is asking.
    if (ownHelpRequest(visit)) visit.send(1104).u16(kDone).u64(visit.role().id);
    const uint32_t seconds = 60 * uint32_t(ownRow(visit)["tasktime"]);
    task.state = escorting;
    task.endsAt = visit.now() + seconds;
    // Counts first, then tests: the first task of the day gives 1 and no robber, the second gives
    // 2 and a robber half way, after 900 of 1800 seconds.
    task.robberComesAt = ++hero.today.tasks % 2 == 0 ? visit.now() + seconds / 2 : 0;
    task.pay = escortPay(visit.role().level, task.level);
    hero.note({.kind = started, .time = visit.now(), .taskLevel = task.level});
    Request& reply = visit.send(702);
    reply.u16(kDone).u8(task.level).u32(seconds).u8(hero.tasksLeft()).u32(task.pay.silver).u32(task.pay.fame);
    writeHelper(reply, task);
}

// The code tells the two endings apart: 706 answers finishAtOnce, 711 is an arrival by time or by
// speed-up and also posts a bulletin.
void arrive(Visit& visit, uint16_t code)
{
    // Takes the task out and leaves an idle one, so it can't be paid twice. A robber who has not
    // come yet goes with it.
    const Task task = std::exchange(taskOf(visit), {});
    visit.kept<Escorts>().note({.kind = finished, .time = visit.now(), .taskLevel = task.level, .pay = task.pay});
    Request& out = visit.send(code);
    out.u16(kDone).u8(task.level).u32(0);
    writeTypedPay(out, task.pay);
    task.pay.giveTo(visit);
    countDeed(visit, Deed::escort);
    if (code == 711)
        postBulletin(visit, {arrivedOwl, {to_string(task.level), to_string(task.pay.silver), to_string(task.pay.fame)}});
}

void speedUp(PacketReader&, Visit& visit)
{
    Escorts& hero = visit.kept<Escorts>();
    if (hero.task.state != escorting) return visit.refuse(705, 1616);
    const uint32_t step = escortRules()["speeduptaskgold"];
    // Grows by one step each time and, unlike the refresh price, has no top.
    if (!visit.pay(&Role::gold, (hero.today.speedUps + 1) * step)) return visit.refuse(705, 1617);
    hero.task.endsAt -= 60 * int(ownRow(visit)["speeduptasktime"]);
    visit.send(705).u16(kDone).u32(visit.secondsUntil(hero.task.endsAt)).u32(++hero.today.speedUps);
    // The reply is sent before this, so the player hears of the speed-up first and then of the
    // arrival.
    if (hero.task.endsAt <= visit.now()) arrive(visit, 711);
}

// The task is paid as it stands: in full if the robber has not come, otherwise what he left.
void finishAtOnce(PacketReader&, Visit& visit)
{
    if (taskOf(visit).state != escorting) return visit.refuse(706, 1618);
    if (!isVipFor(visit, finishNow)) return visit.refuse(706, 1619);
    if (!visit.pay(&Role::gold, ownRow(visit)["finishtaskgold"])) return visit.refuse(706, 1620);
    arrive(visit, 706);
}

// --- robberies

Side sideOfTraveller(const Traveller& one) { return rivalSide(one.id, one.name, one.templateId, one.level); }

// Records an attack but leaves the task's pay alone; taking off the loss is up to the caller. No
// loss means that the robber was beaten. It takes a Role instead of a Visit so that giveHistory
// can use it as well.
void noteAttack(Realm& realm, Role& role, const Traveller& robber, int64_t time, std::optional<EscortPay> loss)
{
    const FightMsgVO report = fight(realm, {.type = kRobberyFight,
                                            .attacker = sideOfTraveller(robber),
                                            .defender = sideOf(role),
                                            .outcome = loss ? Outcome::won : Outcome::lost});
    Escorts& hero = role.part<Escorts>();
    hero.note({loss ? wasRobbed : defended, time, robber.name, robber.guild, report.reportId, 0, loss.value_or(EscortPay())});
    // A set, so a robber who comes again is still one enemy; one who was beaten off does not
    // become one.
    if (loss) hero.enemies.insert(robber.id);
}

void meetRobber(Visit& visit)
{
    Task& task = taskOf(visit);
    // Clearing the time makes the robber come once. The log gets the time he was due, even if the
    // tick is late.
    const int64_t time = std::exchange(task.robberComesAt, 0);
    if (task.hasHelper) {
        noteAttack(visit.realm, visit.role(), kRobber, time, std::nullopt);
        return postBulletin(visit, {defendedOwl, {kRobber.name}});
    }
    // Worked out before the pay is cut, because the log, the deduction and the bulletin all need
    // the same amount.
    const EscortPay loss = task.pay.share(kRobbersTake);
    noteAttack(visit.realm, visit.role(), kRobber, time, loss);
    task.pay.lose(loss);
    visit.send(714).u32(task.pay.silver).u32(task.pay.fame);
    postBulletin(visit, {robbedOwl, {kRobber.name, to_string(loss.silver), to_string(loss.fame)}});
}

// The leader once more, on the first free cell.
void addShadow(Side& side)
{
    // The side must have at least one fighter. This is a copy, so adding it to the same list is no
    // problem.
    Fighter shadow = side.fighters.front();
    shadow.lenderId = side.id + 1;
    shadow.lenderName = "分身";
    // Tries cells from 0 up: with 0, 1 and 3 taken the shadow stands on 2. On a full side nothing
    // is added.
    for (shadow.cell = 0; shadow.cell < kSlotsASide; ++shadow.cell)
        if (std::ranges::count(side.fighters, shadow.cell, &Fighter::cell) == 0) return side.fighters.push_back(shadow);
}

// Gives 0 when the robbery may go ahead. The test for an unknown target must come first, as the
// last line reads from it.
uint16_t refusalOfRobbery(Visit& visit, const Traveller* target)
{
    Escorts& hero = visit.kept<Escorts>();
    if (!target) return 1604;
    if (hero.robberiesLeft() == 0) return 1605;
    if (hero.coolsUntil > visit.now()) return 1606;
    return hero.timesRobbed(*target) >= int(escortRules()["berobbednum"]) ? 1607 : kDone;
}

void rob(PacketReader& in, Visit& visit)
{
    const Traveller* target = traveller(in.u64());
    const bool hasShadow = in.flag(), isPaid = in.flag();
    Escorts& hero = visit.kept<Escorts>();
    Role& role = visit.role();
    if (const uint16_t refusal = refusalOfRobbery(visit, target)) return visit.refuse(703, refusal);
    if (hasShadow && !isPaid && hero.shadowsLeft() == 0) return visit.refuse(703, 1861);
    // Last of the checks, so gold is taken only for a robbery that really takes place.
    if (hasShadow && isPaid && !visit.pay(&Role::gold, escortRules()["callimagegold"])) return visit.refuse(703, 1862);

    // A tie goes to the player. At level 45 he loses to a traveller of 60, but with a shadow he
    // counts as 65 and wins.
    const bool wins = role.level + (hasShadow ? kShadowLevels : 0) >= target->level;
    // Uses the true difference in levels; the shadow helps to win but does not change the share.
    const uint32_t share = rowWith(section("robberies"), "robleveldiff", role.level - target->level)["robpercent"];
    const EscortPay loot = escortPay(target->level, target->taskLevel).share(share);
    Battle battle{.type = kRobberyFight,
                  .attacker = sideOf(role),
                  .defender = sideOfTraveller(*target),
                  .outcome = wins ? Outcome::won : Outcome::lost,
                  .rewardsIfWon = {{.type = uint8_t(RewardType::silver), .count = loot.silver},
                                   {.type = uint8_t(RewardType::fame), .count = loot.fame}}};
    // Only puts the shadow into the fight that is shown; its effect on the outcome is already in
    // wins.
    if (hasShadow) addShadow(battle.attacker);

    // A lost robbery still uses up a turn and starts the cooldown, but only a win counts against
    // the target.
    ++hero.today.robberies;
    // A paid shadow leaves the free ones untouched.
    hero.today.shadows += hasShadow && !isPaid;
    hero.today.robbed[target->id] += wins;
    hero.coolsUntil = visit.now() + 60 * int(escortRules()["robcdtime"]);
    // The loot goes in even after a failure, where writeLogEntry leaves it out.
    hero.note(
        {wins ? robbed : robberyFailed, visit.now(), target->name, guildNameOf(*target, role), 0, target->taskLevel, loot});
    Request& reply = visit.send(703);
    reply.u16(kDone).u64(target->id).u8(wins).u8(hero.robberiesLeft()).u32(visit.secondsUntil(hero.coolsUntil));
    reply.u8(hero.timesRobbed(*target));
    writeReport(reply, fightUnkept(visit.realm, battle), role);
    reply.u8(0).u8(1);
    // Sends the entry noted just above, which is the newest and so the last.
    writeLogEntry(reply, hero.log.back());
    reply.u8(hero.shadowsLeft());
    if (wins) loot.giveTo(visit);
}

void clearCooldown(PacketReader&, Visit& visit)
{
    const uint32_t left = visit.secondsUntil(visit.kept<Escorts>().coolsUntil);
    for (XmlRow row : section("cooldowns")) {
        // Compares whole minutes: 599 seconds count as 9 and fit a row with a maxcdtime of 10, 600
        // do not. The first fitting row sets the price, so rows must rise. With nothing left no
        // row fits and the request is refused.
        if (left == 0 || left / 60 >= uint32_t(row["maxcdtime"])) continue;
        if (!visit.pay(&Role::gold, row["clearrobcd"])) return visit.refuse(704, 1612);
        // With 0 here keepTime does not announce the end of the cooldown a second time.
        visit.kept<Escorts>().coolsUntil = 0;
        visit.send(704).u16(kDone).u32(0);
        return;
    }
    visit.refuse(704, 1611);
}

void replay(PacketReader& in, Visit& visit)
{
    const std::optional<FightMsgVO> report = keptReport(visit.realm, in.u64());
    if (!report) return visit.refuse(715, kFailed);
    Request& reply = visit.send(715);
    reply.u16(kDone);
    writeReport(reply, *report, visit.role());
}

// --- time

void keepTime(Visit& visit)
{
    Escorts& hero = visit.kept<Escorts>();
    // Leaves the time as it is, so each step below has to clear its own or it would happen again
    // on the next tick.
    const auto hasCome = [&](int64_t time) { return time != 0 && time <= visit.now(); };
    // The request is tested first because askedAt is 0 without one, and 0 + 5 would count as long
    // past. Once hasHelper is set there is no open request, so the helper answers once.
    if (ownHelpRequest(visit) && hasCome(hero.task.askedAt + kHelpComesAfter)) {
        hero.task.hasHelper = true;
        visit.send(1104).u16(kDone).u64(visit.role().id);
        sayInGuild(visit, kHelper.name, "这趟镖我陪你走，出发吧！");
    }
    // Before the arrival, so that a late tick which finds both due still lets the robber take his
    // part of the pay.
    if (hasCome(hero.task.robberComesAt)) meetRobber(visit);
    if (hasCome(hero.task.endsAt)) arrive(visit, 711);
    if (hasCome(hero.coolsUntil)) {
        hero.coolsUntil = 0;
        visit.send(713);
    }
}

void beginDay(Visit& visit)
{
    // Task, cooldown, enemies and log stay. The count of tasks starts again, so the first escort
    // of the day meets no robber.
    visit.kept<Escorts>().today = {};
    tellOwnState(visit);
}

// Fills the log of a veteran with a made-up past, without giving any reward. The entries go in by
// rising time, since note only appends and the log is kept oldest first.
void giveHistory(Role& veteran, Realm& realm)
{
    Escorts& hero = veteran.part<Escorts>();
    const int64_t yesterday = realm.now() - 20 * kHour;
    const EscortPay pay = escortPay(veteran.level, 3);
    noteAttack(realm, veteran, kTravellers[8], yesterday - 5 * kHour, escortPay(veteran.level, 1).share(kRobbersTake));
    hero.note({robberyFailed, yesterday - kHour, kRobber.name, kRobber.guild, 0, 4});
    hero.note({robbed, yesterday - 1500, kTravellers[9].name, kTravellers[9].guild, 0, 1, {410, 4}});
    hero.note({.kind = started, .time = yesterday, .taskLevel = 3});
    noteAttack(realm, veteran, kTravellers[7], yesterday + 35, std::nullopt);
    noteAttack(realm, veteran, kRobber, yesterday + 70, pay.share(kRobbersTake));
    // Shares are in ten-thousandths, so this is what the robber of the entry before left.
    hero.note({.kind = finished, .time = yesterday + 120, .taskLevel = 3, .pay = pay.share(10'000 - kRobbersTake)});
}

}  // namespace

void EscortPay::giveTo(Visit& visit) const
{
    visit.give(RewardType::silver, silver);
    visit.give(RewardType::fame, fame);
}

XmlRow escortRules() { return section("settings").child(1); }

// Takes the first row whose maxlevel reaches the level, so the rows of a task type must rise: with
// limits of 40 and 60, level 45 takes the second. If none fits, the row is empty.
XmlRow escortTask(int level, int taskLevel)
{
    for (XmlRow row : section("tasks"))
        if (level <= int(row["maxlevel"]) && int(row["tasktype"]) == taskLevel + 1) return row;
    return XmlRow();
}

EscortPay escortPay(int level, int taskLevel)
{
    const XmlRow row = escortTask(level, taskLevel);
    return {row["rewardnum1"], row["rewardnum2"]};
}

// Empty once a helper has agreed, although the state stays askingForHelp until he starts. The help
// service uses it to list his request.
std::optional<OwnHelpRequest> ownHelpRequest(Visit& visit)
{
    const Task& task = taskOf(visit);
    if (task.state != askingForHelp || task.hasHelper) return std::nullopt;
    return OwnHelpRequest{task.level, task.askedAt};
}

const Service& escortService()
{
    // Codes 709, 711, 713 and 714 have no handler because they are only sent, from the hooks below
    // or as a result of other requests.
    static const Service service{
        .handlers = {{700, tellHall},
                     {701, redraw},
                     {702, start},
                     {703, rob},
                     {704, clearCooldown},
                     {705, speedUp},
                     {706, finishAtOnce},
                     {707, tellEnemies},
                     {708, tellLog},
                     {710, takeBest},
                     {712, forgive},
                     {715, replay},
                     {717, [](PacketReader&, Visit& visit) { visit.send(717); }},
                     {1101, askForHelp},
                     {1106, tellShadows}},
        .veteran = giveHistory,
        .entering = tellOwnState,
        .newDay = beginDay,
        .tick = keepTime,
    };
    return service;
}

}  // namespace zav::sandbox
