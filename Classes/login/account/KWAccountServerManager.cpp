#include "login/account/KWAccountServerManager.h"

#include "Net/Socket.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/showHint.h"
#include "core/ui/UiHelpers.h"
#include "engine/Host.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/servers/ServerInfoMgr.h"

namespace zav {

using namespace engine;

namespace {
constexpr const char* kConnecting = "connecting";
constexpr uint32_t kConnectMilliseconds = 3000;
constexpr float kAnswerSeconds = 15;
constexpr int kLost = 2196, kNotConnected = 2197, kNoServer = 2204, kRefused = 2454;
}  // namespace

KWAccountServerManager* KWAccountServerManager::getInstance()
{
    static auto* manager = new KWAccountServerManager;  // notifications may come as long as the process lives
    return manager;
}

KWAccountServerManager::KWAccountServerManager()
{
    observe(this, kGameServerUnreachable, [this] { onConnectFailed(); });
    observe(this, kGameServerClosed, [this] { onServerClosed(); });
    observe(this, kBackToStartPage, [] { PlatformManager::gameServerClose(); });
    observe(this, kSettingsReplaced, [] { g_serverMgr.useSettings(); });
    observe(this, kPlatformLoggedIn, [this] { enterToKWIndexPage(); });
    observe(this, kAccountBound, [this] {
        const int channel = PlatformManager::gamePlatform;
        if (channel == 1 || channel == 4 || channel == 102) enterToKWIndexPage();
    });
}

void KWAccountServerManager::quickStartGameHandler() { PlatformManager::quickGame(); }
void KWAccountServerManager::switchAccount() { PlatformManager::switchAccount(); }

void KWAccountServerManager::showIndicator()
{
    TarnwickUserMannager::getInstance()->getTarnwickUIController()->showIndicator();
}
void KWAccountServerManager::removeIndicator()
{
    TarnwickUserMannager::getInstance()->getTarnwickUIController()->removeIndicator();
}

void KWAccountServerManager::getServiceList()
{
    g_serverMgr.RequestServerList([](const std::vector<ServerInfo>& list) {
        KWLoginServerDataProxy::getInstance()->setServerList(list);
        post(kServerListCame);
    });
}

// --- the account login at the web service

void KWAccountServerManager::loginGameAccount()
{
    if (loggingIn_) return;
    loggingIn_ = true;
    if (AccountInfoProxy::getAccountOrUIN().empty()) AccountInfoProxy::setAccountType("1");
    showIndicator();

    g_serverMgr.RequestLoginAcc(
        [this, type = AccountInfoProxy::getAccountType()](bool accepted) { onAccountLogin(accepted, type); },
        [this] { endWaiting(); });  // the player was told
}

void KWAccountServerManager::onAccountLogin(bool accepted, const std::string& accountType)
{
    if (!accepted) {
        AccountInfoProxy::setAccountType(accountType);  // the refusal emptied it, and the next try sends it again
        PlatformManager::isLogined = false;             // the session may have run out: the next try begins with a new one
        return giveUp(text(kRefused, PlatformManager::gamePlatform));
    }
    const ServerInfo* server = chooseServer();
    if (!server) return giveUp(text(kNoServer));
    const std::string area = std::to_string(server->realmId);
    if (area != AccountInfoProxy::getAreaId()) PlatformManager::tellArea(area);  // the start page had shown another one
    AccountInfoProxy::setAreaId(area);
    AccountInfoProxy::setIP(server->ip);
    AccountInfoProxy::setPort(std::to_string(server->port));
    loginGameServer();
}

void KWAccountServerManager::giveUp(const std::string& why)
{
    endWaiting();
    showHint(why);
}

// What the player chose, else where the account played last, else what the operator recommends.
const ServerInfo* KWAccountServerManager::chooseServer()
{
    const auto& servers = *KWLoginServerDataProxy::getInstance();
    std::string ids[] = {AccountInfoProxy::getAreaId(), AccountInfoProxy::getLastLoginAreaId()};
    if (std::exchange(isServerGuessed, false)) std::swap(ids[0], ids[1]);
    for (const std::string& id : ids) {
        const ServerInfo* server = id.empty() ? nullptr : servers.getServerInfoById(toInterger(id));
        if (server) return server;
    }
    return servers.getRecommandServerInfo();
}

// --- the connection to the game server

void KWAccountServerManager::loginGameServer()
{
    g_Socket.Disconnect();
    g_Socket.Connect(AccountInfoProxy::getIP(), uint16_t(toInterger(AccountInfoProxy::getPort())), kConnectMilliseconds);
    every(this, 0.05f, kConnecting, [this](float) { checkSocketStatus(); });
}

void KWAccountServerManager::checkSocketStatus()
{
    if (!g_Socket.IsConnect()) return;  // a failure comes as a notification
    expectAnswer();
    PlayerDataProxy::destoryPlayerVO();  // not before: until now a map may have shown its hero
    const int area = toInterger(AccountInfoProxy::getAreaId());
    LoginController::cmdLogin(AccountInfoProxy::getUserId(), uint16_t(area));
    KWLoginServerDataProxy::getInstance()->saveServerIdIntoAccount(AccountInfoProxy::getAccountOrUIN(), area);
}

void KWAccountServerManager::expectAnswer()
{
    after(this, kAnswerSeconds, kConnecting, [this] { onConnectFailed(); });
}

void KWAccountServerManager::endWaiting()
{
    unschedule(this, kConnecting);
    if (std::exchange(loggingIn_, false)) removeIndicator();
}

void KWAccountServerManager::leaveGameServer()
{
    g_serverMgr.forgetLogin();
    endWaiting();
    g_Socket.Disconnect();
    while (g_Socket.GetRecvPacket()) {
    }
}

void KWAccountServerManager::onConnectFailed()
{
    showMessage(text(kNotConnected), "Failed");
    getServiceList();  // it may have moved
    PlatformManager::gameServerClose();
}

void KWAccountServerManager::onServerClosed()
{
    showHint(text(kLost));
    PlatformManager::gameServerClose();
}

}  // namespace zav
