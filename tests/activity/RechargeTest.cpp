// What the journeys of recharge and events do not show: failures, late answers, and the order of pushes.
#include "Components/buttons/UIButton3.h"
#include "Components/lists/PagedStrip.h"
#include "Components/pictures/UIRewardIcon.h"
#include "Net/NetPacket.h"
#include "activity/activity.h"
#include "activity/centre/GiftCard.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/events/NationsDayTplMgr.h"
#include "activity/events/Reward7Effect.h"
#include "activity/recharge/RechargeDataProxy.h"
#include "activity/recharge/RechargeTabVipRights.h"
#include "core/Feature.h"
#include "core/app/Shell.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "desktop/tour/activity/hands.h"
#include "desktop/tour/map/guideSteps.h"
#include "engine/io/Http.h"
#include "login/account/PlatformManager.h"
#include "map/guide/GameGuideController.h"
#include "sandbox/World.h"
#include "sandbox/server/activity/payments.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"
#include "tests/activity/fillBag.h"
#include "tests/core/config/TableFiles.h"

using namespace zav;
using namespace engine;
using desktop::swipe;
using desktop::recharge::isOn;

namespace {

RechargeDataProxy& data() { return *RechargeDataProxy::getInstance(); }

using Recharge = InWorld;

TEST_F(Recharge, PaysABillAsTheLevelThatItWasAskedFor)
{
    const uint32_t gold = hero().gold;
    data().payFor(1);
    data().payFor(6);
    seePart("60金币\n6.00");
    tap("Pay");
    settle();
    EXPECT_EQ(world().web.requests("getbillno").size(), 1u);
    EXPECT_EQ(hero().gold, gold + 60);

    const std::string again = "http://" + world().web.host() + "/pay/practice.php?billno=P1-1";
    EXPECT_EQ(Http::fetch({.url = again}).body, "no such bill");
}

TEST_F(Recharge, OpensOnePaymentForManyTapsWhileTheKitIsSlow)
{
    struct : Shell {
        void buy(const Purchase& purchase) override { sold.push_back(purchase.product); }
        std::vector<std::string> sold;
    } kit;
    open("recharge");
    Shell& desktop = shell();
    setShell(&kit);
    for (const char* good : {"pay1", "pay1", "pay1", "pay2", "pay1"}) tap(good);
    EXPECT_EQ(kit.sold.size(), 2u);
    turn(1.5f);
    tap("pay1");  // the kit's window was closed
    EXPECT_EQ(kit.sold.size(), 3u);
    setShell(&desktop);
}

TEST_F(Recharge, TellsEveryFailureAndAsksAgain)
{
    open("recharge");
    for (const auto fault : {sandbox::Fault::notFound, sandbox::Fault::empty, sandbox::Fault::half}) {
        world().web.fail("getbillno", fault, 1);
        tap("pay1");
        see(text(2455));
        tap("OK");
        seeNo("Pay");
    }
    world().web.fail("practice.php", sandbox::Fault::notFound, 1);
    tap("pay2");
    tap("Pay");
    see("The payment has failed.");
}

TEST_F(Recharge, DropsTheBillOfARoleThatHasLeft)
{
    data().payFor(1);
    data().clearData();
    turn(1);
    EXPECT_EQ(world().web.requests("getbillno").size(), 1u);
    EXPECT_FALSE(sees("Pay"));
}

TEST_F(Recharge, PricesVigourByThePurchasesOfTheDay)
{
    struct Case {
        uint8_t vip;
        uint16_t bought;
        uint32_t price, left;  // 0: no offer
    };
    for (const Case c : {Case{0, 0, 20, 1}, {0, 1, 0, 0}, {5, 1, 20, 5}, {5, 2, 45, 4}, {10, 19, 150, 1}, {11, 0, 0, 0}}) {
        PlayerDataProxy::getPlayer().vipLevel = c.vip;
        PlayerDataProxy::getPlayer().buyTiliNum = c.bought;
        const VigourOffer offer = nextVigourOffer().value_or(VigourOffer{});
        EXPECT_EQ(std::pair(offer.price, offer.purchasesLeft), std::pair(c.price, c.left)) << int(c.vip) << " " << c.bought;
    }
}

TEST_F(Recharge, OneChannelShowsNewPayLevelsAtOnce)
{
    command("setviplevel 0");
    const int channel = std::exchange(PlatformManager::gamePlatform, 8);
    open("recharge");
    PlatformManager::gamePlatform = channel;
    seeNo("11800金币");
    command("setviplevel 2");
    tap("pay7");  // in the third row, which the list has scrolled to
    seePart("11800金币\n998.50");
}

TEST(PayLevels, ShowTheirPriceInTheChannelsCurrency)
{
    EXPECT_EQ(RechargeTabVipRights::priceText(6, 100), "6￥");
    EXPECT_EQ(RechargeTabVipRights::priceText(0.99f, 9), "0.99$");
    EXPECT_EQ(RechargeTabVipRights::priceText(30, 120), "30NT$");
}

TEST(NationalDay, TellsTheStageReachedAndTheNext)
{
    TableFiles files;
    files.write("Config/nationalday.dat", "<r><s id='1' score='100'/><s id='2' score='300'/><s id='3' score='600'/></r>");
    NationsDayTplMgr table;
    EXPECT_EQ(table.GetMaxScoreReward(), 0u);
    ASSERT_TRUE(table.LoadConfig("Config/nationalday.dat"));
    EXPECT_EQ(table.GetMaxScoreReward(), 600u);
    const auto idOf = [](const AccuScoreReward* stage) { return stage ? stage->id : 0; };
    for (const auto& [score, reached, next] : {std::array{0, 0, 1}, {300, 2, 3}, {700, 3, 0}}) {
        EXPECT_EQ(idOf(table.GetCurStageScoreReward(uint32_t(score))), reached) << score;
        EXPECT_EQ(idOf(table.GetNextStageScoreReward(uint32_t(score))), next) << score;
    }
}

TEST(SignIn, CountsTheRewardsOfEveryRowForThatLevelAndDay)
{
    TableFiles files;
    files.write("Config/signin.dat",
                "<r><daily><d levelid='1' maxviplevel='5' signinday='1' rewardnum1='3' rewardnum3='1'/>"
                "<d levelid='2' minviplevel='3' maxviplevel='9' signinday='1' rewardnum2='2'/><d levelid='3' signinday='2'/>"
                "</daily><cumulative><l levelid='4' signinnum='5' rewardnum2='1'/></cumulative></r>");
    ActivityConfig table;
    ASSERT_TRUE(table.LoadConfig_SignIn("Config/signin.dat"));
    struct Case {
        uint8_t vip, day;
        uint32_t first;  // 0: no row
        int rewards;
    };
    for (const Case c : {Case{0, 1, 1, 2}, {4, 1, 1, 3}, {7, 1, 2, 1}, {0, 2, 3, 0}, {10, 1, 0, 0}}) {
        const ActDaySignInTpl* row = table.GetDaySignInTpl(c.vip, c.day);
        EXPECT_EQ(row ? row->levelid : 0, c.first) << int(c.vip) << " " << int(c.day);
        EXPECT_EQ(table.GetDaySignInRewardCount(c.vip, c.day), c.rewards) << int(c.vip) << " " << int(c.day);
    }
    EXPECT_EQ(table.GetPileSignInTplBySumDay(5), table.GetPileSignInTplById(4));
    EXPECT_EQ(table.GetPileSignInTplBySumDay(4), nullptr);
    EXPECT_EQ(table.GetPileSignInRewardCountById(4), 1);
}

TEST(SignIn, KnowsTheCalendar)
{
    for (const auto& [year, month, days] :
         {std::array{2024, 2, 29}, {2025, 2, 28}, {2100, 2, 28}, {2025, 4, 30}, {2025, 12, 31}}) {
        EXPECT_EQ(Activity::GetMonthDayNum(year, month), days) << year << " " << month;
        const std::tm last = Util::getLocalTime(Activity::MakeTime(uint32_t(year), uint8_t(month + 1), 1) - 1);
        EXPECT_EQ(std::tuple(last.tm_mday, last.tm_hour), std::tuple(days, 23)) << year << " " << month;
    }
}

// His hands do not wait for the answer.
struct GiftCards : InWorld {
    void settle() override
    {
        if (!isInAHurry) Tour::settle();
    }
    void letReact() override { isInAHurry ? Player::letReact() : Tour::letReact(); }
    bool isInAHurry = false;
};

TEST_F(GiftCards, ALateAnswerLeavesTheNumberThatHeIsTypingNext)
{
    open("gift card");
    tap("card");
    type("PRACTICE");
    const Point card = at("card"), ok = at(text(1020));
    world().web.lag(3);
    isInAHurry = true;
    tap(ok);
    tap(card);
    type("2");
    isInAHurry = false;
    seeToast(text(2348));
    see("PRACTICE2");
}

using Events = InWorld;

TEST_F(Events, KeepNewModulesWaitingUntilThePageOrTheCentreHasGone)
{
    const auto announce = [this](int module) {
        onServer([=](sandbox::Visit& visit) { visit.send(770).u8(2).u8(1).u8(module); });
        turn(0.5f);
        EXPECT_FALSE(PlayerDataProxy::isModuleOpenEffectPlay(module));
        tap("close");
        turn(0.2f);
        EXPECT_TRUE(PlayerDataProxy::isModuleOpenEffectPlay(module));
    };
    openDoor(Door::activityPage);
    announce(200);
    desktop::skipGuide();
    open("activity centre");
    announce(201);
}

TEST_F(Events, OfferTheSignInWhenTheGuideHasSpoken)
{
    onServer([](sandbox::Visit& visit) { sandbox::moveHero(visit, 104); });
    PlayerDataProxy::changeLevel(4);  // she has something to say in town
    Activity::todayShowedSignIn = false;
    onServer([](sandbox::Visit& visit) {
        sandbox::moveHero(visit, 1);
        visit.send(439).u8(1).u8(1).u8(1).u32(0).u8(0).u8(0).u8(1).u8(0).u8(0).u8(0).u8(0).u32(0);
    });
    see<GuideCommonLayer>();
    seeNo("day1");
    GameGuideController::removeMaskBgLayer();
    see("day1");
}

TEST_F(Events, GiveASecretTierOneCardAndLeaveClaimedOnesOff)
{
    open("activity centre");
    tap(text(12339));
    auto& cards = see<PagedStrip>();
    EXPECT_EQ(cards.pages(), 5);
    tap("claim2");
    onServer([](sandbox::Visit& visit) { countForEvents(visit, 9000); });  // the sixth
    cards.showPage(4);
    tap("claim6");
    expectSent(443, 2);
    EXPECT_EQ(cards.pages(), 6);
    cards.showPage(0);
    EXPECT_FALSE(see<UIButton3>("claim2").isEnabled());
}

TEST_F(Events, KeepManyGiftsOnTheirCard)
{
    ActRewards six;
    for (uint32_t id = 1; id <= 6; ++id) six[id] = {.groupno = id, .rewardtype = 0, .itemid = 0, .mincount = id};
    auto card = make<GiftCard>("充值返利", "");
    card->addGift(six, {RewardType::gold});
    Node* last = nullptr;
    findNode(card.get(), [&](Node& node) {
        if (dynamic_cast<UIRewardIcon*>(&node)) last = &node;
        return false;
    });
    ASSERT_TRUE(last);
    EXPECT_LE(last->toWorld({last->size().width, 0}).x, GiftCard::kSize.width);
}

TEST_F(Events, FloatTheDayThatWasClaimedWhereverTheCarouselStands)
{
    open("seven days");
    turn(0.5f);
    see<Reward7Effect>().setValue(5);
    onServer([](sandbox::Visit& visit) { visit.send(1014).u16(0).u8(3); });
    see("声望×200");
    seeNo("疾风靴×1");
}

TEST_F(Events, KeepARefusedDayOffUntilTheCarouselTurns)
{
    open("seven days");
    fillBag(*this, 1802);
    tap(text(2057));
    expectSent(request(1014).u8(3));
    seeToast(Util::errorCodeShow(6));
    EXPECT_FALSE(isOn(*this, text(2057)));
    swipe(*this, "effectContainer", 60);
    swipe(*this, "effectContainer", -60);
    see("7_eff_3");
    EXPECT_TRUE(isOn(*this, text(2057)));
}

TEST_F(Events, ListTheSignInFirstAndGiveItNoPage)
{
    onServer([](sandbox::Visit& visit) {
        visit.send(439).u8(true).u8(true).u8(true).u32(0).u8(0).u8(0).u8(8).u8(0).u8(1).u8(false).u8(0).u32(60);
    });
    open("activity centre");
    EXPECT_GT(at(text(12337)).y, at(text(12338)).y);
    seeNo("rechargebutton");
    tap(text(12338));
    tap(text(12337));
    see("rechargebutton");  // the last page stays
}

TEST_F(Events, OfferTheForumOnItsChannelOnly)
{
    open("activity centre");
    seeNo("forum");
    tap("close");

    const int channel = std::exchange(PlatformManager::gamePlatform, 1);
    open("activity centre");
    PlatformManager::gamePlatform = channel;
    struct : Shell {
        void enterForum() override { ++visits; }
        int visits = 0;
    } kit;
    Shell& desktop = shell();
    setShell(&kit);
    tap("forum");
    setShell(&desktop);
    EXPECT_EQ(kit.visits, 1);
}

TEST_F(Events, TellRefusalsAndFreeTheirButtons)
{
    open("accumulated recharge");
    onServer([](sandbox::Visit& visit) { visit.role().rechargedForGift = 0; });
    tap("claim2");
    seeToast(text(12302));
    EXPECT_TRUE(see<UIButton3>("claim2").isEnabled());
    EXPECT_FALSE(g_Activity.hasClaimed(2));
}

}  // namespace
