#include "ResLoader/predownload/PreLoadView.h"

#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreDownloadConfigProxy.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "engine/ui/Menu.h"
#include "shell/Shell.h"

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
    add(make<NineSlice>(getUISpriteFrame("bgPanel_B1"), Size{308, 150}), at(0, 0));
    add(make<NineSlice>(getUISpriteFrame("bgPanel_A"), Size{288, 56}), at(0, 0));
    title_ = label("", at(0, 0), 0.5f);
    const auto info = downloads().getCurrentDownloadInfo();
    if (info)
        showGroup(*info);
    else
        title_->setString(text(2435));
    showNetwork(info.has_value());
    add(make<UIButton3>(text(11067), ButtonStyle::quit, [this] { PopUpManager::removePopUp(this); }), at(110, kLower));
}

Point PreLoadView::at(float x, float y) const { return director().center() + Point{x, y}; }

ShaderLabelFX* PreLoadView::label(const std::string& text, Point at, float anchor, Color color)
{
    auto* label = add(make<ShaderLabelFX>(text, 10, color), at);
    label->setAnchor({anchor, 0.5f});
    return label;
}

void PreLoadView::showGroup(const PreInfo& info)
{
    title_->setString(nameOf(info.groupId));
    constexpr float kMiddle = -6, kBarWidth = 172;  // between the figure and the button
    title_->setPosition(at(kMiddle, 17));
    figure_ = add(preloadFigure(), at(-118, 0));
    figure_->setScale(0.8f);
    bar_ = add(make<Slider>(make<Sprite>(getUISpriteFrame("sliderTrack")), make<Sprite>(getUISpriteFrame("sliderProgress"))),
               at(kMiddle, 0));
    bar_->setScale(kBarWidth / bar_->size().width, 1);
    bar_->setRange(0, float(info.total));
    progress_ = label("", at(kMiddle, -17), 0.5f);
    button_ = add(make<UIButton3>("", ButtonStyle::small,
                                  [] { downloads().getDownloadState() ? downloads().stop() : downloads().start(); }),
                  at(112, 0));
    showProgress(float(info.done));
    showDownloading(downloads().getDownloadState());
    addSpeedSwitch();
    followDownloads();
}

void PreLoadView::showNetwork(bool hasGroup)
{
    const bool isWifi = shell().isWifiEnabled();
    label(text(2436) + (isWifi ? "WIFI" : "2G/3G"), at(kLeft, kUpper), 0, getLabelColorByType(2));
    if (hasGroup) label(text(isWifi ? 2437 : 2438), at(kRight, kUpper), 1, isWifi ? kGreen : kYellow);
}

void PreLoadView::addSpeedSwitch()
{
    auto* slow = label(text(2433), at(kLeft, kLower), 0);
    auto speed = make<MenuItem>(switchPicture(), nullptr, nullptr, [](MenuItem& item) {
        table().isFast = !table().isFast;
        item.setPictures(switchPicture());
    });
    speed->setName("speed");
    speed->setPosition(slow->bounds().right() + 6 + speed->size().width / 2, slow->position().y);
    label(text(2434), {speed->bounds().right() + 6, slow->position().y}, 0);
    add(make<Menu>(Menu::Items{speed}, kPriority));
}

// A group after the other, while the view is open.
void PreLoadView::followDownloads()
{
    observe(this, "pre_download_state_change", [this](const Note& note) { showDownloading(*note.get<bool>()); });
    observe(this, "begin_level_res_download", [this](const Note& note) {
        const PreInfo& info = *note.get<PreInfo>();
        title_->setString(nameOf(info.groupId));
        bar_->setRange(0, float(info.total));
        showProgress(0);
    });
    observe(this, "file_res_download_complete", [this] { showProgress(bar_->value() + 1); });
    observe(this, "level_res_download_complete", [this](const Note& note) {
        title_->setString(text(2440, nameOf(*note.get<int>())));
        showProgress(0);
    });
    observe(this, "3g_level_res_download_complete", [this] { showProgress(bar_->most()); });
    observe(this, "all_level_res_download_complete", [this] { showAllDone(); });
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
