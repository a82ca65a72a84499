#pragma once
// The calls out to the shell the core runs in: device, network state, files, web pages, channel and payment kits. One
// interface with a form for the phone (through Java) and one for the desktop. A shell that lacks a call answers with the
// default: the empty text, 0, false.
#include "core/app/ChannelKit.h"

#include <string>

namespace zav {

// From the application: the player leaves it for a while, and comes back.
inline constexpr std::string_view kEntersBackground = "APP_DID_ENTER_BACKGROUND",
                                  kEntersForeground = "APP_WILL_ENTER_FOREGROUND";

class Shell : public ChannelKit {
public:
    // Device and program
    virtual std::string deviceModel() { return {}; }
    virtual std::string deviceUuid() { return {}; }
    virtual std::string macAddress() { return {}; }
    virtual std::string appVersion() { return {}; }
    virtual int appBuild() { return 0; }
    virtual std::string packageName() { return {}; }
    virtual bool isWifiEnabled() { return false; }
    virtual bool is3GEnabled() { return false; }

    // Files
    virtual bool removeFile(const std::string& path) { return (void)path, false; }
    virtual std::string externalStoragePath() { return {}; }
    virtual std::string expansionDirectory() { return {}; }
    virtual std::string expansionPath() { return {}; }
    virtual std::string expansionName() { return {}; }
    virtual bool hasExpansionFile() { return false; }

    // The web view that lies over the game; device pixels, y from the top
    virtual void showWebView(int x, int y, int width, int height) { (void)x, (void)y, (void)width, (void)height; }
    virtual void setWebViewUrl(const std::string& url) { (void)url; }
    virtual void removeWebView() {}
};

void setShell(Shell* shell);  // outlives the game
Shell& shell();               // one that answers with the defaults until setShell()

}  // namespace zav
