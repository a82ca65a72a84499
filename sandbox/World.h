#pragma once
// The practice world: its web services and its game server, open as long as this lives.
#include "sandbox/server/PracticeServer.h"
#include "sandbox/services/WebServices.h"

namespace zav::sandbox {

struct Ports {
    uint16_t web = 0, game = 0;  // 0: a free one
    static Ports usual();        // where the game looks by itself: those of the package's GameConfig.plist

    bool leadToWorld() const;  // another game on this machine has opened one there
};

class World {
public:
    // The folder is the world's own: what its services remember. Throws when a port is taken.
    explicit World(std::filesystem::path folder, Ports ports = {});

    // Leads the game of this process here, whatever the ports. Before its start, when its folders are set.
    void invite() const;

    // From now on its replies come 0.2 to 0.8 s late, in order, by the game's clock and this dice. 0 = at once again.
    void lag(unsigned seed);

    PracticeServer game;
    WebServices web;
};

}  // namespace zav::sandbox
