// Level-up awards: earned by a level or a task of the story, received once.
#include "activity/awards/StageRewardTemplateMgr.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/items/marks.h"
#include "sandbox/server/map/tasks.h"

namespace zav::sandbox {

namespace {

// Keeps, for each role, the awards that its level or tasks have earned and whether each was
// received. `earnAwards` compares the table with the role and adds what is new; the list on
// entering, the tick and the growth of a level all go through it. `receive` then relies on that
// record alone and does not test the condition again.
enum Result : uint16_t { done, notEarned = 1625, receivedAlready = 1627, noRoomForItems = 1906, noRoomForMarks };

constexpr uint32_t kVeteransLast = 4;  // the last award that he has received

struct Awards {
    static constexpr const char* key = "levelUpAwards";
    std::map<uint32_t, bool> earned;  // true: received
    SAVED(earned)
};

// Returns only ids added by this call. `try_emplace` leaves a known entry and its received flag
// alone, so repeated calls announce nothing twice.
std::vector<uint32_t> earnAwards(Role& role)
{
    std::vector<uint32_t> ids;
    for (XmlRow row : worldTable("levelupreward")) {
        const uint32_t id = row["id"], type = row["type"], goal = row["conditioncoe"];
        // `goal` is a task for one type of row and a level for the others.
        const bool isEarned = type == StageRewardTemplate::forTask ? hasDoneTask(role, goal) : role.level >= goal;
        if (isEarned && role.part<Awards>().earned.try_emplace(id, false).second) ids.push_back(id);
    }
    return ids;
}

void list(Visit& visit)
{
    // Runs before the map is read, so fresh awards are already in the list; the next tick then has
    // no reason to send them again.
    earnAwards(visit.role());
    const auto& earned = visit.kept<Awards>().earned;
    visit.send(780).u32(uint32_t(earned.size())).list(earned, [](Request& out, auto award) {
        out.u32(award.first).u32(award.second);
    });
}

void tellNewAwards(Visit& visit)
{
    for (const uint32_t id : earnAwards(visit.role())) visit.send(781).u32(id);
}

Result checkRoom(Role& role, const StageRewardTemplate& award)
{
    for (const RewardVO& reward : award.rewards) {
        const auto type = RewardType(reward.type);
        if (type == RewardType::item && !hasRoomFor(role, reward.value, reward.count)) return noRoomForItems;
        if (type == RewardType::mark && !role.part<Marks>().freePosition(MarkPlace::bag)) return noRoomForMarks;
    }
    return done;
}

void receive(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    auto& earned = visit.kept<Awards>().earned;
    // Must come before `earned[id]`, which would otherwise insert an unearned award.
    if (!earned.contains(id)) return visit.refuse(782, notEarned);
    if (earned[id]) return visit.refuse(782, receivedAlready);
    const auto award = StageRewardTemplate::read(rowWith(worldTable("levelupreward"), "id", id));
    // Room is checked before the award is marked, so with a full bag it can still be received
    // later.
    if (const Result result = checkRoom(visit.role(), award)) return visit.refuse(782, result);
    earned[id] = true;
    visit.send(782).u16(done).u32(id);
    for (const RewardVO& reward : award.rewards)
        if (reward.count > 0) visit.give(reward);
}

}  // namespace

const Service& levelUpAwardsService()
{
    static const Service service{
        .handlers = {{782, receive}},
        .veteran =
            [](Role& role, Realm&) {
                // Later calls of `earnAwards` find these entries and neither reset nor announce
                // them.
                for (uint32_t id = 1; id <= kVeteransLast; ++id) role.part<Awards>().earned[id] = true;
            },
        .entering = list,
        .tick = tellNewAwards,
        .grown = [](Visit& visit, uint32_t, int) { tellNewAwards(visit); },
    };
    return service;
}

}  // namespace zav::sandbox
