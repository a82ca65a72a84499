#pragma once
// The game as the desktop runs it: where its files lie, the shell's two timers, and one turn after the other.
#include "Classes/app/Application.h"
#include "desktop/DesktopShell.h"

#include <string>

namespace desktop {

struct Places {
    std::string package, writable;
    // ZAV_ASSETS or `assets` beside the program; ZAV_HOME or a folder of the user's own.
    static Places usual();
};

class Game {
public:
    explicit Game(const Places& places);  // throws what is wrong with them

    void start() { application_.launch(); }  // launches the game, which enters its first scene
    // The packets that came, the timers' second when it is full, then a turn of the 2D layer.
    void turn(float seconds, bool draws = true);
    void enterBackground() { application_.enterBackground(); }
    void enterForeground() { application_.enterForeground(); }

private:
    DesktopShell shell_;
    zav::Application application_;
    double sinceSecond_ = 0;
};

}  // namespace desktop
