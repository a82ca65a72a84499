#include "login/startpage/KWIndexPage.h"

#include "Components/windows/LoaderManager.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "core/config/DebugMode.h"
#include "core/data/NativeUserData.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/SoundController.h"
#include "core/script/ZavScript.h"
#include "core/text/Util.h"
#include "core/text/showHint.h"
#include "core/ui/HeldSheet.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Sprite.h"
#include "engine/io/Http.h"
#include "engine/io/Json.h"
#include "engine/scene/Director.h"
#include "login/AccountScene.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "login/servers/ServerStateInfoPanel.h"

namespace zav {

using namespace engine;

namespace {

constexpr const char* kEntering = "entering";
constexpr int kServerName = 1181, kNoServers = 2204, kLogInFirst = 2205;
constexpr int kLongestName = 10;
constexpr float kPanelRises = 120, kCornerMoves = 100, kSlideSeconds = 0.5f;

// The title of the page, in four parts that follow each other. A package may lack them: then nothing shows.
constexpr const char* kTitle[] = {"titleOpen", "titleBirds", "titleShine", "titleLoop"};

Ref<Action> play(const char* part) { return animate(SpriteFrameManager::findFrames(part), 1 / 16.f); }

void blinkBetween(Widget& picture, const char* one, const char* other)
{
    if (auto* sprite = picture.part<Sprite>())
        sprite->run(repeatForever(animate({getUISpriteFrame(one), getUISpriteFrame(other)}, 0.5f)));
}

KWLoginServerDataProxy& servers() { return *KWLoginServerDataProxy::getInstance(); }
KWAccountServerManager& road() { return *KWAccountServerManager::getInstance(); }
std::string nameOf(const ServerInfo& server) { return text(kServerName, server.realmId, server.realmName); }

}  // namespace

KWIndexPage::KWIndexPage(int pagesBefore)
{
    addWidgets();
    loginAndUpdateView();
    loadTitle(pagesBefore == 0 ? 0.5f : 0);
    playMusic();

    observe(this, kServerListCame, [this] {
        log("服务器列表以获取，刷新KWIndexPage");
        showServers();
    });
    observe(this, kAccountLoggedIn, [this] { loginAndUpdateView(); });
    observe(this, kLoggedOut, [this] { loginAndUpdateView(); });
    road().getServiceList();
    findGuide();
}

void KWIndexPage::onExit()
{
    Form::onExit();
    // A scene that takes over has its own music already.
    if (AccountScene::isOnStage() && !servers().getLoadingMusic().empty()) SoundController::getInstance()->removeAllSound();
    textures().forget(getUISource("index_bg"));
}

// --- how it looks

// While the game is being entered no button reacts. What another finger presses is let go: two windows that open together
// would take each other's taps.
void KWIndexPage::onTap(std::string_view name, void (KWIndexPage::*action)())
{
    widget(name).onTap([this, action] {
        cancelTouches();
        if (!isScheduled(this, kEntering) && !LoginController::isSendProtocol) (this->*action)();
    });
}

void KWIndexPage::addWidgets()
{
    layOut("UIStudio/KWIndex_1.json");
    popUps_ = add(make<Node>());

    const Size screen = size();
    coverScreen(widget("ImageView_51"));
    Widget &panel = widget("Panel_23"), &corner = widget("ggLayer");
    panel.setPosition((screen.width - panel.size().width) / 2, -kPanelRises);
    corner.setPosition(screen.width - corner.size().width + kCornerMoves, screen.height - corner.size().height);

    onTap("accountBtn", &KWIndexPage::switchAccount);
    onTap("enterBtn", &KWIndexPage::enter);
    onTap("serverBtn", &KWIndexPage::openServerList);
    onTap("recommondBtn", &KWIndexPage::takeRecommended);
    onTap("gongGaoBtn", &KWIndexPage::openAnnouncement);
    blinkBetween(widget("gongGaoBtn"), "KW_boardcast_btn", "KW_boardcast_btn2");
    widget("rec_layer").setVisible(false);
    widget("gongluebtn").setVisible(false);
}

// Its sheets are large, and the page can be read without them.
void KWIndexPage::loadTitle(float wait)
{
    const auto sheets = std::make_shared<std::vector<HeldSheet>>();
    for (const std::string part : kTitle)
        holdLater(this, getUIByFileName(part), [=, this](const HeldSheet& sheet) {
            sheets->push_back(sheet);
            if (sheets->size() == std::size(kTitle)) playTitle(wait);
        });
}

void KWIndexPage::playTitle(float wait)
{
    Widget &effects = widget("effect_layer"), &background = widget("ImageView_51");
    auto* title = effects.add(make<Sprite>(), size().center());
    auto* birds = effects.add(make<Sprite>(), background.position());
    birds->setAnchor(background.anchor());
    birds->setScale(background.scaleX());

    const auto opening = play(kTitle[0]), flight = play(kTitle[1]), shine = play(kTitle[2]), rest = play(kTitle[3]);
    title->run(sequence(delay(wait), opening, call([=, this] {
                            slideIn();
                            birds->run(sequence(delay(0.5f), flight, vanish()));
                        }),
                        delay(0.5f + flight->seconds() + 0.2f), shine, call([=] { title->run(repeatForever(rest)); })));
}

void KWIndexPage::slideIn()
{
    widget("Panel_23").run(moveBy(kSlideSeconds, {0, kPanelRises}));
    widget("ggLayer").run(moveBy(kSlideSeconds, {-kCornerMoves, 0}));
}

void KWIndexPage::playMusic()
{
    if (NativeUserData::getNativeUserDefaultData(UserDefaultType::effects) == 1)
        SoundController::getInstance()->playBackgroudSound(servers().getLoadingMusic());
}

void KWIndexPage::loginAndUpdateView()
{
    widget("accountLabel").setText(Util::splitStringByLength(AccountInfoProxy::getNickName(), kLongestName, true));
    showServers();
}

// --- game servers

void KWIndexPage::setShowServerInfo(int id)
{
    if (!servers().getServerInfoById(id)) return;
    chosen_ = id;
    showServers();
}

void KWIndexPage::showServers()
{
    const ServerInfo* known = knownServer();
    const ServerInfo* shown = known ? known : likelyServer();
    if (shown) {
        server_ = shown->realmId;
        widget("serverLabel").setText(nameOf(*shown));
    }
    const ServerInfo* recommended = servers().getRecommandServerInfo();
    if (!recommended) recommended = shown;
    widget("rec_layer").setVisible(recommended);
    if (!recommended) return;
    recommended_ = recommended->realmId;
    widget("recommondServerLabel").setText(nameOf(*recommended));
}

// What was chosen here, else where the last account played on this phone.
const ServerInfo* KWIndexPage::knownServer() const
{
    if (const ServerInfo* chosen = servers().getServerInfoById(chosen_)) return chosen;
    if (const TarnwickUserInfo* account = TarnwickUserInfoDataProxy::getInstance()->getRecetlyKWAccountInfo()) {
        const std::vector<int> recent = servers().getRecentlyServerListByAccount(account->account);
        for (auto id = recent.rbegin(); id != recent.rend(); ++id)
            if (const ServerInfo* server = servers().getServerInfoById(*id)) return server;
    }
    return nullptr;
}

// What is recommended, the account's server, the newest one.
const ServerInfo* KWIndexPage::likelyServer() const
{
    if (const ServerInfo* recommended = servers().getRecommandServerInfo()) return recommended;
    if (const ServerInfo* stored = servers().getServerInfoById(toInterger(AccountInfoProxy::getAreaId()))) return stored;
    return servers().getLatestServerInfo();
}

void KWIndexPage::openServerList() { road().getLoginController()->showServerInfoView(false); }
void KWIndexPage::takeRecommended() { setShowServerInfo(recommended_); }

// --- into the game: a last look for updates, the scripts, then the login

void KWIndexPage::enter()
{
    after(this, 1.5f, kEntering, [] {});
    if (servers().getServerList().empty()) {
        road().getServiceList();  // for the next try
        return showHint(text(kNoServers));
    }
    const TarnwickUserInfo* account = TarnwickUserInfoDataProxy::getInstance()->getRecetlyKWAccountInfo();
    if (account && !PlatformManager::isLogined) {
        if (account->user_type != "1") return showHint(text(kLogInFirst));
        observe(this, kPlatformLoggedIn, [this] {  // a guest has no password to type: he gets a new session and goes on
            stopObserving(this, kPlatformLoggedIn);
            if (AccountInfoProxy::isGuest()) after(this, 0, "enter again", [this] { enter(); });
        });
        return PlatformManager::doLogin();
    }
    AccountInfoProxy::setAreaId(std::to_string(server_));
    road().isServerGuessed = !knownServer();
    LoaderManager::createLoader(LOADER_MODE::loggingIn);
    observe(this, kUpdateLoaded, [this] { onUpdated(); });  // not before: a game server may begin updates too
    AssetsUpdateManager::getInstance()->checkAutoUpdate(false, true);
}

void KWIndexPage::onUpdated()
{
    stopObserving(this, kUpdateLoaded);
    if (!g_luaScript.loadScripts()) log("load luascripts failed.");
    LoaderManager::removeLoader();
    road().quickStartGameHandler();
}

void KWIndexPage::switchAccount() { road().switchAccount(); }

// --- web pages

void KWIndexPage::openAnnouncement()
{
    popUps_->add(make<ServerStateInfoPanel>(GameConfiguration::getInstance()->getServerInfoURL(), true));
}

void KWIndexPage::openGuide() { popUps_->add(make<ServerStateInfoPanel>(guide_, false)); }

// The list names a page for each channel that has one.
void KWIndexPage::findGuide()
{
    const std::string list = GameConfiguration::getInstance()->info().guideUrl;
    http().get(this, list, [this, list](const HttpResponse& answer) {
        if (answer.body.empty()) return;
        const auto guides = Json::parse(answer.body);
        if (!guides && isInDebugMode) showMessage(list, "error,非json格式");
        if (!guides) return;
        for (const auto& [name, guide] : guides->members())
            if (guide["platformid"].text() == PlatformManager::getChanneId()) guide_ = guide["url"].text();
        if (guide_.empty()) return;
        Widget& button = widget("gongluebtn");
        button.setVisible(true);
        blinkBetween(button, "KW_gonglue_btn", "KW_gonglue_btn2");
        onTap("gongluebtn", &KWIndexPage::openGuide);
    });
}

}  // namespace zav
