#include "core/Feature.h"

#include "core/config/Table.h"
#include "engine/base/Log.h"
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

const Confirmed* confirmedAction(AlertGoldType type)
{
    for (const Feature* feature : features())
        for (const Confirmed& confirmed : feature->confirmed)
            if (confirmed.type == type) return &confirmed;
    return nullptr;
}

static const RewardKind* rewardKind(RewardType type)
{
    for (const Feature* feature : features())
        for (const RewardKind& kind : feature->rewards)
            if (std::ranges::count(kind.types, type)) return &kind;
    return nullptr;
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

bool checkFeatures()
{
    bool fine = true;
    std::map<int, std::string_view> codes, questions, rewards;
    std::map<std::string, std::string_view> windows, scripts;
    auto claim = [&](auto& claims, const auto& what, std::string_view feature, const std::string& label) {
        auto [at, isNew] = claims.emplace(what, feature);
        if (isNew) return;
        fine = false;
        engine::log("%s is claimed by %s and %s", label.c_str(), std::string(at->second).c_str(), std::string(feature).c_str());
    };
    for (const Feature* feature : features()) {
        for (const PacketRoute& route : feature->packets)
            for (CodeRange range : route.codes)
                for (int code = range.first; code <= range.last; ++code)
                    claim(codes, code, feature->name, "operation code " + std::to_string(code));
        for (const Confirmed& confirmed : feature->confirmed)
            claim(questions, int(confirmed.type), feature->name, "gold question " + std::to_string(int(confirmed.type)));
        for (const RewardKind& kind : feature->rewards)
            for (RewardType type : kind.types)
                claim(rewards, int(type), feature->name, "reward type " + std::to_string(int(type)));
        for (const WindowEntry& entry : feature->windows) claim(windows, entry.name, feature->name, "window " + entry.name);
        for (const ScriptFunction& function : feature->scripts)
            claim(scripts, std::string(function.name), feature->name, std::string("script function ") + function.name);
    }
    return fine;
}

engine::Ref<engine::Node> openWindow(std::string_view name)
{
    for (const Feature* feature : features())
        for (const WindowEntry& entry : feature->windows)
            if (entry.name == name) return entry.open();
    engine::log("no feature offers the window %s", std::string(name).c_str());
    return nullptr;
}

bool enterWorld()
{
    for (const Feature* feature : features()) {
        if (!feature->enterWorld) continue;
        feature->enterWorld();
        return true;
    }
    return false;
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
