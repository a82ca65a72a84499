// Dungeon copies: their lists, what clearing one gives, and the sweep. A normal copy opens when the one before it is cleared,
// an elite one with the normal copy of its map.
#include "map/MapMode.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/mainui/mainui.h"
#include "sandbox/server/map/maps.h"
#include "sandbox/server/map/tasks.h"
#include "sandbox/server/partner/arts.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1, tooLittleGold = 2, noEntryLeft = 9, sweepLacksVigour = 2013 };
enum Type : uint8_t { normal, elite, opening };
constexpr uint32_t kOpeningCopy = 100, kFirstTown = 1;
constexpr uint32_t kSilverForAnItem = 60;  // when a sweep sells it

struct Copies {
    static constexpr const char* key = "copies";
    std::map<uint32_t, uint8_t> stars, entries;  // by copy; entries of today
    std::map<uint32_t, uint8_t> resets;          // of today, by town
    SAVED(stars, entries, resets)
};

struct Copy {  // a row of the table
    uint32_t id, town, map, vigour;
    uint8_t type, dailyLimit;
    std::vector<RewardVO> rewards = {};

    uint32_t experience() const { return vigour * 4; }
    uint32_t insight() const { return vigour * 3; }
};

struct Chosen {  // on his way there
    const Copy* copy = nullptr;
};

struct Run {  // the copy that the hero is in
    const Copy* copy = nullptr;
    bool isPaid = false;
};

struct Chest {  // that waits for him
    uint32_t id = 0;
    std::vector<RewardVO> rewards = {};
};

struct Sweep {
    std::deque<const Copy*> toDo;
    uint8_t runsDone = 0;
    bool isRunning = false, sellsItems = false;
};

const std::vector<Copy>& allCopies()
{
    static const std::vector<Copy> all = [] {
        std::vector<Copy> copies;
        for (XmlRow row : worldTable("game_copy").child(1)) {
            copies.push_back(
                {row["copyid"], row["citymap"], row["mapid"], row["needvigour"], row["copytype"], row["dailylimit"]});
            for (XmlRow reward : row.child(1))
                copies.back().rewards.push_back(
                    {.type = reward["rewardtype"], .value = reward["itemid"], .count = reward["mincount"]});
        }
        return copies;
    }();
    return all;
}

const Copy* findCopy(uint32_t id)
{
    const auto found = std::ranges::find(allCopies(), id, &Copy::id);
    return found == allCopies().end() ? nullptr : &*found;
}

uint8_t starsOf(Visit& visit, const Copy& copy) { return visit.kept<Copies>().stars[copy.id]; }

// Who has to clear it for a task is always let in.
uint8_t entriesLeft(Visit& visit, const Copy& copy)
{
    const int left = copy.dailyLimit - visit.kept<Copies>().entries[copy.id];
    return uint8_t(std::max(left, int(isWantedByTask(visit, copy.id))));
}

bool isUsedUp(Visit& visit, const Copy& copy) { return copy.dailyLimit > 0 && entriesLeft(visit, copy) == 0; }

bool isOpen(Visit& visit, const Copy& copy)
{
    if (copy.town == 0 || copy.type == opening) return true;  // in no list
    return std::ranges::none_of(allCopies(), [&](const Copy& other) {
        const bool comesFirst = copy.type == elite ? other.map == copy.map : other.town == copy.town && other.id < copy.id;
        return other.type == normal && comesFirst && starsOf(visit, other) == 0;
    });
}

std::vector<const Copy*> openCopies(Visit& visit, uint32_t town, uint8_t type)
{
    std::vector<const Copy*> open;
    for (const Copy& copy : allCopies())
        if (copy.town == town && copy.type == type && isOpen(visit, copy)) open.push_back(&copy);
    return open;
}

void payFor(Visit& visit, const Copy& copy)
{
    visit.pay(&Role::vigour, std::min(copy.vigour, visit.role().vigour));
    if (copy.dailyLimit > 0) ++visit.kept<Copies>().entries[copy.id];
}

// --- lists

void sendList(PacketReader& in, Visit& visit)
{
    const uint32_t town = in.u32();
    const uint8_t type = in.u8();
    const auto copies = openCopies(visit, town, type);
    visit.send(20)
        .u16(done)
        .u32(town)
        .u8(type)
        .u8(copies.size())
        .list(copies, [&](Request& out, const Copy* c) { out.u32(c->id).u8(starsOf(visit, *c)).u8(entriesLeft(visit, *c)); })
        .u8(visit.kept<Copies>().resets[town]);
}

void resetEntries(PacketReader& in, Visit& visit)
{
    const uint32_t town = in.u32();
    uint8_t& resets = visit.kept<Copies>().resets[town];
    const XmlRow price = rowWith(worldTable("game_copy").child(2).child("refreshnumber"), "refreshnumber", resets + 1);
    if (!price || visit.role().vipLevel < uint32_t(price["needviplevel"])) return visit.refuse(29, failed);
    if (!visit.pay(&Role::gold, price["usegold"])) return visit.refuse(29, tooLittleGold);
    const auto copies = openCopies(visit, town, elite);
    for (const Copy* copy : copies) visit.kept<Copies>().entries.erase(copy->id);
    visit.send(29)
        .u16(done)
        .u8(copies.size())
        .list(copies, [](Request& out, const Copy* copy) { out.u32(copy->id).u8(copy->dailyLimit); })
        .u32(price["usegold"])
        .u8(++resets);
}

// --- playing one

uint16_t admit(Visit& visit, uint32_t mapId, uint32_t copyId)
{
    const Copy* copy = findCopy(copyId);
    if (!copy || copy->map != mapId || !isOpen(visit, *copy) || usableVigour(visit) < copy->vigour) return failed;
    if (isUsedUp(visit, *copy)) return noEntryLeft;
    visit.passing<Chosen>().copy = copy;
    return done;
}

// One who was put there unasked, as a new role is, plays the copy that has the number of the map.
void beginRun(Visit& visit)
{
    const Copy* chosen = std::exchange(visit.passing<Chosen>().copy, nullptr);
    visit.passing<Run>() = {chosen ? chosen : findCopy(visit.role().mapId)};
}

// Two stars the first time, then three.
void finish(Visit& visit, Run& run)
{
    const Copy& copy = *run.copy;
    uint8_t& stars = visit.kept<Copies>().stars[copy.id];
    stars = stars == 0 ? 2 : 3;
    visit.send(22).u8(23 + 8 * stars).u8(15 + 9 * stars).u32(copy.experience()).u32(0).u32(copy.insight()).u8(stars);
    if (copy.type == opening) return;

    countClearedCopy(visit, copy.id);
    openArtsOf(visit, copy.id);
    visit.give(RewardType::experience, copy.experience());
    visit.give(RewardType::insight, copy.insight());
    dropChest(visit, copy.id);
}

// Vigour and the entry of the day are spent with the first battle that is won.
void onMonsterBeaten(Visit& visit, uint32_t npcId, bool wasLast)
{
    countBeatenMonster(visit, npcId);
    Run& run = visit.passing<Run>();
    if (!run.copy) return;
    if (!std::exchange(run.isPaid, true)) payFor(visit, *run.copy);
    if (wasLast) finish(visit, run);
}

void pickBox(PacketReader& in, Visit& visit)
{
    const uint32_t box = in.u32();
    if (box == 0 || visit.passing<Chest>().id != box) return visit.refuse(62, failed);
    openChest(visit);
    visit.send(62).u16(done);
    visit.send(61).u32(box);
}

// --- sweeping: a run every second

void startSweep(PacketReader& in, Visit& visit)
{
    const uint8_t type = in.u8();
    const uint32_t target = in.u32();
    const uint8_t runs = in.u8();
    Sweep sweep{.toDo = {}, .isRunning = true, .sellsItems = in.flag()};
    if (type == elite) {
        for (const Copy* copy : openCopies(visit, target, elite)) sweep.toDo.push_back(copy);
    } else if (const Copy* copy = findCopy(target)) {
        sweep.toDo.assign(runs, copy);
    }
    std::erase_if(sweep.toDo, [&](const Copy* copy) { return starsOf(visit, *copy) == 0 || isUsedUp(visit, *copy); });
    if (sweep.toDo.empty() || visit.passing<Sweep>().isRunning) return visit.refuse(26, failed);
    visit.send(26).u16(done).u8(sweep.toDo.size());
    visit.passing<Sweep>() = sweep;
}

void stopSweep(PacketReader&, Visit& visit)
{
    visit.passing<Sweep>() = {};
    visit.send(28).u16(done);
}

void sweepOnce(Visit& visit, Sweep& sweep, const Copy& copy)
{
    const std::vector<RewardVO> fromBattles = {{.type = uint8_t(RewardType::experience), .count = copy.experience()},
                                               {.type = uint8_t(RewardType::insight), .count = copy.insight()}};
    Request& report = visit.send(27);
    report.u16(done).u8(++sweep.runsDone).u32(copy.id).u8(starsOf(visit, copy)).u32(copy.vigour);
    writeRewards(report, fromBattles);
    writeRewards(report, copy.rewards);

    payFor(visit, copy);
    for (const RewardVO& reward : fromBattles) visit.give(reward);
    for (const RewardVO& reward : copy.rewards) {
        const bool isSold = sweep.sellsItems && RewardType(reward.type) == RewardType::item;
        isSold ? visit.give(RewardType::silver, reward.count * kSilverForAnItem) : visit.give(reward);
    }
    for (XmlRow point : worldTable("npc").child(2))
        if (uint32_t(point["mapid"]) == copy.map) countBeatenMonster(visit, point["npcid"]);
    countClearedCopy(visit, copy.id);
}

void goOnSweeping(Visit& visit)
{
    Sweep& sweep = visit.passing<Sweep>();
    if (!sweep.isRunning) return;
    if (sweep.toDo.empty()) {
        visit.send(27).u16(done).u8(sweep.runsDone).u32(0);
        sweep = {};
    } else if (usableVigour(visit) < sweep.toDo.front()->vigour) {
        visit.refuse(27, sweepLacksVigour);
        sweep = {};
    } else {
        sweepOnce(visit, sweep, *sweep.toDo.front());
        sweep.toDo.pop_front();
    }
}

// --- the role

// In the first town one copy is left to clear, in the second all but the first.
void makeVeteran(Role& role, Realm&)
{
    constexpr uint32_t kFirstUncleared = 113;
    role.mapId = kFirstTown;
    for (const Copy& copy : allCopies())
        if (copy.town != 0 && (copy.type == elite || copy.id < kFirstUncleared))
            role.part<Copies>().stars[copy.id] = 3 - copy.id % 5 / 2;
}

void renewEntries(Visit& visit)
{
    visit.kept<Copies>().entries.clear();
    visit.kept<Copies>().resets.clear();
}

}  // namespace

void dropChest(Visit& visit, uint32_t copyId)
{
    const Copy* copy = findCopy(copyId);
    if (!copy) return;
    const Chest& chest = visit.passing<Chest>() = {9000 + copyId, copy->rewards};
    Request& out = visit.send(60);
    out.u32(chest.id).u16(visit.role().x).u16(visit.role().y).u32(copyId).u8(chest.rewards.size());
    uint32_t number = 0;
    for (const RewardVO& reward : chest.rewards) {
        out.u32(++number);
        writeReward(out, reward);
    }
}

void openChest(Visit& visit)
{
    const Chest chest = std::exchange(visit.passing<Chest>(), {});
    for (const RewardVO& reward : chest.rewards) visit.give(reward);
}

const Service& copiesService()
{
    static const Service service{
        .handlers = {{20, sendList}, {26, startSweep}, {28, stopSweep}, {29, resetEntries}, {62, pickBox}},
        .newRole = [](Role& role, Realm&) { role.mapId = kOpeningCopy; },
        .veteran = makeVeteran,
        .newDay = renewEntries,
        .tick = goOnSweeping,
        .monsterBeaten = onMonsterBeaten,
        .maps = {{kCopyMap, {.admit = admit, .entered = beginRun, .leaving = [](Visit& visit) { visit.passing<Run>() = {}; }}}},
    };
    return service;
}

}  // namespace zav::sandbox
