#include "login/account/TarnwickUserMannager.h"

#include "core/text/Language.h"
#include "core/text/showHint.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"

using engine::showMessage;
using Type = zav::TarnwickServiceType;

namespace zav {

static constexpr int kNoAnswer = 2213;

TarnwickUserMannager* TarnwickUserMannager::getInstance()
{
    static auto* manager = new TarnwickUserMannager;  // never destroyed: answers may come to the very end
    return manager;
}

TarnwickUserMannager::TarnwickUserMannager()
    : service_({.answered = [this](auto& response, auto& request) { serviceKWResponseHandler(response, request); },
                .failed = [this](const std::string& message) { serviceKWResponseFailedHandler(message); }})
{
    engine::log("Tarnwick 帐号中心版本 %s", "1.0.0");
}

void TarnwickUserMannager::setUDIDAndPlatform(std::string udid, std::string platform)
{
    udid_ = std::move(udid);
    platform_ = std::move(platform);
}

void TarnwickUserMannager::send(Type type, AccountRequest request)
{
    if (type == Type::login || type == Type::reg || type == Type::guestLogin) PlatformManager::isLogined = false;
    service_.pullRequest(type, std::move(request));
    ui_.showIndicator();
}

// Each operation goes to the publisher's kit first, where there is one.

void TarnwickUserMannager::loginKW(const std::string& email, const std::string& pwd, const std::string& userType)
{
    AccountRequest request{.email = email, .pwd = pwd, .udid = udid_, .user_type = userType};
    if (!PlatformManager::loginUser(email, pwd, request)) send(Type::login, std::move(request));
}

void TarnwickUserMannager::registerKW(const std::string& email, const std::string& pwd)
{
    if (!PlatformManager::registerUser(email, pwd))
        send(Type::reg, {.email = email, .pwd = pwd, .udid = udid_, .platform = platform_});
}

void TarnwickUserMannager::guestLoginKW()
{
    if (!PlatformManager::guestUser()) send(Type::guestLogin, {.udid = udid_, .platform = platform_});
}

void TarnwickUserMannager::bindKW(const std::string& account, const std::string& email, const std::string& pwd)
{
    if (!PlatformManager::bindUser(email, pwd)) send(Type::bind, {.email = email, .pwd = pwd, .account = account});
}

void TarnwickUserMannager::modifyPwdKW(const std::string& account, const std::string& newPwd, const std::string& oldPwd,
                                       const std::string& email)
{
    if (!PlatformManager::modifyPwd(email, oldPwd, newPwd)) send(Type::modifyPwd, {.pwd = newPwd, .account = account});
}

void TarnwickUserMannager::forgodPwdKW(const std::string& email) { send(Type::forgot, {.email = email}); }

void TarnwickUserMannager::dologinEx()
{
    const TarnwickUserInfo* recent = TarnwickUserInfoDataProxy::getInstance()->getRecetlyKWAccountInfo();
    if (!recent) return;
    const TarnwickUserInfo info = *recent;
    engine::log("%s %s", info.user_type.c_str(), info.email.c_str());
    engine::log(info.user_type == "1" ? "游客用户登陆" : "正常用户登陆");
    loginKW(info.email, info.pwd, info.user_type);
}

void TarnwickUserMannager::doSwitchAccount()
{
    const bool knowsAccount =
        TarnwickUserInfoDataProxy::getInstance()->getRecetlyKWAccountInfo() && !AccountInfoProxy::getAccountOrUIN().empty();
    if (knowsAccount && AccountInfoProxy::isGuest())
        ui_.setViewState(KWViewState::guest);
    else
        ui_.setViewState(knowsAccount && PlatformManager::isLogined ? KWViewState::switchAccount : KWViewState::login);
}

void TarnwickUserMannager::doLoginOut()
{
    AccountInfoProxy::setAccountOrUIN("");
    AccountInfoProxy::setPasswordOrSessionId("");
    TarnwickUserInfoDataProxy::getInstance()->forgetRecent();
    PlatformManager::doLoginOut();
    ui_.delaySetViewState(KWViewState::login);
}

void TarnwickUserMannager::serviceKWResponseHandler(const IKWServiceResponse& response, const AccountRequest& request)
{
    ui_.removeIndicator();
    if (response.status != 0) return showMessage(formatText("%.99s", response.msg), "Failed");
    // No account centre answers so, but a public network does that wants its own login first.
    if (response.requestMethod.empty()) return serviceKWResponseFailedHandler(text(kNoAnswer));
    ui_.removeView();

    const auto answers = [&](Type type) { return response.requestMethod == TarnwickService::getServiceDes(type); };
    if (answers(Type::login)) {
        onLoggedIn(response, {.email = request.email, .pwd = request.pwd, .user_type = response.user_type});
    } else if (answers(Type::reg)) {
        showHint(text(2216));
        onLoggedIn(response, {.email = request.email, .pwd = request.pwd, .user_type = "0"});
    } else if (answers(Type::guestLogin)) {
        if (onLoggedIn(response, {.user_type = "1"}) && !request.secondGuest) PlatformManager::loginGameAccount();
    } else if (answers(Type::forgot)) {
        showHint(text(2217));
    } else if (answers(Type::bind)) {
        onBound(request);
    } else if (answers(Type::modifyPwd)) {
        PlatformManager::isLogined = true;
        // A publisher's kit does not say whose it was: that of the player who changed it here.
        const std::string& account = request.account.empty() ? AccountInfoProxy::getAccountOrUIN() : request.account;
        TarnwickUserInfoDataProxy::getInstance()->modifyAccountPwd(account, "");
        PlatformManager::loginPlatformSuccess(nullptr);
        ui_.setViewState(KWViewState::login);
    }
}

bool TarnwickUserMannager::onLoggedIn(const IKWServiceResponse& response, TarnwickUserInfo info)
{
    info.account = response.account;
    const bool isNew = PlatformManager::takeSession(response.account, response.session, response.user_type);
    if (!info.email.empty()) AccountInfoProxy::setNickName(info.email);
    if (isNew)
        PlatformManager::loginPlatformSuccess(&info);
    else
        TarnwickUserInfoDataProxy::getInstance()->setRecetlyKWAccount(info);
    return isNew;
}

void TarnwickUserMannager::onBound(const AccountRequest& request)
{
    AccountInfoProxy::setNickName(request.email);
    AccountInfoProxy::setAccountOrUIN(request.account);
    AccountInfoProxy::setAccountType("0");
    TarnwickUserInfoDataProxy::getInstance()->setRecetlyKWAccount(
        {.email = request.email, .pwd = request.pwd, .user_type = "0", .account = request.account});
    PlatformManager::isLogined = true;
    PlatformManager::bindAccountCallback();
    engine::post(kAccountLoggedIn);
    engine::post(kMailBound);
}

void TarnwickUserMannager::serviceKWResponseFailedHandler(const std::string& message)
{
    ui_.removeIndicator();
    showMessage(message, "Failed");
    ui_.setViewState(KWViewState::login);
}

}  // namespace zav
