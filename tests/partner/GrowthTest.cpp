// Training, gold pills, inheritance and skills: the rules and mishaps that the tour does not show.
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "desktop/tour/map/taskSteps.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/skills/PlayerEsoteric.h"
#include "partner/skills/PlayerUniSkill.h"
#include "partner/skills/UIUniSkill.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/PlayerEducate.h"
#include "partner/training/UIInherit.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace zav;
using testing::ElementsAre;

namespace {

constexpr uint32_t kHero = 1, kSecond = 13;  // as the role page lists them

PlayerPartner& partner(uint32_t id) { return *g_PartnerSystem.getPartner(id); }

struct Growth : InWorld {
    void push(uint16_t code, const std::function<void(Request&)>& write)
    {
        onServer([&](sandbox::Visit& visit) { write(visit.send(code)); });
    }
    void openTraining()
    {
        UIRoleWindow::open();
        tap("培养");
    }
};

}  // namespace

// --- training

TEST_F(Growth, AResultWaitsUntilThePlayerLeavesItsPartner)
{
    openTraining();
    tap("train");
    push(74, [](Request& out) { out.u8(1).u32(kHero).u8(0); });  // nothing was left over: a late reply
    post(kPartnerChanged, kHero);
    tap("秘药");
    tap("培养");
    see("保存");
    expectNotSent(73);

    drag({150, 180}, {60, 180});
    see("培养 青岚");
    expectSent(request(73).u32(kHero));

    push(67, [](Request& out) { out.u16(0).u32(kHero).u8(0).u32(0).u32(300).u32(301).u32(302); });  // a late one
    seeNo("保存");
    tap("train");
    tap("close");
    expectSent(request(73).u32(kSecond));
}

TEST_F(Growth, AResultThatComesAfterHeWentBackIsNotDroppedUnseen)
{
    openTraining();
    server().holdReplies(true);
    tap("train");
    tap("人物");
    server().holdReplies(false);
    tap("close");
    expectNotSent(73);
    openTraining();
    see("保存");
    tap("人物");
    drag({150, 180}, {60, 180});
    tap("close");
    expectNotSent(73);  // another partner was shown
    UIRoleWindow::open(eRoleUIWindow::role, kHero);
    tap("培养");
    see("保存");
    tap("人物");
    tap("强化");
    expectSent(request(73).u32(kHero));
}

TEST_F(Growth, AResultWaitsOutAChangeOfMapButItsWindowDoesNot)
{
    openTraining();
    tap("train");
    onServer([](sandbox::Visit& visit) { sandbox::moveHero(visit, 401); });
    desktop::waitForMap(*this, 401);
    EXPECT_TRUE(PopUpManager::isPopUpClear());
    openTraining();
    see("保存");
}

TEST_F(Growth, TheTabOfTheRolesLeadsBackToTheBag)
{
    openTraining();
    drag(at("人物"), at("人物") - Point{0, 100});
    seeNo("商店");
    tap("人物");
    see("商店");
}

TEST_F(Growth, RefusalsLeaveTheButtonsAlive)
{
    enterAsVeteran([](sandbox::Role& role) { role.silver = 0; });
    openTraining();
    for (int time = 0; time < 2; ++time) {
        tap("train");
        expectSent(67);
        seeToast("银币不足");
    }

    tap("中忍");
    tap("批量培养");
    push(69, [](Request& out) {  // of which the server knows nothing
        out.u16(0).u32(kHero).u8(1).u32(0);
        for (int value = 0; value < 30; ++value) out.u32(200 + value);
    });
    see("-53");
    for (int time = 0; time < 2; ++time) {
        tap("保存");
        expectSent(70);
    }
}

TEST_F(Growth, NoRowIsSavedWhileTheNextBatchIsOnItsWay)
{
    openTraining();
    tap("中忍");
    tap("批量培养");
    tap("train");
    server().holdReplies(true);
    tap("train");
    tap("保存");
    expectSent(69, 2);
    expectNotSent(70);
    server().holdReplies(false);
    tap("保存");
    expectSent(70);
}

TEST_F(Growth, ABatchCanStillBeSavedAfterAChangeOfMapAndAnAttack)
{
    openTraining();
    tap("中忍");
    tap("批量培养");
    tap("train");
    onServer([](sandbox::Visit& visit) { sandbox::moveHero(visit, 401); });  // as when a boss has fallen
    desktop::waitForMap(*this, 401);
    push(16, [](Request& out) { out.u16(1).u64(5).u32(2001).u16(PlayerDataProxy::getPlayer().posX).u16(3); });
    expectSent(19);
    EXPECT_EQ(PopUpManager::popsCount(), 1);  // the role window has gone
    tap("保存");
    expectSent(70);
    onServer([](sandbox::Visit& visit) { sandbox::moveHero(visit, 1); });
    desktop::waitForMap(*this, 1);
    EXPECT_TRUE(PopUpManager::isPopUpClear());  // there was nothing left to save
}

TEST_F(Growth, OnlyAPartnerWithAllThreeValuesAtTheLimitIsNotTrained)
{
    partner(kHero).educateValues = {420, 420, 420};
    openTraining();
    see("已满");
    tap("train");
    seeToast("培养已达上限，提升等级后可以继续");
    EXPECT_FALSE(g_PlayerEducate.CmdMultiEducatePartner(kHero, 0));
    expectNotSent(67);

    partner(kHero).educateValues[1] = 419;
    EXPECT_TRUE(g_PlayerEducate.CmdEducatePartner(kHero, 0));
}

TEST_F(Growth, ATrainingThatAnEarlierLoginHasPaidForCanStillBeSaved)
{
    g_PlayerEducate.CmdEducatePartner(kHero, 4);
    settle();
    const uint32_t gain = partner(kHero).tmpEducateValues[0] - partner(kHero).educateValues[0];
    enterAgain();
    openTraining();
    see("+" + std::to_string(gain));
    const uint32_t before = partner(kHero).educateValues[0];
    tap("保存");
    EXPECT_EQ(partner(kHero).educateValues[0], before + gain);
}

TEST_F(Growth, ALowVipLevelHasFewerStylesAndNoBatch)
{
    enterAsVeteran([](sandbox::Role& role) { role.vipLevel = 1; });
    openTraining();
    see("上忍");
    seeNo("精英");
    seeNo("批量培养");
}

// --- gold pills

TEST_F(Growth, WhatLiesOutsideThePillGridIsSkipped)
{
    push(100, [](Request& out) {
        out.u8(1).u32(kHero).u8(4);
        for (int group = 0; group < 4; ++group) {
            out.u8(9).u8(8).u8(9).u8(0).u8(1);  // eight levels, the first with nine positions
            for (int position = 2; position < 9; ++position) out.u8(position >= 7);
            for (int level = 1; level < 8; ++level) out.u8(1).u8(1);
        }
    });
    GoldPillMgr& grid = partner(kHero).goldPills;
    const GoldPillLvl& first = grid.groups[2].levels[0];
    EXPECT_EQ(first.count, 7);
    EXPECT_EQ(first.GetActivatedPosNum(), 1);
    EXPECT_EQ(grid.GetGoldPillSumValue(2), 19u + 30 + 40 + 50 + 60 + 70);

    for (const PillPlace outside : {PillPlace{3, 0, 0}, PillPlace{0, 6, 0}, PillPlace{2, 0, 7}}) grid.activate(outside, 5);
    EXPECT_EQ(first.GetActivatedPosNum(), 1);
    EXPECT_EQ(first.count, 7);
    EXPECT_EQ(grid.groups[1].levels[0].GetActivatedPosNum(), 1);
}

// --- inheritance

TEST_F(Growth, AnHeirGainsHalfOrAllAndLosesNothing)
{
    PlayerPartner source{.level = 41, .tailPowerStage = 7, .educateValues = {101, 40, 9}};
    PlayerPartner target{.level = 30, .tailPowerStage = 1, .educateValues = {20, 30, 12}};
    for (uint8_t position = 0; position < 7; ++position) source.goldPills.activate({0, 0, position}, 0);  // 18, 17, ... 12
    for (uint8_t position = 0; position < 2; ++position) target.goldPills.activate({0, 0, position}, 0);

    const InheritOutcome plain(source, target, InheritKind::plain), full(source, target, InheritKind::pill);
    EXPECT_EQ(plain.level, 30);
    EXPECT_THAT(plain.trainingGain, ElementsAre(30, 0, 0));
    EXPECT_THAT(plain.pillGain, ElementsAre(16, 0, 0));
    EXPECT_EQ(plain.totalGain, 46u);
    EXPECT_EQ(full.level, 31);
    EXPECT_EQ(full.tailPowerStage, 2);
    EXPECT_THAT(full.trainingGain, ElementsAre(81, 10, 0));
    EXPECT_THAT(full.pillGain, ElementsAre(16 + 15 + 14 + 13 + 12, 0, 0));
    EXPECT_EQ(InheritOutcome(target, source, InheritKind::gold).totalGain, 3u);
}

TEST_F(Growth, WithoutAPriceInGoldThePlainKindStillWorks)
{
    PlayerDataProxy::getPlayer().level = 99;
    tolerate("找不到金币传承配置信息");
    PopUpManager::addPopUp(make<UIInherit>(15));
    tap("head of 月影");
    seeNo("gold");
    tap("inherit");
    tap("确定");
    expectSent(request(250).u32(15).u32(4001).u8(0));
    seeToast("传承成功");
    enterAgain();
    EXPECT_TRUE(g_PlayerInherit.DoseInherited(15));
    EXPECT_FALSE(g_PlayerInherit.DoseInherited(4001));
    EXPECT_TRUE(g_PlayerInherit.DoseBeInherited(4001));
    push(251, [](Request& out) { out.u16(2).u32(15).u32(13).u32(15).u32(4001); });
    EXPECT_TRUE(g_PlayerInherit.DoseBeInherited(13));
    EXPECT_FALSE(g_PlayerInherit.DoseBeInherited(4001)) << "the first target stays";
}

TEST_F(Growth, AnInheritanceIsNotLostToATrainingFromBeforeIt)
{
    g_PlayerEducate.CmdEducatePartner(4001, 0);
    settle();
    g_PlayerInherit.CmdPartnerInherit(15, 4001, InheritKind::plain);
    seeToast("传承成功");
    expectSent(request(73).u32(4001));
}

TEST_F(Growth, ALateReplyClosesOnlyTheWindowOfWhoPassedOn)
{
    PopUpManager::addPopUp(make<UIInherit>(15));
    tap("head of 月影");
    tap("inherit");
    server().holdReplies(true);
    tap("确定");
    tap("close");
    PopUpManager::addPopUp(make<UIInherit>(13));
    server().holdReplies(false);
    seeToast("传承成功");
    EXPECT_TRUE(UIInherit::live());
}

TEST_F(Growth, TheListOfHeirsKeepsItsPageUntilHeLeavesTheWorld)
{
    for (const char* partner : {"addpartner 11", "addpartner 12", "addpartner 14", "addpartner 16", "addpartner 17"})
        command(partner);
    const auto open = [] { return PopUpManager::addPopUp(make<UIInherit>(15)); };
    open();
    const Point first = at("head of 青岚");
    drag(first, first - Point{50, 0});
    seeNo("head of 青岚");
    tap("close");
    open();
    seeNo("head of 青岚");
    enterAgain();
    open();
    see("head of 青岚");
}

TEST_F(Growth, AnInheritanceThatCannotBePaidIsNotAskedFor)
{
    enterAsVeteran([](sandbox::Role& role) { role.gold = 239; });
    PopUpManager::addPopUp(make<UIInherit>(15));
    tap("head of 月影");
    tap(see("gold").toWorld({0, 0}));
    tap("inherit");
    seeToast("金币不足");
    seeNo("确定");
}

TEST_F(Growth, AnInheritanceWithoutAGainCostsNothing)
{
    const uint32_t insight = PlayerDataProxy::getPlayer().sophisticate;
    PopUpManager::addPopUp(make<UIInherit>(4001));
    tap("head of 青岚");
    tap("inherit");
    tap("确定");
    seeToast(text(90000021));
    EXPECT_EQ(PlayerDataProxy::getPlayer().sophisticate, insight);
    EXPECT_FALSE(g_PlayerInherit.DoseInherited(4001));
}

// --- skills

TEST_F(Growth, TheLastOfSeveralNewArtsIsAnnouncedButNeverTheFirstOnes)
{
    g_PlayerEsoteric.ClearDatas();
    push(107, [](Request& out) { out.u8(2).u8(6).u8(1).u8(21).u8(2); });
    EXPECT_FALSE(g_PlayerEsoteric.newArt());
    push(107, [](Request& out) { out.u8(3).u8(200).u8(1).u8(12).u8(1).u8(3).u8(4); });
    EXPECT_EQ(g_PlayerEsoteric.newArt(), 3);

    std::vector<int> sorted;
    for (const EsotericData& art : g_PlayerEsoteric.GetSortedEsoList()) sorted.push_back(art.id);
    EXPECT_THAT(sorted, ElementsAre(3, 21, 6, 12));
}

TEST_F(Growth, AGuideThatWasNotSeenIsNotLeftToTheNextRole)
{
    startNewModule(kUniqueSkillModule);
    ASSERT_TRUE(UIUniSkill::isShowGuide);
    enterAsNewRole();
    EXPECT_FALSE(UIUniSkill::isShowGuide);
}

TEST_F(Growth, TheLastUniqueSkillOpensNoOther)
{
    push(180, [](Request& out) { out.u8(2).u32(208).u8(1).u8(2).u8(1).u8(8); });
    push(181, [](Request& out) { out.u16(0).u8(2).u8(9).u32(0); });
    EXPECT_TRUE(g_PlayerUniSkill.GetUniSkillData(2)->isComplete());
    EXPECT_EQ(g_PlayerUniSkill.newestSkill(), 2);
}
