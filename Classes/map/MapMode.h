#pragma once
// The rules of a kind of map that belongs to another feature: a boss, a board, a rebirth copy. The feature derives one mode and
// enters it in its list; the map scene asks it at the moments below. What it does not override is as on any other map.
//
//     .maps = {{{kWorldBossMap, kGuildBossMap}, []() -> MapMode& { return g_bossFightController; }}},
#include <cstdint>
#include <optional>

namespace zav {

struct MapVO;

enum MapType : int {  // the `maptype` of "Config/map.dat"
    kTownMap = 1,
    kCopyMap,
    kWorldBossMap,
    kGuildMap,
    kNinjaRoadMap,
    kGemRoadMap,
    kGuildBossMap,
    kRebirthMap,
};
inline bool isBossMap(int type) { return type == kWorldBossMap || type == kGuildBossMap; }

// What the hero's walk has to know of a boss.
struct BossState {
    bool isActive = false;                // and alive
    bool isAutomatic = false;             // the hero walks up and attacks by himself, without the loading overlay
    bool opensLater = false;              // nobody attacks yet
    bool isReviving = false;              // the hero waits for his next attack
    std::optional<int> blockColumn = {};  // as far as he gets during either wait
};

class MapMode {
public:
    virtual ~MapMode() = default;

    // --- told to every mode
    virtual void reset(const MapVO& /*next*/) {}  // a map of any kind begins to load

    // --- told to the mode of the map that is shown
    virtual void start() {}                        // it has loaded
    virtual void leave();                          // the exit button; asks the server to leave
    virtual void afterBattle() {}                  // the battle's view has closed
    virtual void afterAttack() {}                  // an attack is over, and no battle was shown
    virtual void revived() {}                      // the server has put the hero on his feet again
    virtual bool mayWalk() const { return true; }  // by a touch on the map
    virtual BossState boss() const { return {}; }
    virtual void autoFightBegins() {}  // in every frame in which the hero is sent to the boss

    // --- told to the mode of the map before
    virtual void cameBack() {}  // the next map has loaded
};

}  // namespace zav
