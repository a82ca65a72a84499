#pragma once
// The distribution channel: decides whether the own account centre or the channel's kit logs in, logs out and sells.
#include "engine/base/Log.h"
#include "login/account/TarnwickService.h"
#include "login/account/TarnwickUserInfoDataProxy.h"

#include <optional>

namespace zav {

inline constexpr std::string_view kPlatformLoggedIn = "NOTE_LOGIN_PLATFORM_SUCCESSED", kLoggedOut = "NOTE_LOGINOUT_ACCOUNT";
inline constexpr std::string_view kAccountBound = "NOTE_BIND_ACCOUNT_SUCCESSED";
inline constexpr std::string_view kUserInfoChanged = "NOTE_USERINFO_CHANGED";

struct PayItem {  // what is bought for money
    std::string name, product;
    float price = 0;
};

class PlatformManager {
public:
    inline static int gamePlatform = 11111;  // the channel id, once start() has asked for it
    inline static bool isLogined = false;    // an account is logged in on the platform's side
    static bool hasOwnAccounts();            // channels 100, 109, 120 and 122

    static void start();
    static std::string getChanneId();  // the channel's description, which keys its settings; at most 49 bytes
    static void doLogin();
    static void doLoginEx();  // with the account centre; another channel's kit only starts
    static void quickGame();
    static void tellArea(const std::string& area);  // where he plays, to the kit of channel 121
    static bool switchAccount();
    static void doLoginOut();
    static void doLogoutHandler();  // the kit logged out
    static void gameServerClose();
    static void loginGameAccount();
    // False when he was logged in already: a kit answers each time it was asked, and he may be playing.
    static bool takeSession(const std::string& account, const std::string& session, const std::string& accountType);
    static void loginPlatformSuccess(const TarnwickUserInfo* info);
    static void userInfoChangeCallback();
    static void bindAccountCallback();
    static void bindAccountHTTPCallback(int result);
    static void checkAppVersion();
    static void doBind();
    static void buy(int payId, const std::string& billNo);
    inline static std::function<std::optional<PayItem>(int payId)> findPayItem;  // the recharge feature sets it

    static bool guestToNormalAccount();
    static void enterPlatformCenter();
    static void enterUserFeedback();
    static void enterBBS();
    static void showFloatButton(float x, float y, bool);  // channel 104
    static void hideFloatButton();

    // The publisher's channels take these; false: the account centre must do it itself.
    static bool registerUser(const std::string& email, const std::string& pwd);
    static bool loginUser(const std::string& email, const std::string& pwd, const AccountRequest& request);
    static bool guestUser();
    static bool bindUser(const std::string& email, const std::string& pwd);
    static bool modifyPwd(const std::string& name, const std::string& oldPwd, const std::string& newPwd);
};

// What the channel's kit reports.
class ChannelSDK_Android {
public:
    static void loginPlatformSuccess(const std::string& uin, const std::string& sessionId, int accountType);
    static void userInfoChangeCallback() { PlatformManager::userInfoChangeCallback(); }
};

class AlipayManager {
public:
    static void pay(float amount, const std::string& orderNo, const std::string& product, const std::string& name);
    static void payResultHandler(bool ok) { engine::log(ok ? "success" : "failed"); }
};

}  // namespace zav
