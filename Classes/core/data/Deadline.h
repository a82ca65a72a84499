#pragma once
// When something ends. The server tells the seconds that are left; kept as this, they need no tick and lose none.
//
//     nextFreeDraw_ = Deadline::in(reply.seconds);
//     countdown({80, 40}, [] { return g_Forge.nextFreeDraw().left(); });
#include "engine/base/Clock.h"

#include <algorithm>
#include <cstdint>

namespace zav {

class Deadline {
public:
    Deadline() = default;  // is over
    static Deadline in(int64_t seconds) { return Deadline(engine::tickMilliseconds() + seconds * 1000); }
    Deadline then(int64_t seconds) const { return Deadline(end_ + seconds * 1000); }  // the end of what follows

    unsigned left() const { return unsigned(std::max<int64_t>(end_ - engine::tickMilliseconds() + 999, 0) / 1000); }  // seconds
    bool isOver() const { return left() == 0; }

private:
    explicit Deadline(int64_t end) : end_(end) {}
    int64_t end_ = INT64_MIN / 2;  // milliseconds of the tick
};

}  // namespace zav
