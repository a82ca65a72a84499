#pragma once
// A change of map: what the new one lacks is downloaded, then the scene is built anew under the loading overlay, one step in
// each frame. Another change may begin at any time. The map's music is looked after here too.
#include "core/resources/LateArt.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <list>
#include <optional>
#include <string>
#include <vector>

namespace zav {

class MapScene;
struct MapVO;

class MapLoader : public engine::Owner, public HttpDownloadDelegate {
public:
    explicit MapLoader(MapScene& scene);

    void initMap();  // the one on which the hero's record finds him
    void enterMap(uint32_t mapId);
    bool isLoading() const { return step_.has_value(); }
    void update();  // in every frame
    void playMusic();

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;

private:
    enum class Step { download, loadPictures, layGround, addFigures, reveal, begin };

    void changeRecords(const MapVO& map);
    void loadPictures();
    void reveal();
    void begin();

    MapScene& scene_;
    std::optional<Step> step_;
    std::vector<std::string> pendingFiles_;
    std::list<LateArt> late_;
    const MapVO* loaded_ = nullptr;  // whose pictures are in memory
    int previousType_ = 0;           // of the map before this one
    bool isBeginner_ = true;         // no map has loaded yet
    bool isNewer_ = false;           // and that one is the opening copy of a new role
};

}  // namespace zav
