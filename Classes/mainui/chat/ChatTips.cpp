#include "mainui/chat/ChatTips.h"

#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "mainui/friends/RelationMgr.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kHeight = 37, kMargin = 7;
}  // namespace

ChatTips::ChatTips(const std::string& name, UIButton3::Tap whisper) : TouchPanel(0, Claims::ownRect), player(name)
{
    setSize({0, kHeight});
    setIgnoresAnchor(false);
    setAnchor({0, 0.5f});
    if (PlayerDataProxy::isModuleOpen(kFriendsModule) && !g_RelationSystem.FindFriendByName(name))
        addButton(kAddFriendCaption, [name] { RelationMgr::CmdAddFriendByName(name); }, {.waitsFor = RelationMgr::kAddCode});
    if (whisper) addButton(kWhisperCaption, std::move(whisper));
    if (size().width > 0) box({{}, size()}, "chatTipsBG")->setZ(-1);
}

void ChatTips::addButton(int caption, UIButton3::Tap onTap, const ButtonLook& look)
{
    UIButton3* added = button({0, 0}, text(caption), std::move(onTap), look);
    const float left = std::max(size().width, kMargin), width = added->size().width;
    added->setPosition(left + width / 2, kHeight / 2);
    setSize({left + width + kMargin, kHeight});
}

}  // namespace zav
