#include "Components/windows/LoaderLayer.h"
#include "Components/pictures/playFrames.h"

#include "core/config/DebugMode.h"
#include "core/config/MapModelLocator.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kPriority = -140, kDarkness = 100;
constexpr float kFirstTip = 0.25f, kNextTip = 6;  // seconds
constexpr float kTurnFrame = 0.125f;
}  // namespace

LoaderLayer::LoaderLayer() : ColorLayer(kBlack, 0)
{
    takeTouches(kPriority);
    setCovers(Covers::screen);  // a button that is held taps no more
}

void LoaderLayer::onExit()
{
    ColorLayer::onExit();
    unschedule(this);
    for (const char* picture : {"HuntMarkBkFull", "logo"}) textures().forget(getUISource(picture));
}

void LoaderLayer::setMode(LOADER_MODE mode)
{
    unschedule(this);
    const int previous = std::exchange(mode_, int(mode));
    switch (mode) {
        case LOADER_MODE::unpacking:
        case LOADER_MODE::updating:
        case LOADER_MODE::downloading:
            return showPage();
        case LOADER_MODE::loggingIn:
        case LOADER_MODE::entering:
            if (previous != mode_) showSpinner();
    }
}

void LoaderLayer::showPage()
{
    const Point centre = director().center();
    if (!background_) {
        background_ = add(make<Sprite>(getUISource("HuntMarkBkFull")));
        coverScreen(*background_);
    }
    if (!figure_) figure_ = add(make<Sprite>(getUISource("logo")), centre);
    if (!bar_) {
        const auto part = [](const char* name) { return make<Sprite>(getUISpriteFrame(name)); };
        bar_ = add(make<Slider>(part("mainLoadingBarbg"), part("mainLoadingBar"), part("mainLoadingIndicator")),
                   {centre.x, centre.y - figure_->size().height / 2 - 30});
        bar_->setRange(0, 100);
        bar_->setEnabled(false);
    }
    bar_->setValue(0);
    if (!status_) status_ = add(make<ShaderLabelFX>(), {centre.x, bar_->position().y - 15});
    status_->setColor(kYellow);
    if (!tip_) tip_ = add(make<ShaderLabelFX>(MapModelLocator::getRandomLoadingTips()), {centre.x, bar_->position().y - 35});
    every(this, kFirstTip, "tip", [this](float) { changeTip(); });
}

void LoaderLayer::changeTip()
{
    if (tip_) tip_->setString(MapModelLocator::getRandomLoadingTips());
    every(this, kNextTip, "tip", [this](float) { changeTip(); });
}

void LoaderLayer::showSpinner()
{
    const Point centre = director().center();
    setColor(kBlack);
    setOpacity(kDarkness);
    drop(background_);
    drop(bar_);
    drop(tip_);
    drop(status_);
    drop(figure_);

    SpriteFrameManager::addUISourceToCache("loading");
    const auto turn = SpriteFrameManager::getFightFrames("loading");
    figure_ = add(make<Sprite>(), centre);
    playForever(figure_, turn, kTurnFrame);
    if (!isInDebugMode) return;
    status_ = add(make<ShaderLabelFX>(), {centre.x, centre.y - figure_->size().height / 2 - 30});
    status_->setColor(kRed);
}

void LoaderLayer::setLabel(const std::string& status)
{
    if (status_) status_->setString(status);
}

void LoaderLayer::setTotal(int steps)
{
    if (!bar_) return;
    bar_->setRange(0, float(steps));
    bar_->setValue(0);
}

void LoaderLayer::setProgress(float steps)
{
    if (bar_) bar_->setValue(steps);
}

void LoaderLayer::addValueByInterval(int steps)
{
    if (bar_) bar_->setValue(bar_->value() + float(steps));
}

void LoaderLayer::showProgressBar(bool show)
{
    if (bar_) bar_->setVisible(show);
}

}  // namespace zav
