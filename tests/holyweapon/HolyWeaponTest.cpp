// Holy weapons and gems: rules, refusals and odd replies. The main paths are parts of the tour.
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "core/text/Util.h"
#include "desktop/tour/holyweapon/weaponHands.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "holyweapon/gems/GemstoneTips.h"
#include "holyweapon/holyweapon.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weaponTexts.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/holyweapon/Armoury.h"
#include "tests/InWorld.h"
#include "tests/core/config/TableFiles.h"

#include <random>

using namespace zav;
using namespace desktop;
using sandbox::Armoury;
using sandbox::Visit;

namespace {

ArticaftData& data = g_ArticaftData;

// --- the table

struct HolyTable : testing::Test {
    void load(const std::map<int, std::string>& rowsBySection)
    {
        std::string xml = "<all>";
        for (int section = 1; section <= rowsBySection.rbegin()->first; ++section)
            xml += "<s>" + (rowsBySection.contains(section) ? rowsBySection.at(section) : "") + "</s>";
        files.write("Config/holyweapon.dat", xml + "</all>");
        ASSERT_TRUE(table.LoadConfig("Config/holyweapon.dat"));
    }
    TableFiles files;
    HolyTemplateMgr table;
};

TEST_F(HolyTable, SectionsCountByTheirPlaceAndAreReplacedWhole)
{
    load({{1, "<r id='1' holenum='9'/><r id='1' holenum='2'/>"},
          {10, "<r gemid='1' itemtype='2'><r minnum='4'/><r/></r><r gemid='2' itemtype='1'><r/></r>"},
          {12, "<r index='7'/><r index='2'/>"},
          {18, "<r refineopen='10'/><r refineopen='30'/>"},
          {19, "<r silvermaterial='5' silvercostnum='3'/>"}});
    EXPECT_EQ(table.GetHWTpl(1)->holenum, 5);
    EXPECT_EQ(table.GetGemTpl(1)->rewards.size(), 2u);
    EXPECT_TRUE(table.GetGemTpl(2)->rewards.empty());
    EXPECT_EQ(table.goldHolyMaxIndex, 7);
    EXPECT_EQ(table.refineOpenLevel, 30u);
    EXPECT_EQ(table.GetArticaftSealInfo(eAFSealType::silver)->cost, 3);

    load({{1, "<r id='2'/>"}});
    EXPECT_FALSE(table.GetHWTpl(1) || table.GetArticaftSealInfo(eAFSealType::silver) || table.refineOpenLevel);
}

TEST_F(HolyTable, FeedingWalksUpTheLevelsAndEndsAtTheTopAtAGapAndInARing)
{
    load({{1,
           "<r id='1' leveluptotalexp='10' nexthwid='2'/><r id='2' leveluptotalexp='30' nexthwid='3'/>"
           "<r id='3' leveluptotalexp='-1' nexthwid='1'/><r id='4' leveluptotalexp='1' nexthwid='99'/>"
           "<r id='5' leveluptotalexp='1' nexthwid='6'/><r id='6' leveluptotalexp='1' nexthwid='5'/>"}});
    const std::array<uint64_t, 3> cases[] = {{1, 9, 1}, {1, 10, 2}, {1, 30, 3}, {1, 1ull << 40, 3}, {4, 50, 4}, {5, 50, 6}};
    for (const auto& [from, exp, reached] : cases)
        EXPECT_EQ(table.testAddExp(*table.GetHWTpl(uint32_t(from)), exp).id, reached) << from << " with " << exp;
}

TEST_F(HolyTable, RollsFallIntoTheRangesOfTheWeights)
{
    load({{2, "<r randattrid='1' attr='4' weight='3'/><r randattrid='1' attr='6' weight='2'/>"},
          {4,
           "<r drawtype='1' hwid='7' weight='5' isweightadd='1'/><r drawtype='2' weight='9'/><r drawtype='1' hwid='8' "
           "weight='4'/>"},
          {5, "<r weightadd='10'/>"},
          {13, "<r hwid='1' weight='2'/><r hwid='2' weight='3'/>"}});
    EXPECT_EQ(table.GetHwDrawMaxRand(1, 2), 29u);
    EXPECT_EQ(table.GetHwDrawTpl(1, 25)->hwid, 7u);
    EXPECT_EQ(table.GetHwDrawTpl(1, 26)->hwid, 8u);
    EXPECT_EQ(table.GetGoldHolyGeneTplByRandVal(3)->hwid, 2u);
    EXPECT_EQ(table.GetRandAttrTplMaxRandVal(1), 5u);
    EXPECT_EQ(table.GetRandAttrTpl(1, 2, {4})->attr, 6u);
    EXPECT_EQ(table.GetRandAttrTpl(1, 3, {4}), nullptr);
}

// --- in the world

struct HolyWeapons : InWorld {
    void SetUp() override
    {
        InWorld::SetUp();
        openWeapons(*this);
        best = weaponIn(*this, "weaponBag0");
    }
    void openForBest(std::string_view window)
    {
        tap("weaponBag0");
        tap(window);
        settle();
    }
    void push(Request&& message)
    {
        server().push(*message.packet());
        settle();
    }
    uint64_t best = 0;
};

TEST_F(HolyWeapons, NamesAndColoursFollowTheirCodes)
{
    EXPECT_EQ(attributeText({.attrType = 27, .value = 1234}), "伤害加成:12.3%");
    EXPECT_EQ(bonusText({.attrType = 13, .bonusValue = 1234}), "+ 1234");
    for (const auto& [code, style] : std::map<std::string, int>{{"", 0}, {"A", 0}, {"B1", 1}, {"S", 18}, {"T", 0}})
        EXPECT_EQ(getColor(code), style) << code;
    EXPECT_EQ(getAttributeColor({.bagId = 1, .attrType = 13, .value = 26}), 13);
    EXPECT_EQ(getAttributeColor({.bagId = 1, .attrType = 13, .value = 999}), 9);

    tap("weaponBag1");
    see("0/150");
    push(Request(905, 0).u16(0).u64(weaponIn(*this, "weaponBag1")).u32(243).u32(3).u32(700).u8(7).u32(0).u8(0).u32(0));
    seeNoPart("700/");  // the top level
}

TEST_F(HolyWeapons, TheSwitchesWorkBeforeTheGemsHaveCome)
{
    server().holdReplies(true);
    tap("宝石");
    tap("装配");
    server().holdReplies(false);
    see("weaponBag0");
    seeNo("gemBag0");
    tap("宝石");
    see("gemBag0");
}

TEST_F(HolyWeapons, AReplyIsDrawnOnThePartnerWhomItConcerns)
{
    server().holdReplies(true);
    carry(*this, "weaponBag0", "weaponSlot0");
    tap("wearer11");
    server().holdReplies(false);
    settle();
    EXPECT_EQ(weaponIn(*this, "weaponBag0"), 0u);
    EXPECT_EQ(weaponIn(*this, "weaponSlot0"), 0u);
}

TEST_F(HolyWeapons, ARefusedLockIsTakenBack)
{
    tap("weaponBag0");
    server().refuseNextRequest(1);
    tap("lock");
    tap("lock");
    expectSent(918, 2);
    EXPECT_TRUE(data.GetHW(best)->locked) << "the second tap asked for the lock again";
}

TEST_F(HolyWeapons, FoodStaysPutWhileItIsOfferedAndAfterARefusal)
{
    openForBest("升级");
    const uint64_t first = weaponIn(*this, "weaponBag0"), second = weaponIn(*this, "weaponBag1");
    tap("weaponBag0");
    tap("weaponBag1");
    server().beSilent();
    tap("吞噬");
    for (const char* tapped : {"food0", "weaponBag2", "吞噬"}) tap(tapped);
    see("可得经验：120");
    push(Request(905, 0).u16(77));  // has no text
    expectSent(905);
    tap("吞噬");
    expectSent(request(905).u64(best).u8(2).u64(first).u64(second));

    push(Request(905, 0).u16(0).u64(best).u32(151).u32(1).u32(100).u8(6).u32(0).u8(1).u64(first).u32(0));
    see("可得经验：60");
    see("160/200");
    tap("food1");
    see("100/200");
}

TEST_F(HolyWeapons, TheNineteenthFoodIsRefused)
{
    onServer([](Visit& visit) { visit.give(RewardType::holyWeapon, 10, 121); });
    data.CmdAskHWList();
    drag(at("weaponBag12"), at("weaponBag15"));
    turn(0.2f);
    openForBest("升级");
    for (int cell = 0; cell < 19; ++cell) {
        if (cell == 12) drag(at("weaponBag3"), at("weaponBag0")), turn(0.2f);
        tap(formatText("weaponBag%d", cell));
    }
    seeToast(text(5024));
}

TEST_F(HolyWeapons, WashingGoesOnAfterEachRefusal)
{
    openForBest("洗炼");
    server().refuseNextRequest(1943);
    tap("洗炼一次");
    tap("确定");
    seeToast("洗练功能40级开启");
    tap("洗炼一次");
    tap("确定");
    for (const char* choice : {"保留", "放弃"}) {
        server().refuseNextRequest(1942);
        tap(choice);
        seeToast(text(5050));
    }
    tap("保留");
    see("洗炼一次");
}

TEST_F(HolyWeapons, AGoldDrawThatIsFreeByHisYesCostsNothing)
{
    const auto& today = data.draws(2);
    data.CmdAskGenerateInfo();
    tap("draw2");
    expectSent(902);
    turn(4);
    tap(engine::director().center());
    tap("draw2");
    pass(int(today.drawCountdown.left()) + 1);
    const uint32_t gold = hero().gold;
    tap("确定");
    expectSent(request(902).u8(2).u8(unsigned(DrawMode::free)));
    EXPECT_EQ(hero().gold, gold);
}

TEST_F(HolyWeapons, WhoWantsToKeepAfterAllWhenHeHasGivenUpPaysForNoOtherWash)
{
    openForBest("洗炼");
    tap("洗炼一次");
    tap("确定");
    const engine::Point keep = at("保留");
    tap("放弃");
    tap(keep);
    seeNo("确定");
    tap(keep);
    tap("取消");

    const engine::Point once = at("洗炼一次"), lock = at("lock1");
    tap(once);
    tap("确定");
    tap("保留");
    tap(lock);  // what he means at once counts
    tap(once);
    tap("确定");
    PacketReader in = expectSent(916, 3);
    in.u64(), in.u16(), in.u8();
    EXPECT_TRUE(in.flag());
}

TEST_F(HolyWeapons, OnlyAResultOfThisWeaponCanBeKept)
{
    const uint64_t other = weaponIn(*this, "weaponBag1");
    const auto oneResult = [](Request&& out) {
        return std::move(out.u8(1).u8(1).u32(1).u8(13).u32(777).u8(1).u32(10).u8(0).text("J"));
    };
    openForBest("洗炼");
    push(oneResult(Request(916, 0).u16(0).u64(other)).u8(1).u32(5));
    seeNo("保留");
    push(Request(916, 0).u16(0).u64(best).u8(0).u8(1).u32(5));
    tap("保留");
    expectNotSent(917);
    const engine::Point keep = at("保留");
    server().push(*oneResult(Request(925, 0).u32(1).u64(best).u8(1)).packet());
    turn(0.9f);
    tap(keep);
    expectNotSent(917);  // who still taps on has not seen it yet
    see("命中:777");
    tap("保留");
    expectSent(request(917).u64(best).u8(0));
}

TEST_F(HolyWeapons, ComposingGoesOnAfterARefusal)
{
    tap("宝石");
    carry(*this, "gemBag0", "composeSource");
    server().refuseNextRequest(5);
    tap("合成");
    seeToast(text(5046));
    tap("合成");
    expectSent(908, 2);
}

TEST_F(HolyWeapons, AGemThatIsTakenOutGoesToTheStackThatTheReplyNames)
{
    push(Request(907, 0).u8(2).u64(1).u32(101).u32(5).u64(2).u32(101).u32(7));
    const auto inlayAndTakeOut = [&](bool isNew, uint64_t stack, uint32_t count) {
        push(Request(906, 0).u16(0).u64(best).u8(0).u32(101).u32(0).u32(0).u8(0).u64(1).u32(4).u8(0));
        push(Request(911, 0).u16(0).u64(best).u8(0).u32(0).u8(isNew).u64(stack).u32(count).u32(0).u8(0));
        return std::pair(data.GetStone(1)->count, data.GetStone(2)->count);
    };
    EXPECT_EQ(inlayAndTakeOut(false, 2, 8), std::pair(4u, 8u));
    EXPECT_EQ(inlayAndTakeOut(true, 9, 1), std::pair(5u, 8u)) << "a new stack joins the first of its kind";
}

TEST_F(HolyWeapons, AGemThatReplacesItsLikeIsBackInItsStack)
{
    for (const uint32_t held : {15, 1}) {
        push(Request(907, 0).u8(1).u64(1).u32(101).u32(held));
        Request reply(906, 0);
        reply.u16(0).u64(best).u8(0).u32(101).u32(0).u32(0).u8(0).u64(1).u32(held - 1);
        push(reply.u8(1).u8(0).u64(1).u32(101).u32(held));
        ASSERT_TRUE(data.GetStone(1));
        EXPECT_EQ(data.GetStone(1)->count, held);
    }
}

TEST_F(HolyWeapons, AFullGemBagTakesOnlyKindsThatItHolds)
{
    Request list(907, 0);
    list.u8(51);
    for (uint32_t i = 1; i <= 51; ++i) list.u64(i).u32(100 + i).u32(1);
    push(std::move(list));
    EXPECT_EQ(freeGemPlaces(), 0u);
    EXPECT_TRUE(hasRoomForGems({{101, 9}}));
    EXPECT_FALSE(hasRoomForGems({{501, 1}}));
}

TEST_F(HolyWeapons, AGemsTipTurnsToAnotherStack)
{
    push(Request(907, 0).u8(2).u64(1).u32(101).u32(5).u64(2).u32(501).u32(7));
    tap("宝石");
    tap("gemBag0");
    auto& tip = see<GemstoneTips>();
    const std::string first = g_HolyTemplateMgr.GetGemTpl(101)->text, second = g_HolyTemplateMgr.GetGemTpl(501)->text;
    const bool showedFirst = sees(first);
    tip.refresh(showedFirst ? 2 : 1, {200, 150});
    see(showedFirst ? second : first);
    seeNo(showedFirst ? first : second);
    EXPECT_EQ(tip.toWorld({0, tip.size().height}).y, 150);
    tip.refresh(99, {0, 0});
    EXPECT_EQ(tip.toWorld({}).x, 200) << "there is no such stack";
}

TEST_F(HolyWeapons, TheForgeCountsToMidnightAndNeverBelowZero)
{
    openForge();
    settle();
    push(Request(913, 0).u8(0).u8(0).u8(1).u8(0).u8(9).u8(0).u32(500).u32(500).u32(500).u32(3));
    EXPECT_NEAR(data.draws(2).drawCountdown.left(), 86'400 - Util::getSecondNow(), 1);
    EXPECT_NEAR(data.draws(3).drawCountdown.left(), 500, 1);
    see("今日的次数已用完");  // nine gold draws of three
    see("15 %");              // after the last ratio comes the first
}

TEST_F(HolyWeapons, TheOpenForgeAsksForTheFreeDrawsOfANewDay)
{
    open("forge");
    server().beSilent();  // so the server tells of no new day either
    const auto asksAfter = [this](uint8_t freeDraws, double seconds) {
        onServer(
            [=](Visit& visit) { visit.send(913).u8(1).u8(freeDraws).u8(1).u8(0).u8(0).u8(0).u32(0).u32(0).u32(0).u32(0); });
        timesSent(913);
        engine::advanceClock(seconds);
        turn(3.1f);
        return timesSent(913);
    };
    EXPECT_EQ(asksAfter(0, 60), 0);
    EXPECT_EQ(asksAfter(0, 14 * 3600), 1);  // it was ten in the morning
    EXPECT_EQ(asksAfter(0, 1), 1);          // our clock may be early
    EXPECT_EQ(asksAfter(3, 24 * 3600), 0);
}

TEST_F(HolyWeapons, EachKindOfDrawLeavesItsOwnCountdown)
{
    constexpr unsigned kBefore = 500, kTold = 77;
    const unsigned toMidnight = 86'400 - Util::getSecondNow();
    const struct {
        uint8_t drawType;
        DrawMode mode;
        uint8_t freeLeft;
        unsigned countdown;
    } cases[] = {
        {1, DrawMode::free, 1, kTold},      {1, DrawMode::free, 0, toMidnight}, {1, DrawMode::gold, 1, kBefore},
        {2, DrawMode::free, 0, toMidnight}, {2, DrawMode::gold, 0, kTold},      {3, DrawMode::free, 0, kTold},
        {3, DrawMode::seal, 0, kBefore},
    };
    for (const auto& [drawType, mode, freeLeft, countdown] : cases) {
        push(Request(913, 0).u8(2).u8(2).u8(2).u8(0).u8(0).u8(0).u32(kBefore).u32(kBefore).u32(kBefore).u32(0));
        Request reply(902, 0);
        reply.u16(0).u8(drawType).u8(unsigned(mode)).u64(999).u32(121).u32(0).u32(1).u32(0).u8(0);
        push(reply.u8(freeLeft).u32(1).u32(kTold));
        EXPECT_NEAR(data.draws(drawType).drawCountdown.left(), countdown, 3) << int(drawType) << " by " << int(mode);
        EXPECT_EQ(data.draws(drawType).freeDrawsLeft, mode == DrawMode::seal ? 2 : freeLeft);
    }
}

TEST_F(HolyWeapons, WithoutItsMaskTheTutorialHoldsNothingBack)
{
    PlayerDataProxy::getPlayer().openModules[kHolyWeaponModule] = true;
    openWeapons(*this);
    openForBest("镶嵌");
    see("finger");
    pass(6);
    tap("跳过");
    seeNo("finger");
    carry(*this, "gemBag0", "hole2");
    expectSent(906);
    tap("返回");
    see("finger");
    pass(6);
    tap("跳过");
    carry(*this, "weaponBag1", "weaponSlot1");
    expectSent(903);
    EXPECT_FALSE(isTutorialDue());
}

// --- a long run

void expectEqual(const PlayerHolyWeapon& ours, const sandbox::Weapon& theirs)
{
    EXPECT_EQ(std::tuple(ours.templateId, ours.exp, ours.partnerId, ours.locked, ours.gemIds, ours.exAttrValue),
              std::tuple(theirs.id, theirs.experience, theirs.wearer, theirs.isLocked, theirs.gems, theirs.extraValue()));
    EXPECT_EQ(data.CalcHwExAttr(ours.uid, ours.partnerId), theirs.extraValue());
    EXPECT_EQ(ours.awaitsChoice(), !theirs.washed.empty());
    ASSERT_EQ(ours.randAttrs.size(), theirs.attributes.size());
    for (size_t i = 0; i < ours.randAttrs.size(); ++i)
        EXPECT_EQ(std::pair(ours.randAttrs[i].value, ours.randAttrs[i].bonusValue),
                  std::pair(theirs.attributes[i].value, theirs.bonusOf(theirs.attributes[i])));
}

TEST_F(HolyWeapons, AfterALongRandomRunClientAndServerHoldTheSame)
{
    std::mt19937 dice(7);
    const auto below = [&](size_t count) { return uint8_t(dice() % count); };
    const auto weapon = [&] { return std::next(data.weapons().begin(), below(data.weapons().size()))->first; };
    const auto stack = [&] { return data.gemsAscending()[below(size_t(data.GetBagStoneCount()))].uid; };
    const auto partner = [&] { return g_PartnerSystem.GetOrderedPartnerList()[below(3)]->id; };
    const auto wash = [&](uint64_t uid) {
        if (data.GetHW(uid)->awaitsChoice())
            return below(2) ? data.CmdKeepWashStoneInfo(uid, 0) : data.CmdGiveupWashStoneInfo(uid);
        data.CmdWashStoneInfo(uid, 1, std::vector<bool>(data.GetHW(uid)->randAttrs.size()));
    };
    const std::function<void()> deeds[] = {
        [&] { data.CmdGenerateHW(1 + below(3), DrawMode(below(3))); },
        [&] { data.CmdEquipOnHW(weapon(), partner(), below(4)); },
        [&] { data.CmdEquipOffHW(partner(), below(3)); },
        [&] { data.CmdHolyweaponHolyCompose(weapon(), {weapon()}); },
        [&] { data.CmdHwInlayStone(weapon(), stack(), below(3)); },
        [&] { data.CmdHwUnInlayStone(weapon(), below(2)); },
        [&] { data.CmdStoneCompose(stack(), 3); },
        [&] { data.CmdStoneBuy(101 + 100 * below(5)); },
        [&] { data.CmdHWLockInfo(weapon(), below(4) == 0); },
        [&] { wash(weapon()); },
    };
    tap("宝石");
    tap("装配");
    for (int step = 1; step <= 1500; ++step) {
        deeds[below(std::size(deeds))]();
        turn(2 * engine::kFrameSeconds);
        if (step % 250 == 0) command("nextday");
    }
    settle();

    EXPECT_GT(timesSent(905), 100);
    onServer([](Visit& visit) {
        Armoury& armoury = visit.kept<Armoury>();
        EXPECT_GT(armoury.lastUid, 80u) << "much has come and gone";
        ASSERT_EQ(data.weapons().size(), armoury.weapons.size());
        ASSERT_EQ(size_t(data.GetBagStoneCount()), armoury.stacks.size());
        for (const auto& [uid, ours] : data.weapons()) expectEqual(ours, armoury.weapons.at(uid));
        for (const ElementStone& ours : data.gemsAscending())
            EXPECT_EQ(std::pair(ours.gemId, ours.count),
                      std::pair(armoury.stacks.at(ours.uid).id, armoury.stacks.at(ours.uid).count));
        for (const PlayerPartner* wearer : g_PartnerSystem.GetOrderedPartnerList()) {
            for (uint8_t slot = 0; slot < 4; ++slot) {
                const sandbox::Weapon* worn = armoury.wornBy(wearer->id, slot);
                EXPECT_EQ(wearer->holyWeaponSlots[slot].uid, worn ? worn->uid : 0);
            }
        }
        EXPECT_EQ(data.washStoneCount, armoury.washStones);
    });
}

}  // namespace
