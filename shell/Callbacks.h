#pragma once
// What the shell tells the game. On the phone the calls come through Java (shell/jni), on a desktop from our own program. All
// on the drawing thread.
#include "login/account/TarnwickUserMannager.h"

#include <functional>
#include <string>

namespace zav::callbacks {

// --- the two timers
void fastTick();    // takes a packet that came: often, 60 times a second will do
void secondTick();  // once a second: the countdowns

// --- the program ends
void activityEnds();  // the process may live on, and start again
void shutDown();

// --- the channel's kit
void loggedIn(const std::string& uin, const std::string& session, const std::string& nickName, int accountType);
void userInfoChanged(const std::string& nickName);
void loggedOut();
void paid(bool ok);
void showMessage(const std::string& message);
int serviceId();  // of the chosen game server

// --- the publisher's kit did what the account centre does for others
struct KitAccount {
    std::string account, email, password, session;
    std::string userType;  // "1" = guest
};
inline std::function<void(const IKWServiceResponse&, const AccountRequest&)> accountAnswered =  // a test puts in its own
    [](auto& response, auto& request) { TarnwickUserMannager::getInstance()->serviceKWResponseHandler(response, request); };
void accountLoggedIn(const KitAccount& it);
void accountRegistered(const KitAccount& it);
void accountBound(const KitAccount& it);
void passwordChanged(const std::string& email, const std::string& password);
void guestLoggedIn(const KitAccount& it, bool second);  // second: does not go on to the game

}  // namespace zav::callbacks
