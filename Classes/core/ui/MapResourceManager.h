#pragma once
// Who uses which map background, overlay and figure sheets: loaded for the first user, unloaded after the last. The map scene
// clears everything when it begins and when it ends. Main thread.
#include <map>
#include <set>
#include <string>

namespace zav {

struct MapVO;

struct MapResourceManager {
    // --- maps: background strips and overlay. Null does nothing.
    static void addRes(const MapVO* map);
    static void removeRes(const MapVO* map);
    static void loadMapSource(const MapVO* map, bool loadStrips, bool loadOverlay);
    static void removeAllMapRes();  // and all that follows

    // --- figures: a key names its sheets, joined with ":"
    static void addModelActionResoure(const std::string& key, bool load);
    static void removeModelActionResource(const std::string& key, bool force);  // force: whoever else uses it
    static void removeModelActionResourceByCounts(const std::string& key, int count);
    static void removeAllModelActionResource();

    // --- sheets of the interface and of single models, "UI/loading": remembered, not counted
    static void addModelUIResource(const std::string& key) { modelUIResHash.insert(key); }
    static void removeModelUISource(const std::string& key);  // at once, unless it is held: HeldSheet.h
    static void removeAllModelUIResource();

    inline static std::map<std::string, int> mapResHash, mapResOLHash, modelActionResHash;  // users of each
    inline static std::set<std::string> modelUIResHash;
    inline static int timesCleared = 0;  // removeAllModelActionResource()
};

// Uses the sheets of a figure while it lives. One that outlives its map takes nothing from those of the next.
class FigureSheets {
public:
    explicit FigureSheets(std::string key);
    FigureSheets(const FigureSheets&) = delete;
    ~FigureSheets();

private:
    const std::string key_;
    const int timesCleared_ = MapResourceManager::timesCleared;
};

}  // namespace zav
