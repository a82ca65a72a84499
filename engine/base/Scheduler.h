#pragma once
// Calls that come later: every frame, every n seconds (at most once a frame), or once. They belong to their owner and end
// with it. Owner and key say which call is meant: scheduled again, it is replaced, interval and all. Ending or replacing a
// call from inside itself is safe. A paused owner's time stands still.
#include "engine/base/Object.h"

#include <functional>
#include <string_view>

namespace engine {

using Tick = std::function<void(float seconds)>;  // the time since its last call was due, scaled

void everyFrame(Owner* owner, std::string_view key, Tick f);
void every(Owner* owner, float seconds, std::string_view key, Tick f);
void after(Owner* owner, float seconds, std::string_view key, std::function<void()> f);
// As often in a frame as sixtieths of a second have passed: for what moves by steps, so that it is as fast on every phone.
void everySixtieth(Owner* owner, std::string_view key, std::function<void()> f);

void unschedule(Owner* owner, std::string_view key);
void unschedule(Owner* owner);
bool isScheduled(const Owner* owner, std::string_view key);

// Stretches schedules, actions and animations: battles play at 1 or 2.
void setTimeScale(float scale);
float timeScale();

// Runs f on the main thread, in the next turn. Any thread.
void onMainThread(std::function<void()> f);

// Work that another thread does for the main thread holds one of these until its result is handed over. The tour waits for
// them between two frames, so that it plays alike on a fast machine and on a busy one. Any thread.
class Errand {
public:
    Errand();
    Errand(const Errand&) : Errand() {}
    ~Errand();
    static bool isAnyUnderWay();
};

// One turn; the director calls it with the scaled time. All run, even if some throw; then the first fault is thrown.
void runScheduled(float seconds);
size_t scheduledCount();  // living calls, for tests

}  // namespace engine
