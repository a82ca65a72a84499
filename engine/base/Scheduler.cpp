#include "engine/base/Scheduler.h"

#include "engine/base/Attempts.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

static constexpr float kRounding = 1e-4f;  // sixty frames may fall short of a second by a trifle

namespace {
struct Entry {
    Owner* owner;
    std::shared_ptr<Owner::Life> life;
    std::string key;
    Tick call;
    float interval;  // 0 = every frame
    bool once;
    float elapsed = 0;
    bool ended = false;
    bool isOver() const { return ended || life->gone(); }
};

struct Schedule {
    std::vector<std::shared_ptr<Entry>> entries;  // shared: a call may end or replace its own entry
    float timeScale = 1;
    std::mutex lock;  // guards `posted`
    std::vector<std::function<void()>> posted;
};
Schedule& schedule()
{
    static auto* all = new Schedule;
    return *all;
}

bool isMeant(const Entry& e, const Owner* owner, std::string_view key)
{
    return e.owner == owner && !e.isOver() && e.key == key;
}

void add(Owner* owner, std::string_view key, Tick f, float interval, bool once)
{
    unschedule(owner, key);
    schedule().entries.push_back(
        std::make_shared<Entry>(Entry{owner, owner->life(), std::string(key), std::move(f), interval, once}));
}

void runEntry(Entry& e, float seconds)
{
    if (e.isOver() || !e.life->alive() || e.owner->isPaused()) return;
    e.elapsed += seconds;
    if (e.elapsed + kRounding < e.interval) return;
    float since = e.elapsed;
    // What went past the interval counts towards the next call, but never for two calls in one frame.
    e.elapsed = e.interval > 0 ? std::min(e.elapsed - e.interval, e.interval) : 0;
    if (e.once) e.ended = true;
    e.call(since);
}
}  // namespace

void everyFrame(Owner* owner, std::string_view key, Tick f) { add(owner, key, std::move(f), 0, false); }
void every(Owner* owner, float seconds, std::string_view key, Tick f) { add(owner, key, std::move(f), seconds, false); }
void after(Owner* owner, float seconds, std::string_view key, std::function<void()> f)
{
    add(
        owner, key, [f = std::move(f)](float) { f(); }, seconds, true);
}
void everySixtieth(Owner* owner, std::string_view key, std::function<void()> f)
{
    everyFrame(owner, key, [=, key = std::string(key), due = 0.f](float seconds) mutable {
        // To the nearest: a frame that is a trifle short still has its step.
        for (due += seconds * 60; due > 0.5f && isScheduled(owner, key); --due) f();
    });
}

void unschedule(Owner* owner, std::string_view key)
{
    for (auto& e : schedule().entries)
        if (isMeant(*e, owner, key)) e->ended = true;
}

void unschedule(Owner* owner)
{
    for (auto& e : schedule().entries)
        if (e->owner == owner && !e->isOver()) e->ended = true;
}

bool isScheduled(const Owner* owner, std::string_view key)
{
    return std::ranges::any_of(schedule().entries, [&](const auto& e) { return isMeant(*e, owner, key); });
}

void setTimeScale(float scale) { schedule().timeScale = scale; }
float timeScale() { return schedule().timeScale; }

void onMainThread(std::function<void()> f)
{
    std::lock_guard guard(schedule().lock);
    schedule().posted.push_back(std::move(f));
}

static std::atomic<int> errands = 0;

Errand::Errand() { ++errands; }
Errand::~Errand() { --errands; }
bool Errand::isAnyUnderWay() { return errands > 0; }

static std::vector<std::function<void()>> takePosted()
{
    std::lock_guard guard(schedule().lock);
    return std::exchange(schedule().posted, {});
}

void runScheduled(float seconds)
{
    Attempts attempts;
    for (auto& f : takePosted()) attempts.run(std::exchange(f, nullptr));  // it goes at once, with all that it holds

    auto& entries = schedule().entries;
    const size_t now = entries.size();  // who comes during the turn waits for the next
    for (size_t i = 0; i < now; ++i) attempts.run([entry = entries[i], seconds] { runEntry(*entry, seconds); });
    std::erase_if(entries, [](const auto& e) { return e->isOver(); });
    attempts.end();
}

size_t scheduledCount()
{
    return size_t(std::ranges::count_if(schedule().entries, [](const auto& e) { return !e->isOver(); }));
}

}  // namespace engine
