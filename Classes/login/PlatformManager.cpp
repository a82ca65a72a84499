// Only what the accounts call; the rest comes with the login road.
#include "login/PlatformManager.h"

#include "engine/base/Notifications.h"
#include "login/AccountInfoProxy.h"
#include "login/ServerInfoMgr.h"

namespace zav {

void PlatformManager::doLoginOut()
{
    AccountInfoProxy::clearRolesInfo();
    isLogined = false;
    engine::post("NOTE_LOGINOUT_ACCOUNT");
}

void PlatformManager::loginGameAccount()
{
    g_serverMgr.RequestLoginAcc([](bool) {}, [] {});
}

void PlatformManager::loginPlatformSuccess(const TarnwickUserInfo* info)
{
    isLogined = true;
    const TarnwickUserInfo current{.user_type = AccountInfoProxy::getAccountType(),
                                   .account = AccountInfoProxy::getAccountOrUIN()};
    TarnwickUserInfoDataProxy::getInstance()->setRecetlyKWAccount(info ? *info : current);
    AccountInfoProxy::clearRolesInfo();
    engine::post("NOTE_LOGIN_PLATFORM_SUCCESSED");
}

void PlatformManager::bindAccountCallback()
{
    g_serverMgr.HttpBindAccount(std::strtoull(AccountInfoProxy::getUserId().c_str(), nullptr, 10),
                                AccountInfoProxy::getAccountOrUIN(), AccountInfoProxy::getPasswordOrSessionId());
}

void PlatformManager::bindAccountHTTPCallback(int) { engine::post("NOTE_BIND_ACCOUNT_SUCCESSED"); }

bool PlatformManager::registerUser(const std::string&, const std::string&) { return false; }
bool PlatformManager::loginUser(const std::string&, const std::string&, const AccountRequest&) { return false; }
bool PlatformManager::guestUser() { return false; }
bool PlatformManager::bindUser(const std::string&, const std::string&) { return false; }
bool PlatformManager::modifyPwd(const std::string&, const std::string&, const std::string&) { return false; }

}  // namespace zav
