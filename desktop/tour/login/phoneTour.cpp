// What a phone does to a game: it is put away, it loses its network, it belongs to a channel with a kit of its own.
#include "core/text/Language.h"
#include "desktop/DesktopShell.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/base/Scheduler.h"
#include "fight/battle/Fight.h"
#include "login/startpage/KWIndexPage.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/fight/battles.h"
#include "shell/Callbacks.h"

namespace desktop {

using namespace zav;

namespace {

constexpr int kConnectionLost = 2196;
constexpr const char* kNickName = "渠道来客";

// Takes the place of the tour's shell.
struct Phone : DesktopShell {
    bool isWifiEnabled() override { return isOnline; }
    int platformId() override { return channel; }
    void switchAccount() override { callbacks::loggedIn("40404", "session of the kit", kNickName, 2); }
    void showFloatButton() override { showsFloatButton = true; }
    void hideFloatButton() override { showsFloatButton = false; }

    bool isOnline = true, showsFloatButton = false;
    int channel = 100;
};

void expectStartPage(Tour& tour)
{
    tour.settle();
    tour.see<KWIndexPage>();
    tour.expect(!g_MapScene, "the world is gone");
}

void expectLostConnection(Tour& tour)
{
    tour.see(text(kConnectionLost));
    tour.tap("OK");
    expectStartPage(tour);
}

}  // namespace

// A call comes, and the player finds everything as he left it.
void pauseTour(Tour& tour)
{
    constexpr uint32_t kBanditsTask = 2, kBandits = 2001;
    enterAtTask(tour, kBanditsTask, 2);
    request(56).u32(kBanditsTask).u64(0).send();
    tour.goToBackground(60);
    tour.see("竹林小径");
    tour.picture("the icon has got its face meanwhile");

    skipGuide();
    watchBattle(tour, [](sandbox::Battle& battle) { battle.defender = sandbox::monsterSide(kBandits, 5); });
    tour.turn(2);
    tour.goToBackground(60);
    tour.expect(tour.see<Fight>().isPlaying(), "the battle goes on");
    tour.picture("back in the battle");
    finishBattle(tour);
}

void absenceTour(Tour& tour)
{
    constexpr int kLongestAbsence = 480;
    constexpr uint16_t kLoggedInElsewhere = 6;
    Phone phone;
    tour.enterAsVeteran();
    tour.goToBackground(0);                    // as shells report it right after the launch
    tour.goToBackground(kLongestAbsence - 1);  // the clock counts whole seconds
    tour.settle();
    tour.expect(g_MapScene, "almost eight minutes away change nothing");
    tour.goToBackground(kLongestAbsence + 1);
    expectStartPage(tour);

    tour.enterAgain();
    phone.isOnline = false;
    tour.goToBackground(5);
    tour.turn(3);
    tour.picture("back without a network");
    expectLostConnection(tour);
    phone.isOnline = true;

    // The system takes the activity away, and the process lives on.
    tour.enterAgain();
    tour.goToBackground(5, callbacks::activityEnds);
    expectLostConnection(tour);
    tour.goToBackground(5, callbacks::activityEnds);
    tour.seeNo(text(kConnectionLost));
    tour.enterAgain();
    tour.goToBackground(kLongestAbsence + 1, callbacks::activityEnds);
    tour.seeNo(text(kConnectionLost));
    expectStartPage(tour);

    tour.enterAgain();
    callbacks::activityEnds();  // an old one, when he is back already
    expectLostConnection(tour);

    tour.enterAgain();
    tour.onServer([](sandbox::Visit& visit) { visit.send(kLoggedInElsewhere); });
    expectLostConnection(tour);
}

// The player closes the kit's window when the game starts, and logs in on the start page.
void channelTour(Tour& tour)
{
    constexpr int kWithFloatButton = 104;
    Phone phone;
    phone.channel = kWithFloatButton;
    tour.restart();
    tour.turn(1);
    tour.picture("the channel's sign");
    tour.reachStartPage();
    tour.turn(2);
    tour.picture("nobody is logged in");
    tour.tap("accountBtn");
    tour.see(kNickName);
    tour.picture("logged in by its kit");

    tour.enterAsVeteran();
    tour.expect(phone.showsFloatButton, "the kit's button floats over the world");
    phone.switchAccount();
    tour.settle();
    tour.expect(g_MapScene, "who chooses his own account again plays on");
    callbacks::loggedOut();
    expectStartPage(tour);
    tour.expect(!phone.showsFloatButton, "it goes with the world");
}

}  // namespace desktop
