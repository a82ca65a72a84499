#pragma once
// A test client of the own account centre, in a practice world of its own, with nobody logged in.
#include "core/resources/ResourceManager.h"
#include "core/text/Language.h"
#include "engine/base/Scheduler.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/ServerInfoMgr.h"
#include "sandbox/World.h"
#include "tests/TestClient.h"

struct AccountWorld {
    AccountWorld()
    {
        zav::ResourceManager::init();
        world.invite();
        zav::Language::loadConfig();
        zav::PlatformManager::gamePlatform = 100;
        zav::PlatformManager::isLogined = false;
        zav::AccountInfoProxy::setAccountOrUIN("");
        zav::AccountInfoProxy::setAccountType("1");
        saved.clearLocalUserInfo();
        manager.setUDIDAndPlatform("Phone 102:00", "100");
        zav::g_serverMgr.setHosts(world.web.host("localhost"), world.web.host());
    }

    // Until every answer was heard.
    void wait()
    {
        client.waitUntil("the answers", [] { return engine::http().running() == 0; });
        client.turn();  // shows the messages
    }
    void waitForStartPage()
    {
        wait();
        // The pictures of its title begin to come three at a time.
        for (int idle = 0; idle < 2; idle = engine::Errand::isAnyUnderWay() ? 0 : idle + 1) client.turn();
        client.turn(2);  // it has slid in
    }
    void closeMessages()
    {
        while (client.sees("OK")) client.tap("OK");
    }
    bool shows(int textId) const { return client.sees(zav::text(textId)); }

    TestClient client;
    zav::sandbox::World world{client.folder() + "world"};
    zav::TarnwickUserMannager& manager = *zav::TarnwickUserMannager::getInstance();
    zav::TarnwickUserInfoDataProxy& saved = *zav::TarnwickUserInfoDataProxy::getInstance();
};
