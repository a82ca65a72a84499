#include "core/data/TimerManager.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>

using namespace zav;
using testing::ElementsAre;

namespace {
std::vector<std::string> ticked;

struct Countdown : TimerDelegate {
    std::function<void()> then;
    void tickCallBackHandler(std::string key, float) override
    {
        ticked.push_back(key);
        if (then) then();
    }
};

std::vector<std::string> tick()
{
    ticked.clear();
    TimerManager::getInstance().update(1);
    return ticked;
}
}  // namespace

TEST(TimerManager, TicksEveryKeyInByteOrder)
{
    Countdown one, other;
    auto& timers = TimerManager::getInstance();
    timers.addDelegate("a", &one);
    timers.addDelegate("B", &one);
    timers.addDelegate("C", &other);
    EXPECT_THAT(tick(), ElementsAre("B", "C", "a"));
    timers.removeDelegate(&one);
    EXPECT_THAT(tick(), ElementsAre("C"));
}

TEST(TimerManager, PutsOffWhatIsRemovedDuringATick)
{
    Countdown one, other;
    auto& timers = TimerManager::getInstance();
    for (const char* key : {"A", "C"}) timers.addDelegate(key, &one);
    one.then = [&] {
        timers.removeDelegate(&one);
        timers.addDelegate("A", &other);
    };
    EXPECT_THAT(tick(), ElementsAre("A", "C"));
    EXPECT_THAT(tick(), ElementsAre("A"));
    one.then = {};
}

TEST(TimerManager, NeverCallsADelegateThatDied)
{
    Countdown killer;
    auto victim = std::make_unique<Countdown>();
    auto& timers = TimerManager::getInstance();
    timers.addDelegate("A", &killer);
    timers.addDelegate("B", victim.get());
    killer.then = [&] { victim = nullptr; };
    EXPECT_THAT(tick(), ElementsAre("A"));
    EXPECT_THAT(tick(), ElementsAre("A"));
}
