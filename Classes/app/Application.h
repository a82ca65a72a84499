#pragma once
// The game as a program: the order in which it starts, and what happens when the player leaves it for a while and comes back.
// The host has one, and has told the director the size of the screen before the launch.
#include "engine/base/Object.h"

#include <cstdint>

namespace zav {

class Application : engine::Owner {
public:
    void launch();
    void enterBackground();
    void enterForeground();

    // The shell has ended a connection, or an attempt at one: the player hears of it when he is back.
    static inline bool wasCutOff = false;

private:
    int64_t leftAt_ = 0;  // by the tick: the phone's clock may be changed meanwhile
    int returns_ = 0;     // to the foreground
    bool hadMusic_ = false;
};

}  // namespace zav
