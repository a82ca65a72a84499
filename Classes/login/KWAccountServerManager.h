#pragma once
// The road from a logged-in account to the game server: account login at the web service, choice of the server, connection,
// login message. Reacts to lost connections. Lives for the whole process.
#include "login/LoginController.h"

namespace zav {

class KWAccountServerManager : public engine::Owner {
public:
    static KWAccountServerManager* getInstance();

    void loginGameAccount();  // one at a time
    void getServiceList();    // "ServerList_Response" follows
    void loginGameServer(bool = false);
    void showIndicator();
    void removeIndicator();
    void enterToKWIndexPage() { loginController_.showIndexView(); }
    void quickStartGameHandler();
    void switchAccount();
    LoginController* getLoginController() { return &loginController_; }

private:
    KWAccountServerManager();
    void onAccountLogin();  // the web service answered
    void checkSocketStatus();
    void onConnectFailed();
    void onServerClosed();

    LoginController loginController_;
    bool loggingIn_ = false;
};

}  // namespace zav
