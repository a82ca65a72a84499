// From the start page to a role: an account is registered, roles are created, deleted and renamed, one enters the game.
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "login/AccountScene.h"
#include "login/account/AccountInfoProxy.h"
#include "login/roles/ClassCarousel.h"

namespace desktop {

using namespace zav;

static void fill(Tour& tour, std::initializer_list<std::pair<const char*, const char*>> fields)
{
    for (const auto& [field, text] : fields) {
        tour.tap(field);
        tour.type(text);
    }
}

static void accounts(Tour& tour)
{
    tour.tap("accountBtn");
    tour.turn(0.5f);
    tour.picture("log in");
    tour.tap(text(2220));
    fill(tour, {{"account", "ninja@example.com"}, {"password", "123456"}, {"confirmation", "12345"}, {"phone", "13800138000"}});
    tour.tap(text(2227));
    tour.picture("the passwords differ");
    tour.tap("OK");
    fill(tour, {{"confirmation", "6"}});
    tour.tap(text(2227));
    tour.waitFor(text(2216));
    tour.turn(0.4f);
    tour.picture("registered");
    tour.tap("OK");
    tour.turn(0.5f);

    tour.tap("accountBtn");
    tour.turn(0.5f);
    tour.tap("recent accounts");
    tour.turn(0.3f);
    tour.picture("recent accounts");
    tour.tap("ninja@example.com");
    tour.picture("switch the account");
    tour.tap(text(11037));
    tour.picture("change the password");
    tour.tap("close");
    tour.turn(0.5f);
}

static void createRole(Tour& tour)
{
    tour.tap(text(2184));
    tour.waitFor("进入游戏");
    tour.turn(1);
}

static void roles(Tour& tour)
{
    tour.tap("enterBtn");
    tour.waitFor("random name");
    tour.turn(0.5f);
    tour.picture("create a role");
    tour.tap("female");
    tour.tap("random name");
    const auto& cards = tour.see<ClassCarousel>();
    const uint32_t chosen = cards.classRow();
    tour.drag({200, 180}, {206, 180}, 0.1f);
    tour.turn(0.6f);
    tour.expect(cards.classRow() == chosen, "a tap whose finger rolls turns nothing");
    tour.drag({200, 180}, {120, 180});
    tour.turn(0.2f);
    tour.picture("the cards turn");
    tour.turn(0.4f);
    createRole(tour);
    tour.picture("the first role");

    tour.tap(text(2184));
    tour.tap("name");
    tour.type("风间 疾风");
    tour.tap(text(2184));
    tour.turn(0.4f);
    tour.picture("a name with a blank");
    tour.turn(4);
    tour.tap("random name");
    createRole(tour);
    tour.picture("two roles");

    tour.tap("delete");
    tour.turn(0.4f);
    tour.picture("delete a role");
    AccountInfoProxy::getRoleById(AccountInfoProxy::getRolesList()[0].id)->mustRename = 1;  // as after servers were joined
    tour.tap(text(1020));
    tour.waitFor(text(2188));
    tour.turn(1);
    tour.picture("a role needs another name");
    tour.tap(text(2188));
    tour.turn(0.4f);
    tour.tap("random name");
    tour.picture("rename a role");
    tour.tap(text(1020));
    tour.waitFor(text(2191));
    tour.turn(1);
    tour.picture("renamed");
    tour.turn(4);
    tour.tap("进入游戏");
    tour.expectSent(3);
    tour.expect(!AccountScene::isOnStage(), "the world is shown");
    tour.turn(1);
    tour.picture("the role enters the game");
}

void rolesTour(Tour& tour)
{
    tour.waitFor("enterBtn", 60);
    tour.tap("serverBtn");
    tour.tap("风林火山");  // where no veteran waits
    accounts(tour);
    roles(tour);
}

}  // namespace desktop
