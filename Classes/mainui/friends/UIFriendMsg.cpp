#include "mainui/friends/UIFriendMsg.h"

#include "core/text/commonTexts.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/playerHead.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNotice = 2402, kAddBack = 2403;
constexpr float kWidth = 250, kBelowMessage = 52, kAboveMessage = 15;

Ref<ShaderLabelFX> messageAbout(const std::string& name)
{
    auto message = make<ShaderLabelFX>(text(kNotice, name), 10, getLabelColorByType(kNameColor));
    message->setStringSize({kWidth - 30, 0}, Align::center);
    message->setAnchor({0.5f, 0});
    return message;
}
}  // namespace

UIFriendMsg::UIFriendMsg(const FriendMsg& notice) : UIFriendMsg(messageAbout(notice.name), notice.name) {}

// It grows with a long name.
UIFriendMsg::UIFriendMsg(const Ref<ShaderLabelFX>& message, const std::string& name)
    : LiveWindow({kWidth, kBelowMessage + message->size().height + kAboveMessage}, "", {.panel = "Lvl3Bk"})
{
    put({kWidth / 2, kBelowMessage}, message);
    const auto addBack = [this, name] {
        RelationMgr::CmdAddFriendByName(name);
        removeSelf();
    };
    button({75, 25}, text(kAddBack), addBack, {.style = ButtonStyle::tip, .waitsFor = RelationMgr::kAddCode});
    button({175, 25}, text(kConfirmCaption), [this] { removeSelf(); }, {.style = ButtonStyle::tip});
}

}  // namespace zav
