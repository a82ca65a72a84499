#include "ResLoader/predownload/AssetsPreDownloadController.h"

#include "Components/questions/Alert.h"
#include "ResLoader/predownload/PreDownloadConfigProxy.h"
#include "ResLoader/predownload/PreLoadTipView.h"
#include "core/app/Shell.h"
#include "core/config/DebugMode.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/HttpDownloadManager.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/keepDownload.h"
#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

namespace zav {

using engine::log;
using engine::post;

static PreDownloadConfigProxy& table() { return *PreDownloadConfigProxy::getInstance(); }

AssetsPreDownloadController* AssetsPreDownloadController::getInstance()
{
    static auto* only = new AssetsPreDownloadController;
    return only;
}

AssetsPreDownloadController::AssetsPreDownloadController()
{
    table().loadConfig();
    observe(this, kDownloadsBegin, [this] { isGameLoading_ = true; });
    observe(this, kDownloadsAreOver, [this] {
        isGameLoading_ = false;
        if (isOn_) loadResData();
    });
}

void AssetsPreDownloadController::start()
{
    if (shell().is3GEnabled()) {
        PopUpManager::addPopUp(engine::make<PreLoadTipView>());
        return;
    }
    setDownloadState(true);
    loadResData();
}

void AssetsPreDownloadController::setDownloadState(bool isOn)
{
    isOn_ = isOn;
    mayUseMobile_ = !shell().isWifiEnabled();  // without Wi-Fi he has been asked
    post(kPreDownloadSwitched, isOn);
}

void AssetsPreDownloadController::wifiAutoDownload()
{
    if (!openLevelDownloadFunction || !shell().isWifiEnabled()) return;
    log("Wifi 自动开始下载");
    setDownloadState(true);
    loadResData();
    if (!wasAnnounced_ && !table().getAllInfos().empty()) Alert::show(text(2429), 3, kNewsIcon);
    wasAnnounced_ = true;
}

bool AssetsPreDownloadController::isLevelResourceAllLoaded(int level)
{
    PreFileGroupConfigVO* group = openLevelDownloadFunction ? table().getPreGroupByLevel(level) : nullptr;
    return !group || hasNoRoom_ || group->isComplete();  // what cannot come keeps nobody out
}

std::optional<PreInfo> AssetsPreDownloadController::getCurrentDownloadInfo()
{
    if (!openLevelDownloadFunction) return std::nullopt;
    const PreFileGroupConfigVO* group = group_ ? table().getDataById(*group_) : groupFor(hero().level);
    if (!group) return std::nullopt;
    return PreInfo{group->id, 0, int(group->files.size())};
}

// That of the level, or else the next one that still lacks files.
PreFileGroupConfigVO* AssetsPreDownloadController::groupFor(int level)
{
    PreFileGroupConfigVO* group = table().getPreGroupByLevel(level);
    if (!group) group = table().getNearestData(level);
    while (group && group->isComplete()) {
        const int id = group->id;
        group = table().getNextDataById(id);
        table().removeById(id);
    }
    return group;
}

void AssetsPreDownloadController::loadResData()
{
    if (isFetching_) return;
    PreFileGroupConfigVO* group = groupFor(hero().level);
    if (!group) {
        group_.reset();
        log("所有等级段资源本地都有，毋须下载");
        post(kAllLevelsAreHere);
        return setDownloadState(false);
    }
    group_ = group->id;
    log("开始下载 %s  %d ~ %d等级段资源", group->des.c_str(), group->startLevel, group->finishLevel);
    post(kLevelBegins, PreInfo{group->id, 0, int(group->files.size())});
    fetchNext(*group);
}

void AssetsPreDownloadController::fetchNext(PreFileGroupConfigVO& group)
{
    while (!group.files.empty()) {
        if (!isEnableDownload()) return;
        if (!mayUseMobile_ && !shell().isWifiEnabled()) return stop();  // he has left the Wi-Fi
        const std::string path = *group.files.begin();
        if (!PreDownloadConfigProxy::isFileRealExist(path)) return fetch(path);
        settle(group, path);
    }
    complete(group);
}

void AssetsPreDownloadController::fetch(const std::string& path)
{
    isFetching_ = true;
    const std::string url = GameConfiguration::getInstance()->getResourcePath() + path;
    log("开始下载 %s", url.c_str());
    engine::HttpRequest request = engine::HttpRequest::file(url);
    request.bytesPerSecond = table().getDownloadSpeed();
    engine::http().send(this, std::move(request), [this, path](const auto& answer) { onAnswer(path, answer); });
}

// A file that fails is left out until the next start. On a full disk all would fail: there it stops.
void AssetsPreDownloadController::onAnswer(const std::string& path, const engine::HttpResponse& answer)
{
    isFetching_ = false;
    const Kept kept = answer.ok ? keepDownload(ResourceManager::writeablePath, path, answer) : Kept::broken;
    hasNoRoom_ = kept == Kept::noRoom;
    if (hasNoRoom_) return stop();
    if (kept != Kept::settled) {
        if (isInDebugMode) engine::showMessage(text(2430, answer.url), "Warnning");
        log("预下载 %s 失败", answer.url.c_str());
    }
    PreFileGroupConfigVO* group = group_ ? table().getDataById(*group_) : nullptr;
    if (!group) return;
    settle(*group, path);
    fetchNext(*group);
}

void AssetsPreDownloadController::settle(PreFileGroupConfigVO& group, const std::string& path)
{
    group.files.erase(path);
    if (!group.files.empty()) post(kLevelFileCame);
}

void AssetsPreDownloadController::complete(const PreFileGroupConfigVO& group)
{
    log("%s等级段资源已下载完毕", group.des.c_str());
    post(kLevelIsHere, group.id);
    table().removeById(group.id);
    group_.reset();
    mayUseMobile_ = false;  // the player allowed one band
    if (!isOn_ || !shell().isWifiEnabled()) {
        stop();
        return post(kMobileLevelsAreHere);
    }
    if (isEnableDownload()) loadResData();  // else when the game has its files
}

}  // namespace zav
