#pragma once
// Time and chance, both replaceable by tests.
#include <cstdint>
#include <functional>

namespace engine {

// Milliseconds that only grow, also while the phone sleeps; their start means nothing. Any thread.
int64_t tickMilliseconds();

// The wall clock: seconds since the epoch. Any thread.
int64_t wallSeconds();

// A number in [0, 1).
double random01();
// A whole number in [0, count); 0 when count is 0 or less.
int randomBelow(int count);
void seedRandom(uint64_t seed);

// A clock moved by hand: from now on both clocks stand still but for advanceClock().
void useManualClock(int64_t wallSeconds);
void advanceClock(double seconds);

}  // namespace engine
