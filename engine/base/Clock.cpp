#include "engine/base/Clock.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <ctime>
#include <random>

namespace engine {

namespace {
std::atomic<bool> manual{false};
std::atomic<int64_t> manualMicroseconds{0};  // since the epoch; written by the main thread
std::atomic<int64_t> manualTickLead{0};      // microseconds: the tick grows on when the wall clock is set back

std::mt19937_64& generator()
{
    static std::mt19937_64 g{std::random_device{}()};
    return g;
}

int64_t microseconds(clockid_t clock)
{
    timespec now{};
    clock_gettime(clock, &now);
    return int64_t(now.tv_sec) * 1'000'000 + now.tv_nsec / 1000;
}
}  // namespace

int64_t tickMilliseconds() { return (manual ? manualMicroseconds + manualTickLead : microseconds(CLOCK_BOOTTIME)) / 1000; }

int64_t wallSeconds() { return (manual ? manualMicroseconds.load() : microseconds(CLOCK_REALTIME)) / 1'000'000; }

double random01() { return std::uniform_real_distribution<double>(0, 1)(generator()); }

int randomBelow(int count) { return count <= 0 ? 0 : std::uniform_int_distribution<int>(0, count - 1)(generator()); }

void seedRandom(uint64_t seed) { generator().seed(seed); }

void useManualClock(int64_t wallSeconds)
{
    if (manual) manualTickLead += (std::max<int64_t>(0, engine::wallSeconds() - wallSeconds) + 1) * 1'000'000;
    manualMicroseconds = wallSeconds * 1'000'000;
    manual = true;
}

void advanceClock(double seconds)
{
    if (manual) manualMicroseconds += std::llround(seconds * 1e6);
}

}  // namespace engine
