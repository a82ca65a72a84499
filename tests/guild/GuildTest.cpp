// The guild: late, odd and refused replies, what each office may do, and the checks of what the player types.
#include "Components/buttons/UIButton3.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/guild/guildSteps.h"
#include "engine/ui/TableView.h"
#include "guild/BadgeComponent.h"
#include "guild/FamilyData.h"
#include "guild/guild.h"
#include "guild/members/ColorPicker.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/FamilyTipsLayer.h"
#include "guild/members/MembersListScrollView.h"
#include "guild/prayer/PrayPopWindow.h"
#include "mainui/friends/RelationMgr.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/guild/guilds.h"
#include "tests/InWorld.h"

#include <gmock/gmock.h>

using namespace zav;
using sandbox::Visit;
using testing::ElementsAre;

namespace {

void writeGuild(Request& out, uint64_t id)
{
    out.u64(id)
        .text(formatText("guild %d", id))
        .text("1_255_1_0")
        .u64(1)
        .text("leader")
        .u32(0)
        .u32(0)
        .u8(1)
        .u8(5)
        .u8(15)
        .u32(1)
        .text("");
}

struct Guild : InWorld {
    void tellPage(uint8_t page, uint64_t guildId)
    {
        onServer([=](Visit& visit) {
            Request& reply = visit.send(602);
            reply.u16(0).u8(page).u8(3).u8(1);
            writeGuild(reply, guildId);
            reply.u8(1);
        });
    }
    std::vector<uint64_t> listed() const
    {
        std::vector<uint64_t> ids;
        for (const ListedFamily& one : g_FamilyData.familyList.families) ids.push_back(one.info.familyId);
        return ids;
    }
    void refuse(uint16_t code, uint16_t result)
    {
        onServer([=](Visit& visit) { visit.refuse(code, result); });
    }
    bool isLit(int tab)
    {
        engine::Node* node = &see(text(tab));
        while (!dynamic_cast<UIButton3*>(node)) node = node->parent();
        return static_cast<UIButton3*>(node)->isSelected();
    }
    void loseGuildOnServer()
    {
        onServer([](Visit& visit) { visit.role().guildId = 0; });
    }
};

TEST_F(Guild, OrdersMembersByOfficeThenByContribution)
{
    onServer([](Visit& visit) {
        Request& reply = visit.send(600);
        reply.u16(0);
        writeGuild(reply, 56);
        reply.u8(0).u16(0).u8(6);
        uint64_t id = 0;
        for (const auto& [post, given] : {std::pair(0u, 5u), {2, 1}, {1, 3}, {0, 9}, {1, 3}, {7, 99}})
            reply.u64(++id).text("m").u8(post).u32(1).u8(1).u32(0).u32(0).u32(0).u32(given).u32(0);
    });
    std::vector<uint64_t> ids;
    for (const MEMBER_INFO& one : g_FamilyData.members) ids.push_back(one.roleId);
    EXPECT_THAT(ids, ElementsAre(2, 3, 5, 4, 1));
}

TEST_F(Guild, OnlyTheNextPageIsAddedAndTheFirstBeginsAnew)
{
    open("guild list");
    settle();
    for (const auto& [page, id] : {std::pair<uint8_t, uint64_t>(1, 11), {3, 13}, {2, 12}, {2, 12}}) tellPage(page, id);
    EXPECT_THAT(listed(), ElementsAre(11, 12));
    tellPage(1, 14);
    EXPECT_THAT(listed(), ElementsAre(14));
    tap("close");
    tellPage(2, 15);
    EXPECT_FALSE(FamilyLayer::live());
}

TEST_F(Guild, ALateReplyDoesNotTakeThePageChosenSince)
{
    desktop::openGuildPage(*this, 12065);
    FamilyData::SendFamilyBaseInfo();
    FamilyData::SendFamilyList(50, 1);
    FamilyData::SendFamilyMemberList(1);
    FamilyData::SendFamilyLog(0);
    settle();
    see(text(12081));
}

TEST_F(Guild, TheMembersPageWaitsForTheLastOfItsReplies)
{
    desktop::openGuildPage(*this, 12063);
    int pages = 0;
    engine::Owner observer;
    engine::observe(&observer, kOwnGuildArrived, [&] { pages += find<MembersListScrollView>() != nullptr; });
    server().holdReplies(true);
    tap(text(12068));  // its texts come first
    tap(text(12050));
    server().holdReplies(false);
    settle();
    EXPECT_EQ(pages, 1);
}

TEST_F(Guild, TheLastTabTappedIsLitAndWinsUnlessItsReplyBringsNothing)
{
    constexpr int members = 12050, others = 12051;
    open("guild");
    server().holdReplies(true);
    tap(text(others));
    EXPECT_TRUE(isLit(others) && !isLit(members));
    tap(text(members));
    server().holdReplies(false);
    see("族规");
    EXPECT_TRUE(isLit(members));

    server().refuseNextRequest(1);
    tap(text(others));
    EXPECT_TRUE(isLit(members) && !isLit(others));
    server().beSilent();
    tap(text(others));
    onServer([](Visit& visit) { visit.send(602).u16(0).u8(1).u8(0).u8(0); });
    seeToast(text(12055));
    EXPECT_TRUE(isLit(members) && !isLit(others));
}

TEST_F(Guild, APageThatHisTapOpensTakesTheNextTapAtOnce)
{
    desktop::openGuildPage(*this, 12070);
    const engine::Point tab = at(text(12052)), entry = at(text(12070));
    tap(text(12050));
    settle();
    tap(tab);
    tap(entry);
    see(text(4068));
}

TEST_F(Guild, AnotherTapAsksAnewForApplicantsAndLogAndKeepsWhatWasTyped)
{
    desktop::openGuildPage(*this, 12067);
    tap(text(12067));
    expectSent(607, 2);
    see("1/2");

    tap(text(12063));
    timesSent(611);
    tap(text(12063));
    expectSent(611);

    tap(text(12068));
    desktop::typeInto(*this, "rules", "half");
    tap(text(12068));
    see("half");
}

TEST_F(Guild, ApplicantsWhomAnotherOfficerHasAnsweredGo)
{
    desktop::openGuildPage(*this, 12067);
    onServer([](Visit& visit) { sandbox::guildOf(visit)->applicants.clear(); });
    tap(text(12076));
    seeNo(text(12076));
}

TEST_F(Guild, ThePopUpKeepsItsMemberWhenTheListIsReordered)
{
    open("guild");
    tap("灯下客");
    std::ranges::reverse(g_FamilyData.members);
    tap(text(12094));
    expectSent(request(609).u64(800011).u8(1));
}

TEST_F(Guild, ThePopUpOffersWhatTheOfficesAllow)
{
    constexpr int details = 12091, whisper = 12049, befriend = 12048, dismiss = 12092, demote = 12093, promote = 12094;
    constexpr GuildPost member = GuildPost::member, elder = GuildPost::elder, leader = GuildPost::leader;
    const struct {
        GuildPost hero, other;
        std::vector<int> offered;
    } cases[] = {
        {leader, elder, {details, whisper, befriend, demote}},
        {leader, member, {details, whisper, befriend, dismiss, promote}},
        {elder, leader, {details, whisper, befriend}},
        {elder, elder, {details, whisper}},
        {elder, member, {details, whisper, befriend, dismiss}},
        {member, leader, {details, whisper, befriend}},
        {member, elder, {details, befriend}},
    };
    const auto offered = [](const MEMBER_INFO& one) {
        const auto tips = engine::make<FamilyTipsLayer>(one, [] {});
        std::vector<int> found;
        for (const int caption : {details, whisper, befriend, dismiss, demote, promote})
            if (findNode(tips.get(), [&](engine::Node& node) { return textOf(node) && *textOf(node) == text(caption); }))
                found.push_back(caption);
        return found;
    };
    for (const auto& one : cases) {
        g_FamilyData.members = {{.roleId = heroId(), .post = one.hero}, {.roleId = 7, .name = "x", .post = one.other}};
        EXPECT_EQ(offered(g_FamilyData.members[1]), one.offered);
        EXPECT_THAT(offered(g_FamilyData.members[0]), ElementsAre(details));
    }
}

TEST_F(Guild, AFriendIsNotOfferedAsOneAfterALogin)
{
    RelationMgr::CmdAddFriendByName("灯下客");
    settle();
    enterAgain();
    open("guild");
    tap("灯下客");
    see(text(12091));
    seeNo(text(12048));
}

TEST_F(Guild, APushChangesTheHeroOnlyWhenItNamesHim)
{
    open("guild");
    const auto dismiss = [this](uint64_t roleId) {
        onServer([=](Visit& visit) { visit.send(616).u64(roleId).u8(1).u64(0).text(""); });
    };
    dismiss(800001);
    EXPECT_EQ(PlayerDataProxy::getPlayer().familyName, "青溪会");
    dismiss(heroId());
    EXPECT_EQ(PlayerDataProxy::getPlayer().familyId, 0u);
    EXPECT_TRUE(g_FamilyData.members.empty());
    see(text(12054));
    seeNo(text(12052));
}

TEST_F(Guild, RefusalsLeaveNothingDead)
{
    open("guild");
    tap("晚舟");
    tap(text(12091));
    refuse(284, 1);
    waitOutToast();
    see(text(8028));

    desktop::openGuildPage(*this, 12063);
    loseGuildOnServer();
    timesSent(611);
    tap(text(12060));
    tap(text(12061));
    expectSent(611, 2);
    seeNoPart("加入了家族");

    tap(text(12070));
    for (int i = 0; i < 2; ++i) {
        tap(text(4068));
        seeToast(text(90002082));
    }
}

TEST_F(Guild, AnUnfitNameOrTextIsNotSent)
{
    desktop::openGuildPage(*this, 12071);
    for (const auto& [name, complaint] :
         {std::pair("", 12100), {"官方家族", 12101}, {"好，家族", 1128}, {"一二三四五六七", 12105}, {"青溪 小会", 12106}}) {
        desktop::typeInto(*this, "guild name", name);
        tap(text(12113));
        seeToast(text(complaint));
    }
    expectNotSent(628);
    desktop::typeInto(*this, "guild name", "一二三四五六");
    tap(text(12113));
    seeToast(text(12024));

    tap(text(12068));
    for (const auto& [length, answer] : {std::pair(41u, 12088), {40u, 12006}}) {
        desktop::typeInto(*this, "declaration", std::string(length, 'x'));
        tap(text(3103));
        seeToast(text(answer));
    }
    EXPECT_EQ(g_FamilyData.info.declaration, std::string(40, 'x'));
}

TEST_F(Guild, FundsThatAreJustEnoughReachTheHighestLevel)
{
    const auto setFunds = [this](uint32_t funds) {
        onServer([funds](Visit& visit) { sandbox::guildOf(visit)->funds = funds; });
    };
    setFunds(299'999);
    desktop::openGuildPage(*this, 12070);
    setFunds(300'000);
    tap(text(4068));
    seeToast(text(12087));  // he hears only now of the last gift
    tap(text(4068));
    see(text(12086, 3));
    seeNoPart(text(12085));
    EXPECT_EQ(g_FamilyData.info.memberLimit, 30);
}

TEST_F(Guild, ALogIsCutAtAHundredLines)
{
    onServer([](Visit& visit) {
        Request& reply = visit.send(611);
        reply.u16(0).u8(150);
        for (int i = 0; i < 100; ++i) reply.u32(0).u16(20).u8(0);
    });
    EXPECT_EQ(g_FamilyData.logs.size(), 100u);
}

TEST(GuildImpeachment, AsksEverySecondOnlyWhileItsPageIsOpen)
{
    desktop::Tour tour;
    desktop::enterAsPlainMember(tour);
    desktop::openGuildPage(tour, 12066);
    tour.onServer([](Visit& visit) { sandbox::guildOf(visit)->vote = {.endsAt = visit.now() + 65, .starter = 800001}; });
    tour.tap(text(12114));
    tour.see(text(11072, "古渡老桥", "竹影清风"));
    tour.seeNo(text(90002047));

    tour.onServer([](Visit& visit) { sandbox::guildOf(visit)->vote = {}; });
    tour.pass(66);
    tour.timesSent(629);
    tour.pass(3);
    tour.expectSent(629, 3);
    tour.server().refuseNextRequest(1);
    tour.pass(1);
    tour.timesSent(629);
    tour.pass(3);
    tour.expectNotSent(629);

    tour.tap(text(12063));
    tour.tap(text(12066));
    tour.pass(3);
    tour.expectSent(629, 4);  // one for the page
    tour.tap(text(12063));
    tour.timesSent(629);
    tour.pass(3);
    tour.expectNotSent(629);
    FamilyData::SendFamilyEmpeach();
    FamilyData::SendFamilyEmpeachVote(true);
    tour.settle();
    FamilyData::SendFamilyEmpeach();
    tour.seeToast(text(90002047));
    tour.finish();
}

TEST(GuildList, AtMostFiveApplicationsWait)
{
    desktop::Tour tour;
    desktop::enterWithoutGuild(tour);
    tour.open("guild list");
    for (uint64_t id = 2; id <= 6; ++id) {
        FamilyData::SendFamilyJoin(id);
        tour.seeToast(text(12002));
    }
    tour.timesSent(603);
    tour.tap(text(12035));
    tour.seeToast(text(12039));
    tour.expectNotSent(603);
    tour.finish();
}

TEST(GuildList, WhoAppliesToOneGuildAfterTheOtherWithdrawsNothing)
{
    desktop::Tour tour;
    desktop::enterWithoutGuild(tour);
    tour.open("guild list");
    tour.tap("赤霞山庄");
    const engine::Point next = tour.at("苍松同盟"), apply = tour.at(text(12035));
    for (const engine::Point at : {apply, next, apply}) {  // the toast takes the second tap
        tour.tap(at);
        tour.turn(0.5f);
    }
    tour.expectNotSent(604);
    tour.finish();
}

TEST_F(Guild, TheGoldPrayerWorksAgainAfterTooLittleGold)
{
    command("setgold 9");
    g_FamilyData.SendFamilyBlessInfo(true);
    tap(text(11052));
    tap(text(1020));
    seeToast(text(1006));
    command("setgold 10");
    tap(text(11052));
    tap(text(1020));
    expectSent(request(614).u8(0));
}

TEST_F(Guild, ThePrayerOpensAlsoWhenTheMapComesBeforeItsReply)
{
    g_FamilyData.SendFamilyBlessInfo(false);
    openPendingPrayer();
    EXPECT_FALSE(PrayPopWindow::live());
    settle();
    EXPECT_TRUE(PrayPopWindow::live());
}

TEST_F(Guild, APrayerThatHeNoLongerWantsDoesNotOpenOnALaterVisit)
{
    g_FamilyData.SendFamilyBlessInfo(true);
    endWish();
    settle();
    openPendingPrayer();
    settle();
    EXPECT_FALSE(PrayPopWindow::live());
}

TEST_F(Guild, ARefusedWayToTheGuildsMapLeavesNoPrayerForALaterVisit)
{
    desktop::openHub(*this, desktop::eHelpTabType::guild);
    server().refuseNextRequest(1);
    tap("祈福");
    seeToast(text(2141));
    openPendingPrayer();
    EXPECT_FALSE(PrayPopWindow::live());
}

TEST_F(Guild, TheNextRoleInheritsNothing)
{
    open("guild");
    g_FamilyData.SendFamilyBlessInfo(false);
    settle();
    ASSERT_TRUE(g_FamilyData.prayInfoReceived);
    enterAsNewRole();
    EXPECT_FALSE(g_FamilyData.prayInfoReceived);
    EXPECT_TRUE(g_FamilyData.members.empty());
}

TEST_F(Guild, ABadgeReadsWholeTextsOnlyAndFreesItsPictures)
{
    auto badge = engine::make<BadgeComponent>("3_16711680_7_16777215");
    badge->setInfo("1_0_1");
    EXPECT_EQ(badge->info(), "3_16711680_7_16777215");
    EXPECT_EQ(badge->tintOf(BadgePart::background), (engine::Color{255, 0, 0}));
    badge->setInfo("99_0_99_0");
    EXPECT_EQ(badge->size().width, 0);

    ASSERT_TRUE(engine::textures().find("Icon/badgeFlagb.png"));
    badge = nullptr;
    turn();
    EXPECT_FALSE(engine::textures().find("Icon/badgeFlagb.png"));
}

TEST(GuildColors, SurviveThePicker)
{
    for (const engine::Color color : {engine::Color{0, 0, 0}, {255, 255, 255}, {200, 10, 90}, {12, 240, 130}, {70, 30, 250}})
        EXPECT_EQ(Hsv::of(color).color(), color);
}

}  // namespace
