#include "mainui/friends/UIRelation.h"

#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/RelationPage.h"
#include "mainui/friends/UIAddFriend.h"
#include "mainui/friends/UIFriendMsg.h"
#include "mainui/titleTabs.h"
#include "map/guide/GameGuideController.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kFirstTab = 2419, kAddByName = 2422, kRefresh = 2423;  // the tabs' texts follow each other
constexpr RelationList kLists[] = {RelationList::friends, RelationList::nearby, RelationList::chatTo};
constexpr Point kPageCorner{10, 9};
constexpr int kBoxDepth = 255, kGuideText = 10;
}  // namespace

UIRelation::UIRelation()
{
    if (std::exchange(isNeedGuide, false)) GameGuideController::showHalfRoleView(getGuideDes(kGuideText), true);
    setTitle("好友");
    addTabs();
    box({kPageCorner, RelationPage::kSize}, "UIAreaBk");
    for (RelationList list : kLists) {
        pages_[size_t(list)] = put(kPageCorner, make<RelationPage>(list));
        showIf(&page(list), [list] { return m_CurPage == list; });
    }
    addListButtons();

    observe(this, kFriendListArrived, [this] {
        refresh();
        const bool isEmpty = g_RelationSystem.ordered(m_CurPage).empty() && g_RelationSystem.friendMsgCount() == 0;
        if (m_CurPage == RelationList::friends && isEmpty) SetCurPage(RelationList::nearby);
    });
    observe(this, kFriendAdded, [this](const Note& note) {
        *note.get<bool>() = true;
        if (m_CurPage == RelationList::nearby) hasAddedNearby_ = true;
    });
    refreshOn(kFriendMsgArrived);

    RelationMgr::CmdAskFriendList();
    g_RelationSystem.CmdAskAroundPlayerList();
    RelationMgr::CmdAskChatToPlayerList();
}

void UIRelation::addTabs()
{
    std::vector<TitleTab> tabs;
    for (RelationList list : kLists)
        tabs.push_back({text(kFirstTab + int(list)), [=, this] { SetCurPage(list); }, [=] { return m_CurPage == list; }});
    addTitleTabs(*this, tabs)[size_t(RelationList::chatTo)]->Hide();  // nothing fills that list
}

void UIRelation::addListButtons()
{
    const Point middle = RelationPage::kBelowList;
    page(RelationList::nearby).button(middle, text(kRefresh), [] { g_RelationSystem.CmdAskAroundPlayerList(); });

    RelationPage& friends = page(RelationList::friends);
    friends.button(middle, text(kAddByName), [this] { add(make<UIAddFriend>(), kBoxDepth); });
    MenuItem* notices = friends.pictureButton(middle + Point{82, -1}, "FriendMsg", "", [this] { showNotice(); });
    const Point corner{notices->size().width, notices->size().height - 4};
    notices->add(make<Sprite>(getUISpriteFrame("FriendMsgNumBk")), corner, 1);
    keepFresh([notices, count = notices->add(make<ShaderLabelFX>("", 9), corner, 1)] {
        notices->setVisible(g_RelationSystem.friendMsgCount() > 0);
        count->setText(formatText("%d+", g_RelationSystem.friendMsgCount()));
    });
}

void UIRelation::showNotice()
{
    if (const auto notice = g_RelationSystem.takeFriendMsg()) add(make<UIFriendMsg>(*notice), kBoxDepth);
    refresh();
}

void UIRelation::SetCurPage(RelationList list)
{
    m_CurPage = list;
    log("m_CurPage = %d", int(list));
    refresh();
    if (list != RelationList::friends)
        page(RelationList::friends).closeFlowers();
    else if (std::exchange(hasAddedNearby_, false))
        page(list).chooseFirst();
}

}  // namespace zav
