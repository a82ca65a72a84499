// The rebirth copies and the guild's reborn boss: refusals, late and odd replies, and what the next role finds.
#include "Components/buttons/UIButton3.h"
#include "core/data/TimerManager.h"
#include "desktop/tour/map/taskSteps.h"
#include "fight/guildboss/RFAuctionFrame.h"
#include "fight/guildboss/RFChallenge.h"
#include "fight/guildboss/statusViews.h"
#include "fight/rebirth/RFightView.h"
#include "fight/rebirth/RebirthView.h"
#include "fight/rebirth/RebornPropTipView.h"
#include "items/bag/PlayerItemsManager.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"
#include "tests/core/config/TableFiles.h"

using namespace zav;
using sandbox::Visit;

namespace {

struct Rebirth : InWorld {
    void openGroup(uint32_t id)
    {
        open("rebirth");
        tap(formatText("chapter%u", id / 100));
        tap(formatText("group%u", id));
        turn(0.6f);
    }
    bool mayFight() { return see<UIButton3>("confirm").isEnabled(); }
    bool isSelected(const char* tab) { return !see<engine::Widget>(tab).isEnabled(); }
};

struct GuildBoss : InWorld {
    // The first group has one entry of progress; five have hit the boss, two of them at one position.
    void tell(RFStatus status, uint32_t countdown, uint16_t group, uint32_t hitPoints, uint8_t bought = 0)
    {
        wishFor(1025);
        onServer([=](Visit& visit) {
            Request& out = visit.send(1025);
            out.u16(0)
                .u8(unsigned(status))
                .u32(countdown)
                .u8(1)
                .u16(1)
                .u8(1)
                .u8(9)
                .u8(77)
                .u16(group)
                .u32(hitPoints)
                .u32(hitPoints);
            out.u8(5);
            char name = 'a';
            for (unsigned position : {4, 1, 1, 2, 3}) out.u8(position).text(std::string(1, name++)).u32(100).u16(0);
            out.u32(0).u16(0).u32(0).u8(0).u8(bought);
        });
        settle();
    }
    void tellLots(const std::vector<uint32_t>& items)
    {
        wishFor(1028);
        onServer([=](Visit& visit) {
            visit.send(1028).u16(0).u32(0).u32(500).u8(items.size()).list(items, [](Request& out, uint32_t id) {
                out.u32(id).u8(0).u32(10).u32(20);
            });
        });
        settle();
    }
};

}  // namespace

TEST_F(Rebirth, ShowsTheChaptersWhenTheLastOneIsRefused)
{
    RebirthDataProxy::getInstance()->setCharpterId(5);
    RebornController::openMainView(1);
    RebornController::openMainView(0);
    expectSent(1200);
    seeToast(text(2343));
    see("chapter1");
}

TEST_F(Rebirth, OneChapterIsAskedForAtATime)
{
    open("rebirth");
    server().holdReplies(true);
    tap("chapter2");
    tap("chapter1");
    server().holdReplies(false);
    see("group201");
    seeNo("group101");
}

TEST_F(Rebirth, NothingIsFoughtOrBoughtBeforeTheReplyToTheDifficulty)
{
    openGroup(202);
    ASSERT_TRUE(mayFight());
    server().holdReplies(true);
    for (const char* earlier : {"R_common_btn", "R_kunnan_btn"}) {
        tap(earlier);
        turn(0.6f);
    }
    server().refuseNextRequest(1);
    tap("R_hero_btn");
    turn(0.6f);
    EXPECT_TRUE(isSelected("R_hero_btn"));
    EXPECT_FALSE(mayFight());
    tap("R_gold_btn@");
    EXPECT_FALSE(find<RebornPropTipView>());

    server().holdReplies(false);
    seeToast(text(2344));
    EXPECT_TRUE(isSelected("R_kunnan_btn"));
    EXPECT_TRUE(mayFight());

    timesSent(1202);
    tap("R_hero_btn");
    tap("R_common_btn");
    expectSent(request(1202).u32(2).u32(202).u8(3));
    EXPECT_FALSE(mayFight()) << "one star is not enough";
}

TEST_F(Rebirth, SellsTheFirstBonusThatIsNotCappedUntilAllAre)
{
    openGroup(203);
    tap("R_gold_btn@");
    // The defence has one purchase more than it has prices.
    for (int price : {10, 20, 40, 8, 16, 32, 32, 12, 24}) {
        see(text(40004, price));
        const engine::Point yes = at(text(1020));
        doubleTap(yes);
        turn(0.4f);
        tap(yes);  // the next one costs more
        expectSent(1203);
    }
    seeToast(text(2342));
    EXPECT_FALSE(find<RebornPropTipView>());
    see(text(8108) + ":" + std::to_string(8800 - 194));
    tap("R_yueli_btn@");
    seeToast(text(2342));
}

TEST_F(Rebirth, BuysNothingWithoutTheMoney)
{
    onServer([](Visit& visit) {
        visit.set(&sandbox::Role::gold, 9);
        visit.set(&sandbox::Role::insight, 299);
    });
    openGroup(203);
    for (const auto& [button, refusal] : {std::pair{"R_gold_btn@", 1006}, {"R_yueli_btn@", 1005}}) {
        tap(button);
        tap(text(1020));
        seeToast(text(refusal));
        tap(text(1021));
    }
    expectNotSent(1203);
}

TEST_F(Rebirth, TheRankingTakesOnlyItsOwnDifficulty)
{
    open("rebirth ranking");
    const auto tell = [&](uint8_t difficulty) {
        onServer([=](Visit& visit) {
            visit.send(1204).u16(0).u8(difficulty).u8(1).u32(9).u32(77).u64(0).text("someone").u8(5).u32(30);
        });
    };
    tell(2);
    seeNo("someone");
    tell(1);
    see("9-77");
    turn(1);
    tap("replay someone");
    expectNotSent(158);
}

TEST_F(Rebirth, AChestThatHeLeavesUnopenedIsHis)
{
    const uint32_t before = g_ItemsManager.getNumByItemId(1003);
    onServer([](Visit& visit) {
        sandbox::dropChest(visit, 802);
        sandbox::moveHero(visit, 1);
    });
    EXPECT_EQ(g_ItemsManager.getNumByItemId(1003), before + 2);
}

TEST_F(Rebirth, AConnectionLostInsideLeavesNothingForTheNextRole)
{
    openGroup(203);
    tap(text(11008));
    desktop::waitForMap(*this, 801);
    loseConnection();
    enterAsNewRole();
    EXPECT_FALSE(RebirthView::live());
    EXPECT_TRUE(RebirthDataProxy::getInstance()->getGroupsArray().empty());
    timesSent(1201);
    RebornController::openMainView(1);
    expectNotSent(1201);
    see("chapter1");
}

TEST(GuildBossShare, HasTwoDecimals)
{
    EXPECT_EQ(shareText(7, 0), "0.0%");
    for (const auto& [damage, share] :
         {std::pair{0u, "0.0%"}, {5, "0.05%"}, {56, "0.56%"}, {1234, "12.34%"}, {10000, "100.00%"}})
        EXPECT_EQ(shareText(damage * 400'000, 4'000'000'000), share);
}

TEST_F(GuildBoss, ItsPeriodsFillTheWeekAcrossSundayMidnight)
{
    EXPECT_EQ(g_RFConfig.lengthOf(RFStatus::rest), 62 * 3600);
    EXPECT_EQ(g_RFConfig.lengthOf(RFStatus::attack), 80 * 3600);
    EXPECT_EQ(g_RFConfig.lengthOf(RFStatus::auction), 26 * 3600);
    EXPECT_EQ(g_RFConfig.getBossAttrByGroupId(0x101)->loot, (std::vector<uint32_t>{1002, 1003, 1001}));
}

TEST(GuildBossWeek, MayBeToldInMinutesOfTheDay)
{
    const TableFiles files;
    files.write("Config/rebornboss.dat", R"(<c><configs><config attack_start_day="3" attack_start_hour="720" attack_end_day="6"
        attack_end_hour="1200" auction_end_day="0" auction_end_hour="0"/></configs></c>)");
    RFConfig config;
    ASSERT_TRUE(config.LoadConfig("Config/rebornboss.dat"));
    EXPECT_EQ(config.lengthOf(RFStatus::attack), 80 * 3600);
}

TEST_F(GuildBoss, IsRefusedWithoutAGuild)
{
    onServer([](Visit& visit) { visit.role().guildId = 0; });
    RFData::enter();
    seeToast(text(90002082));
    EXPECT_FALSE(RFChallenge::live());
}

TEST_F(GuildBoss, WhatWasNotToldCountsAsNothing)
{
    tell(RFStatus::rest, 100, 0, 0);
    see("77");
    tap("boss2");
    see(text(12624));
    tell(RFStatus::attack, 100, 1, 0, 2);
    for (const char* shown : {"1 b", "2 d", "3 e", "0.0%"}) see(shown);
    seeNo("4 a");
    see(text(12630));
    tap(text(12632));
    seeToast(text(90002084));
}

TEST_F(GuildBoss, ABossThatSurvivedIsNotAuctioned)
{
    tell(RFStatus::attack, 1, 1, 5000);
    pass(2);
    see(text(12627));
    EXPECT_FALSE(see<UIButton3>("auction").isEnabled());
    expectNotSent(1025);
}

TEST_F(GuildBoss, APeriodCountsFromTheEndOfTheLastOneAlsoWhileThePlayerIsAway)
{
    tell(RFStatus::attack, 100, 1, 0);
    goToBackground(400);
    pass(1);
    seePart("25:54:5");
}

TEST_F(GuildBoss, APeriodThatTheServerEndsIsFollowedByTheWholeNextOneWhateverThePhonesClock)
{
    const auto end = [this](uint8_t kind) {
        onServer([kind](Visit& visit) { visit.send(10012).u8(kind); });
        settle();
    };
    tell(RFStatus::attack, 100, 1, 0);
    end(0);
    seePart("26:01:3");
    end(0);  // as if our own countdown had been faster
    seePart("26:01:3");
    tellLots({1002});
    end(1);
    seePart("88:01:3");
}

TEST_F(GuildBoss, ItsNextWeekBeginsForWhoeverMissedTheEndOfTheLast)
{
    RFData::enter();
    settle();
    pass(11);
    tap("btnClose");
    command("skip 345600");  // from Thursday to Monday
    RFData::enter();
    settle();
    EXPECT_EQ(g_RFData.info().status, RFStatus::rest);
}

TEST_F(GuildBoss, TheAuctionFollowsANewListAndPassesOverWhatItLacks)
{
    tellLots({1002, 1003, 1501, 1502});
    tellLots({99999, 1701});
    seeNo("精铁");
    seeNo("bid0");
    see("传承丹");
    onServer([](Visit& visit) { visit.send(10011).u8(3).u8(1).u32(1).u32(2).u32(640); });
    see(text(12610, 640));
    EXPECT_TRUE(logged("价格变化 异常"));
}

TEST_F(GuildBoss, AConnectionLostInItsBattleLeavesNothingForTheNextRole)
{
    const size_t timers = TimerManager::getInstance().count();
    RFData::enter();
    settle();
    pass(11);
    tap(text(11008));
    expectSent(1026);
    turn(0.5f);
    loseConnection();
    enterAsNewRole();
    EXPECT_FALSE(RFChallenge::live());
    EXPECT_EQ(g_RFData.info().own.damage, 0u);
    EXPECT_EQ(TimerManager::getInstance().count(), timers);
}
