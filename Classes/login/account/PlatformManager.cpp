#include "login/account/PlatformManager.h"

#include "Components/questions/Alert.h"
#include "Net/Socket.h"
#include "core/app/DeviceInfo.h"
#include "core/app/Shell.h"
#include "core/resources/GameConfiguration.h"
#include "core/text/Language.h"
#include "core/text/WebQuery.h"
#include "core/text/showHint.h"
#include "core/ui/UiHelpers.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/ServerInfoMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kNoBill = 2455;

// Channels with a meaning of their own
constexpr int kOwn = 100, kKeepsLogin = 102, kFloatButton = 104, kVarek = 109, kTwVarek = 120, kWantsArea = 121, kYnVarek = 122;

bool isVarek()
{
    const int channel = PlatformManager::gamePlatform;
    return channel == kVarek || channel == kTwVarek || channel == kYnVarek;
}

KWAccountServerManager& road() { return *KWAccountServerManager::getInstance(); }

// Whoever was in a game is there no more.
void leaveServer()
{
    road().leaveGameServer();
    AccountInfoProxy::clearRolesInfo();
}

}  // namespace

bool PlatformManager::hasOwnAccounts() { return gamePlatform == kOwn || isVarek(); }

void PlatformManager::start()
{
    GameConfiguration::setChannelId(getChanneId);
    g_Socket.logOut = doLoginOut;
    gamePlatform = shell().platformId();
    log("当前运行的安卓平台 id：%d", gamePlatform);
    shell().tellLoginServer(webAddress(GameConfiguration::getInstance()->getServerDomain()) + "/");
}

std::string PlatformManager::getChanneId() { return formatText("%.49s", shell().platformDescription()); }

void PlatformManager::checkAppVersion()
{
    const std::string path = GameConfiguration::getInstance()->getApkVersionXMLPath();
    log("getApkVersionXMLPath %s", path.c_str());
    shell().checkVersion(path);
}

// --- logging in

void PlatformManager::doLogin()
{
    if (hasOwnAccounts()) return doLoginEx();
    road().enterToKWIndexPage();  // the kit may stay silent: its window was closed, or he is known there already
    if (gamePlatform != kKeepsLogin || !isLogined) shell().doLogin();
}

void PlatformManager::doLoginEx()
{
    if (!hasOwnAccounts()) return shell().initSdk();
    auto& accounts = *TarnwickUserMannager::getInstance();
    accounts.setUDIDAndPlatform(DeviceInfo::device_model + DeviceInfo::device_mac, std::to_string(gamePlatform));
    accounts.dologinEx();
    road().enterToKWIndexPage();
}

void PlatformManager::quickGame()
{
    const std::string &area = AccountInfoProxy::getAreaId(), &account = AccountInfoProxy::getAccountOrUIN();
    if (!KWLoginServerDataProxy::getInstance()->getServerInfoById(toInterger(area)))
        return Alert::show(text(2335), 3, kWarningIcon);
    if (hasOwnAccounts()) {
        log("%s", account.c_str());
        if (account.empty()) return TarnwickUserMannager::getInstance()->guestLoginKW();
    }
    if (account.empty() || (hasOwnAccounts() && !isLogined)) {
        switchAccount();
        return;
    }
    tellArea(area);
    loginGameAccount();
}

void PlatformManager::tellArea(const std::string& area)
{
    if (gamePlatform == kWantsArea) shell().tellArea(area);
}

void PlatformManager::loginGameAccount() { road().loginGameAccount(); }

bool PlatformManager::switchAccount()
{
    if (!hasOwnAccounts()) return shell().switchAccount(), false;
    TarnwickUserMannager::getInstance()->doSwitchAccount();
    return true;
}

bool PlatformManager::takeSession(const std::string& account, const std::string& session, const std::string& accountType)
{
    const bool wasLoggedIn = isLogined && account == AccountInfoProxy::getAccountOrUIN();
    if (account != AccountInfoProxy::getAccountOrUIN()) AccountInfoProxy::setUserId("");  // or he would bind another's roles
    AccountInfoProxy::setAccountOrUIN(account);
    AccountInfoProxy::setPasswordOrSessionId(session);
    AccountInfoProxy::setAccountType(accountType);
    return !wasLoggedIn;
}

void PlatformManager::loginPlatformSuccess(const TarnwickUserInfo* info)
{
    isLogined = true;
    const TarnwickUserInfo current{.user_type = AccountInfoProxy::getAccountType(),
                                   .account = AccountInfoProxy::getAccountOrUIN()};
    TarnwickUserInfoDataProxy::getInstance()->setRecetlyKWAccount(info ? *info : current);
    leaveServer();
    post(kPlatformLoggedIn);
}

void PlatformManager::userInfoChangeCallback() { post(kUserInfoChanged); }

void ChannelSDK_Android::loginPlatformSuccess(const std::string& uin, const std::string& sessionId, int accountType)
{
    if (PlatformManager::takeSession(uin, sessionId, std::to_string(accountType)))
        PlatformManager::loginPlatformSuccess(nullptr);
}

// --- leaving

void PlatformManager::doLoginOut()
{
    leaveServer();
    isLogined = false;
    post(kLoggedOut);
    shell().doLoginOut();
}

void PlatformManager::doLogoutHandler()
{
    leaveServer();
    isLogined = false;
    AccountInfoProxy::setPasswordOrSessionId("");
    AccountInfoProxy::setAccountOrUIN("");
    post(kLoggedOut);
    log("平台登出 doLogoutHandler");
}

void PlatformManager::gameServerClose()
{
    leaveServer();
    road().enterToKWIndexPage();
}

// --- binding a guest's account

void PlatformManager::doBind()
{
    if (gamePlatform == kOwn) TarnwickUserMannager::getInstance()->doBindAccount();
}

void PlatformManager::bindAccountCallback()
{
    g_serverMgr.HttpBindAccount(std::strtoull(AccountInfoProxy::getUserId().c_str(), nullptr, 10),
                                AccountInfoProxy::getAccountOrUIN(), AccountInfoProxy::getPasswordOrSessionId());
}

void PlatformManager::bindAccountHTTPCallback(int result)
{
    if (result == 0) showHint(text(2334));
    post(kAccountBound);
}

// --- buying

void PlatformManager::buy(int payId, const std::string& billNo)
{
    const std::optional<PayItem> item = findPayItem ? findPayItem(payId) : std::nullopt;
    if (!item) {
        log("no pay item %d for bill %s", payId, billNo.c_str());
        return showHint(text(kNoBill));
    }
    log("订单号 %s", billNo.c_str());
    const std::string& area = AccountInfoProxy::getAreaId();
    if (isVarek() && AccountInfoProxy::isGuest()) {
        if (gamePlatform == kVarek)
            showHint(text(2336));
        else
            showMessage("为了更好的保护您的角色信息，请绑定帐号！", "提示");
        return TarnwickUserMannager::getInstance()->doBindAccount();
    }
    const ChannelKit::Purchase purchase{
        .bill = billNo, .product = item->product, .name = item->name, .area = area, .price = item->price};
    if (gamePlatform == kVarek) {
        log("ServerID: %s", area.c_str());
        shell().buyForVarek(purchase);
    } else if (isVarek()) {
        log("ServerID: %s; productID: %s", area.c_str(), item->product.c_str());
        shell().buyForVarekTwan(purchase);
    } else {
        shell().buy(purchase);
    }
}

void AlipayManager::pay(float amount, const std::string& orderNo, const std::string& product, const std::string& name)
{
    log("订单号 %s", orderNo.c_str());
    shell().payWithAlipay({.bill = orderNo, .product = product, .name = name, .price = amount});
}

// --- pages of the channel

bool PlatformManager::guestToNormalAccount() { return shell().guestToNormalAccount(); }
void PlatformManager::enterPlatformCenter() { shell().enterUserCenter(); }
void PlatformManager::enterUserFeedback() { shell().enterFeedback(); }
void PlatformManager::enterBBS() { shell().enterForum(); }

void PlatformManager::showFloatButton(float, float, bool)
{
    if (gamePlatform == kFloatButton) shell().showFloatButton();
}

void PlatformManager::hideFloatButton()
{
    if (gamePlatform == kFloatButton) shell().hideFloatButton();
}

// --- accounts of the publisher's channels

bool PlatformManager::registerUser(const std::string& email, const std::string& pwd)
{
    if (!isVarek()) return false;
    isLogined = false;
    shell().registerUser(email, pwd);
    return true;
}

bool PlatformManager::loginUser(const std::string& email, const std::string& pwd, const AccountRequest& request)
{
    if (!isVarek()) return false;
    if (request.user_type == "1")
        shell().guestLoginSecond(DeviceInfo::device_uuid);
    else
        shell().loginUser(email, pwd);
    return true;
}

bool PlatformManager::guestUser()
{
    if (!isVarek()) return false;
    isLogined = false;
    shell().guestLogin(DeviceInfo::device_uuid);
    return true;
}

bool PlatformManager::bindUser(const std::string& email, const std::string& pwd)
{
    if (!isVarek()) return false;
    isLogined = false;
    shell().bindUser(email, pwd, DeviceInfo::device_uuid);
    return true;
}

bool PlatformManager::modifyPwd(const std::string& name, const std::string& oldPwd, const std::string& newPwd)
{
    if (!isVarek()) return false;
    shell().changePassword(name, oldPwd, newPwd);
    return true;
}

}  // namespace zav
