#pragma once
// Drops what is asked for again too soon. Against quick taps there are Request::sendSteadily() and sendCalmly().
//
//     if (!sorting_.take(kSortPause)) return Alert::show(text(kSortedJustNow));
#include "engine/base/Clock.h"

#include <cstdint>

namespace zav {

class Throttle {
public:
    bool isResting() const { return engine::tickMilliseconds() < freeAt_; }

    // False while it rests; else it rests from now on for so long.
    bool take(int64_t milliseconds)
    {
        if (isResting()) return false;
        freeAt_ = engine::tickMilliseconds() + milliseconds;
        return true;
    }

private:
    int64_t freeAt_ = INT64_MIN;
};

}  // namespace zav
