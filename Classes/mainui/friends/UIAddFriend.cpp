#include "mainui/friends/UIAddFriend.h"

#include "Components/questions/Alert.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "engine/ui/EditBox.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/playerHead.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kPrompt = 2404, kAdd = 2405, kNoName = 2406, kCancel = 8009;

void addByName(const std::string& name)
{
    if (name.empty()) return Alert::show(text(kNoName));
    RelationMgr::CmdAddFriendByName(name);
}
}  // namespace

UIAddFriend::UIAddFriend() : LiveWindow({250, 130}, "", {.panel = "bgPanel_B3"})
{
    label({125, 108}, text(kPrompt), {.color = kNameColor, .anchor = kCentred});
    auto* name = put({125, 73}, make<EditBox>(Size{200, 20}, make<NineSlice>(getUISpriteFrame("PropertyBk")), 10));
    name->setName("friend's name");
    name->setPlaceholder(text(kPrompt));
    button({62.5f, 25}, text(kCancel), [this] { removeSelf(); }, {.style = ButtonStyle::quit});
    const auto add = [=, this] {
        observe(this, kFriendAdded, [this] { removeSelf(); });  // not before: the reply may concern the one whom he added last
        addByName(trim(name->text()));
    };
    button({187.5f, 25}, text(kAdd), add, {.waitsFor = RelationMgr::kAddCode});
}

}  // namespace zav
