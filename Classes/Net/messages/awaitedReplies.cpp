#include "Net/messages/awaitedReplies.h"

#include "Net/messages/wishes.h"
#include "engine/base/Clock.h"

#include <map>
#include <set>
#include <string>

namespace zav {

namespace {

// A dead link is told within this time, so who has heard nothing by then was forgotten. Sooner he might pay twice.
constexpr int64_t kLongestWait = 20'000, kQuick = 300;  // milliseconds

struct Wait {
    std::set<uint16_t> replies;  // the codes that end it
    int64_t since = 0;
    bool isCalm = false;
};

std::map<uint16_t, Wait> awaited;                     // by request
std::map<uint16_t, int64_t> resting;                  // calm requests that have been answered: since when
std::map<uint16_t, std::vector<int64_t>> unanswered;  // when each was sent, the newest last
std::map<uint16_t, int64_t> lastSent;                 // by request

std::string noteOfMissed(uint16_t request) { return "no reply to " + std::to_string(request); }

int64_t oldest() { return engine::tickMilliseconds() - kLongestWait; }
bool isJustNow(int64_t time) { return engine::tickMilliseconds() - time < kQuick; }

template <class F>
std::vector<uint16_t> endWaits(F isOver)
{
    std::vector<uint16_t> ended;
    std::erase_if(awaited, [&](const auto& entry) {
        const bool ends = isOver(entry.second);
        if (ends) ended.push_back(entry.first);
        if (ends && entry.second.isCalm) resting[entry.first] = engine::tickMilliseconds();
        return ends;
    });
    return ended;
}

}  // namespace

void onMissedReply(engine::Owner* owner, uint16_t request, std::function<void()> act)
{
    engine::observe(owner, noteOfMissed(request), std::move(act));
}

bool isAwaited(uint16_t request) { return awaited.contains(request) || resting.contains(request); }
bool isAnyResting() { return !resting.empty(); }

bool isUnanswered(uint16_t reply)
{
    const auto asked = unanswered.find(reply);
    return asked != unanswered.end() && !asked->second.empty() && asked->second.back() > oldest();
}

bool isJustSent(uint16_t request)
{
    const auto last = lastSent.find(request);
    return last != lastSent.end() && isJustNow(last->second);
}

void awaitReply(uint16_t request, std::initializer_list<uint16_t> otherReplies, bool isCalm)
{
    const auto [entry, isNew] = awaited.try_emplace(request);
    entry->second.replies.insert(otherReplies);
    entry->second.replies.insert(request);
    entry->second.since = engine::tickMilliseconds();
    entry->second.isCalm = isCalm;

    unanswered[request].push_back(entry->second.since);
    lastSent[request] = entry->second.since;
    if (isNew) engine::post(kAwaitedChanged);
}

std::vector<uint16_t> endWaitsFor(uint16_t reply)
{
    // The newest goes: what a dropped request leaves behind is then the oldest, and lapses soonest.
    if (isUnanswered(reply)) unanswered[reply].pop_back();
    return endWaits([&](const Wait& wait) { return wait.replies.contains(reply); });
}

void tellMissed(const std::vector<uint16_t>& requests)
{
    for (const uint16_t request : requests) {
        endWishFor(request);
        engine::post(noteOfMissed(request));
    }
}

void endOverdueWaits()
{
    const std::vector<uint16_t> overdue = endWaits([](const Wait& wait) { return wait.since <= oldest(); });
    size_t lapsed = overdue.size();
    for (auto& [request, asked] : unanswered) lapsed += std::erase_if(asked, [](int64_t sent) { return sent <= oldest(); });
    if (lapsed == 0) return;
    tellMissed(overdue);
    engine::post(kAwaitedChanged);
}

void endRests()
{
    if (std::erase_if(resting, [](const auto& entry) { return !isJustNow(entry.second); }) > 0) engine::post(kAwaitedChanged);
}

void restartWaits()
{
    for (auto& [request, wait] : awaited) wait.since = engine::tickMilliseconds();
}

void forgetAwaitedReplies()
{
    awaited.clear();
    unanswered.clear();
    resting.clear();
    lastSent.clear();
    forgetWishes();
    engine::post(kAwaitedChanged);
}

}  // namespace zav
