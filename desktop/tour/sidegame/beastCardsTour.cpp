// The card game: a run that is given up, one through all nine beasts, and what a partner gains from them.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/beforeTheReplies.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "sandbox/server/Role.h"
#include "sidegame/beastcards/UISealResult.h"

namespace desktop {

using namespace zav;

namespace {

void waitForCards(Tour& tour)
{
    tour.waitUntil("the cards are dealt", [&] {
        const auto* end = tour.find<UIButton3>("end the run");
        return end && end->isEnabled();
    });
    tour.turn(0.3f);
}

void flipNext(Tour& tour)
{
    const bool isPaid = g_TailMonster.remainOpenNum == 0;
    const uint8_t beast = g_TailMonster.monster.id;
    uint8_t index = 1;
    while (g_TailMonster.monster.getTailCard(index)->opened) ++index;
    const std::string card = formatText("card %d", index);
    tour.tap(card);
    if (isPaid) {
        beforeTheReplies(tour, [&] {
            tour.tap("确定");
            tour.tap(card);  // the next flip may cost more
        });
        tour.seeNo("确定");
    }
    tour.expectSent(request(402).u8(beast).u8(index).u8(isPaid));
}

void sealWithGold(Tour& tour)
{
    waitForCards(tour);
    tour.tap(text(2520));
    tour.tap("确定");
    tour.expectSent(403);
}

void giveUpARun(Tour& tour)
{
    tour.picture("before a run");
    tour.tap("开始封印");
    waitForCards(tour);
    tour.picture("two cards");
    for (; g_TailMonster.monster.id == 1; tour.turn(0.32f)) flipNext(tour);
    tour.snapshot("the first beast is sealed");
    waitForCards(tour);
    tour.see("2/9");
    tour.tap(text(2514));
    tour.tap(text(1020));
    tour.expectSent(401);
    tour.see(text(2524, 20));
    tour.tap(text(3103));
}

void sealAllBeasts(Tour& tour)
{
    tour.tap("开始封印");
    while (g_TailMonster.buyOpenNum == 0) {
        waitForCards(tour);
        flipNext(tour);
    }
    waitForCards(tour);
    tour.picture("no free flip is left");
    while (g_TailMonster.monster.id < TailMonster::kLast) sealWithGold(tour);
    waitForCards(tour);
    tour.picture("ten cards");
    while (g_TailMonster.isRunning) {
        waitForCards(tour);
        flipNext(tour);
    }
    tour.waitFor(text(2523));
    tour.picture("the result");
    tour.tap(text(3103));
}

void beastCards(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.vipLevel = 3;
        role.gold = 3000;
        role.beastSoul = 0;
    });
    tapTile(tour, eWorldActivityType::beastCards);
    tour.expectSent(407);
    giveUpARun(tour);
    sealAllBeasts(tour);
    tour.tap("开始封印");
    tour.seeToast(text(2508));
    tour.tap("buy a run");
    tour.tap("确定");
    tour.seeToast(text(12527));
    tour.see(text(2513, 1));

    pressButton(tour, MainButton::role);
    for (const char* stage : {"初醒", "灵犀"}) {
        tour.tap("beast stage 12");
        beforeTheReplies(tour, [&] {
            tour.tap("确定");
            tour.tap("beast stage 12");  // the next stage costs more
        });
        tour.seeNo("确定");
        tour.expectSent(request(406).u32(12));
        tour.see(stage);
    }
    tour.turn(3);  // the gains have risen
    tour.picture("a partner's stage");
    tour.tap("beast stage 12");
    tour.seeToast(text(2327, 600));
}

}  // namespace

TourParts beastCardsParts() { return {{"sidegame-cards", beastCards}}; }

}  // namespace desktop
