#pragma once
// What belongs to the logged-in player: the server area id that goes into request headers, and the hero's record. It starts
// afresh when the player leaves the game world; references to it stay good.
#include "core/data/PlayerVO.h"

namespace zav {

struct GameData {
    uint32_t areaId = 0;  // 0 until the login request sets it
    PlayerVO player;

    static GameData& sharedGameData()
    {
        static GameData data;
        return data;
    }
    static void dispose() { sharedGameData() = {}; }
};

}  // namespace zav
