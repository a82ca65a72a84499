#pragma once
// Sprite sheets and the numbered frames in them, as lists for animations.
#include "engine/draw/SpriteFrame.h"

#include <map>
#include <string>
#include <vector>

namespace zav {

using FrameList = std::vector<engine::Ref<engine::SpriteFrame>>;

struct SpriteFrameManager {
    inline static int FRAME_NUM = 100;  // the highest frame number looked for
    static void init() { FRAME_NUM = 100; }

    // The frames "NAME_1.png", "NAME_2.png" and so on up to the first that is missing. Without any: a log line and the frame
    // "figure".
    static FrameList getFightFrames(const std::string& name);
    static FrameList findFrames(const std::string& name);  // the same, but without any it is empty and says nothing
    // What a figure does: 0 stands, 1 runs, 2 meditates, 3 stands as an NPC.
    static std::string getActionFrameName(const std::string& model, int kind);
    static FrameList getActionFramesByFrameName(const std::string& model, int kind);

    // --- sheets of the interface and of single models: loaded here, unloaded with the map or by removeSpriteFrames().
    // A window holds its own instead: HeldSheet.h
    static void addUISourceToCache(const std::string& name);  // "UI/NAME.plist"
    static FrameList getSpriteFramesByModelId(const std::string& sheet, const std::string& name);
    static void removeSpriteFrames(const std::string& folder, const std::string& name);  // at once, unless it is held
    static void removeFramesFromCacheList(const std::map<std::string, std::string>& sheets);

    // --- sheets of figures: counted, see MapResourceManager
    static void addModelActionToCache(const std::string& key);
    static void removeModelActionFromCache(const std::string& key, bool force);
};

}  // namespace zav
