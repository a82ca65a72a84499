#include "core/app/MapConfig.h"

#include "engine/base/Log.h"

#include <cmath>

namespace zav {

namespace {
constexpr float kArtHeight = 384;  // of the map, unscaled

void scaleMap(float scale)
{
    MapConfig::MAP_SCALE = MapConfig::MAP_WIDTH_SCALE = scale;
    MapConfig::MAP_FRAGMENT_WIDTH = scale * 128;
    MapConfig::MAP_GRID_SIZE_WIDTH = float(scale * 35.6);
    MapConfig::MAP_ASSET_HEIGHT = int(scale * kArtHeight);
}
}  // namespace

engine::Size MapConfig::fitScreen(engine::Size frame)
{
    frame.height = std::min(frame.height, frame.width * 0.75f);  // backgrounds are no higher: an unfolded phone gets bars
    const float byWidth = 960 / frame.width, byHeight = 640 / frame.height;
    const engine::Size design = frame * (std::max(byWidth, byHeight) * 0.5f);  // at least 480 x 320 points

    if (frame.height < 640 || frame.height == 720)
        scaleMap(design.height / 345);
    else if (byWidth <= byHeight)
        scaleMap(1);
    else  // a tablet. On one with many pixels the first alone would leave half of the screen without a map.
        scaleMap(std::max(byWidth * design.height / 345, design.height / kArtHeight));
    MAP_GRID_SIZE_HEIGHT = design.height / 10;
    return design;
}

void MapConfig::initConfig(engine::Size window, const std::string& deviceModel)
{
    MAP_FRAGMENT_NUM = int(std::ceil(window.width / MAP_FRAGMENT_WIDTH)) + 2;
    engine::log("MapConfig::MAP_FRAGMENT_NUM %d", MAP_FRAGMENT_NUM);
    ROLE_SPEED = deviceModel.find("Simulator") == std::string::npos ? 6 : 15;
}

}  // namespace zav
