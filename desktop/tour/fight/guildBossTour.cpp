// The guild's reborn boss, through a whole week: rest, attacks, auction.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "fight/guildboss/RFAuctionFrame.h"
#include "fight/guildboss/RFChallenge.h"
#include "items/bag/PlayerItemsManager.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void lookAround(Tour& tour)
{
    tour.see("墓主");
    tour.seeNo(text(12624));
    tour.picture("the rest period");
    tour.tap("boss1");
    tour.seeNo(text(12624));
    tour.tap("boss5");
    tour.see("岩石巨像");
    tour.see(text(12624));
    tour.picture("another group");
    tour.tap("loot");
    tour.see("疾风靴");
    tour.picture("its loot");
    tour.tap(text(3103));
    tour.tap("help");
    tour.seePart("家族每周迎战一位首领");
    tour.picture("the help");
    tour.tap(Point{20, 20});
}

void attack(Tour& tour, std::optional<int> price = {})
{
    const uint32_t gold = PlayerDataProxy::getPlayer().gold, hitPoints = g_RFData.info().hitPoints;
    if (price) tour.see(text(12631, *price));
    tour.tap(text(price ? 12632 : 11008));
    if (price) tour.tap(text(1020));
    tour.expectSent(request(1026).u8(price.has_value()));
    finishBattle(tour);
    tour.expect(PlayerDataProxy::getPlayer().gold == gold - uint32_t(price.value_or(0)), "it cost what was shown");
    tour.expect(g_RFData.info().hitPoints < hitPoints, "the boss was hurt");
}

void killTheBoss(Tour& tour)
{
    tour.see("墓主(试炼-2)");
    tour.tap("boss4");
    tour.seeNo("寒潭巨蛙");
    attack(tour);
    tour.see(text(12629, 1));
    tour.see(Util::monetarySimplification(g_RFData.info().own.damage));
    tour.picture("the attack period");
    tour.tap(text(11008));
    tour.seeToast(text(90002083));
    tour.pass(60);
    attack(tour);
    tour.pass(60);
    tour.picture("no free attack is left");
    attack(tour, 30);
    tour.pass(60);
    attack(tour, 60);
    tour.see(text(12628));
    tour.expect(g_RFData.info().countdown.left() / 3600 == 3 * 24 + 11, "the auction lasts until Sunday night");
    tour.picture("the boss has fallen");
}

void bid(Tour& tour)
{
    tour.tap(text(12633));
    tour.expectSent(1028);
    tour.see(text(12610, 2800));
    tour.picture("the auction");
    tour.tap(tour.at("赤火秘药") - Point{0, 32});
    tour.seePart("永久提升武力");
    tour.picture("what an item is");
    tour.tap(tour.at("pnlTime"));
    tour.tap("bid5");
    tour.seeToast(text(90002080));
    tour.expectNotSent(1029);

    tour.drag(tour.at("传承丹"), tour.at("精铁") + Point{0, 10});
    tour.turn(1);
    tour.tap("bid6");
    tour.expectSent(request(1029).u8(6));
    tour.see(text(12610, 2800 - 105));
    tour.expect(!tour.see<UIButton3>("bid6").isEnabled(), "he does not outbid himself");
    tour.picture("the hero leads on the last row");
    tour.pass(5);
    tour.see(text(12613, 135));
    tour.see(text(12610, 2800));
    tour.tap("bid6");
    tour.expectSent(1029);
}

void guildBoss(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, GuildActivity::rebirthBoss);
    tour.expectSent(1025);
    lookAround(tour);
    tour.pass(11);
    tour.expectSent(1025);
    killTheBoss(tour);
    bid(tour);

    const uint32_t nuggets = g_ItemsManager.getNumByItemId(1003);
    tour.command(formatText("skip %d", g_RFData.info().countdown.left() + 5));
    tour.settle();
    tour.expect(!RFAuctionFrame::live() && g_ItemsManager.getNumByItemId(1003) == nuggets + 1,
                "the auction ends with his prize");
    tour.see(text(12618));
    tour.see("墓主");  // the guild is too small for the next one
    tour.tap("btnClose");
    tour.expectSent(1030);
    tour.expect(!RFChallenge::live(), "the window has closed");
}

}  // namespace

TourParts guildBossParts() { return {{"fight-guild-boss", guildBoss}}; }

}  // namespace desktop
