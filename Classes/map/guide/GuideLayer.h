#pragma once
// Holds all that the guide shows, over the map's windows: a mask, on it her words, then a newly opened module, and in front
// what only moves.
#include "core/ui/LiveWindow.h"
#include "map/guide/Hole.h"

#include <vector>

namespace zav {

class MaskGuideLayer;

// Who of the guide is asked first for a touch. All come before any window and before the battle.
enum GuidePriority { kTalkPriority = -135, kDismissPriority, kNewModulePriority, kMaskPriority };

class GuideLayer : public LiveWindow<GuideLayer, engine::Node> {
public:
    GuideLayer();

    MaskGuideLayer& showMask(const std::vector<Hole>& holes);
    bool hasMask() const { return !mask_.children().empty(); }
    bool isIdle() const { return !hasMask() && words_.children().empty() && newModule_.children().empty(); }
    void removeMask() { mask_.removeAll(); }
    void say(engine::Ref<engine::Node> words);  // in place of what she said before

    engine::Node& getUILayer() const { return words_; }
    engine::Node& getGuideUILayer() const { return newModule_; }
    engine::Node& getAnimateLayer() const { return animations_; }

private:
    engine::Node &mask_, &words_, &newModule_, &animations_;
};

}  // namespace zav
