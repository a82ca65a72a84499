#include "core/ui/MapResourceManager.h"

#include "core/text/Util.h"
#include "core/ui/HeldSheet.h"
#include "core/ui/MapBackground.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

namespace zav {

using engine::frames;
using engine::textures;

// --- maps

// Most maps have up to 20 strips; of a wider one the rest goes too.
static void unloadStrips(const std::string& name)
{
    for (int i = 1; i <= 20 || textures().find(getMapFragSource(name, i)); ++i) textures().forget(getMapFragSource(name, i));
}

static void unloadOverlay(const std::string& name) { textures().forget(getMapOverlaySource(name)); }

void MapResourceManager::addRes(const MapVO* map)
{
    if (!map) return;
    const bool newStrips = ++mapResHash[map->filetype] == 1;
    const bool newOverlay = !map->olfiletype.empty() && ++mapResOLHash[map->olfiletype] == 1;
    loadMapSource(map, newStrips, newOverlay);
}

void MapResourceManager::loadMapSource(const MapVO* map, bool loadStrips, bool loadOverlay)
{
    if (loadStrips)
        for (const std::string& file : getMapStrips(map)) textures().load(file);
    if (loadOverlay) textures().load(getMapOverlaySource(map->olfiletype));
}

// One user less; the last one unloads.
static void letGo(std::map<std::string, int>& users, const std::string& name, void (*unload)(const std::string&), int count = 1)
{
    auto entry = users.find(name);
    if (entry == users.end() || (entry->second -= count) > 0) return;
    users.erase(entry);
    unload(name);
}

void MapResourceManager::removeRes(const MapVO* map)
{
    if (!map) return;
    letGo(mapResHash, map->filetype, unloadStrips);
    letGo(mapResOLHash, map->olfiletype, unloadOverlay);
}

void MapResourceManager::removeAllMapRes()
{
    for (const auto& [name, users] : std::exchange(mapResHash, {})) unloadStrips(name);
    for (const auto& [name, users] : std::exchange(mapResOLHash, {})) unloadOverlay(name);
    removeAllModelUIResource();
    removeAllModelActionResource();
}

// --- sheets

static void unloadSheet(const std::string& sheet)
{
    frames().removeSheet(sheet + ".plist");
    textures().forget(sheet + ".pvr.ccz");
    textures().forget(sheet + ".png");
}

namespace {

std::string figureSheet(const std::string& name) { return "s_src/" + name; }

bool hasOtherUsers(const std::string& sheet)
{
    for (const auto& [key, users] : MapResourceManager::modelActionResHash)
        for (const std::string& name : strSplit(key, ":"))
            if (figureSheet(name) == sheet) return true;
    return MapResourceManager::modelUIResHash.contains(sheet);
}

struct Hold {
    explicit Hold(std::string key) : key(std::move(key)), unloads(!frames().hasSheet(this->key + ".plist")) {}
    ~Hold()
    {
        if (unloads && !hasOtherUsers(key)) unloadSheet(key);
    }
    const std::string key;
    bool unloads;  // nobody else wants it
};

std::map<std::string, std::weak_ptr<Hold>> holds;

void unloadUnlessHeld(const std::string& key)
{
    if (const auto held = holds[key].lock())
        held->unloads = true;
    else
        unloadSheet(key);
}

HeldSheet holdOf(const std::string& key)
{
    auto held = holds[key].lock();
    if (!held) holds[key] = held = std::make_shared<Hold>(key);
    return held;
}

HeldSheet hold(const std::string& key, bool soon)
{
    const HeldSheet held = holdOf(key);
    frames().addSheet(key + ".plist", soon);
    return held;
}

}  // namespace

HeldSheet holdSheet(const std::string& name) { return hold(getUIByFileName(name), true); }
HeldSheet holdFigureSheet(const std::string& name) { return hold(figureSheet(name), false); }

void holdLater(engine::Owner* owner, const std::string& sheet, std::function<void(HeldSheet)> f)
{
    frames().addSheetLater(owner, sheet + ".plist", [held = holdOf(sheet), f = std::move(f)] { f(held); });
}

// --- sheets of figures

// Another figure may share a sheet with it.
static void unloadFigure(const std::string& key)
{
    for (const std::string& name : strSplit(key, ":"))
        if (const std::string sheet = figureSheet(name); !hasOtherUsers(sheet)) unloadUnlessHeld(sheet);
}

static void loadFigure(const std::string& key)
{
    for (const std::string& name : strSplit(key, ":")) frames().addSheet(getS_srcPlistPath(name));
}

void MapResourceManager::addModelActionResoure(const std::string& key, bool load)
{
    if (++modelActionResHash[key] == 1 && load) loadFigure(key);
}

void MapResourceManager::removeModelActionResource(const std::string& key, bool force)
{
    auto entry = modelActionResHash.find(key);
    if (entry == modelActionResHash.end()) return engine::log("删除失败，该资源未使用过 %s", key.c_str());
    letGo(modelActionResHash, key, unloadFigure, force ? entry->second : 1);
}

void MapResourceManager::removeModelActionResourceByCounts(const std::string& key, int count)
{
    if (count != 0) letGo(modelActionResHash, key, unloadFigure, count);
}

void MapResourceManager::removeAllModelActionResource()
{
    ++timesCleared;
    for (const auto& [key, users] : std::exchange(modelActionResHash, {})) unloadFigure(key);
}

FigureSheets::FigureSheets(std::string key) : key_(std::move(key))
{
    MapResourceManager::addModelActionResoure(key_, false);
    loadFigure(key_);  // the first user may have come before the files
}

FigureSheets::~FigureSheets()
{
    if (timesCleared_ == MapResourceManager::timesCleared) MapResourceManager::removeModelActionResource(key_, false);
}

// --- sheets of the interface

void MapResourceManager::removeModelUISource(const std::string& key)
{
    unloadUnlessHeld(key);
    modelUIResHash.erase(key);
}

void MapResourceManager::removeAllModelUIResource()
{
    for (const std::string& key : std::exchange(modelUIResHash, {})) unloadUnlessHeld(key);
}

}  // namespace zav
