#include "engine/base/Clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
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

template <class Clock>
int64_t microseconds()
{
    return std::chrono::duration_cast<std::chrono::microseconds>(Clock::now().time_since_epoch()).count();
}
}  // namespace

int64_t tickMilliseconds()
{
    return (manual ? manualMicroseconds + manualTickLead : microseconds<std::chrono::steady_clock>()) / 1000;
}

int64_t wallSeconds() { return (manual ? manualMicroseconds.load() : microseconds<std::chrono::system_clock>()) / 1'000'000; }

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
