// Items and shops beyond their journeys: odd tables, odd replies, and a long run beside the practice server.
#include "Components/questions/UIYesNoMsg.h"
#include "activity/recharge/GiftsTipsLayer.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/StartLogin.h"
#include "desktop/tour/items/bagHands.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Director.h"
#include "items/bag/UIGiftOpenResult.h"
#include "items/bag/UIItemCompose.h"
#include "items/bag/giftCheck.h"
#include "items/items.h"
#include "items/mall/MallConfigData.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/shops/MystShop.h"
#include "items/shops/ShopWindow.h"
#include "items/shops/UIShopItemTips.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/items/Bag.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/items/marks.h"
#include "tests/InWorld.h"
#include "tests/core/config/TableFiles.h"

#include <gmock/gmock.h>

#include <random>

using namespace zav;
using namespace desktop;
using engine::Point;
using sandbox::Visit;
using testing::ElementsAre;

// --- tables

TEST(ItemTables, ReadListsAndPairsAndSkipWhatIsMalformed)
{
    const TableFiles files;
    files.write("Config/some.dat", R"(<config><items>
        <i id="1" name="first"/>
        <i id="1" name="second" type="12" needclass="1::3" itemprice="5" baseitem="3000001001-3"
           materials="1001-2::1002-1-9:1003-4" newitem="2001"><drop rewardtype="2"/></i>
        <i id="2" type="15" newitem="2001-1">
            <drop groupno="7" itemid="70"/><drop groupno="0" itemid="5" rewardratio="1-50"/><drop groupno="3" itemid="30"/></i>
        </items></config>)");
    ItemTemplateMgr table;
    ASSERT_TRUE(table.loadOnlyItem("Config/some.dat"));
    const ItemTemplate &recipe = *table.getItem(1), &fireworks = *table.getItem(2);
    EXPECT_EQ(recipe.name, "second");
    EXPECT_EQ(recipe.stackednumber, 1);
    EXPECT_THAT(recipe.needclass, ElementsAre(1, 3));
    EXPECT_EQ(recipe.itemprice, ItemCount{});
    EXPECT_EQ(recipe.baseitem, (ItemCount{3000001001, 3})) << "all 32 bits";
    EXPECT_THAT(recipe.materials, ElementsAre(ItemCount{1001, 2}, ItemCount{1003, 4}));
    EXPECT_TRUE(recipe.newitem.empty() && recipe.contents.empty());
    EXPECT_THAT(fireworks.newitem, ElementsAre(ItemCount{2001, 1}));
    EXPECT_EQ(fireworks.contents.at(0).rewardratio, std::pair(1, 50));
    EXPECT_EQ(fireworks.groups.begin()->second.at(0).itemid, 30u);
}

TEST(ShopTables, KeepTheFirstShopAndTheLastPriceAndKnowTheirBands)
{
    const TableFiles files;
    files.write("Config/shop.dat", R"(<c><shops><s shopid="5" shoptype="2"/>
        <s shopid="3" shoptype="2"><g goodsid="9" buylimit="1"/><g goodsid="9" buylimit="2"/></s><s shopid="3"/></shops></c>)");
    files.write("Config/mystery.dat", R"(<c><t refreshtime="4"/>
        <a><w lowlevel="1" highlevel="30"/><w lowlevel="30" highlevel="60" goodsgroup20="7"/></a><b/>
        <g><i goodsgroup="7" itemid="1" mincount="1" maxcount="9"/><i goodsgroup="7" itemid="2" mincount="10" maxcount="10"/></g>
        <p><r refreshnum="5" needgold="50" needviplevel="3"/><r refreshnum="1" needgold="9"/><r refreshnum="1" needgold="10"/></p>
        </c>)");
    ShopTemplateMgr shops;
    MystShopTemplateMgr merchant;
    ASSERT_TRUE(shops.LoadConfig("Config/shop.dat") && merchant.LoadConfig("Config/mystery.dat"));
    EXPECT_EQ(shops.GetShadowPillShopId(), 3u);
    EXPECT_EQ(shops.GetGoodsTpl(3, 9)->buylimit, 1);
    EXPECT_EQ(merchant.GetMaxRefreshNumEachDay(), 5);
    EXPECT_EQ(merchant.GetConsumeGoldByRefreshNum(1), 10u);
    EXPECT_EQ(merchant.GetConsumeGoldByRefreshNum(3), 0u);
    EXPECT_EQ(merchant.GetVipLevelByRefreshNum(5), 3);
    EXPECT_EQ(merchant.GetWarehouseTplByLvl(30)->goodsgroups.back(), 7u);
    EXPECT_EQ(merchant.GetWarehouseTplByLvl(60), nullptr);
    EXPECT_EQ(merchant.GetGoodsGroupTpl(7, 10)->itemid, 2u);
    EXPECT_EQ(merchant.GetGoodsGroupTpl(7, 11), nullptr);
}

// --- the bag

namespace {

struct Items : InWorld {
    static Request&& added(Request&& out, uint64_t uid, uint32_t id, int position)
    {
        return out.u8(0).u64(uid).u32(id).u8(1).u8(position).u8(1).u8(1);
    }
    void leaveFree(int slots)
    {
        onServer([count = g_ItemsManager.getFreePos() - slots](Visit& visit) { sandbox::giveItems(visit, 2601, count); });
        ASSERT_EQ(g_ItemsManager.getFreePos(), slots);
    }
};

SvrDropItem drop(RewardType type, uint32_t id, int most, int fromLevel = 1)
{
    return {int(type), 0, fromLevel, 100, {}, id, 1, most};
}

}  // namespace

TEST_F(Items, PlacesThatDoNotExistFillNoSlot)
{
    const uint64_t ring = inBag(*this, 2501).uid;
    const auto worn = g_PartnerSystem.getMainPartner()->equipUids;
    onServer([&](Visit& visit) { visit.send(30).u16(0).u32(1).u64(ring).u8(200).u64(0).u8(250); });
    EXPECT_EQ(g_PartnerSystem.getMainPartner()->equipUids, worn);
    EXPECT_FALSE(g_ItemsManager.HasItemInBagByItemId(2501));

    leaveFree(1);
    onServer([](Visit& visit) { added(added(visit.send(37).u8(2), 7, 1001, 100), 8, 1001, 255); });
    EXPECT_TRUE(g_ItemsManager.getItemByUId(8));
    EXPECT_EQ(g_ItemsManager.getFreePos(), 0);
    EXPECT_TRUE(logged("lies outside the bag"));
}

TEST_F(Items, WhatIsSaidToBeWornIsPutOnWhenItComes)
{
    onServer([](Visit& visit) {
        visit.send(40).u16(0).u8(1).u64(0).u64(901).u32(1);
        visit.send(64).u16(0).u32(17).u8(1).u64(902);
        visit.send(37).u8(2).u8(0).u64(901).u32(2302).u8(0).u8(2).u8(1).u8(1).u8(0).u64(902).u32(2301).u8(0).u8(2).u8(1).u8(1);
    });
    EXPECT_EQ(g_PartnerSystem.getPartner(1)->equipUids[2], 901u);
    EXPECT_EQ(g_PartnerSystem.getPartner(17)->equipUids[2], 902u);
}

TEST_F(Items, WhatWasKeptElsewhereComesBackIntoTheBag)
{
    g_ItemsManager.addItem({.uid = 901, .id = 1001, .location = ItemLocation::kept});
    onServer([](Visit& visit) { added(visit.send(37).u8(1), 901, 1001, 99); });
    ASSERT_TRUE(g_ItemsManager.getBagItemByPos(99));
    EXPECT_TRUE(g_ItemsManager.getBagItemByPos(99)->isInBag());
}

TEST_F(Items, TwoTapsOnAThingCountThroughItsTip)
{
    open("role");
    openTipOf(*this, 2501);
    doubleTap(slotOf(*this, 2501));
    expectSent(30);

    tap("body 0");
    see<UIItemTips>();
    doubleTap("body 0");
    expectSent(31);
}

TEST_F(Items, TheTipOfTheLastOfTwoQuickTapsShows)
{
    open("role");
    const Point first = slotOf(*this, 2101), second = slotOf(*this, 1001);
    tap(first);
    turn(0.15f);
    engine::touchBegan(0, second);
    turn(0.1f);  // now the first one's would come between
    engine::touchEnded(0, second);
    turn(0.3f);
    see<UIItemTips>();
    see("回春丹");
}

TEST_F(Items, WhoTurnsThePageByADotMayTapThereAtOnce)
{
    open("role");
    const Point thing = slotOf(*this, 2101), firstDot = see<UIBag>().toWorld({132.5f - 2 * 19, 60});
    see<UIBag>().ShowBagPageByPos(20);
    settle();
    tap(firstDot);
    tap(thing);
    see<UIItemTips>();
}

TEST_F(Items, NothingElseIsReachedThroughATip)
{
    open("role");
    openTipOf(*this, 2101);
    const Point under = slotOf(*this, 1001);
    ASSERT_TRUE(see<UIItemTips>().holds(under));
    doubleTap(under);
    expectNotSent(32);

    const Point thing = slotOf(*this, 2101);
    drag(thing, thing - Point{60, 0}, 0.1f);
    EXPECT_EQ(UIBag::m_cur_bagpage, 1) << "from the thing itself the page still turns";
}

TEST_F(Items, AProductStaysInTheSlotOfWhatItReplaces)
{
    open("role");
    openTipOf(*this, 1004);
    const int position = inBag(*this, 2102).position;
    tap("合成");
    tap("合成");
    ASSERT_TRUE(g_ItemsManager.getBagItemByPos(position));
    EXPECT_EQ(g_ItemsManager.getBagItemByPos(position)->id, 2112u);
    see<ItemCell>("青竹剑");
}

TEST_F(Items, OneThatComesBeforeItsTableIsKnownAfterIt)
{
    onServer([](Visit& visit) { added(visit.send(37).u8(1), 7, 9001, 39); });
    open("role");
    tap(slotAt(*this, 39));
    turn(0.4f);
    EXPECT_FALSE(find<UIItemTips>());
    EXPECT_EQ(g_ItemsManager.getItemNumByType(ITEM_TYPE(77)), 0u);

    engine::writeFile(engine::files().writablePath() + "Config/activity_item.dat",
                      g_pXmlBlowFish().encipher("<c><a><i id='9001' type='77' name='月饼' iconid='item1001'/></a></c>"));
    engine::files().forget();
    ItemTemplateMgr activity;
    ASSERT_TRUE(activity.loadOnlyItem("Config/activity_item.dat"));
    g_ItemTemplateMgr.AppendDynData(activity);
    EXPECT_EQ(g_ItemsManager.getItemNumByType(ITEM_TYPE(77)), 1u);
    EXPECT_TRUE(g_ItemTemplateMgr.getItem(1001));
    openTipOf(*this, 9001);
    see("月饼");
}

TEST_F(Items, RoomCountsFreeSlotsAndStacksOfTheSameKind)
{
    leaveFree(1);  // and 12 of 20 in a stack of 1008
    EXPECT_TRUE(g_ItemsManager.canAddItem(1008, 28));
    EXPECT_FALSE(g_ItemsManager.canAddItem(1008, 29));
    EXPECT_FALSE(g_ItemsManager.canAddItem(2601, 2));
    EXPECT_FALSE(g_ItemsManager.canAddItem(424242, 1));
    EXPECT_TRUE(g_ItemsManager.canAddItemEx({{1008, 8}, {2601, 1}}));
    EXPECT_FALSE(g_ItemsManager.canAddItemEx({{1008, 9}, {2601, 1}}));
}

TEST_F(Items, AKindIsTakenOutStackByStackFromTheFirstSlotOn)
{
    g_ItemsManager.addItem({.uid = 901, .id = 1008, .position = 98, .count = 5});  // after 12 others
    g_ItemsManager.removeItem(1008, 14);
    EXPECT_EQ(g_ItemsManager.getBagItemByItemId(1008), g_ItemsManager.getItemByUId(901));
    EXPECT_EQ(g_ItemsManager.getNumByItemId(1008), 3u);
    EXPECT_EQ(g_ItemsManager.GetMaxItemPos(), 98);
    g_ItemsManager.removeItem(1008, 4);
    EXPECT_FALSE(g_ItemsManager.HasItemInBagByItemId(1008));
}

TEST_F(Items, AGiftOpensOnlyWhenTheMostThatItHoldsFits)
{
    using enum RewardType;
    leaveFree(1);
    const int markRoom = g_PlayerMarksManager.getFreePos();
    struct Case {
        std::vector<SvrDropItem> all, oneOf;
        uint16_t result;
    };
    const Case cases[] = {
        {{drop(item, 2601, 1), drop(silver, 0, 9999)}, {}, 0},
        {{drop(item, 2601, 2)}, {}, 1906},
        {{drop(item, 2601, 2, 51)}, {}, 0},
        {{drop(item, 2601, 1), drop(item, 2501, 1)}, {}, 1900},
        {{}, {drop(item, 2601, 1), drop(item, 2501, 1)}, 0},
        {{}, {drop(item, 2601, 1), drop(item, 2501, 2)}, 1906},
        {{drop(partner, 11, 1)}, {}, 1905},
        {{drop(partner, 20, 1)}, {}, 0},
        {{drop(mark, 101, markRoom)}, {}, 0},
        {{drop(mark, 101, markRoom + 1)}, {}, 1907},
        {{drop(mark, 101, markRoom), drop(mark, 201, 1)}, {}, 1907},
        {{drop(holyWeapon, 121, 96), drop(gem, 101, 50)}, {}, 0},
        {{drop(holyWeapon, 121, 97)}, {}, 1908},
        {{drop(holyWeapon, 121, 96), drop(holyWeapon, 221, 1)}, {}, 1908},
        {{drop(gem, 101, 51)}, {}, 1909},
        {{drop(item, 424242, 1)}, {}, 0},  // which the table lacks
    };
    for (const Case& c : cases) {
        ItemTemplate gift = *g_ItemTemplateMgr.getItem(1801);
        gift.contents = c.all;
        gift.groups = {{1, c.oneOf}};
        EXPECT_EQ(CanOpenGiftItem(gift), c.result) << "case " << &c - cases;
    }

    leaveFree(0);
    g_ItemsManager.CmdUseItem(inBag(*this, 1801).uid, 1);
    seeToast(text(12305));
    expectNotSent(32);
}

TEST_F(Items, TheResultOfAGiftAddsUpAndShowsTwelve)
{
    ItemUse use{1801, {{2, 2, 1001}, {3, 2, 1001}, {9, 16, 0}}};
    for (uint32_t id : {1002, 1003, 1004, 1005, 1006, 1007, 1008, 1401, 1402, 1501, 1502, 1503})
        use.gifts.push_back({1, 2, id});
    PopUpManager::addPopUp(true, engine::make<UIGiftOpenResult>(use));
    see("回春丹×5");
    see("碧水秘药×1");
    seeNo("紫电秘药×1");
    EXPECT_EQ(UIGiftOpenResult::GetOneGiftText({9, 16, 0}), "");
    EXPECT_EQ(UIGiftOpenResult::GetOneGiftText({1, 10, 11}), "伙伴：小桃");
}

TEST_F(Items, GiftsRiseOneAfterTheOtherFromTheSlotOfTheirItem)
{
    open("role");
    const Point slot = slotOf(*this, 1802), start = see<UIBag>().GetItemPointInWorld(inBag(*this, 1802).uid);
    EXPECT_EQ(start, slot);
    EXPECT_EQ(see<UIBag>().GetItemPointInWorld(4711), engine::director().center());

    auto* result = PopUpManager::addPopUp(engine::make<UIGiftOpenResult>(ItemUse{1802, {{2, 2, 1001}, {1, 2, 1002}}}));
    settle();
    result->PlayOneGiftAni(start);
    for (const char* gift : {"回春丹×2", "精铁×1"}) {
        turn(0.5f);
        const engine::Node* rising =
            engine::findNode(result, [](engine::Node& node) { return node.color() == engine::kGreen; });
        ASSERT_TRUE(rising);
        EXPECT_EQ(*textOf(*rising), gift);
        EXPECT_NEAR(rising->toWorld(rising->size().center()).y, slot.y, 4) << "it began 20 lower";
        turn(1.5f);
    }
}

TEST_F(Items, ARefusedComposingCanBeTriedAgain)
{
    UIItemCompose::open(inBag(*this, 1005).uid);
    server().beSilent();
    tap("合成");
    server().beSilent(false);
    onServer([](Visit& visit) { visit.refuse(41, 0x600); });  // its low byte alone would be a success
    EXPECT_TRUE(UIItemCompose::live());
    tap("合成");
    expectSent(41, 2);
}

TEST_F(Items, ALateReplyClosesOnlyTheWindowOfWhatWasComposed)
{
    UIItemCompose::open(inBag(*this, 1005).uid);
    server().holdReplies(true);
    tap("合成");
    tap("close");
    UIItemCompose::open(inBag(*this, 1007).uid);
    server().holdReplies(false);
    seeToast(text(2100));
    see("铁虎拳套");
}

TEST_F(Items, TheStrengtheningTabFollowsTheTeamAndWhatItWears)
{
    open("strengthening");
    g_ItemsManager.CmdEquipOff(g_PartnerSystem.getMainPartner()->equipUids[2], 1);
    seeNo("赤鳞甲");
    seeNo("Lv.11");

    command("addpartner 20");
    see("惊雷");
    g_PartnerSystem.CmdLeavePartnerTeam(20);
    see("精铁盔");
    tap("wear 2");
    see("赤鳞甲");
}

TEST_F(Items, StrengtheningEndsAtTheHerosLevelAndAtTheTop)
{
    const uint64_t weapon = g_PartnerSystem.getMainPartner()->equipUids[0];
    open("strengthening");
    const auto& button = see<UIButton3>("strengthen");
    command("setmoney 2600");  // exactly its cost
    EXPECT_TRUE(button.isEnabled());
    PlayerDataProxy::changeLevel(9);
    EXPECT_FALSE(button.isEnabled());
    see("强化费用：2600银币");

    PlayerDataProxy::changeLevel(50);
    onServer([&](Visit& visit) { visit.send(36).u16(0).u64(weapon).u8(20).u32(1); });
    EXPECT_FALSE(button.isEnabled());
    seeNoPart("强化费用");
}

// --- shops

TEST_F(Items, NothingIsBoughtThroughAWindowOrATip)
{
    open("item shop");
    const Point buy = at("buy 木剑");
    tap(at("buy 皮拳套") - Point{135, 0});
    tap(buy - Point{15, 0});
    see<UIShopItemTips>();

    openTipOf(*this, 1005);
    tap("合成");
    settle();
    EXPECT_FALSE(find<UIItemTips>());
    tap(buy);
    expectNotSent(202);
}

TEST_F(Items, ASecondTapBuysNothingThatHasJustComeUnderIt)
{
    const auto tapAgain = [this](std::string_view what) {
        const Point same = at(what);
        tap(same);
        turn(0.5f);
        tap(same);
    };
    desktop::talkTo(*this, 1002);
    tapAgain("购买装备");
    see("buy 木剑");
    expectNotSent(202);
    open("merchant");
    tap("refresh");
    tapAgain("确定");
    expectSent(206);
    expectNotSent(205);
}

TEST_F(Items, ATapOnAButtonClosesATipAndCounts)
{
    open("item shop");
    tap(at("buy 皮拳套") - Point{135, 0});
    see<UIShopItemTips>();
    tap("整理");
    EXPECT_FALSE(find<UIShopItemTips>());
    expectSent(42);
}

TEST_F(Items, ATouchThatTheGuideHoldsBackLeavesTheTipThatItPointsAt)
{
    command("additem 1803");
    PlayerDataProxy::changeLevel(10);
    open("role");
    openTipOf(*this, 1803);
    see("hole");
    tap("强化");
    tap("使用");
    expectSent(32);
}

TEST_F(Items, TheFirstVisitPointsAtAGiftThatCanBeOpened)
{
    enterAsNewRole();
    command("additem 1803");  // for level 10
    const Player_Item early = inBag(*this, 1803);
    g_ItemsManager.CmdMoveItem(early.uid, early.position, inBag(*this, 1801).position);
    PlayerDataProxy::getPlayer().openModules[100] = true;
    open("role");
    turn(0.5f);
    const Point guided = at("hole");
    EXPECT_NEAR(guided.x, slotOf(*this, 1801).x, 5);
}

TEST_F(Items, InAShopGiftsOpenAndASoldPackageShowsItsContents)
{
    open("activity shop");
    openTipOf(*this, 1801);
    tap("使用");
    see("银币×2000");
    tap("确定");

    doubleTap(slotOf(*this, 1802));
    doubleTap(at("buy back 远行宝箱") - Point{135, 0});
    see<GiftsTipsLayer>();
    tap(text(3103));
    turn(0.5f);
    EXPECT_FALSE(find<GiftsTipsLayer>());
}

TEST_F(Items, TheActivityShopClosesWhenItsWaresChange)
{
    open("activity shop");
    onServer([](Visit& visit) { visit.send(5012); });
    seeNo("buy 金叶子");
}

TEST_F(Items, TheBuyBackPriceIsRedByWhatItShows)
{
    g_ItemsManager.CmdEquipOff(g_PartnerSystem.getMainPartner()->equipUids[0], 1);  // worth 100, and 1800 for its level
    open("item shop");
    doubleTap(slotAt(*this, g_ItemsManager.getFirstFreeBagPos() - 1));
    command("setmoney 1899");
    EXPECT_EQ(see("售价：1900银币").color(), engine::kRed);
    command("setmoney 1900");
    EXPECT_EQ(see("售价：1900银币").color(), engine::kWhite);
}

TEST_F(Items, TheMerchantTakesGoldOnlyAtThePriceThatHeShows)
{
    StartLogin::setPayWinInfo(23, true);
    server().beSilent();
    open("merchant");
    tap("refresh");
    expectNotSent(206);  // he has yet to show one
    tap("close");
    server().beSilent(false);

    open("merchant");
    doubleTap("refresh");
    expectSent(206);

    turn(0.3f);
    server().beSilent();
    tap("refresh");
    server().beSilent(false);
    onServer([](Visit& visit) { visit.send(206).u16(0); });  // the goods are still to come
    see("40");
}

TEST_F(Items, HisYesSweepsAwayNoGoodsThatHaveComeSinceTheQuestion)
{
    open("merchant");
    pass(int(g_MystShop.restock()->left()) - 5);
    tap("refresh");
    see("确定");
    pass(8);
    seeNo("确定");
}

TEST_F(Items, TheMerchantIsAskedOnceMoreWhenOurClockIsEarly)
{
    open("merchant");
    settle();
    timesSent(210);
    server().beSilent();
    const auto asksAfter = [this](uint64_t secondsLeft) {
        onServer([=](Visit& visit) { visit.send(201).u8(0).u64(secondsLeft).u8(0); });
        pass(3);
        return timesSent(210);
    };
    EXPECT_EQ(asksAfter(2), 1);
    EXPECT_EQ(asksAfter(0), 1);
    EXPECT_EQ(asksAfter(0), 0);
}

TEST_F(Items, TheMerchantsLogAndGoodsSurviveUnknownItems)
{
    open("merchant");
    onServer([](Visit& visit) {
        visit.send(201).u8(2).u32(424242).u8(1).u8(0).u32(1003).u8(1).u8(0).u64(0).u8(0);
        for (int i = 0; i < 50; ++i) visit.send(207).text("客" + std::to_string(i)).u32(i == 48 ? 424242 : 1001);
    });
    turn(1);
    see("[客49] ");
    seeNo("[客48] ");
    EXPECT_EQ(g_MystShop.records().size(), 40u);
    tap("buy 沙金");
    expectSent(request(205).u32(1003).u8(1));
    expectSent(210);  // no countdown ran, so none ended
}

TEST_F(Items, AnotherOperatorsMallShowsAllGoodsAndCanBeClosed)
{
    constexpr int kSheets[] = {1, 2, 3, 4, 5, 99};
    std::string goods, names;
    for (const int sheet : kSheets) {
        goods += formatText("<g sheetid='%d' goodsid='%d' itemtype='1'/>", sheet, sheet);
        names += formatText("<s sheetid='%d' sheetname='第%d页'/>", sheet, sheet);
    }
    engine::writeFile(engine::files().writablePath() + "Config/market.dat",
                      g_pXmlBlowFish().encipher("<c><g>" + goods + "</g><s>" + names + "</s></c>"));
    engine::files().setSearchPaths({engine::files().writablePath()});
    ASSERT_TRUE(g_MallConfigData.LoadConfig("Config/market.dat"));
    onServer([&](Visit& visit) {
        Request& list = visit.send(1017);
        list.u16(std::size(kSheets));
        for (const int sheet : kSheets) list.u16(sheet).u16(1).u32(sheet).u8(0).u32(0).u16(0);
    });
    open("mall");
    tap("第99页");
    see<engine::Widget>("mChkpack").setChecked(false);  // as a layout may have it at first
    tap("第1页");
    tap("第99页");
    see("goods99");
    tap("mBtnexit");
    seeNo("goods99");
}

TEST(ItemsOnAWideScreen, TipsStayOnItAndCarryingWorks)
{
    Tour tour({.pixels = {1422, 640}});
    tour.enterAsVeteran();
    tour.open("role");
    const Point ring = slotOf(tour, 2502);
    tour.drag(ring, tour.at("body 4"), 0.2f, 0.3f);
    tour.expectSent(30);

    const engine::Size screen = engine::director().size();
    showItemTip(*engine::director().scene(), {screen.width - 1, 1}, 2302);
    const engine::Rect card = tour.see<UIShopItemTips>().bounds();
    EXPECT_FLOAT_EQ(card.right(), screen.width);
    EXPECT_FLOAT_EQ(card.bottom(), 0);
    tour.finish();
}

// --- a long run

void doSomethingWithMarks(Tour& tour, std::mt19937& dice)
{
    PlayerMarksManager& marks = g_PlayerMarksManager;
    const auto below = [&](size_t count) { return uint8_t(dice() % count); };
    const auto anyPlace = [&](size_t count) { return below(3) ? std::optional(below(count)) : std::nullopt; };
    const Player_Mark mark = std::next(marks.marks().begin(), below(marks.marks().size()))->second;
    const auto drawn = marks.hunt.bag();
    const uint64_t drawnUid = drawn.empty() ? 0 : drawn[below(drawn.size())]->uid;
    uint32_t partner = std::array{1u, 12u, 13u}[below(3)];
    if (mark.place == MarkPlace::extensionBag) partner = kExtensionBag;
    for (const uint32_t id : {1u, 12u, 13u})
        if (marks.markInSlot(id, mark.position) == marks.getMarkByUId(mark.uid)) partner = id;

    using Deeds = std::vector<std::function<void()>>;
    const Deeds hunting{[&] { marks.hunt.CmdHuntFate(1 + below(2)); }, [&] { marks.hunt.CmdHuntFate(1); },
                        [&] { below(4) ? marks.hunt.CmdPickupFate(drawnUid) : marks.hunt.CmdOncePickupFate(); },
                        [&] { below(2) ? marks.hunt.CmdSelloutFate(drawnUid) : marks.hunt.CmdOnceSelloutFate(); },
                        [&] { below(8) ? marks.CmdMarkExchange(101 + 100 * below(8)) : marks.CmdOnceSwallowAllMarks(false); }};
    const Deeds inBag{[&] { marks.CmdEquipOn(mark.uid, partner, anyPlace(8)); },
                      [&] { marks.CmdSaveToExtBag(mark.uid, anyPlace(8)); },
                      [&] { marks.CmdMoveMark(partner, mark.uid, below(16)); }};
    const Deeds inSlot{[&] { marks.CmdMoveMarkOnBody(mark.uid, partner, below(8)); },
                       [&] {
                           partner ? marks.CmdEquipOff(mark.uid, partner, anyPlace(16))
                                   : marks.CmdRemoveFromExtBag(mark.uid, anyPlace(16));
                       }};
    const Deeds& deeds = below(2) ? hunting : mark.place == MarkPlace::bag ? inBag : inSlot;
    PopUpManager::removeAllPopUp();  // toasts
    deeds[below(deeds.size())]();
    if (UIYesNoMsg::live()) tour.tap(text(1020));
}

void expectTheMarksOfTheServer(Tour& tour)
{
    const PlayerMarksManager& marks = g_PlayerMarksManager;
    sandbox::Marks theirs;
    tour.onServer([&](Visit& visit) { theirs = visit.kept<sandbox::Marks>(); });
    ASSERT_EQ(marks.marks().size() + marks.hunt.bag().size(), theirs.all.size());
    ASSERT_EQ(marks.fragments(), theirs.fragments);
    for (const sandbox::Mark& their : theirs.all) {
        const Player_Mark* ours = their.place == MarkPlace::huntBag ? marks.hunt.FindMarkInTmpBag(their.uid)
                                  : their.place == MarkPlace::bag   ? marks.getBagMarkByPos(their.position)
                                                                    : marks.markInSlot(their.wearer, their.position);
        ASSERT_TRUE(ours) << "mark " << their.id;
        ASSERT_EQ(std::tuple(ours->uid, ours->markId, ours->place, ours->experience, ours->unlocked[1]),
                  std::tuple(their.uid, their.id, their.place, their.experience, their.isAwake));
    }
}

TEST_F(Items, StayThoseOfTheServerWhateverThePlayerDoes)
{
    std::mt19937 dice(7);
    const auto below = [&](size_t count) { return int(dice() % count); };
    const auto anyOf = [&](const auto& map) { return std::next(map.begin(), below(map.size()))->first; };
    PlayerShop& shop = g_PlayerShopMgr.ordinaryShop;
    for (int step = 0; step < 1200; ++step) {
        const Player_Item item = *g_ItemsManager.getItemByUId(anyOf(g_ItemsManager.items()));
        const uint32_t partner = std::array{1u, 12u, 13u}[size_t(below(3))], shopId = 1 + below(3);
        const std::function<void()> deeds[] = {
            [&] { shop.CmdBuyItem(shopId, anyOf(shop.tables().GetShopTpl(shopId)->goods)); },
            [&] { shop.CmdBuyItem(3, 1008); },
            [&] { shop.CmdSellItem(shopId, item.uid); },
            [&] { shop.CmdReBuyItem(shopId, shop.rebuyItems().empty() ? 0 : anyOf(shop.rebuyItems())); },
            [&] { g_ItemsManager.CmdMoveItem(item.uid, item.position, below(40)); },
            [&] { g_ItemsManager.CmdEquipOn(item.uid, getPosByEquipType(item.tpl()->type), partner); },
            [&] { g_ItemsManager.CmdEquipOff(item.uid, partner, below(100)); },
            [&] { g_ItemsManager.CmdConfirmItem(partner, item.uid); },
            [&] { g_ItemsManager.CmdUseItem(item.uid, partner); },
            [&] { g_ItemsManager.CmdComposeItem(item.uid, true); },
            [&] { g_ItemsManager.CmdMakeItem(item.uid, 0, 0, true); },
            [&] { below(8) ? g_ItemsManager.CmdSortBagItem() : g_ItemsManager.CmdDestroyItem(item.uid); },
        };
        deeds[below(std::size(deeds))]();
        doSomethingWithMarks(*this, dice);
        pass(1);
        if (step % 20 != 0) continue;

        ASSERT_NO_FATAL_FAILURE(expectTheMarksOfTheServer(*this)) << "after step " << step;
        std::vector<sandbox::Item> theirs;
        onServer([&](Visit& visit) { theirs = visit.kept<sandbox::Bag>().items; });
        ASSERT_EQ(g_ItemsManager.items().size(), theirs.size()) << "after step " << step;
        for (const sandbox::Item& their : theirs) {
            const Player_Item* ours =
                their.wearer ? g_ItemsManager.getItemByUId(g_PartnerSystem.getPartner(their.wearer)->equipUids[their.position])
                             : g_ItemsManager.getBagItemByPos(their.position);
            ASSERT_TRUE(ours) << "item " << their.id << " after step " << step;
            ASSERT_EQ(std::tuple(ours->uid, ours->id, ours->isInBag(), ours->position, ours->count, ours->strengthenLevel),
                      std::tuple(their.uid, their.id, their.wearer == 0, their.position, their.count, their.level))
                << "after step " << step;
        }
    }
    for (const uint16_t code : {30,  31,  32,  33,  34,  36,  40,  41,  42,  113, 114, 115, 117,
                                118, 119, 120, 121, 124, 125, 127, 128, 131, 132, 202, 203, 204})
        EXPECT_GT(timesSent(code), 0) << code;
}
