#include "core/ui/MapBackground.h"

#include "core/app/MapConfig.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>

namespace zav {

using namespace engine;

namespace {

int lastStripOf(const MapVO& map)
{
    constexpr float kRounding = 0.001f;  // scaled, whole strips may come out a trifle wider
    return int(std::ceil((map.fromx + map.width) / MapConfig::MAP_FRAGMENT_WIDTH - kRounding));
}

template <class PathOf>
std::vector<std::string> pathsOf(const std::vector<std::string>& names, PathOf pathOf)
{
    std::vector<std::string> paths;
    for (const std::string& name : names) paths.push_back(pathOf(name));
    return paths;
}

}  // namespace

void MapImage::loadSource(const std::string& file)
{
    // The screen asks for a strip or two beyond the map's end, which is no fault.
    Ref<Texture> texture = textures().find(file);
    if (!texture && ResourceManager::getFilePosInAppKit(file) == 0) texture = textures().load(file);
    if (!texture) return log("地图资源出错%s，如图片索引较大，可忽略", file.c_str());
    file_ = file;
    setTexture(texture);
    setScale(MapConfig::MAP_SCALE, director().size().height / size().height);
}

void MapImage::fragmentRefresh(float groundX)
{
    const int count = MapConfig::MAP_FRAGMENT_NUM;
    const float width = MapConfig::MAP_FRAGMENT_WIDTH;
    // The strips lie on a ring that begins two of them left of the window.
    const int rounds = int(std::floor(((position().x + groundX) / width + 2) / float(count)));
    if (rounds == 0) return;
    index -= rounds * count;
    setPosition(position().x - float(rounds * count) * width, position().y);
    if (index >= 1 && index <= lastStrip_) loadSource(getMapFragSource(map_, index));
}

void setBgMaplayer(const MapVO* map, Node* parent, float x)
{
    if (!map || map->filetype.empty()) return;
    const float width = MapConfig::MAP_FRAGMENT_WIDTH;
    const int first = int(std::floor((map->fromx - x) / width)), last = lastStripOf(*map);
    for (int i = 0; i < MapConfig::MAP_FRAGMENT_NUM; ++i) {
        auto* strip = parent->add(make<MapImage>(map->filetype, last), {width * float(first - 1 + i) - map->fromx, 0});
        strip->index = first + i;
        if (strip->index <= last) strip->loadSource(getMapFragSource(map->filetype, std::max(strip->index, 1)));
    }
}

void setOLMaplayer(const std::string& name, Node* parent)
{
    Ref<Texture> texture = name.empty() ? nullptr : textures().load(getMapOverlaySource(name));
    if (!texture) return;
    const Size window = director().size();
    auto* overlay = parent->add(make<Sprite>(texture), {window.width / 2, window.height});
    overlay->setAnchor({0.5f, 1});
    overlay->setScale(std::max(1.f, window.width / overlay->size().width));
}

std::vector<std::string> getMapStrips(const MapVO* map)
{
    const int first = std::max(1, int(std::floor(map->fromx / MapConfig::MAP_FRAGMENT_WIDTH))), last = lastStripOf(*map);
    std::vector<std::string> files;
    for (int strip = first; strip <= last; ++strip) files.push_back(getMapFragSource(map->filetype, strip));
    return files;
}

std::vector<std::string> getMapResArray(const MapVO* map)
{
    std::vector<std::string> files = getMapStrips(map);
    if (!map->olfiletype.empty()) files.push_back(getMapOverlaySource(map->olfiletype));
    return files;
}

std::vector<std::string> getS_srcPVRResArray(const std::vector<std::string>& figures)
{
    return pathsOf(figures, getS_srcPvrPath);
}
std::vector<std::string> getS_srcPlistResArray(const std::vector<std::string>& figures)
{
    return pathsOf(figures, getS_srcPlistPath);
}

}  // namespace zav
