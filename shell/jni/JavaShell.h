#pragma once
// The shell on the phone: every call goes to the method of that work in Java.
#include "core/app/Shell.h"

namespace zav {

class JavaShell : public Shell {
public:
    std::string deviceModel() override;
    std::string deviceUuid() override;
    std::string macAddress() override;
    std::string appVersion() override;
    int appBuild() override;
    std::string packageName() override;
    bool isWifiEnabled() override;
    bool is3GEnabled() override;

    bool removeFile(const std::string& path) override;
    std::string externalStoragePath() override;
    std::string expansionDirectory() override;
    std::string expansionPath() override;
    std::string expansionName() override;
    bool hasExpansionFile() override;

    void showWebView(int x, int y, int width, int height) override;
    void setWebViewUrl(const std::string& url) override;
    void removeWebView() override;

    int platformId() override;
    std::string platformDescription() override;
    void tellLoginServer(const std::string& url) override;
    void checkVersion(const std::string& url) override;
    void initSdk() override;
    void doLogin() override;
    void doLoginOut() override;
    void switchAccount() override;
    bool guestToNormalAccount() override;
    void enterUserCenter() override;
    void enterFeedback() override;
    void enterForum() override;
    void tellArea(const std::string& areaId) override;
    void showFloatButton() override;
    void hideFloatButton() override;
    void buy(const Purchase& p) override;
    void buyForVarek(const Purchase& p) override;
    void buyForVarekTwan(const Purchase& p) override;
    void payWithAlipay(const Purchase& p) override;
    void registerUser(const std::string& email, const std::string& password) override;
    void loginUser(const std::string& email, const std::string& password) override;
    void bindUser(const std::string& email, const std::string& password, const std::string& uuid) override;
    void guestLogin(const std::string& uuid) override;
    void guestLoginSecond(const std::string& uuid) override;
    void changePassword(const std::string& name, const std::string& old, const std::string& password) override;
};

}  // namespace zav
