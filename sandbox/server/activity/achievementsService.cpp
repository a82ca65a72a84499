// Achievements. Each has one requirement: so many deeds of a kind, or so much of something that the role has. Timed ones run
// from the role's first visit.
#include "activity/awards/AchievementData.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/mainui/mainui.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done, bagFull = 6, notMet = 15 };
enum Gauge : uint32_t { level = 101, power, fame, vipLevel };  // requirements besides the deeds

constexpr auto kExpired = AchieveStatus(4);

struct Achievements {
    static constexpr const char* key = "achievements";
    int64_t begunAt = 0;
    std::map<Deed, uint32_t> deeds;
    std::set<uint32_t> rewarded;
    SAVED(begunAt, deeds, rewarded)
};

struct State {
    AchieveStatus status;
    uint32_t progress;
    bool operator==(const State&) const = default;
};

// What the client knows.
struct Told {
    std::map<uint32_t, State> states;  // empty until it has asked for the list
    std::map<AchieveDifficultyType, bool> marks;
};

const std::vector<AchieveTemplate>& allRows()
{
    static const auto rows = [] {
        std::vector<AchieveTemplate> all;
        for (XmlRow row : worldTable("achievement").child(1)) all.push_back(AchieveTemplate::read(row));
        return all;
    }();
    return rows;
}

uint32_t targetOf(const AchieveTemplate& row) { return row.requirements[0].parameters[0].value; }

uint32_t measure(Role& role, uint32_t requirement)
{
    switch (requirement) {
        case level:
            return role.level;
        case power:
            return role.power;
        case fame:
            return role.fame;
        case vipLevel:
            return role.vipLevel;
        default:
            return role.part<Achievements>().deeds[Deed(requirement)];
    }
}

uint32_t secondsLeft(Visit& visit, const AchieveTemplate& row)
{
    const Achievements& kept = visit.kept<Achievements>();
    return kept.rewarded.contains(row.id) ? 0 : visit.secondsUntil(kept.begunAt + row.valid_days * kDay);
}

uint32_t placesLeft(Visit& visit, const AchieveTemplate& row)
{
    return row.limit_num - (row.limit_num > 0 && visit.kept<Achievements>().rewarded.contains(row.id));
}

State stateOf(Visit& visit, const AchieveTemplate& row)
{
    if (visit.kept<Achievements>().rewarded.contains(row.id)) return {AchieveStatus::rewarded, targetOf(row)};
    const uint32_t progress = std::min(measure(visit.role(), row.requirements[0].type), targetOf(row));
    if (row.valid_days > 0 && secondsLeft(visit, row) == 0) return {kExpired, progress};
    return {progress == targetOf(row) ? AchieveStatus::waiting : AchieveStatus::inProgress, progress};
}

void tellChanges(Visit& visit)
{
    if (visit.kept<Achievements>().begunAt == 0) visit.kept<Achievements>().begunAt = visit.now();
    Told& told = visit.passing<Told>();
    std::map<AchieveDifficultyType, bool> marks;
    for (const AchieveTemplate& row : allRows()) {
        const State state = stateOf(visit, row);
        marks[row.type] |= state.status == AchieveStatus::waiting;
        if (!told.states.contains(row.id) || std::exchange(told.states[row.id], state) == state) continue;
        visit.send(1252)
            .u32(row.id)
            .u8(unsigned(state.status))
            .u32(state.progress)
            .u32(secondsLeft(visit, row))
            .u32(placesLeft(visit, row));
    }
    if (std::exchange(told.marks, marks) == marks) return;
    for (const auto& [difficulty, isNew] : marks) setMark(visit, MarkGroup::achievement, uint8_t(difficulty), isNew);
}

void list(PacketReader&, Visit& visit)
{
    visit.send(1250).u32(uint32_t(allRows().size())).list(allRows(), [&](Request& out, const AchieveTemplate& row) {
        const State state = visit.passing<Told>().states[row.id] = stateOf(visit, row);
        out.u32(row.id).u8(unsigned(state.status)).u32(state.progress).u32(targetOf(row));
        out.u32(secondsLeft(visit, row)).u32(placesLeft(visit, row));
    });
}

void fetch(PacketReader& in, Visit& visit)
{
    const auto row = std::ranges::find(allRows(), in.u32(), &AchieveTemplate::id);
    if (row == allRows().end() || stateOf(visit, *row).status != AchieveStatus::waiting) return visit.refuse(1251, notMet);
    const RewardVO reward{.type = row->reward_type, .value = row->reward_id, .count = row->reward_parameter};
    if (!hasRoomFor(visit.role(), {reward})) return visit.refuse(1251, bagFull);
    visit.kept<Achievements>().rewarded.insert(row->id);
    const State state = visit.passing<Told>().states[row->id] = stateOf(visit, *row);
    const uint32_t points = visit.role().achievePoints += row->point;
    visit.send(1251).u16(done).u32(row->id).u8(unsigned(state.status)).u32(points).u32(0).u32(placesLeft(visit, *row));
    visit.give(reward);
    tellChanges(visit);
}

void makeVeteran(Role& role, Realm&)
{
    Achievements& kept = role.part<Achievements>();
    kept.deeds = {
        {Deed::clearedCopy, 46}, {Deed::strengthening, 64}, {Deed::markHunt, 18}, {Deed::goldTouch, 7}, {Deed::arenaFight, 12}};
    kept.rewarded = {101, 201};
    for (const AchieveTemplate& row : allRows())
        if (kept.rewarded.contains(row.id)) role.achievePoints += row.point;
}

}  // namespace

void countDeed(Visit& visit, Deed deed, uint32_t times)
{
    countForDailyTask(visit, deed, times);
    visit.kept<Achievements>().deeds[deed] += times;
    tellChanges(visit);
}

const Service& achievementsService()
{
    static const Service service{
        .handlers = {{1250, list}, {1251, fetch}},
        .veteran = makeVeteran,
        .entering = tellChanges,
        .tick = tellChanges,
    };
    return service;
}

}  // namespace zav::sandbox
