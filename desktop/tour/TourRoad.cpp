// How a tour begins and ends, and its road into the world: that of a guest, without the looks and taps on the way.
#include "Components/windows/LoaderManager.h"
#include "Net/Socket.h"
#include "ResLoader/DynResource.h"
#include "activity/events/Activity.h"
#include "core/script/ZavScript.h"
#include "core/text/Language.h"
#include "desktop/SdlHost.h"
#include "desktop/tour/Inspector.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/map/guideSteps.h"
#include "engine/engine.h"
#include "login/AccountScene.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/PlatformManager.h"
#include "login/roles/GameSelectRole.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "sandbox/World.h"
#include "sandbox/server/Service.h"

#include <unistd.h>

#include <cstdlib>
#include <ctime>
#include <filesystem>

namespace desktop {

namespace fs = std::filesystem;
using namespace engine;
using namespace zav;

namespace {

constexpr int64_t kBeginning = 1767232800;
constexpr const char* kTimeZone = "CST-8";
constexpr uint16_t kArea = 1;
constexpr int kConnectionLost = 2196;

// As after an install.
std::string freshHome()
{
    const fs::path home = fs::temp_directory_path() / ("zav-tour-" + std::to_string(getpid()));
    fs::remove_all(home);
    return home;
}

// What an earlier run in this process has left in memory gives way to what the folder holds.
void forgetLastRun()
{
    userDefaults().reload();
    TarnwickUserInfoDataProxy::getInstance()->init();
    for (const auto set : {AccountInfoProxy::setAccountOrUIN, AccountInfoProxy::setPasswordOrSessionId,
                           AccountInfoProxy::setUserId, AccountInfoProxy::setAreaId, AccountInfoProxy::setCharacterId,
                           AccountInfoProxy::setLastLoginAreaId, AccountInfoProxy::setLastLoginCharacterId})
        set("");
    AccountInfoProxy::clearRolesInfo();
    PlatformManager::isLogined = false;
    gbFrameInited = false;
    g_DynResource.Clear();
}

std::unique_ptr<sandbox::World> launch(Game& game, const std::string& home, unsigned lag)
{
    forgetLastRun();
    auto world = std::make_unique<sandbox::World>(home + "/world");
    world->lag(lag);
    world->invite();
    game.start();
    world->invite();  // the first launch of a version throws older settings away
    return world;
}

void quit()
{
    KWAccountServerManager::getInstance()->leaveGameServer();
    cancelTouches();
    director().run(make<Scene>());
    director().overlay().removeAll();
    director().step(0, false);
    setTimeScale(1);
}

}  // namespace

Tour::Tour(const Options& options)
    : Player(game_), folder_(options.folder), home_(freshHome()), game_({Places::usual().package, home_}), lag_(options.lag)
{
    setenv("TZ", kTimeZone, true);
    tzset();
    useManualClock(kBeginning);
    inspector_ = std::make_unique<Inspector>(folder_.empty() ? "" : folder_ + "/log.txt");
    drawOffScreen(options.pixels);
    Activity::todayShowedSignIn = true;  // or its page would lie over every journey that begins with an unsigned day
    world_ = launch(game_, home_, lag_);
}

Tour::~Tour()
{
    quit();
    world_ = nullptr;
    std::error_code ignored;
    fs::remove_all(home_, ignored);
}

void Tour::restart()
{
    finish();
    quit();
    world_ = nullptr;
    world_ = launch(game_, home_, lag_);
}

void Tour::reachStartPage()
{
    waitUntil(
        "the start page knows the servers",
        [] {
            return gbFrameInited && http().running() == 0 && KWLoginServerDataProxy::getInstance()->getServerInfoById(kArea);
        },
        60);
}

void Tour::chooseRole()
{
    reachStartPage();
    if (roleId_ == 0) expect(g_luaScript.loadScripts(), "the scripts can be loaded");
    AccountInfoProxy::setAreaId(std::to_string(kArea));
    PlatformManager::quickGame();
    waitUntil("the roles are offered", [&] { return find<GameSelectRole>() && !director().isFading(); });
}

void Tour::enter(uint64_t roleId, const RoleChange& change)
{
    roleId_ = roleId;
    if (change) server().withRealm([&](sandbox::Realm& realm) { change(*realm.find(roleId)); });
    LoginController::cmdSelectRole(roleId);
    waitUntil(
        "the world is shown",
        [] { return !AccountScene::isOnStage() && !director().isFading() && !LoaderManager::getLoader(); }, 60);
    turn(1.7f);                                            // the map's name has gone, and the figures have their models
    if (Node* toast = find("toast")) toast->removeSelf();  // of the downloads in the background: it would take the first touch
    skipGuide();
    settle();
}

void Tour::enterAsVeteran(const RoleChange& change)
{
    chooseRole();
    enter(AccountInfoProxy::getRolesList().at(0).id, change);
}

void Tour::enterAsNewRole(const RoleChange& change)
{
    chooseRole();
    const std::string name = ++newRoles_ == 1 ? "小禾" : "小禾" + std::to_string(newRoles_);
    uint64_t id = 0;
    server().withRealm([&](sandbox::Realm& realm) {
        sandbox::Role& role =
            addRole(realm, {.user = AccountInfoProxy::getUserId(), .area = kArea, .name = name, .templateId = 3});
        role.mapId = 1;  // past the opening copy, which is map 100
        id = role.id;
    });
    enter(id, change);
}

void Tour::enterAgain()
{
    expect(roleId_ != 0, "a role has been in the world");
    chooseRole();
    enter(roleId_, {});
}

void Tour::loseConnection()
{
    catchUp();
    server().hangUp();
    see(text(kConnectionLost));
    tap("OK");
    expect(AccountScene::isOnStage(), "a lost connection leads to the start page");
}

}  // namespace desktop
