#pragma once
// When something ends. The server tells the seconds that are left; kept as this, they need no tick and lose none.
//
//     nextFreeDraw_ = Deadline::in(reply.seconds);
//     countdown({80, 40}, [] { return g_Forge.nextFreeDraw().left(); });
#include "engine/base/Clock.h"

#include <algorithm>
#include <cstdint>
#include <utility>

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

// For those who ask the server because a countdown has ended. Our clock may be a moment early: when the answer is that no time
// is left, they wait one more second and ask again. The second such answer stands, and so does one that nobody has asked for.
//
//     if (restock_.isOver() && atRestock_.beginAsking()) request(210).send();          // once a second
//     restock_ = Deadline::in(atRestock_.endAsking(told == 0) ? 1 : told);       // the reader of the reply
class AskingAtEnd {
public:
    bool beginAsking() { return repeats_ < 2 && (asks_ = true); }
    bool endAsking(bool isUnchanged)  // true: it was too early
    {
        const bool isAnswer = std::exchange(asks_, false);
        repeats_ = isUnchanged ? repeats_ + isAnswer : 0;
        return isAnswer && repeats_ == 1;
    }

private:
    bool asks_ = false;
    int repeats_ = 0;  // answers in a row by which nothing has changed
};

}  // namespace zav
