// The stronghold war from the first bid to the spoils, as the leader of a guild, and what a plain member sees of it.
#include "Components/lists/PagedStrip.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/guild/guildSteps.h"
#include "guild/battlefield/FBFightAnimation.h"
#include "guild/war/FamilyBattleData.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/mainui/mainui.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

const FamilyBattleData& war = g_FamilyBattleData;
constexpr int kOk = 1020, kClose = 11067, kSpoilsPage = 12064;

void seePhase(Tour& tour, const std::string& caption)
{
    tour.expect(tour.see<BitmapLabel>("phase").text() == caption, "the phase is " + caption);
}

void reopenMap(Tour& tour, const std::string& phase)
{
    tour.tap("close");
    tour.settle();
    tapTile(tour, eWorldActivityType::strongholdWar);
    tour.settle();
    seePhase(tour, phase);
}

void winTheBid(Tour& tour)
{
    tour.tap("hold2");
    tour.expectSent(931);
    tour.see(text(12163));
    tour.see(text(12167));
    tour.picture("the bids");
    tour.tap("bid2");
    tour.tap(text(1190, "5万"));
    tour.picture("the bid box");
    tour.tap(text(kOk));
    tour.expectSent(request(932).u8(1).u32(2));
    tour.seePart("出价 6万");
    tour.picture("outbid");

    const uint32_t fund = war.familyFund;
    tour.tap("bid2");
    tour.see(text(1190, "7万"));
    tour.tap(text(kOk));
    tour.see(text(12165));
    tour.seeNo(text(12172));
    tour.expect(war.familyFund == fund - 70'000, "it cost what was shown");
    tour.tap(text(kClose));
    tour.expect(war.hold(2)->attacker.isMine(), "the guild attacks hold 2");
}

void bet(Tour& tour)
{
    const uint32_t silver = PlayerDataProxy::getPlayer().silver;
    tour.tap(text(12144));
    tour.tap("on attack2");
    tour.see(text(12124) + war.hold(2)->attacker.name);
    tour.tap(text(12133) + " 5000");
    tour.seePart(text(12130) + " 1万");
    tour.picture("the stake box");
    tour.tap(text(kOk));
    tour.expectSent(request(935).u32(2).u8(0).u8(2));
    tour.seeNo("on attack2");
    tour.seeNo("on defence2");
    tour.expect(PlayerDataProxy::getPlayer().silver == silver - 5000, "the stake is paid");
    tour.picture("the bets");
    tour.tap(text(kClose));
}

void lineUp(Tour& tour)
{
    const auto& slots = war.defenceInfo.slots;
    tour.tap("hold3");
    tour.seeToast(text(12233));
    tour.tap("hold1");
    tour.expectSent(request(936).u32(1));
    tour.drag(tour.at("member5") - Point{12, 12}, tour.at("slot2"));
    PacketReader placed = tour.expectSent(937);
    placed.u32();
    const uint64_t roleId = placed.u64();
    tour.expect(slots.at(roleId) == HOLDDEFENCEINFO{0, 1}, "he stands second in the first line");
    tour.drag(tour.at("slot2"), tour.at("slot10"));
    tour.expectSent(request(939).u32(1).u64(roleId).u8(3).u8(0));
    tour.expect(slots.at(roleId) == HOLDDEFENCEINFO{3, 0} && slots.size() == 5, "two have changed places");
    tour.picture("the line-up");
    tour.drag(tour.at("slot10"), tour.at("member2"));
    tour.expectSent(request(938).u32(1).u8(3).u8(0).u64(0));
    tour.expect(!slots.contains(roleId), "he is out again");

    const Point between = (tour.at("member5") + tour.at("member6")) * 0.5f;
    tour.drag(between, between + Point{0, 60});
    tour.turn(0.3f);
    tour.see("member7");
    tour.picture("the second page");
    tour.tap(text(12148));
    tour.expectSent(request(949).u32(1));
    tour.expect(slots.size() == 8 && tour.see<PagedStrip>().page() == 0, "all stand, and the list starts over");
    tour.tap("help");
    tour.picture("filled with one key");
    tour.tap(tour.at("slot12"));
    tour.tap(text(kClose));
}

void attack(Tour& tour)
{
    tour.waitUntil("the last outcome has gone", [&] { return !tour.see<FBFightAnimation>().isPlaying(); });
    tour.tap("进击");
    tour.expectSent(request(943).u32(2));
}

void choose(Tour& tour, size_t position)
{
    tour.tap("choose " + war.battle().attackers[position].roleName);
    tour.expectSent(request(942).u32(2).u64(war.battle().attackers[position].roleId));
}

void takeTheHold(Tour& tour)
{
    tour.tap("hold2");
    tour.tap("进击");
    tour.expectNotSent(943);
    choose(tour, 5);
    attack(tour);
    tour.turn(0.3f);
    tour.snapshot("an attack is won");
    tour.tap("进击");
    tour.tap("choose " + war.battle().attackers[0].roleName);
    tour.expect(tour.timesSent(943) + tour.timesSent(942) == 0, "no attack during the outcome, and the winner stays");
    attack(tour);
    attack(tour);
    tour.see("fbFightDeadMark");
    tour.turn(0.3f);
    tour.snapshot("an attack is lost");
    tour.seePart("同仇敌忾");
    choose(tour, 0);
    tour.turn(1.1f);
    tour.picture("the command");
    attack(tour);
    tour.tap(text(12182));
    tour.turn(2);
    tour.picture("the reports of an arena");
    tour.tap(text(12187));
    tour.expectSent(request(158).u64(war.battle().reports[3].reportId));
    finishBattle(tour);

    tour.tap(text(12185));
    tour.expectSent(1005);
    tour.tap("chat input");
    tour.type("还差两关，加油！");
    tour.tap(text(12196));
    tour.see(text(12198, text(12199), "还差两关，加油！"));
    tour.see(text(12197));
    tour.onServer([](sandbox::Visit& visit) { sandbox::sayInGuild(visit, "晚舟", "[主城]就在眼前"); });
    tour.see(text(12198, "晚舟", "[主城]就在眼前"));
    tour.picture("the chat");

    tour.tap(text(12186));
    attack(tour);
    tour.seeNo(text(12186));
    tour.turn(2);
    tour.seeNo("进击");
    tour.picture("the hold is taken");
    tour.tap(text(kClose));
    tour.expectSent(request(941).u32(2));
    tour.see("winner");
}

void handOutSpoils(Tour& tour)
{
    const std::string attacked = fortOf(2)->name + text(12223), more = formatText("more for %u", heroId());
    openGuildPage(tour, kSpoilsPage);
    tour.see(attacked);
    tour.picture("the spoils");
    tour.tap("help");
    tour.seePart("由系统平分");
    tour.picture("a tip");
    tour.tap(attacked);
    tour.expectNotSent(947);
    tour.tap(attacked);
    tour.expectSent(request(947).u32(2));
    tour.see(text(12229, 4, 8));
    for (int i = 0; i < 4; ++i) tour.tap(more);
    tour.see(text(12229, 1, 8));
    tour.tap(text(12230));
    tour.expectNotSent(948);
    tour.tap(formatText("more for %u", std::next(war.winnerReward.members.begin())->first));
    tour.picture("the allotment");
    tour.tap("bag");
    tour.seePart("分给成员的战利品");
    tour.picture("what a bag is");
    tour.tap(Point{5, 5});
    tour.doubleTap(text(12230));
    tour.expectSent(948);
    tour.tap(attacked);
    tour.see(text(12228));
    tour.expect(war.winnerReward.members.at(heroId()).givenCount == 4, "the hero got four");
    tour.picture("all is handed out");

    tour.tap(text(kSpoilsPage));
    tour.tap(fortOf(1)->name + text(12220));
    tour.pass(3);
    const unsigned left = war.spoils.nextFight.left();
    tour.see(text(12208, 0, left / 60, left % 60));
    tour.picture("the distribution");
    const uint32_t funds = g_FamilyData.info.funds;
    tour.doubleTap(text(12216));
    tour.expectSent(request(946).u32(1));
    tour.tap(fortOf(1)->name + text(12220));
    tour.see(text(12211, (funds - fortOf(1)->family_money) / 10'000));
}

void asLeader(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, eWorldActivityType::strongholdWar);
    tour.expectSent(930);
    seePhase(tour, "竞拍");
    tour.seeNo(text(12217));
    tour.picture("the map while bidding");
    tour.tap("help");
    tour.seePart("每个家族只能拍下一处");
    tour.picture("the help");
    tour.tap(Point{5, 5});
    winTheBid(tour);

    reopenMap(tour, "备战");
    tour.see("fbDefIcon");
    tour.picture("the map while preparing");
    bet(tour);
    lineUp(tour);

    reopenMap(tour, "交战");
    tour.see("fbAttIcon");
    tour.picture("the map while fighting");
    takeTheHold(tour);
    tour.tap(text(12217));
    tour.seePart("我方");
    tour.seePart("敌方");
    tour.picture("the own reports");
    tour.tap(text(kClose));

    reopenMap(tour, "空闲");
    tour.picture("the map at rest");
    tour.tap("close");
    handOutSpoils(tour);
}

void followTheOwl(Tour& tour)
{
    while (tour.sees("owl")) {  // older news
        tour.tap("owl");
        tour.tap(text(kOk));
        tour.settle();
    }
    tour.onServer([](sandbox::Visit& visit) { sandbox::postBulletin(visit, {.messageId = 162, .values = {"1", "0"}}); });
    tour.tap("owl");
    tour.tap(text(1171));
}

// He stays on the map while the clock moves the phases on.
void asMember(Tour& tour)
{
    enterAsPlainMember(tour);
    followTheOwl(tour);
    tour.tap("hold2");
    tour.see(text(12177));
    tour.seeNo(text(12172));
    tour.tap("help");
    tour.see(fortOf(3)->describe);
    tour.picture("what a hold is");
    tour.tap(Point{5, 5});
    tour.tap(text(kClose));
    tour.pass(90);
    seePhase(tour, "下注");
    tour.expectSent(930, 2);
    tour.tap("hold1");
    tour.drag(tour.at("member5"), tour.at("slot2"));
    tour.expectNotSent(937);
    tour.seeNo(text(12148));
    tour.turn(0.3f);  // the list swings back
    tour.picture("the line-up of a member");
    tour.tap(text(kClose));

    tour.pass(90);
    seePhase(tour, "交战");
    tour.tap("hold6");
    tour.seeToast(text(12120));
    tour.tap(text(12144));
    tour.picture("the bets during the battles");
    tour.tap(text(12145));
    tour.expectSent(request(940).u32(4));
    tour.seeNo(text(12185));
    tour.seeNo("进击");
    tour.picture("an onlooker's battlefield");
    tour.tap("help");
    tour.picture("the rules of the battle");
}

}  // namespace

TourParts warParts() { return {{"guild-war", asLeader}, {"guild-war-member", asMember}}; }

}  // namespace desktop
