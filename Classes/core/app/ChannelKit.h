#pragma once
// The login and payment kit of the distribution channel, which lives in the shell. One call for each of its methods; a kit
// that lacks one does nothing and answers with the default.
#include <string>

namespace zav {

class ChannelKit {
public:
    virtual ~ChannelKit() = default;

    virtual int platformId() { return 100; }  // a shell without a kit runs the own account centre
    virtual std::string platformDescription() { return {}; }
    virtual void tellLoginServer(const std::string& url) { (void)url; }
    virtual void checkVersion(const std::string& url) { (void)url; }

    virtual void initSdk() {}
    virtual void doLogin() {}
    virtual void doLoginOut() {}
    virtual void switchAccount() {}
    virtual bool guestToNormalAccount() { return false; }
    virtual void enterUserCenter() {}
    virtual void enterFeedback() {}
    virtual void enterForum() {}
    virtual void tellArea(const std::string& areaId) { (void)areaId; }  // channel 121
    virtual void showFloatButton() {}                                   // channel 104
    virtual void hideFloatButton() {}

    struct Purchase {
        std::string bill, product, name, area;
        float price = 0;
        int count = 1;
    };
    virtual void buy(const Purchase& purchase) { (void)purchase; }
    virtual void buyForVarek(const Purchase& purchase) { (void)purchase; }      // channel 109
    virtual void buyForVarekTwan(const Purchase& purchase) { (void)purchase; }  // channels 120 and 122
    virtual void payWithAlipay(const Purchase& purchase) { (void)purchase; }

    // The publisher's accounts, channels 109, 120 and 122. The results come back as account-service responses.
    virtual void registerUser(const std::string& email, const std::string& password) { (void)email, (void)password; }
    virtual void loginUser(const std::string& email, const std::string& password) { (void)email, (void)password; }
    virtual void bindUser(const std::string& email, const std::string& password, const std::string& uuid)
    {
        (void)email, (void)password, (void)uuid;
    }
    virtual void guestLogin(const std::string& uuid) { (void)uuid; }
    virtual void guestLoginSecond(const std::string& uuid) { (void)uuid; }
    virtual void changePassword(const std::string& name, const std::string& old, const std::string& password)
    {
        (void)name, (void)old, (void)password;
    }
};

}  // namespace zav
