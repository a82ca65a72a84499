#pragma once
// How far the art of later levels has come: to pause, to go on, and to choose between slow and fast.
#include "Components/windows/TouchPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Slider.h"

namespace zav {

struct PreInfo;

engine::Ref<engine::Sprite> preloadFigure();  // turns its pages while something is fetched

class PreLoadView : public TouchPanel {
public:
    PreLoadView();

private:
    void showGroup(const PreInfo& info);
    void showNetwork(bool hasGroup);
    void addSpeedSwitch();
    void followDownloads();

    void showDownloading(bool isOn);
    void showProgress(float done);
    void showAllDone();

    ShaderLabelFX* title_;
    // Only while something is missing:
    engine::Sprite* figure_ = nullptr;
    UIButton3* button_ = nullptr;
    engine::Slider* bar_ = nullptr;
    ShaderLabelFX* progress_ = nullptr;
};

}  // namespace zav
