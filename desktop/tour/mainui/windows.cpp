// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "mainui/bulletins/ShowBubbleTips.h"
#include "mainui/bulletins/composeBulletin.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/Relation.h"
#include "mainui/friends/UIAddFriend.h"
#include "mainui/friends/UIEquip.h"
#include "mainui/friends/UIFlower.h"
#include "mainui/friends/UIFriendMsg.h"
#include "mainui/friends/UIRelation.h"
#include "mainui/screen/BuffTips.h"
#include "mainui/system/SysSetting.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

// Fills in what the windows below need: a name for the notice, and one partner for the equipment,
// with the id 1 that is also its key and the player's partnerTplId. All other fields keep their
// defaults.
Relation samplePlayer() { return {.partnerTplId = 1, .name = "竹影清风", .partners = {{1, {.partnerId = 1, .level = 1}}}}; }

}  // namespace

// The lists are grouped by feature. window<>() serves the types that need no values; the others
// bring a lambda, so their window is made when that is called and not while the list is built.
WindowLists mainuiWindows()
{
    return {
        {"friends",
         {window<UIRelation>("friends"),
          window<UIFlower>("flowers"),
          window<UIAddFriend>("add friend"),
          {"friend notice", [] { return make<UIFriendMsg>(FriendMsg{.name = samplePlayer().name}); }},
          {"friend's equipment", [] { return make<UIEquip>(samplePlayer(), [] {}); }}}},
        {"mainui",
         {window<ChatLayer>("chat"),
          {"bubble tip",
           [] {
               return make<ShowBubbleTips>(bubbleInfo{8, {"竹影清风", "12"}});
           }},
          {"buff tip", [] { return make<BuffTips>(1); }}}},
        {"system", {window<SysSetting>("system")}},
    };
}

}  // namespace desktop
