#include "mainui/system/SettingLayer.h"

#include "Components/pictures/UIImage2.h"
#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/StartLogin.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/io/UserDefaults.h"
#include "engine/ui/Slider.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "mainui/titleTabs.h"

#include <algorithm>
#include <cmath>

namespace zav {

using namespace engine;

namespace {

constexpr int kOwnAccount = 2182, kBindAccount = 2223, kFirstChannelCentre = 2460, kCommunity = 2461, kUserCentre = 2462,
              kChangeRole = 2463, kFeedback = 2464, kAccount = 2465, kServer = 2466, kCrowd = 2467, kCrowdHint = 2468,
              kReset = 2469, kResetQuestion = 2470;
constexpr ColorStyle kCaptionColor = kBrownText;
constexpr float kLeft = 180, kWidth = 250, kMiddle = kLeft + kWidth / 2;  // of the sections
constexpr int kLargestCrowd = 50, kSmallestCrowd = 10;
constexpr const char* kResetKey = "RESETFORONEKEY";

bool isChannelOneOf(std::initializer_list<int> channels)
{
    return std::ranges::find(channels, PlatformManager::gamePlatform) != channels.end();
}

int platformCaption(bool wasJustBound)
{
    if (isChannelOneOf({1})) return kFirstChannelCentre;
    if (isChannelOneOf({2, 3})) return kCommunity;
    if (isChannelOneOf({5})) return kOwnAccount;
    if (!wasJustBound && isChannelOneOf({105, 107})) return kUserCentre;
    if (AccountInfoProxy::isGuest()) return kBindAccount;
    return wasJustBound || isChannelOneOf({7, 100, 109, 111, 112, 113, 115, 118, 122}) ? kOwnAccount : kUserCentre;
}

void enterPlatform()
{
    if (!isChannelOneOf({7, 8, 9, 10, 100, 109, 120, 122})) return PlatformManager::enterPlatformCenter();
    const KWViewState view = AccountInfoProxy::isGuest() ? KWViewState::bind : KWViewState::switchAccount;
    TarnwickUserMannager::getInstance()->getTarnwickUIController()->setViewState(view);
}

std::string serverName()
{
    const auto* server = KWLoginServerDataProxy::getInstance()->getServerInfoById(toInterger(AccountInfoProxy::getAreaId()));
    return server ? server->realmName : "";
}

int stored(UserDefaultType setting) { return NativeUserData::getNativeUserDefaultData(setting); }

}  // namespace

SettingLayer::SettingLayer() : Form(kTabPanel)
{
    box({10, 10, 440, 253.5f}, "bgPanel_A");
    for (float y : {175.f, 131.f, 54.f}) box({kLeft, y, kWidth, 6}, "dividingLine2")->setOpacity(150);
    addRoleCard();
    addAccount();
    addPlatformButtons();
    addSwitch(kLeft + 28, UserDefaultType::music, "musicBk", "背景音乐");
    addSwitch(kMiddle + 28, UserDefaultType::effects, "sfx", "背景音效");
    addCrowdSlider();
    addReset();
}

// --- role and account

void SettingLayer::addRoleCard()
{
    MenuItem* card = pictureButton({95, 150}, "startCardBG_1", "", [this] { switchAccoutCallBack(); });
    const Size size = card->size();
    if (const ConfigCreateRoleInfo* role = KWLoginServerDataProxy::getInstance()->getLoginInfo(hero().templateId)) {
        auto* figure = card->add(make<UIImage2>(getIconSource(role->focusResourceId)), size.center() + Point{0, -8}, 1);
        figure->setAnchor(kCentred);
        shrinkToFit(*figure, {size.width - 16, size.height - 44});
    }
    auto name = make<ShaderLabelFX>(formatText("Lv%d  %s", hero().level, hero().name), 10, getLabelColorByType(kBlackText));
    name->setShadow(false);
    shrinkToFit(*card->add(name, {size.width / 2, size.height - 20}, 1), {size.width - 16, 20});
    bitmapLabel({95, 48}, text(kChangeRole), "torvik")->setColor(getLabelColorByType(kCreamText));
}

void SettingLayer::switchAccoutCallBack()
{
    if (isScheduled(this, "card is locked")) return;
    after(this, 2, "card is locked", [] {});
    PlatformManager::loginGameAccount();
}

void SettingLayer::addAccount()
{
    const auto valueAfter = [this](int caption, float y) {
        return Point{label({kLeft + 12, y}, text(caption), {.color = kCaptionColor})->bounds().right() + 2, y};
    };
    auto* nickName = label(valueAfter(kAccount, 245), "", {.color = kOrangeText});
    keepFresh([nickName] {
        nickName->setText(AccountInfoProxy::getNickName());
        shrinkToFit(*nickName, {kLeft + kWidth - nickName->position().x, 20});
    });
    label(valueAfter(kServer, 227), serverName(), {.color = kOrangeText});
    refreshOn(kUserInfoChanged);
}

void SettingLayer::addPlatformButtons()
{
    constexpr float kY = 199, kStep = 82;
    const bool hasForum = isChannelOneOf({1});
    auto* platform = button({hasForum ? kMiddle - kStep : kMiddle, kY}, text(platformCaption(false)), enterPlatform);
    observe(this, kMailBound, [=, this] {
        platform->setLabel(text(platformCaption(true)));
        refresh();
    });
    if (!hasForum) return;
    button({kMiddle, kY}, text(kFeedback), PlatformManager::enterUserFeedback);
    button({kMiddle + kStep, kY}, getLanguageById("玩家论坛"), PlatformManager::enterBBS);
}

// --- sound and display

// A stored value that is neither 0 nor 1 looks like 1, and stays.
void SettingLayer::addSwitch(float x, UserDefaultType setting, const std::string& frame, const std::string& caption)
{
    constexpr float kY = 156;
    MenuItem* item = pictureButton({x, kY}, frame, "", [=, this] {
        if (const int value = stored(setting); value == 0 || value == 1)
            NativeUserData::setNativeUserDefault(setting, 1 - value);
        refresh();
    });
    auto* words = put({x + 19, kY}, createBMFontWith(caption, "Fonts/contentFnt.fnt"));
    words->setAnchor({0, 0.5f});
    keepFresh([=] {
        const bool isOff = stored(setting) == 0;
        item->setPictures(make<Sprite>(getUISpriteFrame(isOff ? frame + "Off" : frame)));
        words->setFont(isOff ? "Fonts/contentGrayFnt.fnt" : "Fonts/contentFnt.fnt");
    });
}

// Its value is how many players it takes away.
void SettingLayer::addCrowdSlider()
{
    label({kMiddle, 120}, text(kCrowd), {.color = kCreamText, .anchor = kCentred});
    label({kMiddle, 71}, text(kCrowdHint), {.color = kCaptionColor, .fontSize = 9, .anchor = kCentred});

    constexpr float kScale = 0.78f;
    const auto sprite = [](const char* frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    auto* slider = put({kMiddle, 95}, make<Slider>(sprite("sliderTrack"), sprite("sliderProgress"), sprite("sliderThumb")));
    const int crowd = stored(UserDefaultType::otherPlayers);
    slider->setName("crowd");
    slider->setScale(kScale);
    slider->setRange(0, kLargestCrowd - kSmallestCrowd);
    slider->setValue(float(kLargestCrowd - crowd));
    Sprite* thumb = slider->thumb();
    auto* number = thumb->add(make<BitmapLabel>(toString(crowd), "Fonts/torvik.fnt"), thumb->size().center());
    number->setScale(1 / kScale);
    slider->onChange([slider, number] {
        number->setText(toString(int(std::nearbyint(kLargestCrowd - slider->value()))));
        const int wanted = kLargestCrowd - int(slider->value());
        if (wanted != stored(UserDefaultType::otherPlayers)) NativeUserData::setForNow(UserDefaultType::otherPlayers, wanted);
    });
    slider->onRelease([] { userDefaults().flush(); });
}

void SettingLayer::addReset()
{
    button({kMiddle, 34}, text(kReset), [] { Alert::show0({200, 100}, text(kResetQuestion), kResetKey); });
    observe<SubmitTipWindow2>(this, kQuestionAnswered, [](const auto& question) {
        if (question.key == kResetKey) StartLogin::askAgain();
    });
}

}  // namespace zav
