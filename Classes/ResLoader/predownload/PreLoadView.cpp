#include "ResLoader/predownload/PreLoadView.h"

#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreDownloadConfigProxy.h"
#include "core/app/Shell.h"
#include "core/text/commonTexts.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "engine/ui/Menu.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPriority = -128;
constexpr float kLeft = -138, kRight = 138, kUpper = 49, kLower = -51;  // margins and rows of the panel

AssetsPreDownloadController& downloads() { return *AssetsPreDownloadController::getInstance(); }
PreDownloadConfigProxy& table() { return *PreDownloadConfigProxy::getInstance(); }
std::string nameOf(int group)
{
    const auto* found = table().getDataById(group);
    return found ? found->des : "";
}
Ref<Node> switchPicture() { return make<Sprite>(getUISpriteFrame(table().isFast ? "switch_02" : "switch_01")); }

}  // namespace

Ref<Sprite> preloadFigure()
{
    frames().addSheet("UI/preLoadAssets.plist");
    const FrameList pages = SpriteFrameManager::getFightFrames("preloadEff");
    auto figure = make<Sprite>(pages.front());
    figure->run(repeatForever(animate(pages, 0.3125f)));
    return figure;
}

PreLoadView::PreLoadView() : TouchPanel(kPriority)
{
    setOrigin(director().center());
    box({-154, -75, 308, 150}, "bgPanel_B1");
    box({-144, -28, 288, 56}, "bgPanel_A");
    title_ = label({0, 0}, "", kCentredText);
    const auto info = downloads().getCurrentDownloadInfo();
    if (info)
        showGroup(*info);
    else
        title_->setString(text(2435));
    showNetwork(info.has_value());
    button({110, kLower}, text(kCloseCaption), [this] { PopUpManager::removePopUp(this); }, {.style = ButtonStyle::quit});
}

void PreLoadView::showGroup(const PreInfo& info)
{
    title_->setString(nameOf(info.groupId));
    constexpr float kMiddle = -6, kBarWidth = 172;  // between the figure and the button
    title_->setPosition(kMiddle, 17);
    figure_ = put({-118, 0}, preloadFigure());
    figure_->setScale(0.8f);
    bar_ = put({kMiddle, 0},
               make<Slider>(make<Sprite>(getUISpriteFrame("sliderTrack")), make<Sprite>(getUISpriteFrame("sliderProgress"))));
    bar_->setScale(kBarWidth / bar_->size().width, 1);
    bar_->setRange(0, float(info.total));
    progress_ = label({kMiddle, -17}, "", kCentredText);
    button_ = button({112, 0}, "", [] { downloads().getDownloadState() ? downloads().stop() : downloads().start(); },
                     {.style = ButtonStyle::small});
    showProgress(float(info.done));
    showDownloading(downloads().getDownloadState());
    addSpeedSwitch();
    followDownloads();
}

void PreLoadView::showNetwork(bool hasGroup)
{
    const bool isWifi = shell().isWifiEnabled();
    label({kLeft, kUpper}, text(2436) + (isWifi ? "WIFI" : "2G/3G"), {.color = kYellowText});
    if (hasGroup)
        label({kRight, kUpper}, text(isWifi ? 2437 : 2438), {.color = isWifi ? kGreenText : kYellowText, .anchor = {1, 0.5f}});
}

void PreLoadView::addSpeedSwitch()
{
    auto* slow = label({kLeft, kLower}, text(2433));
    auto speed = make<MenuItem>(switchPicture(), nullptr, nullptr, [](MenuItem& item) {
        table().isFast = !table().isFast;
        item.setPictures(switchPicture());
    });
    speed->setName("speed");
    speed->setPosition(slow->bounds().right() + 6 + speed->size().width / 2, kLower);
    label({speed->bounds().right() + 6, kLower}, text(2434));
    put({0, 0}, make<Menu>(Menu::Items{speed}, kPriority));
}

// A group after the other, while the view is open.
void PreLoadView::followDownloads()
{
    observe<bool>(this, kPreDownloadSwitched, &PreLoadView::showDownloading);
    observe<PreInfo>(this, kLevelBegins, [this](const auto& info) {
        title_->setString(nameOf(info.groupId));
        bar_->setRange(0, float(info.total));
        showProgress(0);
    });
    observe(this, kLevelFileCame, [this] { showProgress(bar_->value() + 1); });
    observe<int>(this, kLevelIsHere, [this](auto groupId) {
        title_->setString(text(2440, nameOf(groupId)));
        showProgress(0);
    });
    observe(this, kMobileLevelsAreHere, [this] { showProgress(bar_->most()); });
    observe(this, kAllLevelsAreHere, [this] { showAllDone(); });
}

void PreLoadView::showDownloading(bool isOn)
{
    if (!button_) return;
    button_->setLabel(text(isOn ? 2431 : 2432));
    isOn ? figure_->resume() : figure_->pause();
}

void PreLoadView::showProgress(float done)
{
    bar_->setValue(done);
    progress_->setString(text(2439, int(done), int(bar_->most())));
}

void PreLoadView::showAllDone()
{
    if (button_) std::exchange(button_, nullptr)->removeSelf();
    if (figure_) std::exchange(figure_, nullptr)->removeSelf();
    showProgress(bar_->most());
    title_->setString(text(2435));
}

}  // namespace zav
