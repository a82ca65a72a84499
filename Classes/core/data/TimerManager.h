#pragma once
// Countdowns: once a second every delegate is told that a second has passed, in the byte order of the keys. The shell drives
// it. Main thread only.
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

// One object may stand under several keys. It leaves the manager when it dies, also in the middle of a tick.
class TimerDelegate {
public:
    TimerDelegate() = default;
    TimerDelegate(const TimerDelegate&) {}
    TimerDelegate& operator=(const TimerDelegate&) { return *this; }
    virtual ~TimerDelegate();
    virtual void tickCallBackHandler(std::string key, float seconds) = 0;
};

class TimerManager {
public:
    static TimerManager& getInstance();

    // An occupied key gets the new delegate, with a log line.
    void addDelegate(std::string_view key, TimerDelegate* delegate);
    // Asked for during a tick, both wait for its end, and adding the key again in between calls it off.
    void removeDelegateByKey(std::string_view key);
    void removeDelegate(TimerDelegate* delegate);
    void update(float seconds);
    size_t count() const { return delegates_.size(); }  // for tests

private:
    friend class TimerDelegate;
    void forget(const TimerDelegate* dying);
    void remove(const std::string& key);

    std::map<std::string, TimerDelegate*, std::less<>> delegates_;  // null: died during this tick
    std::vector<std::string> leaving_;
    bool ticking_ = false;
};

}  // namespace zav
