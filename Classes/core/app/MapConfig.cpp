#include "core/app/MapConfig.h"

#include "engine/base/Log.h"

#include <cmath>

namespace zav {

namespace {
void scaleMap(float scale)
{
    MapConfig::MAP_SCALE = MapConfig::MAP_WIDTH_SCALE = scale;
    MapConfig::MAP_FRAGMENT_WIDTH = scale * 128;
    MapConfig::MAP_GRID_SIZE_WIDTH = float(scale * 35.6);
    MapConfig::MAP_ASSET_HEIGHT = int(scale * 384);
}
}  // namespace

engine::Size MapConfig::fitScreen(engine::Size frame)
{
    float scale = std::max(960 / frame.width, 640 / frame.height);  // at least 480 x 320 points
    if (frame.height < 640) scale = 640 / frame.height;
    if (frame.height == 720) scale = 0.8888889f;
    const engine::Size design = frame * (scale * 0.5f);

    const bool isWide = frame.height >= 640 && frame.height != 720 && 960 / frame.width <= 640 / frame.height;
    scaleMap(isWide ? 1 : design.height / 345);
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
