#pragma once
// The road from a logged-in account to the game server: account login at the web service, choice of the server, connection,
// login message. Reacts to lost connections. Lives for the whole process.
#include "login/LoginController.h"

namespace zav {

inline constexpr std::string_view kServerListCame = "ServerList_Response";
inline constexpr std::string_view kBackToStartPage = "back_to_index_page";  // told from above: he leaves the game server

struct ServerInfo;

class KWAccountServerManager : public engine::Owner {
public:
    static KWAccountServerManager* getInstance();

    void loginGameAccount();  // one at a time: nothing until the game server has answered or somebody failed
    void expectAnswer();      // from the game server; one that stays silent is left
    void endWaiting();        // it has come
    void getServiceList();    // `kServerListCame` follows
    void leaveGameServer();   // ends the connection and every login under way; what they still answer changes nothing
    void showIndicator();
    void removeIndicator();
    void enterToKWIndexPage() { loginController_.showIndexView(); }
    void quickStartGameHandler();
    void switchAccount();
    LoginController* getLoginController() { return &loginController_; }

    // The start page showed a server of its own accord: where the account played last comes before it. For one login.
    bool isServerGuessed = false;

private:
    KWAccountServerManager();
    void onAccountLogin(bool accepted, const std::string& accountType);
    void giveUp(const std::string& why);
    const ServerInfo* chooseServer();
    void loginGameServer();
    void checkSocketStatus();
    void onConnectFailed();
    void onServerClosed();

    LoginController loginController_;
    bool loggingIn_ = false;
};

}  // namespace zav
