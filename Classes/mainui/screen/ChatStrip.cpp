#include "mainui/screen/ChatStrip.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/texts/ColorLabel.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/screen/RoundMenu.h"
#include "map/scene/MapScene.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kHeight = 45, kTextMargin = 50, kLineHeight = 12.5f;
constexpr int kOpacity = 165;  // the map shows through
constexpr Point kButton{21, 23}, kAlert{21, 160};
}  // namespace

ChatStrip::ChatStrip(std::function<bool()> mayOpen) : mayOpen_(std::move(mayOpen))
{
    const float width = director().size().width;
    strip_ = add(make<NineSlice>(getUISpriteFrame("PropertyBk"), Size{width, kHeight}));
    strip_->setAnchor({0, 0});
    strip_->setOpacity(kOpacity);
    auto* text = strip_->add(make<Node>(), {kTextMargin, 0});
    text->setClip(Rect{{0, 0}, {width - 2 * kTextMargin, kHeight}});
    for (size_t i = 0; i < lines_.size(); ++i) lines_[i] = text->add(make<ColorLabel>(), {0, 4 + float(i) * kLineHeight});

    button_ = addButton("chat_bottom", "chat_bottom", kButton);
    alert_ = addButton("chatWhisperNormal", "chatWhisperDown", kAlert);
    alert_->run(repeatForever(sequence(scaleTo(0.5f, 1.25f), scaleTo(0.8f, 1))));

    refreshMainChatContent();
    observe(this, kChatStripChanged, [this] { refreshMainChatContent(); });
}

Node* ChatStrip::addButton(const std::string& frame, const std::string& pressedFrame, Point at)
{
    auto pressed = make<Sprite>(getUISpriteFrame(pressedFrame));
    if (pressedFrame == frame) pressed->setColor(kPressedTint);
    auto item = make<MenuItem>(make<Sprite>(getUISpriteFrame(frame)), pressed, nullptr, [this] { chatBottomCallBack(); });
    item->setName(frame);
    item->setPosition(at);
    add(make<CCMyNormalMenu>(item));
    return item.get();
}

void ChatStrip::makeWay(bool isAway)
{
    runInstead(*strip_, moveTo(0.1f, {0, isAway ? -kHeight : 0}));
    runInstead(*button_, moveTo(0.3f, {kButton.x, isAway ? -kButton.y : kButton.y}));
}

void ChatStrip::refreshMainChatContent()
{
    const auto& lines = g_MainUiData.stripLines();
    for (size_t i = 0; i < lines_.size(); ++i) {
        lines_[i]->removeAll();
        if (i < lines.size()) lines_[i]->setString(lines[i].text, lines[i].messageId);
    }
    alert_->setVisible(!g_MainUiData.unseenWhisperers().empty());
}

void ChatStrip::chatBottomCallBack()
{
    if (!mayOpen_() || ChatLayer::live()) return;
    g_MapScene->stopHeroBaseWalking();
    const std::vector<std::string>& whisperers = g_MainUiData.unseenWhisperers();
    ChatLayer::enter(whisperers.empty() ? "" : whisperers.front());
}

}  // namespace zav
