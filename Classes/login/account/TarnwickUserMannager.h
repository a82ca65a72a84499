#pragma once
// Turns what the player does in the account-centre windows into account requests, and their answers into a logged-in account.
#include "login/account/TarnwickService.h"
#include "login/account/TarnwickUIController.h"
#include "login/account/TarnwickUserInfoDataProxy.h"
#include "login/servers/KWLoginServerDataProxy.h"

namespace zav {

inline constexpr std::string_view kAccountLoggedIn = "kw_login_success";
inline constexpr std::string_view kMailBound = "kw_bind_success";

class TarnwickUserMannager {
public:
    static TarnwickUserMannager* getInstance();

    void setUDIDAndPlatform(std::string udid, std::string platform);
    void setRootLayer(engine::Node* root) { ui_.setRootLayer(root); }
    TarnwickUIController* getTarnwickUIController() { return &ui_; }
    const ServerInfo* getServerInfoById(int id) const { return KWLoginServerDataProxy::getInstance()->getServerInfoById(id); }

    void loginKW(const std::string& email, const std::string& pwd, const std::string& userType);
    void registerKW(const std::string& email, const std::string& pwd);
    void guestLoginKW();
    void bindKW(const std::string& account, const std::string& email, const std::string& pwd);
    void modifyPwdKW(const std::string& account, const std::string& newPwd, const std::string& oldPwd,
                     const std::string& email);
    void forgodPwdKW(const std::string& email);

    void dologinEx();  // with the account used last, if there is one
    void doSwitchAccount();
    void doLoginOut();
    void doBindAccount() { ui_.setViewState(KWViewState::bind); }

    // From the account centre, and from the publisher's kit through the shell.
    void serviceKWResponseHandler(const IKWServiceResponse& response, const AccountRequest& request);
    void serviceKWResponseFailedHandler(const std::string& message);

private:
    TarnwickUserMannager();
    void send(TarnwickServiceType type, AccountRequest request);
    bool onLoggedIn(const IKWServiceResponse& response, TarnwickUserInfo info);  // false when he was already
    void onBound(const AccountRequest& request);

    std::string udid_, platform_;
    TarnwickUIController ui_;
    TarnwickService service_;
};

}  // namespace zav
