#include "shell/jni/JavaShell.h"

#include "shell/jni/Java.h"

namespace zav {

using namespace java;
using Text = std::string;

static Method info(const char* name) { return {Class::gameInfo, name}; }
static Method web(const char* name) { return {Class::webView, name, kWebViewGetter}; }
static Method kit(const char* name) { return {Class::channelKit, name, kChannelKitGetter}; }

// --- device, program, files
Text JavaShell::deviceModel() { return ask<Text>(info("getDeviceModel")); }
Text JavaShell::deviceUuid() { return ask<Text>(info("getDeviceUUID")); }
Text JavaShell::macAddress() { return ask<Text>(info("getMacAddress")); }
Text JavaShell::appVersion() { return ask<Text>(info("getAppVersion")); }
int JavaShell::appBuild() { return ask<int>(info("getAppBuild")); }
Text JavaShell::packageName() { return ask<Text>({Class::gameView, "getPackageName"}); }
bool JavaShell::isWifiEnabled() { return ask<bool>({Class::networkChecker, "IsEnableWIFI"}); }
bool JavaShell::is3GEnabled() { return ask<bool>({Class::networkChecker, "IsEnable3G"}); }
bool JavaShell::removeFile(const Text& path) { return ask<bool>({Class::fileUtils, "removeAnyFile"}, path); }
Text JavaShell::externalStoragePath() { return ask<Text>(info("getExternalSDPath")); }
Text JavaShell::expansionDirectory() { return ask<Text>(info("getObbDirectory")); }
Text JavaShell::expansionPath() { return ask<Text>(info("getVirtualObbFileFullpath")); }
Text JavaShell::expansionName() { return ask<Text>(info("getObbFileName")); }
bool JavaShell::hasExpansionFile() { return ask<bool>(info("isObbFileExist")); }

// --- web view
void JavaShell::showWebView(int x, int y, int width, int height) { run(web("displayWebView"), x, y, width, height); }
void JavaShell::setWebViewUrl(const Text& url) { run(web("updateURL"), url); }
void JavaShell::removeWebView() { run(web("removeWebView")); }

// --- the channel's kit
int JavaShell::platformId() { return std::get<int>(call(kit("getPlatformID"), {}, Shell::platformId())); }
Text JavaShell::platformDescription() { return ask<Text>({Class::activity, "getPlatformDesc"}); }
void JavaShell::tellLoginServer(const Text& url) { run(kit("tellLoginServerUrl"), url); }
void JavaShell::checkVersion(const Text& url) { run({Class::activity, "checkVersion"}, url); }
void JavaShell::initSdk() { run(kit("initSDK")); }
void JavaShell::doLogin() { run(kit("doLogin")); }
void JavaShell::doLoginOut() { run(kit("doLoginOut")); }
void JavaShell::switchAccount() { run(kit("switchAccount")); }
bool JavaShell::guestToNormalAccount() { return ask<bool>(kit("toOfficeUser")); }
void JavaShell::enterUserCenter() { run(kit("gotoCenter")); }
void JavaShell::enterFeedback() { run(kit("feedBack")); }
void JavaShell::enterForum() { run(kit("gotoBBS")); }
void JavaShell::tellArea(const Text& areaId) { run(kit("tellServiceId"), areaId); }
void JavaShell::showFloatButton() { run({Class::floatButton, "showFloatButton"}); }
void JavaShell::hideFloatButton() { run({Class::floatButton, "hideFloatButton"}); }
void JavaShell::buy(const Purchase& p) { run(kit("buy"), p.bill, p.product, p.name, p.price, p.price, p.count); }
void JavaShell::payWithAlipay(const Purchase& p)
{
    run({Class::alipay, "pay", kAlipayGetter}, p.bill, p.product, p.name, p.price);
}

// --- the publisher's kit
void JavaShell::buyForVarek(const Purchase& p) { run(kit("buyForVarek"), p.area, p.bill); }
void JavaShell::buyForVarekTwan(const Purchase& p) { run(kit("buyForVarekTwan"), p.area, p.product, p.bill, p.price); }
void JavaShell::registerUser(const Text& email, const Text& password) { run(kit("registUser"), email, password); }
void JavaShell::loginUser(const Text& email, const Text& password) { run(kit("loginUser"), email, password); }
void JavaShell::bindUser(const Text& email, const Text& password, const Text& uuid)
{
    run(kit("bindUser"), email, password, uuid);
}
void JavaShell::guestLogin(const Text& uuid) { run(kit("guestLogin"), uuid); }
void JavaShell::guestLoginSecond(const Text& uuid) { run(kit("guestLoginSecond"), uuid); }
void JavaShell::changePassword(const Text& name, const Text& old, const Text& password)
{
    run(kit("changeUser"), name, old, password);
}

}  // namespace zav
