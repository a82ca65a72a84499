#include "core/ui/SpriteFrameManager.h"

#include "core/ui/MapResourceManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

namespace zav {

FrameList SpriteFrameManager::findFrames(const std::string& name)
{
    FrameList list;
    for (int i = 1; i <= FRAME_NUM; ++i) {
        auto frame = engine::frames().find(name + "_" + std::to_string(i) + ".png");
        if (!frame) break;
        list.push_back(frame);
    }
    return list;
}

FrameList SpriteFrameManager::getFightFrames(const std::string& name)
{
    FrameList list = findFrames(name);
    if (!list.empty()) return list;
    engine::logFault("无法找到序列帧 %s %d", name.c_str(), 1);
    if (auto figure = getUISpriteFrame("figure")) list.push_back(figure);
    return list;
}

std::string SpriteFrameManager::getActionFrameName(const std::string& model, int kind)
{
    static constexpr const char* kSuffixes[] = {"_proidle", "_run", "_zazenidle", "_npcidle"};
    return model + kSuffixes[kind >= 0 && kind <= 3 ? kind : 0];
}

FrameList SpriteFrameManager::getActionFramesByFrameName(const std::string& model, int kind)
{
    return getFightFrames(getActionFrameName(model, kind));
}

static void addSheet(const std::string& sheet)
{
    engine::frames().addSheet(sheet + ".plist");
    MapResourceManager::addModelUIResource(sheet);
}

void SpriteFrameManager::addUISourceToCache(const std::string& name) { addSheet(getUIByFileName(name)); }

FrameList SpriteFrameManager::getSpriteFramesByModelId(const std::string& sheet, const std::string& name)
{
    addSheet(sheet);
    return getFightFrames(name);
}

void SpriteFrameManager::removeSpriteFrames(const std::string& folder, const std::string& name)
{
    MapResourceManager::removeModelUISource(folder + "/" + name);
}

void SpriteFrameManager::removeFramesFromCacheList(const std::map<std::string, std::string>& sheets)
{
    for (const auto& [sheet, value] : sheets) MapResourceManager::removeModelUISource(sheet);
}

void SpriteFrameManager::addModelActionToCache(const std::string& key) { MapResourceManager::addModelActionResoure(key, true); }

void SpriteFrameManager::removeModelActionFromCache(const std::string& key, bool force)
{
    MapResourceManager::removeModelActionResource(key, force);
}

}  // namespace zav
