#pragma once
// Sizes of the map art on this screen. Set once at launch, then only read.
#include "engine/base/Geometry.h"

#include <string>

namespace zav {

inline float ROLE_SPEED = 10;  // walking speed of figures on the map

struct MapConfig {
    static constexpr float ASSET_WIDTH = 256, ASSET_HEIGHT = 768;  // of one map strip in its picture file
    inline static float MAP_SCALE = 1;                             // to the reference design height of 345
    inline static float MAP_WIDTH_SCALE = 1;                       // the same
    inline static float MAP_FRAGMENT_WIDTH = 128;                  // of one map strip on screen
    inline static float MAP_GRID_SIZE_WIDTH = 32;                  // of one cell of the walking grid
    inline static float MAP_GRID_SIZE_HEIGHT = 32;
    inline static int MAP_ASSET_HEIGHT = 345;  // of the map art on screen
    inline static int MAP_FRAGMENT_NUM = 0;    // strips held on screen at once

    // Sets the scales for a screen of that many pixels and gives back the design size.
    static engine::Size fitScreen(engine::Size frame);
    // Then the number of strips and the walking speed.
    static void initConfig(engine::Size window, const std::string& deviceModel);
};

}  // namespace zav
