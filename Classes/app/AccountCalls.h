#pragma once
// Everything that the start-up and the shell's callbacks ask of the accounts, in one place. Tests put in their own.
#include "ResLoader/AssetsUpdateManager.h"
#include "login/AccountScene.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/ServerInfoMgr.h"

namespace zav {

struct AccountCalls {
    // --- at launch, in this order
    std::function<void()> start = PlatformManager::start;
    std::function<void()> startUpdates = [] { AssetsUpdateManager::getInstance(); };
    std::function<void(const std::string& domain, const std::string& address)> useServers = [](auto& domain, auto& address) {
        g_serverMgr.setHosts(domain, address);
    };
    std::function<void()> enterFirstScene = [] { AccountScene::enterToStage()->appDelegateStart(); };

    // --- what the channel's kit reports
    std::function<void(const std::string& uin, const std::string& session, int accountType)> loggedIn =
        ChannelSDK_Android::loginPlatformSuccess;
    std::function<void()> userInfoChanged = ChannelSDK_Android::userInfoChangeCallback;
    std::function<void()> loggedOut = PlatformManager::doLogoutHandler;
    std::function<void(const IKWServiceResponse&, const AccountRequest&)> answered = [](auto& response, auto& request) {
        TarnwickUserMannager::getInstance()->serviceKWResponseHandler(response, request);
    };
};

inline AccountCalls accountCalls;

}  // namespace zav
