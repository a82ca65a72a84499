#include "login/AccountScene.h"

#include "Components/windows/LoaderManager.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResTransfer.h"
#include "core/resources/SoundController.h"
#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Worker.h"
#include "engine/io/Files.h"
#include "engine/scene/Director.h"
#include "login/OBBHelper.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/ServerInfoMgr.h"
#include "login/startpage/KWIndexPage.h"
#include "login/startpage/splash.h"

#include <algorithm>
#include <atomic>

namespace zav {

using namespace engine;

AccountScene* g_AccountScene = nullptr;
bool gbFrameInited = false;

namespace {

constexpr int kNeedsExpansionFile = 120;  // the channel whose package comes without the resources
constexpr float kNextTry = 5;             // seconds, and more each time up to a minute
constexpr const char *kUnpacking = "unpacking", *kLoading = "loading";

// Loading tips with a place of their own
constexpr int kUnpackingTip = 0, kLoadingTip = 1;

void describeProgress(int steps, int tip)
{
    LoaderManager::setTotal(steps);
    LoaderManager::setLabel(MapModelLocator::getLoadingTipsByIndex(tip));
}

// --- tables, read beside the main thread, which looks at none of them before all passes are done

constexpr void (*kPasses[])() = {ConfigData::loadConfig, ConfigData::loadConfigStep, MapModelLocator::loadAllMapConfig,
                                 MapModelLocator::loadAllNpcConfig};

std::atomic<int> passesDone = 0;

thread_local Worker tableReader;

void readTables()
{
    tableReader.finish();  // an earlier launch may still be at it
    passesDone = 0;
    tableReader.add([] {
        for (const auto pass : kPasses) {
            pass();
            ++passesDone;
        }
    });
}

// --- sheets that every window may use. Their order counts: of frames with one name the first sheet brings its own.

const std::string kFirstSheets[] = {"commonUI", "mainUI",     "UIAssets_1", "UIAssets_2", "UIAssets_3",
                                    "fightNum", "KWUIAssets", "UIAssets_4", "resLanguage"};
constexpr int kSteps = std::size(kPasses) + std::size(kFirstSheets);

}  // namespace

// --- the stage

AccountScene::AccountScene()
{
    // From the back to the front
    uiLayer_ = add(make<Node>());
    indexPageLayer_ = add(make<Node>());
    serverListLayer_ = add(make<Node>());
    auto* accounts = add(make<Node>());
    auto* popUps = add(make<ColorLayer>(kBlack, 0));
    auto* loader = add(make<Node>());
    splashLayer_ = add(make<Node>());

    LoaderManager::init(loader);
    PopUpManager::initManager(popUps);
    TarnwickUserMannager::getInstance()->setRootLayer(accounts);
    g_AccountScene = this;
}

AccountScene::~AccountScene()
{
    if (g_AccountScene == this) g_AccountScene = nullptr;
}

AccountScene* AccountScene::enterToStage()
{
    LoaderManager::removeLoader();
    SoundController::getInstance()->exit();
    const auto scene = make<AccountScene>();
    director().run(scene, 0.4f);
    return scene.get();
}

bool AccountScene::isOnStage() { return g_AccountScene && director().scene() == g_AccountScene; }

void AccountScene::onExit()
{
    Scene::onExit();
    if (g_AccountScene != this) return;  // the next one stands there already
    post(kAccountSceneLeft);
    g_AccountScene = nullptr;
}

// --- splash, then the files of the package

void AccountScene::appDelegateStart()
{
    playSplash(*splashLayer_, PlatformManager::gamePlatform, [this] { initGameRes(); });
}

void AccountScene::initGameRes()
{
    if (PlatformManager::gamePlatform == kNeedsExpansionFile)
        return OBBHelper::checkObbExist() ? loadBaseResource() : downloadExpansionFile();
    int files = 0;
    unpacker_ = std::make_unique<ResTransfer>();
    unpacker_->checkFileFormat(files);
    files > 1 ? unpack(files) : loadBaseResource();  // nobody waits for a single one
}

void AccountScene::downloadExpansionFile()
{
    LoaderManager::createLoader(LOADER_MODE::downloading);
    LoaderManager::setTotal(100);
    expansion_ = make<OBBHelper>();
    const auto fetch = [this] { expansion_->downloadFile(GameConfiguration::getInstance()->getResourcePath()); };
    observe(this, kExpansionEnded, [this, fetch, failures = 0]() mutable {
        const bool hasResources =
            files().exists(OBBHelper::getObbFullPath()) || files().exists(getUIByFileName("loader.plist"));
        if (!hasResources) {  // there is nothing yet that could be shown
            if (++failures == 2) showMessage("资源下载中断。请检查网络和存储空间。", "提示");
            return after(this, kNextTry * float(std::min(failures, 12)), "next try", fetch);
        }
        stopObserving(this, kExpansionEnded);
        expansion_ = nullptr;
        loadBaseResource();
    });
    fetch();
}

void AccountScene::unpack(int files)
{
    LoaderManager::createLoader(LOADER_MODE::unpacking);
    describeProgress(files, kUnpackingTip);
    everyFrame(this, kUnpacking, [this, files](float) {
        LoaderManager::setProgress(ResTransfer::currentIndex);
        if (ResTransfer::currentIndex < files) return;
        unschedule(this, kUnpacking);
        unpacker_ = nullptr;
        loadBaseResource();
    });
}

// --- resource update

void AccountScene::loadBaseResource()
{
    const auto expectFiles = [](int files) { describeProgress(files + kSteps, kLoadingTip); };
    observe<int>(this, kUpdateBegins, [=](auto count) { expectFiles(count); });
    observe(this, kUpdateProgresses, [] {
        ++LoaderManager::step;
        LoaderManager::addValueByStep(1);
    });
    observe(this, kUpdateFetched, [this] { loadTables(); });
    LoaderManager::step = 0;
    LoaderManager::createLoader(LOADER_MODE::updating);
    expectFiles(0);
    AssetsUpdateManager::getInstance()->checkAutoUpdate(false, false);
}

// --- tables and sheets, side by side

void AccountScene::loadTables()
{
    stopObserving(this);
    files().forget();  // the update brought new ones
    Language::loadConfig();
    KWAccountServerManager::getInstance();  // listens from now on
    GameConfiguration::dispose();
    g_serverMgr.useSettings();

    readTables();
    readSheets();
    everyFrame(this, kLoading, [this](float) { followLoading(); });
}

void AccountScene::readSheets()
{
    textures().loadLater(this, getUISource("index_bg"), [](const Ref<Texture>&) {});  // the start page's; it comes before them
    sheetsRead_ = 0;
    for (const std::string& sheet : kFirstSheets)
        frames().addSheetLater(this, getUIByFileName(sheet + ".plist"), [this] { ++sheetsRead_; });
}

void AccountScene::followLoading()
{
    const int done = passesDone + sheetsRead_;
    LoaderManager::setProgress(LoaderManager::step + done);
    if (done < kSteps) return;
    unschedule(this, kLoading);
    baseResourceLoadedComplete();
}

void AccountScene::baseResourceLoadedComplete()
{
    LoaderManager::step = 0;
    LoaderManager::removeLoader();
    gbFrameInited = true;
    PlatformManager::doLogin();
    PlatformManager::checkAppVersion();
}

}  // namespace zav
