#include "core/resources/GameConfiguration.h"

#include "core/config/DebugMode.h"
#include "core/resources/DeploymentSettings.h"
#include "core/resources/ResourceManager.h"
#include "core/text/WebQuery.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/io/PropertyList.h"

#include <memory>

using engine::PropertyList;

namespace zav {

namespace {
constexpr const char* kFile = "GameConfig.plist";
constexpr const char* kResources = "zav_resource_android";
constexpr const char* kPlatform = "android";

std::unique_ptr<GameConfiguration> instance;

std::function<std::string()>& channelId()
{
    static std::function<std::string()> ask = [] { return std::string(); };
    return ask;
}

std::string find(const GameConfigurationInfo::Texts& texts, const char* key, std::string absent = "")
{
    auto at = texts.find(key);
    return at == texts.end() ? absent : at->second;
}

GameConfigurationInfo::Texts texts(const PropertyList& dictionary)
{
    GameConfigurationInfo::Texts all;
    for (const auto& [key, value] : dictionary.entries())
        if (value.isText()) all[key] = value.text();
    return all;
}

GameConfigurationInfo readInfo(const PropertyList& file)
{
    auto text = [&](const char* key) { return file[key].isText() ? file[key].text() : ""; };
    GameConfigurationInfo info{
        .debugMode = text("debug_mode"),
        .assetsVersion = text("app_resource_version"),
        .faqUrl = text("faq_url"),
        .activityUrl = text("activity_url"),
        .announceUrl = text("announce_url"),
        .apkVersionXml = text("android_apk_version_xml"),
        .debugApkVersionXml = text("debug_android_apk_version_xml"),
        .assetsVersionXml = text("assets_version_xml"),
        .guideUrl = text("gonglue_url"),
        .servers = {},
        .resourcePaths = texts(file["resource_path"]),
        .preResourcePaths = texts(file["pre_resource_path"]),
        .debugResourcePaths = texts(file["debug_resource_path"]),
        .serverInfo = texts(file["server_info"]),
        .feedback = texts(file["feedback"]),
    };
    for (const auto& [channel, address] : file["server"].entries())
        if (const auto& hosts = address.items(); !hosts.empty())
            info.servers[channel] = {hosts.front().text(), hosts[hosts.size() > 1 ? 1 : 0].text()};
    return info;
}
}  // namespace

GameConfiguration* GameConfiguration::getInstance()
{
    if (!instance) instance.reset(new GameConfiguration);
    return instance.get();
}

void GameConfiguration::dispose() { instance.reset(); }

void GameConfiguration::setChannelId(std::function<std::string()> ask) { channelId() = std::move(ask); }

GameConfiguration::GameConfiguration()
{
    const std::string path = ResourceManager::getOwnFile(kFile, kFile);
    engine::log("解析的plist地址 %s", path.c_str());
    if (auto file = PropertyList::read(path))
        info_ = readInfo(*file);
    else
        engine::showMessage("请将GameInfo.plist 导入项目！", "提示");
    isInDebugMode = isDebugMode();
}

GameIPInfo GameConfiguration::server() const
{
    auto at = info_.servers.find(channelId()());
    return at == info_.servers.end() ? GameIPInfo{} : at->second;
}

std::string GameConfiguration::getResourcePath() const
{
    return find(isDebugMode() ? info_.debugResourcePaths : info_.resourcePaths, kResources);
}

std::string GameConfiguration::getPreResourcePath() const { return find(info_.preResourcePaths, kResources); }

std::string GameConfiguration::getServerInfoURL() const
{
    return find(info_.serverInfo, kPlatform,
                webAddress(deploymentSetting("status_page_host")) + "/announcement/serverinfo.html");
}

std::string GameConfiguration::getFeedBack() const
{
    return find(info_.feedback, kPlatform, deploymentSetting("feedback_server"));
}

}  // namespace zav
