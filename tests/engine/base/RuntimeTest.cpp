// Lives, notifications and schedules: what lets a window remove itself in its own callback. And the work beside them.
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Worker.h"

#include <gmock/gmock.h>

#include <atomic>
#include <barrier>

using namespace engine;
using testing::ElementsAre;
using testing::ThrowsMessage;

namespace {
struct Probe : Object {
    explicit Probe(int* destroyed = nullptr) : destroyed(destroyed) {}
    ~Probe() override
    {
        if (destroyed) ++*destroyed;
    }
    int* destroyed;
    int value = 7;
};
}  // namespace

TEST(Object, LivesToTheEndOfTheTurnThatReleasedIt)
{
    int destroyed = 0;
    auto probe = make<Probe>(&destroyed);
    Weak<Probe> weak = probe;
    Probe* raw = probe.get();
    probe = nullptr;
    EXPECT_FALSE(weak);
    EXPECT_EQ(raw->value, 7);  // still there
    destroyReleased();
    EXPECT_EQ(destroyed, 1);
}

TEST(Object, LivesOnWhenItIsHeldAgainInTheSameTurn)
{
    int destroyed = 0;
    auto probe = make<Probe>(&destroyed);
    Weak<Probe> weak = probe;
    int heard = 0;
    observe(probe.get(), "NOTE", [&] { ++heard; });
    Probe* raw = probe.get();
    probe = nullptr;
    post("NOTE");  // a released object hears nothing
    Ref<Probe> again(raw);
    destroyReleased();
    EXPECT_TRUE(weak);
    post("NOTE");
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(destroyed, 0);
}

TEST(Notifications, ComparesNamesWholeAndCallsADoubleObserverOnce)
{
    auto owner = make<Probe>();
    std::vector<std::string> heard;
    for (std::string name : {"", " NOTE", "NOTE"}) {
        observe(owner.get(), name, [&heard](const Note& n) { heard.emplace_back(n.name); });
        observe(owner.get(), name, [&heard] { heard.push_back("double"); });
    }
    post("");
    post(" NOTE");
    post("NOTE ");
    EXPECT_THAT(heard, ElementsAre("", " NOTE"));
}

TEST(Notifications, GivesTheValueToWhoAsksForItsType)
{
    auto owner = make<Probe>();
    int number = 0;
    bool asObject = false, asText = true;
    observe(owner.get(), "NUMBER", [&](const Note& n) { number = *n.get<int>(); });
    observe(owner.get(), "OBJECT", [&](const Note& n) {
        asObject = n.get<Object>() == owner.get();
        asText = n.get<std::string>() != nullptr;
    });
    post("NUMBER", 42);
    post("OBJECT", *owner);
    EXPECT_EQ(number, 42);
    EXPECT_TRUE(asObject);
    EXPECT_FALSE(asText);
}

TEST(Notifications, AValueOfAnotherTypeIsAFaultButNotAMissingOneOrAnotherObject)
{
    auto owner = make<Probe>();
    int number = 0;
    observe<int>(owner.get(), "NUMBER", [&](auto value) { number = value; });
    observe<Probe>(owner.get(), "OBJECT", [&](const auto& probe) { number = probe.value; });
    takeLog();
    post("NUMBER");
    post("OBJECT", *make<Object>());
    EXPECT_TRUE(takeLog().empty());
    post("NUMBER", 42);
    EXPECT_EQ(number, 42);
    post("OBJECT", *owner);
    EXPECT_EQ(number, 7);
    post("NUMBER", 42u);
    EXPECT_EQ(takeLog().size(), 1u);
}

TEST(Notifications, LetsObserversEndAndJoinWhileAPostRuns)
{
    const size_t ofTheGame = observerCount();
    auto first = make<Probe>(), second = make<Probe>(), third = make<Probe>();
    std::vector<int> heard;
    observe(first.get(), "NOTE", [&] {
        heard.push_back(1);
        stopObserving(second.get());
        stopObserving(first.get());
        observe(third.get(), "NOTE", [&] { heard.push_back(3); });
    });
    observe(second.get(), "NOTE", [&] { heard.push_back(2); });
    post("NOTE");
    post("NOTE");
    EXPECT_THAT(heard, ElementsAre(1, 3));
    EXPECT_EQ(observerCount(), ofTheGame + 1);
}

TEST(Scheduler, CallsAtMostOnceAFrameAndLosesNoTime)
{
    auto owner = make<Probe>();
    int calls = 0;
    every(owner.get(), 1, "tick", [&](float) { ++calls; });
    for (float seconds : {0.9f, 0.2f, 0.9f, 5.f}) runScheduled(seconds);
    EXPECT_EQ(calls, 3);
}

TEST(Scheduler, StepsAsOftenAsSixtiethsHavePassedUntilItIsEnded)
{
    auto owner = make<Probe>();
    int steps = 0, goal = 100;
    everySixtieth(owner.get(), "walk", [&] {
        if (++steps == goal) unschedule(owner.get(), "walk");
    });
    std::vector<int> after;
    for (float seconds : {0.016f, 0.017f, 0.008f, 0.009f, 0.25f}) {
        runScheduled(seconds);
        after.push_back(steps);
    }
    EXPECT_THAT(after, ElementsAre(1, 2, 2, 3, 18));
    goal = 20;
    runScheduled(1);
    EXPECT_EQ(steps, 20);
}

TEST(Scheduler, LetsACallEndOrReplaceItself)
{
    auto owner = make<Probe>();
    std::vector<int> calls;
    everyFrame(owner.get(), "a", [&](float) {
        calls.push_back(1);
        everyFrame(owner.get(), "a", [&](float) {
            calls.push_back(2);
            unschedule(owner.get(), "a");
        });
    });
    for (int i = 0; i < 4; ++i) runScheduled(0.1f);
    EXPECT_THAT(calls, ElementsAre(1, 2));
    EXPECT_EQ(scheduledCount(), 0u);
}

TEST(Scheduler, ForgetsWhatADeadOwnerAskedFor)
{
    auto owner = make<Probe>();
    int calls = 0;
    everyFrame(owner.get(), "a", [&](float) { ++calls; });
    after(owner.get(), 0, "b", [&] { ++calls; });
    owner = nullptr;
    runScheduled(1);
    destroyReleased();
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(scheduledCount(), 0u);
}

// The shell forgives one turn that throws, but not two in a row.
TEST(Scheduler, AllThatThrowInOneTurnThrowOnceAndTakeNoOtherAlong)
{
    Owner owner;
    std::string done;
    const auto act = [&done](char name) {
        if (name == 'b' || name == 'd' || name == 'f') throw std::runtime_error(std::string(1, name));
        done += name;
    };
    for (const char name : {'a', 'b', 'c', 'd'}) onMainThread([=] { act(name); });
    for (const char name : {'e', 'f', 'g'}) after(&owner, 0, {&name, 1}, [=] { act(name); });
    EXPECT_THAT([] { runScheduled(0); }, ThrowsMessage<std::runtime_error>("b"));
    EXPECT_EQ(done, "aceg");
    runScheduled(0);
    EXPECT_EQ(done, "aceg");
}

TEST(Worker, EndsWhenEverythingIsDone)
{
    constexpr int kThreads = 3;
    std::atomic<int> done = 0;
    std::barrier together(kThreads);
    {
        Worker worker(kThreads);
        for (int i = 0; i < 10 * kThreads; ++i)
            worker.add([&] {
                together.arrive_and_wait();  // for ever, if they came one after the other
                ++done;
            });
        worker.finish();
        EXPECT_EQ(done, 10 * kThreads);
        EXPECT_FALSE(Errand::isAnyUnderWay());
        for (int i = 0; i < kThreads; ++i) worker.add([&] { ++done; });
    }
    EXPECT_EQ(done, 11 * kThreads);
}
