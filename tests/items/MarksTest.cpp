// Marks and the gold mall: the rules, and what odd replies do. The main paths are parts of the tour.
#include "core/data/PlayerDataProxy.h"
#include "core/data/StartLogin.h"
#include "items/mall/MallConfigData.h"
#include "items/mall/MallItems.h"
#include "items/mall/MallLayer.h"
#include "items/marks/MarkCell.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/merging.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "tests/InWorld.h"

using namespace zav;
using sandbox::Visit;

namespace {

PlayerMarksManager& marks = g_PlayerMarksManager;

struct MarkRules : InWorld {
    void oneKeyDraw(uint64_t uid)
    {
        onServer([&](Visit& visit) { visit.send(113).u16(0).u8(1).u8(1).u8(1).u8(0).u8(1).u64(uid).u32(101).u8(9); });
    }
    void reply(uint16_t code, uint16_t result)
    {
        onServer([&](Visit& visit) { visit.refuse(code, result); });
    }
    void huntAtOnceUnanswered()
    {
        open("mark hunt");
        server().beSilent();
        tap("一键封印");
    }
};

TEST_F(MarkRules, TheTableAnswersItsQuestions)
{
    const MarkTemplateMgr& table = g_MarkTemplateMgr;
    EXPECT_EQ(table.GetMarkTpl(701)->groups, (std::vector<uint32_t>{4, 6}));
    EXPECT_EQ(table.GetMarkDropTpl(26, 2)->markId, 101u);
    EXPECT_EQ(table.GetMarkDropTpl(101, 2), nullptr);
    for (const int vip : {0, 5, 9}) EXPECT_EQ(table.GetCallUpVipFuncTpl(vip), table.GetMarkVipFuncTpl(HuntComfort::callUp));
    EXPECT_EQ(table.GetCallUpVipFuncTpl(4), nullptr);

    const auto isOpen = [](int vipAsked, int levelAsked, int vip, int level) {
        return MarkTemplateMgr::IsVipFuncOpen({HuntComfort::autoMerge, vipAsked, levelAsked, 0, 0}, vip, level);
    };
    EXPECT_TRUE(isOpen(5, 40, 5, 1) && isOpen(5, 40, 0, 40) && isOpen(-1, -1, 0, 1));
    EXPECT_FALSE(isOpen(5, 40, 4, 39) || isOpen(5, -1, 4, 99) || isOpen(-1, 40, 9, 39));
}

TEST_F(MarkRules, ForetellsWhoAbsorbsWhom)
{
    const struct {
        uint32_t moved, lying;
        const char* told;
    } cases[] = {
        {101, 501, "[烈火印]将吞噬[青藤印]获得40点经验"},
        {201, 101, "[磐石印]将吞噬[青藤印]获得40点经验"},
        {201, 102, "[青藤印]将吞噬[磐石印]获得40点经验"},
        {801, 101, "[青藤印]将吞噬[经验印]获得410点经验升到3级"},  // the chain ends there
        {710, 802, "[饕餮印]将吞噬[惊雷印]获得250点经验"},
        {709, 710, "[9级惊雷印]将吞噬[满级惊雷印]获得250点经验"},
        {710, 709, "[惊雷印]将吞噬[惊雷印]获得250点经验"},
        {804, 301, "[流水印]将吞噬[残破印]获得10点经验"},
    };
    const auto markOf = [](uint32_t id) {
        return Player_Mark{.markId = id, .experience = 10, .level = uint8_t(g_MarkTemplateMgr.GetMarkTpl(id)->level)};
    };
    for (const auto& one : cases) {
        const UIYesNoMsg::Question question = mergeQuestion(markOf(one.moved), markOf(one.lying));
        std::string told;
        for (const YesNoMsgUnit& segment : question.segments) told += segment.text;
        EXPECT_EQ(told, one.told);
        EXPECT_EQ(question.heading.empty(), one.moved != 709);
    }
}

TEST_F(MarkRules, MarksWithoutASlotOrARowAreKeptAndShowNothing)
{
    open("mark tab");
    onServer([](Visit& visit) {
        for (uint8_t i = 0; i < 12; ++i) visit.send(133).u64(900 + i).u32(101).u8(1).u8(200 + i).u32(5).u8(1).u8(1).u8(0);
        visit.send(133).u64(999).u32(4711).u8(1).u8(12).u32(5).u8(1).u8(1).u8(0);
        visit.send(119).u16(0).u32(1).u64(900).u8(8).u8(200);
    });
    EXPECT_EQ(marks.getBagMarksNum(), 19);
    EXPECT_EQ(marks.getFreePos(), 0);
    EXPECT_EQ(marks.getBagMarkByPos(12)->uid, 999u);
    EXPECT_EQ(see<MarkCell>("markBag12").uid(), 0u);
    drag(at("markBag0"), at("markBag12"));
    expectNotSent(121);
}

TEST_F(MarkRules, TheWornListStopsAtAStrangerAndMergingAllLeavesGaps)
{
    const uint64_t worn = marks.markInSlot(1, 0)->uid;
    onServer([](Visit& visit) {
        Request& list = visit.send(123);
        list.u8(2).u32(4711).u64(0).u32(1);
        for (int slot = 0; slot < 8; ++slot) list.u8(1).u64(0);
        visit.send(127).u16(0).u8(0).u64(0).u8(2).u64(0).u64(77).u32(302).u32(130).u8(2).u8(1).u8(9).u8(1).u8(0);
    });
    EXPECT_EQ(g_PartnerSystem.getPartner(1)->markSlots[0].uid, worn);
    EXPECT_EQ(marks.getBagMarksNum(), 1);
    EXPECT_EQ(marks.getBagMarkByPos(1), marks.getMarkByUId(77));
}

TEST_F(MarkRules, AOneKeyHuntThatWasNotSentOrIsLeftBlocksNothing)
{
    huntAtOnceUnanswered();
    oneKeyDraw(900);
    tap("host1");
    expectNotSent(113);
    EXPECT_EQ(marks.hunt.bag().size(), 3u) << "the draw waits";
    tap("close");
    settle();
    EXPECT_FALSE(marks.hunt.isBusy());
    EXPECT_EQ(marks.hunt.bag().size(), 4u);

    marks.hunt.CmdOnceHuntFate();
    loseConnection();
    EXPECT_FALSE(marks.hunt.isBusy());
    marks.hunt.CmdOnceHuntFate();
    EXPECT_FALSE(marks.hunt.isBusy());
}

TEST_F(MarkRules, AOneKeyHuntThatFailsSaysSoAndNeverThatItSucceeded)
{
    huntAtOnceUnanswered();
    reply(116, 1544);
    seeToast(text(1002));

    tap("一键封印");
    oneKeyDraw(900);
    reply(113, 1544);
    see("青藤印");
    seeNo(text(12561));
    seeToast(text(1002));
    tap("一键封印");
    expectSent(116, 3);
}

TEST_F(MarkRules, AFullHuntBagIsPickedUpOnce)
{
    marks.hunt.wantsAutoMerge = true;
    huntAtOnceUnanswered();
    oneKeyDraw(900);
    reply(116, 1543);
    see("青藤印");
    seeNo(text(12551));
    expectSent(117);
}

TEST_F(MarkRules, APickUpThatIsToldTwiceLeavesTheMarkAsItIs)
{
    const Player_Mark owned = *marks.getBagMarkByPos(0);
    onServer([&](Visit& visit) { visit.send(117).u16(0).u32(58).u8(0).u8(1).u64(owned.uid).u8(1).u8(0); });
    EXPECT_EQ(marks.getMarkByUId(owned.uid)->markId, owned.markId);
}

struct Mall : InWorld {
    void openMall()
    {
        MallData::CmdMallList();
        see("goods101");
        settle();
    }
    void change(uint16_t sheet, uint32_t goods, bool isOnSale, MallState state = MallState::none, uint32_t value = 0)
    {
        onServer([&](Visit& visit) {
            visit.send(1019).u16(1).u16(sheet).u32(goods).u8(unsigned(state)).u32(value).u16(0).u8(isOnSale);
        });
    }
};

TEST_F(Mall, ADoubleTapWithoutTheQuestionPaysOnce)
{
    StartLogin::setPayWinInfo(36, true);
    openMall();
    doubleTap("buy102");
    expectSent(1018);
    seeToast("购买成功");

    onServer([](Visit& visit) { visit.role().silver = 0; });  // the client does not know
    tap("buy102");
    seeToast(text(90000003));
    command("setgold 49");
    EXPECT_TRUE(findNode(MallLayer::live(), [](engine::Node& node) { return textOf(node) && *textOf(node) == "49"; }));
    tap("buy101");
    seeToast(text(20010));
    expectSent(1018);
}

TEST_F(Mall, WhatIsSoldOutForTheWeekIsBackOnMonday)
{
    StartLogin::setPayWinInfo(36, true);
    openMall();
    drag(at("goods104") + engine::Point{0, 10}, at("goods101") + engine::Point{0, 10});
    for (int i = 0; i < 5; ++i) {
        tap("buy106");
        seeToast("购买成功");
    }
    for (const int days : {3, 1}) {  // it is Thursday
        seeNo("buy106");
        for (int day = 0; day < days; ++day) command("nextday");
    }
    see("buy106");
}

TEST_F(Mall, KnowsGoodsByTheirIdThroughPushesAndTime)
{
    openMall();
    change(2, 205, true, MallState::saleEnd, 20);
    change(2, 201, false);
    change(1, 106, true, MallState::saleEnd, 5);
    EXPECT_LT(at("goods106").x, at("goods101").x);
    pass(5);
    seeNo("goods106");
    see("goods103");

    tap("珍品");
    seeNo("goods201");
    see("00:00:15");
    see("buy205");  // its flag came with the list, and does not count down
    for (const uint32_t goods : {202, 203, 204, 206}) change(2, goods, false);
    pass(15);
    seeNo("珍品");
    see("goods101");
}

TEST_F(Mall, KeepsItsPlaceAndFreesGoodsThatWereSoldOutFromTheStart)
{
    wishFor(1017);
    onServer(
        [](Visit& visit) { visit.send(1017).u16(1).u16(1).u16(2).u32(101).u8(0).u32(0).u16(3).u32(102).u8(0).u32(0).u16(0); });
    EXPECT_LT(at("goods102").x, at("goods101").x);
    see(text(2109));
    onServer([](Visit& visit) { visit.send(1020).u16(1).u16(1).u16(1).u32(101).u16(7); });
    see("buy101");

    openMall();
    drag(at("goods104") + engine::Point{0, 10}, at("goods101") + engine::Point{0, 10});
    turn(1);
    const float x = at("goods106").x;
    change(2, 201, false);
    EXPECT_EQ(at("goods106").x, x);
}

TEST_F(Mall, WritesTimesAndLimitsAsTheyAre)
{
    const struct {
        unsigned seconds;
        std::string untilEnd, untilStart;
    } cases[] = {{2 * 86400 - 1, text(8209, 1), text(2107, 1)},
                 {86400, text(8209, 1), text(2107, 1)},
                 {3661, "01:01:01", text(2108, 1, 1, 1)},
                 {0, "00:00:00", "00:00:00"}};
    for (const auto& one : cases) {
        EXPECT_EQ(MallItems::refreshTime(one.seconds, true), one.untilEnd);
        EXPECT_EQ(MallItems::refreshTime(one.seconds, false), one.untilStart);
    }
    EXPECT_EQ(g_MallConfigData.getBuyItemCount(1, 101), 2);
    EXPECT_EQ(g_MallConfigData.getBuyItemCount(1, 4711) + g_MallConfigData.getItemId(4711, 101), 0u);
}

TEST_F(Mall, TellsWhyAGoodsCannotBeBought)
{
    PlayerVO& hero = PlayerDataProxy::getPlayer();
    const auto reason = [](uint16_t sheet, uint32_t id, std::set<MallState> flags = {}) {
        return MallItems::reasonAgainst({.sheet = sheet, .id = id, .flags = std::move(flags)});
    };
    for (const bool meets : {false, true}) {
        hero.level = 54 + meets;
        hero.vipLevel = 6 + meets;
        hero.achievePoint = 499 + meets;
        EXPECT_EQ(reason(1, 105), meets ? "" : "55级可购买");
        EXPECT_EQ(reason(2, 202), meets ? "" : "VIP7可购买");
        EXPECT_EQ(reason(2, 206), meets ? "" : "需要成就点500");
    }
    for (const uint8_t vip : {2, 3, 6, 7}) {
        hero.vipLevel = vip;
        EXPECT_EQ(reason(3, 305), vip == 3 || vip == 6 ? "" : "限VIP3至VIP6");
        EXPECT_EQ(reason(3, 306), vip == 2 ? "" : "限VIP2及以下");
    }
    hero.level = 30;
    EXPECT_EQ(reason(3, 302), "");
    EXPECT_EQ(reason(3, 301, {MallState::secondFlag}), text(8206));
    EXPECT_EQ(reason(2, 204), "");
    EXPECT_EQ(reason(2, 204, {MallState::needsItem}), "需要沙金*90");
    EXPECT_EQ(reason(2, 205, {MallState::firstFlag}), text(8206));
}

}  // namespace
