#include "mainui/screen/ChatStrip.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/texts/ColorLabel.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "mainui/screen/RoundMenu.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kHeight = 45, kTextMargin = 50, kLineHeight = 12.5f;
constexpr int kOpacity = 165;  // the map shows through
constexpr Point kButton{21, 23}, kAlert{21, 160};
}  // namespace

ChatStrip::ChatStrip(const IconButton::Tap& onTap)
{
    const float width = director().size().width;
    strip_ = add(make<NineSlice>(getUISpriteFrame("PropertyBk"), Size{width, kHeight}));
    strip_->setAnchor({0, 0});
    strip_->setOpacity(kOpacity);
    auto* text = strip_->add(make<Node>(), {kTextMargin, 0});
    text->setClip(Rect{{0, 0}, {width - 2 * kTextMargin, kHeight}});
    for (size_t i = 0; i < lines_.size(); ++i) lines_[i] = text->add(make<ColorLabel>(), {0, 4 + float(i) * kLineHeight});

    button_ = add(make<IconButton>(MainButton::chat, onTap), kButton);
    auto alert = make<MenuItem>(make<Sprite>(getUISpriteFrame("chatWhisperNormal")),
                                make<Sprite>(getUISpriteFrame("chatWhisperDown")), nullptr, [=] { onTap(MainButton::chat); });
    alert->setName("chatWhisperNormal");
    alert_ = alert.get();
    add(make<CCMyNormalMenu>(alert), kAlert);
    alert_->run(repeatForever(sequence(scaleTo(0.5f, 1.25f), scaleTo(0.8f, 1))));

    refreshMainChatContent();
    observe(this, kChatStripChanged, [this] { refreshMainChatContent(); });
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

}  // namespace zav
