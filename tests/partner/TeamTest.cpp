// The roster, the formation and their windows: the rules and faults that the journeys do not show.
#include "Components/pictures/UIIcon.h"
#include "core/config/PartnerTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "desktop/tour/items/bagHands.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "items/bag/PlayerItemsManager.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/formation/UIPhalanxOpenTip.h"
#include "partner/partner.h"
#include "partner/role/UIRolePartner.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/InvitePartnerCtrl.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/map/tasks.h"
#include "sandbox/server/partner/Team.h"
#include "tests/InWorld.h"

using namespace engine;
using namespace zav;
using testing::ElementsAre;

namespace {

template <class Partners>
std::vector<uint32_t> idsOf(const Partners& partners)
{
    std::vector<uint32_t> ids;
    for (const PlayerPartner* partner : partners) ids.push_back(partner->id);
    return ids;
}

struct Team : InWorld {
    template <class Write>
    void receive(uint16_t code, Write write)
    {
        onServer([&](sandbox::Visit& visit) { write(visit.send(code)); });
    }
};

TEST_F(Team, IsListedByFormationLevelExperienceAndId)
{
    EXPECT_THAT(idsOf(g_PartnerSystem.GetOrderedPartnerList()), ElementsAre(1, 13, 11, 12, 15, 14, 16, 4001));
    EXPECT_THAT(idsOf(defaultLineUp()), ElementsAre(1, 12, 13, 11));

    const auto idOf = [](const PlayerPartner* partner) { return partner ? partner->id : 0; };
    const struct {
        uint32_t id, previous, next;
    } neighbours[] = {{1, 0, 13}, {11, 13, 12}, {4001, 16, 0}, {77, 4001, 0}};
    for (const auto& one : neighbours) {
        EXPECT_EQ(idOf(g_PartnerSystem.getPrevPartner(one.id)), one.previous);
        EXPECT_EQ(idOf(g_PartnerSystem.getNextPartner(one.id)), one.next);
    }

    for (uint32_t id : {14, 15, 16}) {
        g_PartnerSystem.getPartner(id)->level = 60;
        g_PartnerSystem.getPartner(id)->exp = id == 14 ? 2 : 1;
    }
    g_PartnerSystem.getPartner(4001)->leftTeam = true;
    EXPECT_THAT(idsOf(g_PartnerSystem.GetOrderedPartnerList()), ElementsAre(1, 13, 11, 12, 14, 16, 15));
    EXPECT_EQ(g_PartnerSystem.getPartnerNum(), 7);
}

TEST_F(Team, GrowsWithTheHeroAndOnlyPartnersAnnounceTheirLevel)
{
    Owner listener;
    std::vector<uint32_t> risen;
    observe(&listener, kPartnerLevelUp, [&](const Note& note) { risen.push_back(*note.get<uint32_t>()); });
    onServer([](sandbox::Visit& visit) { visit.give(RewardType::experience, 1); });
    EXPECT_TRUE(risen.empty());

    onServer([](sandbox::Visit& visit) { visit.give(RewardType::experience, 60'000); });
    EXPECT_THAT(risen, ElementsAre(11, 12, 13));
    EXPECT_EQ(PlayerDataProxy::getPlayer().level, 51);
    EXPECT_EQ(g_PartnerSystem.getPartner(14)->level, 37) << "he is on no formation";

    receive(25, [](Request& out) { out.u32(14).u32(3).u8(15).u32(7).u8(9).u32(8).u8(21).u32(0x103); });
    EXPECT_EQ(g_PartnerSystem.getPartner(14)->properties[PlayerPartner::leixlaegAttack], 8);
    EXPECT_EQ(g_PartnerSystem.getPartner(14)->tailPowerStage, 3);
}

TEST_F(Team, ARecruitWearsOnlyWhatIsWornOnOneOfHisSixSlots)
{
    g_ItemsManager.addItem({.uid = 901, .id = 2301, .location = ItemLocation::worn, .position = 2});
    g_ItemsManager.addItem({.uid = 902, .id = 2301, .location = ItemLocation::worn, .position = 6});
    g_ItemsManager.addItem({.uid = 903, .id = 2301, .location = ItemLocation::bag, .position = 99});
    for (const uint32_t id : {17, 18, 19, 20}) {
        receive(64, [=](Request& out) { out.u16(0).u32(id).u8(1).u64(901 + id - 17); });
        EXPECT_THAT(g_PartnerSystem.getPartner(id)->equipUids, ElementsAre(0, 0, id == 17 ? 901 : 0, 0, 0, 0));
    }
}

TEST_F(Team, ARecruitHasTheValuesThatCameBeforeHim)
{
    receive(25, [](Request& out) { out.u32(17).u32(2).u8(0).u32(7).u8(5).u32(900); });
    EXPECT_FALSE(g_PartnerSystem.getPartner(17));
    receive(64, [](Request& out) { out.u16(0).u32(17).u8(0); });
    EXPECT_EQ(g_PartnerSystem.getPartner(17)->level, 7);
    EXPECT_EQ(g_PartnerSystem.getPartner(17)->properties[PlayerPartner::hp], 900);
}

TEST_F(Team, TheHeroIsShownInPlaceOfOneWhoHasLeftOrIsUnknown)
{
    g_PartnerSystem.shownPartnerId = 14;
    g_PartnerSystem.CmdLeavePartnerTeam(14);
    settle();
    EXPECT_EQ(g_PartnerSystem.shownPartnerId, 1u);
    for (const uint32_t id : {14, 77}) {
        UIRoleWindow::open(eRoleUIWindow::role, id);
        EXPECT_EQ(g_PartnerSystem.shownPartnerId, 1u);
        see("Lv.50");
        tap("close");
    }
    g_PartnerSystem.CmdLeavePartnerTeam(1);
    seeToast("主角不能离队");
    expectSent(65);
}

TEST_F(Team, WhoIsDismissedIsOffTheFormationWithoutAWordAboutIt)
{
    for (const uint16_t code : {65, 66}) receive(code, [](Request& out) { out.u16(0).u32(13); });
    EXPECT_THAT(idsOf(defaultLineUp()), ElementsAre(1, 12, 11));
    EXPECT_EQ(g_PartnerSystem.getPartner(13)->phalanxId, 0);
}

TEST_F(Team, TheRoleWindowDropsAnUnsavedTrainingOnceWhenHeClosesIt)
{
    const auto openTraining = [] {
        UIRoleWindow* window = UIRoleWindow::open(eRoleUIWindow::role, 13);
        window->partnerPage()->SetRightPartUI(eRoleUIRight::training);
        return window;
    };
    g_PartnerSystem.getPartner(13)->hasTmpEducate = true;
    UIRoleWindow::open(eRoleUIWindow::role, 13)->close();
    settle();
    expectNotSent(73);  // he has not seen it
    openTraining();
    PopUpManager::removeAllPopUp();  // a boss's time is over
    settle();
    expectNotSent(73);

    g_PartnerSystem.getPartner(13)->hasTmpEducate = g_PartnerSystem.getPartner(14)->hasTmpEducate = true;
    openTraining()->close();
    UIRoleWindow::open(eRoleUIWindow::role, 14);  // while the first slides out
    settle();
    expectSent(request(73).u32(13));
    EXPECT_EQ(g_PartnerSystem.shownPartnerId, 14u);
}

TEST_F(Team, AGiftTurnsTheOpenRolePageToHim)
{
    UIRoleWindow::open();
    command("addpartner 19");
    see("白鹤");
    EXPECT_EQ(g_PartnerSystem.shownPartnerId, 19u);
    tap("body 4");  // at level 1 the plain ring is all that he may wear
    EXPECT_EQ(see<UIIcon>("body 4").itemId(), 2501u);
    expectSent(30);
    command("addpartner 20");
    tap("body 4");
    seeToast("背包里没有可以穿戴的装备");
    expectNotSent(30);
}

TEST_F(Team, ANewcomerIsNotGivenWhatThePlayerCarries)
{
    const auto carry = [this](Point from, Point to, const char* newcomer) {
        touchBegan(0, from);
        turn(0.3f);
        touchMoved(0, to);
        command(newcomer);
        settle();
        touchEnded(0, to);
    };
    UIRoleWindow::open();
    carry(desktop::slotOf(*this, 2501), at("body 4"), "addpartner 19");
    expectNotSent(30);
    open("mark tab");
    carry(at("markBag0"), at("slot0"), "addpartner 20");
    expectNotSent(119);
}

TEST_F(Team, ANewcomerLeavesAPaidTrainingResultWaiting)
{
    UIRoleWindow::open();
    tap("培养");
    tap("train");
    see("保存");
    command("addpartner 19");
    see("培养 白鹤");
    expectNotSent(73);
    drag({60, 180}, {150, 180});
    for (int pages = 0; pages < 12 && g_PartnerSystem.shownPartnerId != 1; ++pages) drag({60, 180}, {150, 180});
    see("保存");
}

TEST_F(Team, TheGuideOfTheTrainingComesOnTheWaysThatLeadToItAlone)
{
    PlayerDataProxy::changeModule(kTrainingModule);
    desktop::pressButton(*this, MainButton::bag);
    seeNo("hole");
    tap("返回");
    see("青岚");
    seeNo("hole");
    tap("青岚");
    see("hole");
}

TEST_F(Team, ThePutThatEndsTheGuideLetsTheNextModuleIn)
{
    onServer([](sandbox::Visit& visit) { visit.send(770).u8(0).u8(3).u8(3).u8(22).u8(47); });
    tap("new module");
    turn(1.5f);
    tap("new module");
    see("finger");
    turn(2);
    EXPECT_FALSE(PlayerDataProxy::isModuleOpenEffectPlay(47));
    drag(at("partner 14"), at("cell 4"));
    expectSent(85);
    turn(0.1f);
    EXPECT_FALSE(PlayerDataProxy::isModuleOpenEffectPlay(3));
    EXPECT_TRUE(PlayerDataProxy::isModuleOpenEffectPlay(47));
}

TEST_F(Team, TheFormationIgnoresCellsAndPartnersThatAreNotThere)
{
    receive(88, [](Request& out) { out.u8(1).u8(9).u8(50); });
    receive(85, [](Request& out) { out.u16(0).u8(1).u8(200).u32(14).u32(0); });
    EXPECT_FALSE(UIPhalanxOpenTip::live());
    EXPECT_THAT(idsOf(defaultLineUp()), ElementsAre(1, 12, 13, 11));

    receive(80, [](Request& out) {
        out.u8(7).u8(1).u8(1).u8(1).u8(1).u32(77).u8(0).u32(11).u8(1).u32(1);  // unknown, closed, the hero
        for (int cell = 3; cell < Phalanx::kCells; ++cell) out.u8(0).u32(0);
    });
    EXPECT_THAT(idsOf(defaultLineUp()), ElementsAre(1));

    g_MyPhalanxs.CmdLvlupPhalanx();
    settle();
    EXPECT_EQ(g_MyPhalanxs.getDefaultPhalanx()->level, 2);
}

TEST_F(Team, TheFormationTellsItsCellsAndItsFirstAttack)
{
    Phalanx& phalanx = *g_MyPhalanxs.getDefaultPhalanx();
    for (const uint32_t id : {1, 11, 12, 13}) g_PartnerSystem.getPartner(id)->properties[PlayerPartner::initiative] = int(id);
    EXPECT_EQ(phalanx.GetWholeFirstAttackValue(), 1 + 11 + 12 + 13 + 5);
    phalanx.level = 9;  // which the table lacks
    EXPECT_EQ(phalanx.GetWholeFirstAttackValue(), 1 + 11 + 12 + 13);
    UIPhalanx::open();
    see("partner 11");

    const auto cellOf11 = uint8_t(phalanx.getHeroPos(11));
    EXPECT_EQ(g_MyPhalanxs.getFreePos(), 6);
    EXPECT_EQ(g_MyPhalanxs.GetOpenedGridNum(), g_MyPhalanxs.getFreePos(1));
    EXPECT_TRUE(g_MyPhalanxs.getFreePos(2).empty());
    EXPECT_TRUE(g_MyPhalanxs.removePhalanxHero(1, cellOf11));
    phalanx.cells[size_t(phalanx.getHeroPos(12))].open = false;
    EXPECT_EQ(g_MyPhalanxs.getHeroNumOnPhalanx(1), 3);
    EXPECT_EQ(g_MyPhalanxs.getHeroNumOnPhalanx(2), -1);
    for (const int refused : {0, phalanx.getHeroPos(12), Phalanx::kCells})
        EXPECT_FALSE(g_MyPhalanxs.removePhalanxHero(1, uint8_t(refused)));
    EXPECT_TRUE(g_MyPhalanxs.upgradePhalanx(1) && phalanx.level == 10);
    EXPECT_FALSE(g_MyPhalanxs.upgradePhalanx(2));
}

TEST_F(Team, IsJoinedByOneOfALevelThatTheTableLacks)
{
    static ConfigPartnerVO stranger;
    stranger = *PartnerTables::GetPartnerTpl(17);
    stranger.prestige = 0;
    PopUpManager::addPopUp(make<InvitePartnerCtrl>(stranger, nullptr));
    tap("招募");
    expectSent(request(64).u32(17));
}

TEST(Recruiting, ATaskBringsNewsOnlyOfOneWhoCanBePaidAndWasNotShownYet)
{
    desktop::Tour tour;
    tour.enterAsNewRole([](sandbox::Role& role) { role.fame = 100; });
    const uint32_t task = g_PartnerSystem.addPartner(12).config()->needtask;
    tour.loseConnection();
    tour.enterAgain();
    EXPECT_FALSE(g_PartnerSystem.getPartner(12)) << "nothing is left of the last visit";
    EXPECT_TRUE(g_PartnerSystem.CanShowInvitePartnerByFame(13));
    EXPECT_FALSE(g_PartnerSystem.CanShowInvitePartnerByFame(14));

    EXPECT_FALSE(taskMakesPartnerRecruitable(task));
    g_PartnerSystem.canShow.clear();
    EXPECT_TRUE(taskMakesPartnerRecruitable(task));
    tour.command("setmoney 1999");
    EXPECT_FALSE(taskMakesPartnerRecruitable(task));
}

TEST(Recruiting, TheGuideShowsOnlyThoseWhoseTaskIsDone)
{
    desktop::Tour tour;
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.part<sandbox::Team>() = {};
        role.fame = 10;
        role.modules.erase(3);  // or the formation button flashes next
        sandbox::skipToTask(role, 10);
    });
    startRecruitGuide();
    tour.open("recruit");
    tour.seeNo("铁山");
    tour.see("flash");
    tour.tap("flash");
    tour.see("已招募");
    tour.seeNo("flash");
    EXPECT_FALSE(g_PartnerSystem.recruitGuide);
    tour.finish();
}

}  // namespace
