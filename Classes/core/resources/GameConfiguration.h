#pragma once
// The start-up settings file "GameConfig.plist": where the servers, the downloads and the web pages of this deployment are.
// Read on first use, and again on the next use after dispose(). A missing file or entry reads as "". Main thread only; other
// threads ask isInDebugMode (core/config/DebugMode.h), which follows each reading.
#include <functional>
#include <map>
#include <string>

namespace zav {

struct GameIPInfo {
    std::string ip, domain;
};

struct GameConfigurationInfo {
    using Texts = std::map<std::string, std::string>;

    std::string debugMode;
    std::string assetsVersion;  // of the files in the package
    std::string faqUrl, activityUrl, announceUrl;
    std::string apkVersionXml, debugApkVersionXml;
    std::string assetsVersionXml;                                                     // file name of the resource manifest
    std::string guideUrl;                                                             // of the start page's guide list
    std::map<std::string, GameIPInfo> servers;                                        // by channel id
    Texts resourcePaths, preResourcePaths, debugResourcePaths, serverInfo, feedback;  // by platform key
};

class GameConfiguration {
public:
    static GameConfiguration* getInstance();
    static void dispose();

    // How to learn the channel id that picks the login server; until it is set there is none ("").
    static void setChannelId(std::function<std::string()> ask);

    const GameConfigurationInfo& info() const { return info_; }
    bool isDebugMode() const { return info_.debugMode == "true"; }
    std::string getServerIP() const { return server().ip; }
    std::string getServerDomain() const { return server().domain; }
    std::string getResourcePath() const;     // main base address of the downloads
    std::string getPreResourcePath() const;  // the second one
    std::string getAssetsVersion() const { return info_.assetsVersion; }
    std::string getAssetsVersionXMLName() const { return info_.assetsVersionXml; }
    std::string getApkVersionXMLPath() const { return isDebugMode() ? info_.debugApkVersionXml : info_.apkVersionXml; }
    std::string getActivityURL() const { return info_.activityUrl; }
    std::string getAnnouncementURL() const { return info_.announceUrl; }
    std::string getFaqURL() const { return info_.faqUrl; }
    std::string getServerInfoURL() const;  // the server-status page
    std::string getFeedBack() const;       // host and port of the problem-report server

private:
    GameConfiguration();
    GameIPInfo server() const;
    GameConfigurationInfo info_;
};

}  // namespace zav
