// The helper hub and the awards, where their journeys do not go: odd states, late replies and the guide.
#include "Components/questions/SubmitTipWindow3.h"
#include "activity/activity.h"
#include "activity/awards/StageReward.h"
#include "activity/daily/PromotionRewardLayer.h"
#include "activity/events/Activity.h"
#include "activity/helper/PuzzleLayer.h"
#include "activity/helper/WorldActivityLayer.h"
#include "core/Door.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/StartLogin.h"
#include "core/text/Util.h"
#include "desktop/tour/activity/hands.h"
#include "desktop/tour/activity/helperHub.h"
#include "fight/arena/ArenaData.h"
#include "holyweapon/holyweapon.h"
#include "mainui/friends/UIFlower.h"
#include "map/guide/MaskGuideLayer.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/gemroad/GemRoldDataProxy.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "tests/InWorld.h"
#include "tests/activity/fillBag.h"

using namespace engine;
using namespace zav;
using sandbox::Visit;

namespace {

struct Hub : InWorld {
    // As if the server had sent it before anything that is on its way.
    static void receive(Request&& reply, const std::function<void(NetPacket*)>& reader = toHelper)
    {
        const PacketPtr packet = reply.packet();
        packet->MoveReadPosToStart();
        reader(packet.get());
    }
    static void toHelper(NetPacket* packet) { g_HelperData.OnPacket(packet); }

    static Request entry(int type, int count, int limit, uint32_t time, int state)
    {
        return Request(170, 0).u8(1).u8(type).u32(1).u8(0).u8(count).u8(limit).u32(time).u16(state);
    }
    static Request touchesUsed(int count) { return Request(163, 0).u8(1).u8(3).u16(count).u16(20).u32(0); }
};

TEST_F(Hub, TitlesTellHowEachActivityStands)
{
    const struct {
        int type, count, limit;
        uint32_t time;
        int state;
        const char* title;
    } cases[] = {
        {1, 3, 0, 0, 0, "X（剩余3次）"},
        {1, 3, 0, 125, 0, "X（02:05）"},
        {12, 0, 0, 125, 0, "X（已用完）"},
        {3, 0, 0, 0, 0, "X（未开放）"},
        {3, 0, 0, 73800, 1, "X（20:30开始）"},
        {3, 0, 0, 3600, 1, "X（01:00开始）"},
        {3, 0, 1, 0, 1, "X（已结束）"},
        {3, 0, 1, 1, 1, "X（已击败）"},
        {3, 0, 2, 0, 1, ""},
        {14, 0, 0, 90000, 0, "X（1天后开战）"},
        {14, 0, 0, 86400, 0, "X（24:00:00）"},
        {14, 0, 0, 0, 4, "X（结算中）"},
        {14, 0, 0, 0, 5, ""},
        {13, 0, 0, 0, 0, "X"},
        {4, 1, 0, 0, 0, ""},
    };
    for (const auto& one : cases) {
        receive(entry(one.type, one.count, one.limit, one.time, one.state));
        EXPECT_EQ(worldTileTitle({.name = "X"}, g_HelperData.activities().at(0)), one.title) << one.type << " " << one.time;
    }
}

TEST_F(Hub, ABossThatWaitsOnlyExplainsItself)
{
    openHub(*this);
    receive(entry(3, 0, 0, 9 * 3600, 1));
    EXPECT_NEAR(g_HelperData.activities().at(0).countdown.left(), 23 * 3600, 60) << "nine o'clock has passed";
    timesSent(11);
    tap("世界BOSS");
    seePart("参与方式");
    expectNotSent(11);
}

TEST_F(Hub, ALargePriceIsNoDebt)
{
    constexpr unsigned kPrice = 40'000;
    const auto priceOfTouch = [] { return unsigned(g_HelperData.getDailyRewardInfo(ePromotionType::touchGold).price); };
    receive(Request(163, 0).u8(1).u8(3).u16(0).u16(kPrice).u32(0));
    EXPECT_EQ(priceOfTouch(), kPrice);
    receive(Request(164, 0).u16(0).u8(3).u16(1).u16(kPrice + 1));
    EXPECT_EQ(priceOfTouch(), kPrice + 1);
    receive(Request(166, 0).u16(0).u16(2).u16(kPrice + 2));
    EXPECT_EQ(priceOfTouch(), kPrice + 2);
    receive(Request(171, 0).u16(0).u8(0).u8(0).u32(0).u32(2).u16(kPrice + 1));
    EXPECT_EQ(g_HelperData.nextQuestion().price, kPrice + 1);
    receive(entry(2, 10, 0, 0, kPrice));
    EXPECT_EQ(g_HelperData.nextQuestion().price, kPrice);
}

TEST_F(Hub, NoLateReplyOpensItAgain)
{
    openHub(*this);
    HelperLayer::ask(eHelpTabType::world);
    HelperLayer::ask(eHelpTabType::promotion);
    HelperLayer::closeLayer();
    settle();
    timesSent(170);
    receive(Request(175, 0).u16(0).u8(2).u32(0));
    seeToast(text(12389));
    receive(Request(171, 0).u16(0).u8(0).u8(0).u32(0).u32(0));
    see("获得 0, 0");
    expectNotSent(170);
    EXPECT_FALSE(HelperLayer::live() || PromotionRewardLayer::live());
}

TEST_F(Hub, ShowsTheTabThatWasTappedLastWithItsOwnList)
{
    using enum eHelpTabType;
    openHub(*this);
    const std::pair<eHelpTabType, std::string> pages[] = {
        {world, "每日答题（剩余10次）"}, {guild, text(11056)}, {promotion, "每日薪酬（可领取）"}, {dailyTasks, "box1"}};
    for (const auto& [first, other] : pages)
        for (const auto& [last, shown] : pages) {
            server().holdReplies(true);
            for (const eHelpTabType tab : {first, last}) tap(text(12412 + int(tab)));
            server().holdReplies(false);
            see(shown);
            if (first != last) seeNo(other);
        }

    openHub(*this);
    server().holdReplies(true);
    for (const int tab : {12414, 12413}) tap(text(tab));
    server().holdReplies(false);
    for (int frame = 0; frame < 5; ++frame) {
        EXPECT_TRUE(sees("每日答题（剩余10次）")) << "not even for a moment";
        turn();
    }

    server().refuseNextRequest(1);
    tap(text(12416));
    tap(text(12416));
    see("box1");
}

TEST_F(Hub, AGuildsTileGoesByItsTypeAndTheSeventhIsOnTheNextPage)
{
    openHub(*this, eHelpTabType::guild);
    receive(Request(170, 0).u8(7).list(std::array{17, 15, 9, 10, 11, 8, 7}, [](Request& out, unsigned type) {
        out.u8(type).u32(1).u8(0).u8(0).u8(1).u32(0).u16(0);
    }));
    for (const char* other : {"BOSS战", "竞技场"}) tap(other);
    EXPECT_TRUE(HelperLayer::live());
    seeNo("祈福");
    swipeHub(*this, 1);
    tap("祈福");
    expectSent(11);
}

TEST_F(Hub, WhatIsAnsweredLateTurnsNoPage)
{
    const auto turnTo = [&](eHelpTabType tab) {
        tap(text(12412 + int(tab)));
        server().holdReplies(false);
        settle();
    };
    tapTile(*this, eWorldActivityType::quiz);
    server().holdReplies(true);
    tap(text(1020));
    turnTo(eHelpTabType::guild);
    tap(text(1020));
    see(text(11056));

    tapTile(*this, ePromotionType::salary);
    server().holdReplies(true);
    tap(text(12431));
    turnTo(eHelpTabType::dailyTasks);
    waitOutToast();
    see("box1");
}

TEST_F(Hub, TheNextQuestionComesWithTheReplyToTheLastAndTheFirstWithTheNewDay)
{
    tapTile(*this, eWorldActivityType::quiz);
    server().holdReplies(true);
    tap(text(1020));
    tap("每日答题");
    seeToast(text(12448));
    EXPECT_FALSE(PuzzleLayer::live());
    server().holdReplies(false);
    tap(text(1020));
    EXPECT_EQ(g_HelperData.nextQuestion().id, 2u);

    command("nextday");
    openHub(*this, eHelpTabType::promotion);
    openHub(*this);
    EXPECT_EQ(g_HelperData.nextQuestion().id, 1u);
}

TEST_F(Hub, ANewDayRenewsTheCountsOfForgeArenaAndCardGame)
{
    const auto sentAtMidnight = [this](uint16_t code) {
        timesSent(code);
        command("nextday");
        return timesSent(code);
    };
    open("beast cards");
    EXPECT_EQ(sentAtMidnight(407), 1);
    openForge();
    settle();
    EXPECT_EQ(sentAtMidnight(913), 1);
    PopUpManager::removeAllPopUp();
    ArenaData::enter();
    settle();
    EXPECT_EQ(sentAtMidnight(150), 1);
    PopUpManager::removeAllPopUp();
    EXPECT_EQ(sentAtMidnight(150), 0);
    EXPECT_EQ(sentAtMidnight(913), 0);
    EXPECT_EQ(sentAtMidnight(407), 1);  // it is told only once in a visit
}

TEST_F(Hub, AWindowThatIsOpenAtMidnightAsksAnew)
{
    const std::pair<const char*, uint16_t> windows[] = {
        {"helperHub", 170},    {"guildActivities", 170}, {"promotion", 163},     {"dailyTasks", 1010}, {"elite copies", 20},
        {"escort hall", 1106}, {"escort help", 1105},    {"forbidden art", 500}, {"merchant", 210},    {"training ground", 750},
        {"rebirth", 1200},     {"flowers", 313},         {"guild prayer", 613},  {"moon", 5002},       {"elite sweep", 20},
    };
    for (const auto& [window, code] : windows) {
        open(window);
        timesSent(code);
        command("nextday");
        EXPECT_EQ(timesSent(code), 1) << window;
        PopUpManager::removeAllPopUp();
    }
}

// With a server that tells of the new day and of nothing else.
TEST_F(Hub, ANewDayRenewsWhatNoRequestAsksFor)
{
    auto& gemRoad = *GemRoldDataProxy::getInstance();
    auto& ninjaRoad = *NinjaDataProxy::getInstance();
    gemRoad.loadConfig(false);
    ninjaRoad.loadConfig(false);
    openHub(*this, eHelpTabType::guild);
    receive(entry(int(GuildActivity::sealDemon), 3, 3, 0, 0));
    HelperLayer::closeLayer();
    const Convoy fresh = std::exchange(g_Convoy, Convoy());
    open("gold question");

    const auto signInState = [this](uint8_t multiple) {
        receive(Request(447, 0).u8(9).u8(0).u8(multiple), [](NetPacket* packet) { g_Activity.OnPacket(packet); });
    };
    signInState(1);
    EXPECT_EQ(g_Convoy.tasksLeft, 0) << "he has signed, so the day is not new";
    signInState(0);
    EXPECT_TRUE(hasTurnsLeft(GuildActivity::sealDemon));
    EXPECT_EQ(g_Convoy.tasksLeft, fresh.tasksLeft);
    EXPECT_EQ(g_Convoy.robLeft, fresh.robLeft);
    EXPECT_EQ(gemRoad.state.goldMoves, 5);
    EXPECT_EQ(gemRoad.getGoldGem(), 10u);
    EXPECT_EQ(ninjaRoad.throwsLeft(), 12);
    settle();
    EXPECT_FALSE(find<SubmitTipWindow3>()) << "it names yesterday's price";
}

TEST_F(Hub, WhatLiesOnThePromotionPageStaysOverMidnight)
{
    tapTile(*this, ePromotionType::salary);
    tap(text(12431));
    see("每日薪酬（已领完）");
    tapTile(*this, ePromotionType::flowers);
    command("nextday");
    see<UIFlower>();
    see("每日薪酬（可领取）");

    HelperLayer::closeLayer();
    tapTile(*this, ePromotionType::salary);
    command("nextday");
    timesSent(164);
    tap(text(12431));
    expectSent(164);
    seeNo(text(12431));
}

TEST_F(Hub, ANewListLeavesHimOnThePageThatHeLooksAt)
{
    openHub(*this, eHelpTabType::world);
    see("竞技场");
    drag({400, 100}, {100, 100}, 0.1f);
    seeNo("竞技场");
    command("nextday");
    seeNo("竞技场");
}

TEST_F(Hub, TouchGoldThatIsOpenAtMidnightTellsTheNewDay)
{
    const auto staysOverMidnight = [this](const std::string& before) {
        see(before);
        command("nextday");
        see(text(12438, 40, 0));
        tap(text(1021));
        seeNo("使用点金");
    };
    tapTile(*this, ePromotionType::touchGold);
    tap(text(12443));
    tap(text(1020));
    staysOverMidnight(text(12438, 39, 1));
    HelperLayer::closeLayer();
    receive(touchesUsed(37));
    staysOverMidnight(text(12438, 3, 37));
}

TEST_F(Hub, ATaskWithoutAPlaceToGoHasNoWayThere)
{
    openHub(*this, eHelpTabType::dailyTasks);
    receive(Request(1010, 0).u16(0).u16(0).u8(0).u8(2).u8(1).u8(0).u8(6).u8(0).u8(2).u8(0).u8(1).u8(0));
    see("go2");
    seeNo("go1");
}

TEST_F(Hub, TheSignInOpensAtTodaysRow)
{
    onServer([](Visit& visit) { visit.send(447).u8(28).u8(0).u8(0); });
    tap("活动");
    see("day28");
}

TEST_F(Hub, AWelfareListThatNobodyAskedForOpensTouchGold)
{
    receive(touchesUsed(41));  // VIP 5 allows 40
    seeToast(text(12410));
    EXPECT_FALSE(PromotionRewardLayer::live());

    receive(touchesUsed(37));
    tap(text(12442));
    seePart("120金币");
    tap(text(1021));
    command("setviplevel 4");  // allows 30
    see(text(12438, 0, 37));
    for (const int button : {12442, 12443}) tap(text(button));
    seeNoPart("是否");

    tap(text(1021));
    seeNo("使用点金");
    expectNotSent(163);
}

TEST_F(Hub, RefusalsAreToldAndFreeTheButton)
{
    tapTile(*this, ePromotionType::touchGold);
    onServer([](Visit& visit) { visit.role().gold = 0; });  // behind the client's back
    for (int attempt = 0; attempt < 2; ++attempt) {
        tap(text(12443));
        tap(text(1020));
        expectSent(164);
        seeToast(text(12387));
    }
    see(text(12438, 40, 0));
}

TEST_F(Hub, TheAnswerBelongsToTheQuestionAsked)
{
    PopUpManager::addPopUp(make<PuzzleLayer>(Question{.id = 6, .price = 20}));
    tap("影子");  // wrong in the first question, right in this one
    seeNo("paid");
    tap(text(1020));
    expectSent(Request(171, 0).u32(1).u8(0));
}

TEST_F(Hub, NothingIsOfferedWhileItsPriceIsAboutToRise)
{
    const auto seesNoOffer = [&](std::string_view again) {
        tap(text(1020));
        tap(again);
        settle();
        EXPECT_FALSE(find<SubmitTipWindow3>()) << again;
        server().holdReplies(false);
        settle();
    };
    tapTile(*this, ePromotionType::touchGold);
    server().holdReplies(true);
    tap(text(12442));
    seesNoOffer(text(12443));
    server().holdReplies(true);
    tap(text(12443));
    seesNoOffer(text(12442));
    tap(text(1021));

    server().holdReplies(true);
    tap("购买体力");
    seesNoOffer("购买体力");
}

TEST_F(Hub, WhoTouchesGoldQuicklyIsOnlyHeldUpWhenItsPriceRises)
{
    StartLogin::setPayWinInfo(1, true);
    tapTile(*this, ePromotionType::touchGold);
    const Point touch = at(text(12443));
    for (int taps = 0; taps < 4; ++taps) {
        tap(touch);
        turn(0.27f);
    }
    expectSent(164, 3);
    EXPECT_EQ(g_HelperData.getDailyRewardInfo(ePromotionType::touchGold).price, 10);
}

TEST_F(Hub, TheSalaryIsNotAskedForTwiceBeforeItsWindowGoes)
{
    tapTile(*this, ePromotionType::salary);
    server().holdReplies(true);
    tap(text(12431));
    server().beSilent();  // about the new list
    server().holdReplies(false);
    seeToast(text(12386));
    EXPECT_FALSE(desktop::recharge::isOn(*this, text(12431)));
    server().beSilent(false);
}

TEST_F(Hub, TheGuidePointsAtATileOnce)
{
    openDoor(Door::helperHub, 32);
    see<MaskGuideLayer>();
    see("轮回之境");
    HelperLayer::closeLayer();
    settle();

    onServer([](Visit& visit) { visit.role().modules.erase(23); });
    openDoor(Door::helperHub, 23);
    see<MaskGuideLayer>();
    tap("每日薪酬");
    seePart("16级开放");
    EXPECT_FALSE(find<MaskGuideLayer>());
    tap("每日薪酬");
    openHub(*this, eHelpTabType::promotion);
    EXPECT_FALSE(find<MaskGuideLayer>());
}

TEST_F(Hub, TheLastBoxesStayWhenAllAreClaimed)
{
    openHub(*this, eHelpTabType::dailyTasks);
    receive(Request(1010, 0).u16(0).u16(200).u8(12).u8(0));
    for (const char* box : {"box10", "box11", "box12"}) EXPECT_TRUE(see<GraySprite>(box).getGray());
    see(text(12391, 0));
    tap(text(2058));
    expectNotSent(1011);
}

TEST_F(Hub, RewardsWaitWhileTheBagIsFull)
{
    fillBag(*this, 1001);
    openHub(*this, eHelpTabType::dailyTasks);
    tap(text(12397));
    seeToast(text(12386));  // the first box holds only silver
    tap(text(12397));
    seeToast(Util::errorCodeShow(6));
    EXPECT_EQ(g_HelperData.dailyTasks().stage, 1);

    open("achievements");
    tap("fetch102");
    seeToast(Util::errorCodeShow(6));
    see("fetch102");
}

using Awards = Hub;

TEST_F(Awards, AnUnknownAchievementIsSkipped)
{
    wishFor(1250);
    onServer([](Visit& visit) {
        Request& list = visit.send(1250);
        list.u32(3);
        for (const uint32_t id : {102, 999, 103}) list.u32(id).u8(2).u32(1).u32(1).u32(0).u32(0);
    });
    see("fetch102");
    see("fetch103");
    onServer([](Visit& visit) { visit.send(1252).u32(102).u8(5).u32(1).u32(0).u32(0); });
    seeNo("小试身手");
}

TEST_F(Awards, EachUpdatesItsOwnRowAndTheButtonFollowsTheOneShown)
{
    const auto toAwards = [](NetPacket* packet) { g_StageReward.OnPacket(packet); };
    open("levelUpAwards");
    tap("40级嘉奖");
    receive(Request(781, 0).u32(8), toAwards);
    receive(Request(781, 0).u32(1), toAwards);
    seeNoPart(" +");
    EXPECT_EQ(g_StageReward.stateOf(1), AwardState::received);

    receive(Request(782, 0).u16(0).u32(5), toAwards);
    see("金币 +60");
    seePart("达到40级");
    tap(text(2057));
    expectSent(request(782).u32(6));

    seePart("达到55级");
    tap(text(2057));
    seeToast(text(2443));  // the server knows nothing of that one
}

TEST_F(Awards, ThoseThatAnUpdateHasTakenAwayHideNoOther)
{
    onServer([](Visit& visit) {
        Request& list = visit.send(780);
        list.u32(9);
        for (uint32_t id = 101; id <= 109; ++id) list.u32(id).u32(1);
    });
    EXPECT_TRUE(g_StageReward.getStageRewardState());
}

}  // namespace
