#include "app/Application.h"

#include "Net/Socket.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "core/Feature.h"
#include "core/app/DeviceInfo.h"
#include "core/app/MapConfig.h"
#include "core/app/Shell.h"
#include "core/data/NativeUserData.h"
#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResourceManager.h"
#include "core/script/ZavScript.h"
#include "core/text/Language.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/engine.h"
#include "engine/io/Transfer.h"
#include "login/AccountScene.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/PlatformManager.h"
#include "login/servers/ServerInfoMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int64_t kLongestAbsence = 480'000;  // milliseconds; after it the game server has given the player up
constexpr float kNetworkReturns = 3;          // seconds: a phone that saves power or data gives it back after the return
constexpr const char* kNetwork = "network";

// Windows stretch their pieces: the pattern that packing leaves would become spots.
const std::set<std::string, std::less<>> kStretchedSheets = {
    "UI/KWLoginWindowAssets", "UI/KWUIAssets", "UI/UIAssets_1", "UI/UIAssets_3", "UI/UIAssets_4",
    "UI/VipRights",           "UI/activity",   "UI/commonUI",   "UI/resLanguage"};

bool isOnline() { return shell().is3GEnabled() || shell().isWifiEnabled(); }

void reportGaps()
{
    for (const std::string& name : missingDeploymentSettings()) log("The deployment settings lack %s", name.c_str());
}

void connectServices()
{
    setLayoutTexts([](std::string_view, std::string_view key) { return Language::layoutText(std::string(key)); });
    g_Socket.scripts = [](NetPacket& packet) { g_luaScript.callBackByScript(packet); };
}

void trustTheDeployment()
{
    const std::string file = deploymentSetting("certificates");
    if (file.empty()) return;
    if (const auto pem = files().read("assets/" + file)) return trustCertificates(*pem);
    log("The package lacks the certificates %s", file.c_str());
}

void fitScreen()
{
    Size frame = director().frameSize();
    log("设备分辨率%f X %f", frame.width, frame.height);
    if (frame.width < frame.height) std::swap(frame.width, frame.height);  // held upright, it will be turned
    director().setDesignSize(MapConfig::fitScreen(frame));
    log("MapConfig::MAP_SCALE %f", MapConfig::MAP_SCALE);
    log("MapConfig::MAP_WIDTH_SCALE %f", MapConfig::MAP_WIDTH_SCALE);
    log("MapConfig::MAP_FRAGMENT_WIDTH %f", MapConfig::MAP_FRAGMENT_WIDTH);
    log("MapConfig::MAP_GRID_SIZE_WIDTH %f", MapConfig::MAP_GRID_SIZE_WIDTH);
    log("MapConfig::MAP_GRID_SIZE_HEIGHT %f", MapConfig::MAP_GRID_SIZE_HEIGHT);
    log("MapConfig::MAP_ASSET_HEIGHT %d", MapConfig::MAP_ASSET_HEIGHT);
    log("设备分辨率 Width %f Height %f", director().size().width, director().size().height);

    MapConfig::initConfig(director().size(), DeviceInfo::device_model);
    const bool isSimulator = DeviceInfo::device_model.find("Simulator") != std::string::npos;
    textures().packAll(frame.height < 640 && !isSimulator, kStretchedSheets);
}

}  // namespace

// The first look at the start-up settings comes before the search paths are set, so it finds those of the package.
void Application::launch()
{
    seedRandom(uint64_t(wallSeconds()));
    reportGaps();
    trustTheDeployment();
    connectServices();
    director().showStatistics(GameConfiguration::getInstance()->isDebugMode());

    DeviceInfo::init();
    GameInfo::init();
    PlatformManager::start();
    ResourceManager::init();
    NativeUserData::init();
    AssetsUpdateManager::getInstance();

    fitScreen();
    SpriteFrameManager::init();

    g_Socket.Disconnect();
    const GameConfiguration& settings = *GameConfiguration::getInstance();
    g_serverMgr.setHosts(settings.getServerDomain(), settings.getServerIP());
    AccountScene::enterToStage()->appDelegateStart();

    returns_ = 0;
    leftAt_ = tickMilliseconds();
}

void Application::enterBackground()
{
    cancelTouches();
    director().pause();
    hadMusic_ = hadMusic_ || audio().isMusicPlaying();
    audio().pauseMusic();
    audio().pauseEffects();
    post(kEntersBackground);
    g_Socket.setInFront(false);
    leftAt_ = tickMilliseconds();
}

void Application::enterForeground()
{
    director().resume();
    if (std::exchange(hadMusic_, false)) audio().resumeMusic();
    g_Socket.setInFront(true);
    post(kEntersForeground);

    const bool isCutOff = std::exchange(wasCutOff, false);
    if (!isOnline()) {
        observe(this, kGameServerClosed, [this] { unschedule(this, kNetwork); });  // he was told already
        after(this, kNetworkReturns, kNetwork, [] {
            if (isOnline()) return;
            g_Socket.Disconnect();
            post(kGameServerClosed);
        });
    }
    // The shell may report a return right after the launch: that one is no absence.
    if (returns_++ > 0 && tickMilliseconds() - leftAt_ > kLongestAbsence) {
        g_Socket.Disconnect();
        return post(kBackToStartPage);
    }
    if (isCutOff) post(kGameServerClosed);
}

}  // namespace zav
