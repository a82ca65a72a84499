#include "shell/Callbacks.h"

#include "Net/Socket.h"
#include "ResLoader/DynResource.h"
#include "app/Application.h"
#include "core/data/TimerManager.h"
#include "core/text/showHint.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"

namespace zav::callbacks {

void fastTick() { g_Socket.getPackage(); }
void secondTick() { TimerManager::getInstance().update(1); }

void activityEnds()
{
    engine::log("exit app");
    Application::wasCutOff |= g_Socket.IsConnect() || g_Socket.isConnecting();
    g_Socket.Stop();
    g_DynResource.stop();
    // Who opens the game again at once is back before the old activity has ended.
    if (g_Socket.isInFront() && std::exchange(Application::wasCutOff, false)) engine::post(kGameServerClosed);
}

void shutDown()
{
    engine::log("nativeOnShutDown");
    engine::director().end();
}

void loggedIn(const std::string& uin, const std::string& session, const std::string& nickName, int accountType)
{
    AccountInfoProxy::setNickName(nickName);
    ChannelSDK_Android::loginPlatformSuccess(uin, session, accountType);
}

void userInfoChanged(const std::string& nickName)
{
    AccountInfoProxy::setNickName(nickName);
    ChannelSDK_Android::userInfoChangeCallback();
}

void loggedOut() { PlatformManager::doLogoutHandler(); }
void paid(bool ok) { AlipayManager::payResultHandler(ok); }
void showMessage(const std::string& message) { showHint(message); }
int serviceId() { return toInterger(AccountInfoProxy::getAreaId()); }

// --- as if the account centre had answered

using Type = TarnwickServiceType;

static void answer(Type type, const KitAccount& it, const AccountRequest& request)
{
    accountAnswered({.requestMethod = TarnwickService::getServiceDes(type),
                     .account = it.account,
                     .session = it.session,
                     .user_type = it.userType},
                    request);
}

void accountLoggedIn(const KitAccount& it)
{
    answer(Type::login, it, {.email = it.email, .pwd = it.password, .user_type = it.userType});
}

void accountRegistered(const KitAccount& it) { answer(Type::reg, it, {.email = it.email, .pwd = it.password}); }

void accountBound(const KitAccount& it)
{
    engine::log("user: %s", it.email.c_str());
    answer(Type::bind, it, {.email = it.email, .pwd = it.password, .user_type = it.userType, .account = it.account});
}

void passwordChanged(const std::string& email, const std::string& password)
{
    answer(Type::modifyPwd, {}, {.email = email, .pwd = password});
}

// The kit may have found a full account on the device.
void guestLoggedIn(const KitAccount& it, bool second)
{
    answer(it.userType == "0" ? Type::login : Type::guestLogin, it,
           {.email = it.email, .user_type = it.userType, .secondGuest = second});
}

}  // namespace zav::callbacks
