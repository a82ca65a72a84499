// Friends, flowers, mail and support: the rules and mended faults that the journeys do not show.
#include "Components/lists/PagedStrip.h"
#include "core/Feature.h"
#include "core/app/Shell.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "items/shops/UIShopItemTips.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWLoginView.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIEquip.h"
#include "mainui/friends/UIFlower.h"
#include "mainui/friends/UIFriendMsg.h"
#include "mainui/friends/UIRelation.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/MainUiLayer.h"
#include "mainui/system/BugReportLayer.h"
#include "mainui/system/MailTabLayer.h"
#include "mainui/system/SettingLayer.h"
#include "mainui/system/SysData.h"
#include "map/guide/GameGuideController.h"
#include "sandbox/World.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/mainui/players.h"
#include "tests/InWorld.h"

using namespace zav;
using engine::make;
using engine::Point;
using sandbox::Visit;

namespace {

const sandbox::SamplePlayer &kClosest = sandbox::kSamplePlayers[1], &kThird = sandbox::kSamplePlayers[3];

using Friends = InWorld;

TEST_F(Friends, AreListedByWhenTheyWereSeenAndThenByTheHigherId)
{
    onServer([](Visit& visit) {
        Request& list = visit.send(280);
        list.u8(4);
        for (auto [id, seconds] : {std::pair{1u, 50u}, {2, 10}, {3, 50}, {4, 900}})
            list.u64(id).u32(1).shortText("某").u32(seconds).u8(1);
        list.u8(0);
    });
    EXPECT_EQ(g_RelationSystem.ordered(RelationList::friends), (std::vector<uint64_t>{2, 3, 1, 4}));
}

TEST_F(Friends, TheChosenOneStaysAndIsKeptUpToDate)
{
    open("friends");
    tap(std::string("row of ") + kThird.name);
    onServer([](Visit& visit) {
        visit.send(295).u64(kClosest.id).u32(90'000);
        visit.send(293).u64(kClosest.id).u32(7);
        visit.send(292).u64(kThird.id).u8(24);
        visit.send(294).u64(kThird.id).u32(9);
    });
    see("Lv: 24");
    see(text(2425, 9));
    see(text(4027, kThird.prestige));

    const Point row = at(std::string("row of ") + kClosest.name);
    timesSent(283);
    server().push(*Request(295, 0).u64(kClosest.id).u32(90'001).packet());
    turn(0.1f);
    tap(row);  // it has not moved
    expectSent(request(283).u64(kClosest.id));
}

TEST_F(Friends, NobodyGetsWhatWasMeantForTheOneJustChosen)
{
    open("friends");
    server().holdReplies(true);
    tap(std::string("row of ") + kThird.name);
    seeNo("Flower");
    server().holdReplies(false);
    tap("Flower");
    tap("gift 1");
    expectSent(request(310).u64(kThird.id).u8(0));
}

TEST_F(Friends, TheNameOfTheNextOneOutlivesTheReplyAboutTheLast)
{
    open("friends");
    tap(text(2420));
    tap(std::string("row of ") + sandbox::kSamplePlayers[0].name);
    server().holdReplies(true);
    tap("AddFriend");
    tap(text(2419));
    tap(text(2422));
    tap("friend's name");
    type("南山");
    server().holdReplies(false);
    settle();
    see("南山");
}

TEST_F(Friends, ANoticeIsNotMissed)
{
    const auto tell = [](Visit& visit) { visit.send(280).u8(0).u8(1).u64(7).shortText("某"); };
    onServer(tell);  // to the chat, which asks for the list too
    EXPECT_TRUE(MainUiLayer::live()->button(MainButton::friends).isBlinking());
    open("friends");
    onServer(tell);
    see("FriendMsg");  // though he has no friends
}

TEST_F(Friends, AFullListSaysHowManyFit)
{
    onServer([](Visit& visit) { visit.refuse(281, 1578); });
    seeToast(text(2412, 40));
}

TEST_F(Friends, TheGuideSpeaksOnceAfterTheModuleHasOpened)
{
    startNewModule(kFriendsModule);
    open("friends");
    waitFor(getGuideDes(10));
    EXPECT_FALSE(UIRelation::isNeedGuide);
}

TEST_F(Friends, AGuildMembersEquipmentIsHandedOn)
{
    engine::Owner guild;
    Relation member;
    engine::observe(&guild, kMemberEquipArrived, [&](const engine::Note& note) { member = *note.get<Relation>(); });
    RelationMgr::CmdAskFriendEquip(kClosest.id, 1);
    settle();
    EXPECT_EQ(member.playerId, kClosest.id);
    EXPECT_EQ(member.partners.size(), 3u);
}

TEST_F(Friends, TheLongestNameStaysInsideItsNotice)
{
    const std::string name = "[v1]%s" + std::string(249, 'W');
    PopUpManager::addPopUp(make<UIFriendMsg>(FriendMsg{.name = name}));
    const engine::Rect message = see(text(2402, name)).bounds();
    const engine::Rect panel = see(text(2402, name)).parent()->children().front()->bounds();
    EXPECT_TRUE(panel.contains(message.origin) && panel.contains({message.right(), message.top()}));
}

TEST_F(Friends, EquipmentThatWasClosedStaysClosed)
{
    open("friends");
    tap(text(2426));
    server().holdReplies(true);
    tap(std::string("row of ") + kThird.name);
    tap(text(kBackCaption));
    server().holdReplies(false);
    settle();
    EXPECT_FALSE(find<UIEquip>());
}

TEST_F(Friends, TheViewerOpensOnThePlayersOwnRoleAndCopesWithoutPages)
{
    const auto show = [&](const Relation& player) {
        PopUpManager::removeAllPopUp();
        PopUpManager::addPopUp(true, make<UIEquip>(player, [] {}));
        return &see<PagedStrip>();
    };
    const PagedStrip* strip = show({.partnerTplId = 13,
                                    .name = "某",
                                    .partners = {{11, {.partnerId = 11}}, {13, {.partnerId = 13}}, {999, {.partnerId = 999}}}});
    EXPECT_EQ(strip->pages(), 2);
    EXPECT_EQ(strip->page(), 1);
    see("某");
    tap(Point{28, 220});
    EXPECT_FALSE(find<UIShopItemTips>()) << "the slot is empty";

    strip = show({.partnerTplId = 999, .partners = {{999, {.partnerId = 999}}}});
    drag({150, 150}, {50, 150});
    tap(Point{28, 220});
    EXPECT_EQ(strip->pages(), 0);
}

struct FlowerWindow : InWorld {
    void SetUp() override
    {
        InWorld::SetUp();
        open("friends");
        tap("Flower");
    }
};

TEST_F(FlowerWindow, GivesOnlyOnATapThatBeganOnThePanelAndOnlyOnce)
{
    drag(at(text(2385, 100)), at("gift 1"));
    drag(at("gift 2"), at("gift 1"));
    expectNotSent(310);
    tap(text(2426));  // of the pane below
    expectNotSent(284);
    doubleTap("gift 1");
    expectSent(310);
}

TEST_F(FlowerWindow, ClosesWhenTheFriendIsGone)
{
    RelationMgr::CmdAskFriendList();
    see(text(2385, 100));
    RelationMgr::CmdRemoveFriend(kClosest.id);
    settle();
    EXPECT_FALSE(UIFlower::live());
}

TEST_F(FlowerWindow, TakesFiguresBeyondItsLimits)
{
    onServer([](Visit& visit) {
        visit.send(313).u32(1).u32(2).u32(3).u32(99).u8(0).u8(0).u8(0);
        visit.send(311).u16(0).u8(3).u8(1).u32(77).u32(88);
    });
    see(text(2392, 0));
    EXPECT_EQ(g_RelationSystem.myFlowers().flowerCount, 77u);
    for (size_t tier = 0; tier < RelationMgr::kTiers; ++tier) EXPECT_FALSE(g_RelationSystem.isClaimed(tier));
}

struct SystemWindow : InWorld {
    void SetUp() override
    {
        InWorld::SetUp();
        open("system");
    }
    void ask(const std::string& question)
    {
        see<engine::TextField>("question").setText(question);
        tap(text(12431));
    }
    std::vector<sandbox::WebRequest> submitted() { return world().web.requests("/feedback/question"); }
};

TEST_F(SystemWindow, ANewMailPushesTheHundredthOut)
{
    onServer([](Visit& visit) {
        Request& list = visit.send(1042);
        list.u8(100).u8(100);
        for (uint32_t id = 200; id > 100; --id) list.u32(id).u32(0).u8(0).u8(1).text("旧");
        visit.send(1040).u32(201).u32(0).u8(0).u8(1).text("新的一封");
    });
    see("新的一封");
    EXPECT_EQ(g_SysData.newMailCount(), 100);
    EXPECT_EQ(g_SysData.mails().size(), 100u);
    EXPECT_FALSE(g_SysData.findMail(101));
}

TEST_F(SystemWindow, ThePlatformButtonFollowsChannelAndAccount)
{
    struct Case {
        int channel;
        bool isGuest;
        int caption, captionOnceBound;
        KWViewState ownForm = KWViewState::none;  // that it opens; without one, the channel's centre
    };
    const Case cases[] = {
        {1, true, 2460, 2460},
        {3, false, 2461, 2461},
        {5, true, 2182, 2182},
        {105, true, 2462, 2182},
        {111, true, 2223, 2182},
        {118, false, 2182, 2182},
        {104, false, 2462, 2182},
        {7, true, 2223, 2182, KWViewState::bind},
        {8, false, 2462, 2182, KWViewState::switchAccount},
        {120, true, 2223, 2182, KWViewState::bind},
        {122, false, 2182, 2182, KWViewState::switchAccount},
    };
    struct Kit : Shell {
        Shell& desktop = shell();
        const int channel = PlatformManager::gamePlatform;
        int visits = 0;
        Kit() { setShell(this); }
        ~Kit() override
        {
            setShell(&desktop);
            PlatformManager::gamePlatform = channel;
        }
        void enterUserCenter() override { ++visits; }
    } kit;

    for (const Case& one : cases) {
        SCOPED_TRACE(one.channel);
        PlatformManager::gamePlatform = one.channel;
        AccountInfoProxy::setAccountType(one.isGuest ? "1" : "0");
        tap(text(2474));
        EXPECT_EQ(find(text(2464)) != nullptr, one.channel == 1);
        tap(text(one.caption));
        EXPECT_EQ(std::exchange(kit.visits, 0), int(one.ownForm == KWViewState::none));
        if (one.ownForm != KWViewState::none) {
            EXPECT_EQ(see<KWLoginView>().viewState(), one.ownForm);
            TarnwickUserMannager::getInstance()->getTarnwickUIController()->removeView();
            settle();
        }
        AccountInfoProxy::setAccountType("0");
        engine::post("kw_bind_success");
        see(text(one.captionOnceBound));
        tap(text(12595));
    }
}

TEST_F(SystemWindow, LateRepliesLeaveAnotherTabAlone)
{
    tap(text(2474));
    SysData::sendMailListProtocol();
    g_SysData.sendBugReportInfo();
    settle();
    EXPECT_TRUE(find<SettingLayer>());
    EXPECT_FALSE(find<MailTabLayer>() || find<BugReportLayer>());
}

TEST_F(SystemWindow, SendsOnlyAQuestionThatIsAllowed)
{
    const auto characters = [](int count) {
        std::string all;
        while (count-- > 0) all += "问";
        return all;
    };
    tap(text(2475));
    for (const auto& [question, refusal] :
         {std::pair<std::string, int>{"   ", 12101}, {"傻 瓜", 12101}, {characters(141), 2458}}) {
        ask(question);
        seeToast(text(refusal));
    }
    EXPECT_TRUE(submitted().empty());
    ask(characters(140));
    settle();
    ASSERT_EQ(submitted().size(), 1u);
    EXPECT_EQ(submitted()[0]["playerid"], PlayerDataProxy::getPlayer().id);
}

TEST_F(SystemWindow, KeepsAQuestionThatGotNoProperAnswer)
{
    tap(text(2475));
    for (const auto& [fault, message] : {std::pair{sandbox::Fault::empty, 2472}, {sandbox::Fault::notFound, 2471}}) {
        world().web.fail("/feedback/question", fault, 1);
        ask("还在吗");
        seeToast(text(message));
        EXPECT_EQ(see<engine::TextField>("question").text(), "还在吗");
    }
}

TEST_F(SystemWindow, DropsTheSupportsReplyToTheLastRole)
{
    tap(text(2475));
    ask("还在吗");
    settle();
    g_SysData.sendBugReportInfo();
    g_SysData.ClearDatas();
    settle();
    EXPECT_TRUE(g_SysData.questions().empty());
}

}  // namespace
