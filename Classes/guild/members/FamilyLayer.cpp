#include "guild/members/FamilyLayer.h"

#include "Net/messages/awaitedReplies.h"
#include "engine/base/Scheduler.h"
#include "guild/FamilyData.h"
#include "guild/guildToast.h"
#include "guild/management/FamilyManagement.h"
#include "guild/members/FamilyListScrollView.h"
#include "guild/members/FramilyCreateLayer.h"
#include "guild/members/MembersListScrollView.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/RelationMgr.h"
#include "map/guide/GameGuideController.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kMembers = 12050, kOtherGuilds = 12051, kManagement = 12052, kGuildList = 12053, kFound = 12054,
              kNoGuilds = 12055;
constexpr int kGuideText = 12;
constexpr Point kCorner{10, 1.5f};  // of the content

// The own guild's page needs two replies, one after the other.
bool isPageAwaited(FAMILY_LAYER_TYPE tab)
{
    if (tab == FAMILY_LAYER_TYPE::list) return isAwaited(FamilyData::kList);
    return isAwaited(FamilyData::kBaseInfo) || isAwaited(FamilyData::kAnnouncement);
}
}  // namespace

FamilyLayer::FamilyLayer(Tab tab)
{
    RelationMgr::CmdAskFriendList();  // for the buttons beside a member
    if (std::exchange(isNeedGuide, false)) GameGuideController::showHalfRoleView(getGuideDes(kGuideText), true);
    useSheet("Family");
    setTitle("家族");
    box({kCorner, kContent}, "bgPanel_A");
    content_ = put(kCorner, make<Node>());
    addTab(Tab::members, kMembers, true, 0);
    addTab(Tab::list, kOtherGuilds, true, 1);
    addTab(Tab::management, kManagement, true, 2);
    addTab(Tab::list, kGuildList, false, 0);
    addTab(Tab::founding, kFound, false, 1);

    observe(this, kGuildListArrived, [this] { jumpFamilyList(); });
    observe(this, kOwnGuildArrived, [this] { jumpMembersList(); });
    observe(this, kGuildMemberChanged, FamilyData::SendFamilyBaseInfo);
    observe(this, kGuildHandedOver, [this] { chosen_ = Tab::members; });
    observe(this, kGuildLeft, [this] { close(); });
    observe(this, kGuildMembershipChanged, [this] {
        if (live() != this) return;
        content_->removeAll();
        shown_.reset();
        refresh();
        choose(Tab::members);
    });
    every(this, 0.1f, "tabs", [this](float) {
        if (!shown_ || chosen_ == *shown_ || isPageAwaited(chosen_)) return;
        chosen_ = *shown_;  // a refusal, or an empty list
        refresh();
    });
    choose(tab);
}

void FamilyLayer::enter(Tab tab) { PopUpManager::addPopUp(make<FamilyLayer>(tab)); }

void FamilyLayer::whisperTo(const std::string& name)
{
    if (FamilyLayer* window = live()) window->removeSelf();
    ChatLayer::enter(name);
}

void FamilyLayer::addTab(Tab tab, int caption, bool isForMembers, int place)
{
    const Point at{titleBar().left() + 120 + 78 * float(place), titleBar().center().y};
    UIButton3* shown = button(at, text(caption), [=, this] { choose(tab); }, {.style = ButtonStyle::plain});
    keepFresh([=, this] {
        shown->setVisible(isForMembers == FamilyData::isHeroInGuild());
        shown->setButtonSelected(chosen_ == tab);
    });
}

void FamilyLayer::choose(Tab tab)
{
    if (FamilyData::isHeroInGuild())
        chosen_ = tab == Tab::founding ? Tab::members : tab;
    else
        chosen_ = tab == Tab::founding ? tab : Tab::list;
    refresh();
    switch (chosen_) {
        case Tab::list:
            return FamilyData::SendFamilyList(FamilyData::kGuildsAPage, 1);
        case Tab::founding:
            return show(Tab::founding, make<FramilyCreateLayer>());
        case Tab::members:
            return FamilyData::SendFamilyBaseInfo();
        case Tab::management:
            return show(Tab::management, make<FamilyManagement>());
    }
}

void FamilyLayer::show(Tab tab, Ref<Node> page)
{
    content_->removeAll();
    content_->add(page);
    content_->restUnlessTapped();  // also when it is the same page with other rows
    shown_ = chosen_ = tab;
    refresh();
}

void FamilyLayer::jumpFamilyList()
{
    if (chosen_ != Tab::list) return;
    if (g_FamilyData.familyList.families.empty()) return Alert::show(text(kNoGuilds));
    show(Tab::list, make<FamilyListScrollView>());
}

void FamilyLayer::jumpMembersList()
{
    if (chosen_ == Tab::members && !isPageAwaited(chosen_)) show(Tab::members, make<MembersListScrollView>());
}

}  // namespace zav
