#pragma once
// The achievement window: a tab for each difficulty over a list that makes only the cells in view.
#include "Components/windows/TouchPanel.h"
#include "activity/awards/AchievementConfig.h"
#include "core/ui/LiveWindow.h"

namespace engine {
class TableView;
}

namespace zav {

class AchievementLayer : public LiveWindow<AchievementLayer, TouchPanel> {
public:
    AchievementLayer();

private:
    void addTab(const char* place, int caption, AchieveDifficultyType difficulty);
    void choose(AchieveDifficultyType difficulty);
    void refreshScrollView();

    AchieveDifficultyType difficulty_ = AchieveDifficultyType::easy;
    std::vector<uint32_t> listed_;
    engine::TableView* list_;
};

}  // namespace zav
