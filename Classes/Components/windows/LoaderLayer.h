#pragma once
// How the loading overlay looks: a full page with logo, bar, status and changing tips, or a spinner over the darkened scene.
#include "Components/texts/ShaderLabelFX.h"
#include "Components/windows/LoaderManager.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Slider.h"

namespace zav {

class LoaderLayer : public engine::ColorLayer {
public:
    LoaderLayer();

    void setMode(LOADER_MODE mode);
    void setLabel(const std::string& status);
    void setTotal(int steps);
    void setProgress(float steps);
    void addValueByInterval(int steps);
    void showProgressBar(bool show);

    bool touchBegan(const engine::Touch&) override { return true; }
    void onExit() override;

private:
    void showPage();
    void showSpinner();
    void changeTip();
    template <class T>
    void drop(T*& part)
    {
        if (part) std::exchange(part, nullptr)->removeSelf();
    }

    int mode_ = -1;
    // Each null while the look has none.
    engine::Sprite* background_ = nullptr;
    engine::Sprite* figure_ = nullptr;  // the logo of the page, or what turns
    engine::Slider* bar_ = nullptr;
    ShaderLabelFX* status_ = nullptr;
    ShaderLabelFX* tip_ = nullptr;
};

}  // namespace zav
