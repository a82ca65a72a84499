#include "ResLoader/AssetsUpdateManager.h"

#include "Components/windows/LoaderManager.h"
#include "Net/NetPacket.h"
#include "ResLoader/DynResource.h"
#include "core/config/DebugMode.h"
#include "core/config/TableFiles.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/UpdateFolder.h"
#include "core/script/ZavScript.h"
#include "core/text/Language.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Worker.h"
#include "engine/draw/Label.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/io/UserDefaults.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>

namespace zav {

using engine::log;

namespace {

constexpr int kPatience = 3;       // seconds for a manifest that does not come: the player waits for it
constexpr int kSlowest = 4 << 10;  // bytes per second: one that comes is waited for

// "UI/bag.plist" and its picture "UI/bag.pvr.ccz" are one sheet; so are a font and its picture.
std::string sheetOf(const std::string& name) { return name.substr(0, name.find('.', name.rfind('/') + 1)); }

void reloadSheets(const std::vector<std::string>& changed)
{
    std::set<std::string> sheets;
    for (const std::string& name : changed) sheets.insert(sheetOf(name));
    std::vector<std::string> plists;
    for (const std::string& sheet : sheets) {
        plists.push_back(sheet + ".plist");
        engine::reloadBitmapFont(sheet + ".fnt");
    }
    engine::frames().reloadSheets(std::move(plists));
}

void showProgress(const char* format, size_t done, size_t all)
{
    if (isInDebugMode) LoaderManager::setLabel(formatText(format, done, all));
}

}  // namespace

AssetsUpdateManager* AssetsUpdateManager::getInstance()
{
    static auto* only = new AssetsUpdateManager;
    return only;
}

AssetsUpdateManager::AssetsUpdateManager()
{
    isThisDeviceJumpOpeningFight = isInDebugMode;
    UpdateFolder::recover();
    checkAssetsVersion();
}

void AssetsUpdateManager::checkAssetsVersion()
{
    const std::string stored = engine::userDefaults().text(UpdateFolder::kVersion);
    const std::string packaged = GameConfiguration::getInstance()->getAssetsVersion();
    const auto have = versionValue(stored), brought = versionValue(packaged);
    if (have && brought && *have >= *brought) return;
    if (stored.empty()) log("first installation: the resources are of version %s", packaged.c_str());
    engine::userDefaults().set(UpdateFolder::kVersion, packaged);
    engine::userDefaults().flush();
}

void AssetsUpdateManager::checkAutoUpdate(bool loadTablesAsync, bool reload)
{
    HttpDownloadManager::getInstance()->removeDelegate(this);
    UpdateFolder::clear();
    run_ = std::make_shared<Run>();
    run_->loadTablesAsync = loadTablesAsync;
    run_->reload = reload;
    log("检查 assetsVersion");

    const GameConfiguration& settings = *GameConfiguration::getInstance();
    engine::HttpRequest manifest{.url = settings.getResourcePath() + settings.getAssetsVersionXMLName(),
                                 .connectSeconds = kPatience,
                                 .silentSeconds = kPatience,
                                 .wholeSeconds = 0,
                                 .slowSeconds = 20,
                                 .slowest = kSlowest};
    engine::http().send(run_.get(), std::move(manifest), [this](const auto& answer) { onManifest(answer); });
}

void AssetsUpdateManager::onManifest(const engine::HttpResponse& answer)
{
    if (answer.ok && !mayKeep("GameConfig.plist", answer))
        log("resource_path is plain http and scripts_over_http not \"true\": updates leave out scripts and GameConfig.plist");
    UpdatePlan& plan = run_->plan;
    plan = UpdatePlan::read(answer.ok ? answer.body : "", engine::userDefaults().text(UpdateFolder::kVersion));
    if (plan.version.empty()) return complete();
    if (plan.changed.empty()) return place();
    run_->missing = {plan.changed.begin(), plan.changed.end()};
    engine::post(kUpdateBegins, int(plan.changed.size()));
    showProgress("%d/%d", 0, plan.changed.size());
    HttpDownloadManager::getInstance()->pushResQueue(FileType::update, plan.changed, this, true);
}

void AssetsUpdateManager::dataLoadCompletedHandler(FileType, const std::string& name) { settle(name, true); }

void AssetsUpdateManager::dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string&)
{
    // One link in some hundred breaks, and for one file that is missing the next check would fetch all of them again.
    const bool hasBroken = code == 0 || code == 200;  // no answer, or half of one
    if (hasBroken && run_->again.size() < 10 && run_->again.insert(name).second) {
        HttpDownloadManager::getInstance()->loadRes(type, name, this, true);
        return;
    }
    if (isInDebugMode) engine::showMessage(text(2430, name), "Warnning");
    if (code != kNoRoom) return settle(name, false);
    HttpDownloadManager::getInstance()->removeDelegate(this);  // nor is there room for the others
    for (const std::string& each : std::set(run_->missing)) settle(each, false);
}

void AssetsUpdateManager::settle(const std::string& name, bool isHere)
{
    if (run_->missing.erase(name) == 0) return;
    if (!isHere) run_->torn.insert(sheetOf(name));
    engine::post(kUpdateProgresses, int(run_->missing.size()));
    showProgress("loading progress %d/%d", run_->plan.changed.size() - run_->missing.size(), run_->plan.changed.size());
    if (run_->missing.empty()) place();
}

// A sheet whose picture has not come, or the other way round, stays as it was.
void AssetsUpdateManager::leaveOutTorn()
{
    const auto isTorn = [this](const std::string& name) { return run_->torn.contains(sheetOf(name)); };
    std::error_code error;
    for (const std::string& name : run_->plan.changed)
        if (isTorn(name)) std::filesystem::remove(UpdateFolder::path() + name, error);
    std::erase_if(run_->plan.withdrawn, isTorn);
}

// First the phone writes whatever it still has in memory, which may take seconds: UpdateFolder finds little left.
void AssetsUpdateManager::place()
{
    static thread_local engine::Worker writer;
    writer.add([this, life = run_->life()] {
        sync();
        engine::onMainThread([this, life] {
            if (!life->alive()) return;  // another check has begun, and the files are gone
            leaveOutTorn();
            UpdateFolder::place(run_->torn.empty() ? run_->plan.version : "", run_->plan.withdrawn);
            reloadSheets(run_->plan.changed);
            complete();
        });
    });
}

void AssetsUpdateManager::complete()
{
    const auto run = run_;  // whoever hears of the end may begin anew
    engine::post(kUpdateFetched, int(run->missing.size()));
    if (!run->reload) return;
    reloadChanged(*run);
    engine::post(kUpdateLoaded);
}

void AssetsUpdateManager::reloadChanged(const Run& run)
{
    const std::vector<std::string>& changed = run.plan.changed;
    reloadTables(changed);
    if (std::ranges::count(changed, "GameConfig.plist")) {
        GameConfiguration::dispose();
        getInstance()->checkAssetsVersion();
        engine::post(kSettingsReplaced);
    }
    for (const std::string& name : changed)
        if (name.starts_with("scripts/")) g_luaScript.RefreshModule(name);

    g_DynResource.isMerging = true;
    g_DynResource.merge();  // a table that was read again has lost the activity's rows
    // The worker reads only once. Without the second way, a later activity would sell the wares of the first.
    const bool isReadBeside = run.loadTablesAsync && g_DynResource.loadResource();
    if (!isReadBeside) g_DynResource.syncLoadResource();
}

// 5010: there are new resources, those of an activity among them. 5012: the activity is over.
void AssetsUpdateManager::protocolHandler(NetPacket& packet)
{
    if (packet.opcode() == 5010) {
        checkAutoUpdate(true, true);
        engine::post(kActivityChanged);
    } else if (packet.opcode() == 5012) {
        engine::post(kActivityEnded);
        g_DynResource.isMerging = false;
    }
}

}  // namespace zav
