#pragma once
// The ground of a map: strips of pictures side by side, and one overlay picture over them.
#include "core/config/MapTables.h"
#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

namespace zav {

// One strip. The map scene shows another part of the map with it when the camera has left it behind.
class MapImage : public engine::Sprite {
public:
    MapImage(std::string map, int lastStrip) : map_(std::move(map)), lastStrip_(lastStrip) { setAnchor({0, 0}); }

    void loadSource(const std::string& file);  // as high as the window; a missing file leaves the picture as it is
    void fragmentRefresh(float groundX);       // when it has left the window, it goes to the other side
    const std::string& file() const { return file_; }
    int index = 0;  // its number in the map, from 1

private:
    std::string map_, file_;
    int lastStrip_;
};

// The strips that cover the window when the ground stands at x.
void setBgMaplayer(const MapVO* map, engine::Node* parent, float x);
void setOLMaplayer(const std::string& name, engine::Node* parent);  // at the top centre

std::vector<std::string> getMapStrips(const MapVO* map);    // the files of all strips
std::vector<std::string> getMapResArray(const MapVO* map);  // and of the overlay
std::vector<std::string> getS_srcPVRResArray(const std::vector<std::string>& figures);
std::vector<std::string> getS_srcPlistResArray(const std::vector<std::string>& figures);

}  // namespace zav
