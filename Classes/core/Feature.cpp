#include "core/Feature.h"

#include "core/config/Table.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"

#include <algorithm>
#include <map>
#include <unordered_map>

namespace zav {

std::vector<const Feature*> allFeatures();  // Classes/features.cpp

namespace {
struct Registers {
    std::vector<const Feature*> features;
    std::unordered_map<uint16_t, const PacketRoute*> routes;

    explicit Registers(std::vector<const Feature*> list) : features(std::move(list))
    {
        for (const Feature* feature : features)
            for (const PacketRoute& route : feature->packets)
                for (CodeRange range : route.codes)
                    for (int code = range.first; code <= range.last; ++code) routes.emplace(code, &route);
    }
};
Registers& registers()
{
    static Registers all(allFeatures());
    return all;
}
}  // namespace

const std::vector<const Feature*>& features() { return registers().features; }
void useFeatures(std::vector<const Feature*> list) { registers() = Registers(std::move(list)); }

const PacketRoute* packetRoute(uint16_t opcode)
{
    const auto& routes = registers().routes;
    const auto at = routes.find(opcode);
    return at == routes.end() ? nullptr : at->second;
}

// The first entry that `isMeant` in one register of all features; null when there is none.
template <class Entry, class F>
static const Entry* findEntry(std::vector<Entry> Feature::*entries, F isMeant)
{
    for (const Feature* feature : features())
        for (const Entry& entry : feature->*entries)
            if (isMeant(entry)) return &entry;
    return nullptr;
}

const Confirmed* confirmedAction(AlertGoldType type)
{
    return findEntry(&Feature::confirmed, [&](const Confirmed& entry) { return entry.type == type; });
}

MapMode* mapMode(int mapType)
{
    const MapKind* kind =
        findEntry(&Feature::maps, [&](const MapKind& entry) { return std::ranges::count(entry.mapTypes, mapType); });
    return kind ? &kind->mode() : nullptr;
}

Dialogue runNpcFunction(int kind, uint32_t parameter)
{
    const NpcFunction* function =
        findEntry(&Feature::npcFunctions, [&](const NpcFunction& entry) { return entry.kind == kind; });
    return function ? function->act(parameter) : Dialogue::closes;
}

void openDoor(Door door, uint32_t parameter)
{
    const DoorEntry* offered = findEntry(&Feature::doors, [&](const DoorEntry& entry) { return entry.door == door; });
    offered ? offered->open(parameter) : engine::logFault("no feature offers door %d", int(door));
}

void startNewModule(int module)
{
    for (const Feature* feature : features())
        for (const NewModule& entry : feature->newModules)
            if (entry.module == module) entry.start();
}

void startNewDay()
{
    for (const Feature* feature : features())
        if (feature->newDay) feature->newDay();
    engine::post(kNewDay);
}

static const RewardKind* rewardKind(RewardType type)
{
    return findEntry(&Feature::rewards, [&](const RewardKind& entry) { return std::ranges::count(entry.types, type); });
}

std::optional<RewardLook> rewardLook(const RewardVO& reward)
{
    const RewardKind* kind = rewardKind(RewardType(reward.type));
    return kind ? kind->look(reward) : std::nullopt;
}

std::optional<RewardVO> ownedReward(RewardType type, uint64_t uid)
{
    const RewardKind* kind = rewardKind(type);
    return kind && kind->owned ? kind->owned(uid) : std::nullopt;
}

void enterWorld()
{
    for (const Feature* feature : features())
        if (feature->enterWorld) return feature->enterWorld();
}

void leaveWorld()
{
    std::vector<const LeavingStep*> steps;
    for (const Feature* feature : features())
        for (const LeavingStep& step : feature->leavingWorld) steps.push_back(&step);
    std::ranges::stable_sort(steps, {}, [](const LeavingStep* s) { return s->step; });
    for (const LeavingStep* step : steps) step->run();
    engine::onMainThread(freeRetiredTables);  // in the next turn, when the last window is gone
}

}  // namespace zav
