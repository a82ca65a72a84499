#pragma once
// The shell on a desktop: always online, a framed panel in place of a web page, and in place of a channel's kit one
// that pays in the practice world, without money.
#include "core/app/Shell.h"
#include "engine/scene/Node.h"

namespace desktop {

class DesktopShell : public zav::Shell {
public:
    DesktopShell() { zav::setShell(this); }
    ~DesktopShell() override { zav::setShell(nullptr); }

    std::string deviceModel() override { return "Desktop"; }
    std::string deviceUuid() override { return "desktop"; }
    std::string macAddress() override { return "02:00:00:00:00:00"; }
    std::string appVersion() override { return "1.0.0"; }
    int appBuild() override { return 1; }
    std::string packageName() override { return "com.tarnwick.zav"; }
    std::string platformDescription() override { return "desktop"; }
    bool isWifiEnabled() override { return true; }
    bool removeFile(const std::string& path) override;

    void buy(const Purchase& purchase) override;

    void showWebView(int x, int y, int width, int height) override;
    void setWebViewUrl(const std::string& url) override;
    void removeWebView() override;

private:
    engine::Weak<engine::Node> page_;
};

}  // namespace desktop
