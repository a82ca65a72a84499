#include "login/LoginController.h"

#include "Components/questions/Alert.h"
#include "Components/windows/LoaderManager.h"
#include "Net/PacketIo.h"
#include "Net/Socket.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/SoundController.h"
#include "core/text/Util.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "login/AccountScene.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/PlatformManager.h"
#include "login/roles/GameSelectRole.h"
#include "login/roles/KWCreateRolePanel.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "login/servers/ServerListPanel.h"
#include "login/startpage/KWIndexPage.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kRenamed = 2191;

// As the login and the creation reply begin a role.
ProtocolRoleInfo readRole(PacketReader& in)
{
    return {.id = in.u64(), .name = in.text(), .templateId = in.u32(), .level = in.u8()};
}

void findClass(ProtocolRoleInfo& role)
{
    if (const ConfigCreateRoleInfo* row = KWLoginServerDataProxy::getInstance()->getLoginInfo(role.templateId))
        role.roleClass = uint8_t(row->roleClass);
    else
        log("找不到配置数据 %d", int(role.templateId));
}

// Reads the chosen role over the hero's record, which changes only when the whole reply was there.
PlayerVO readHero(PacketReader& in)
{
    PlayerVO hero = PlayerDataProxy::getPlayer();
    hero.id = in.idText();
    hero.name = in.text();
    hero.cityMapId = 0;
    hero.mapId = in.u32();
    hero.posX = in.u16();
    hero.posY = in.u16();
    hero.gold = in.u32();
    hero.silver = in.u32();
    hero.level = in.u16();
    hero.phyPower = in.u16();
    hero.sophisticate = in.u32();
    hero.shengwan = in.u32();
    hero.templateId = in.u32();
    hero.firstHand = in.u32();
    hero.ninjaSoul = in.u32();
    hero.uniqueID = in.u32();
    hero.power = in.u32();
    hero.tailMonsterPower = in.u32();
    hero.rankLevel = in.u32();
    hero.openModules.clear();
    for (int left = in.u8(); left > 0; --left) hero.openModules[in.u8()] = false;
    hero.vipLevel = in.u8();
    hero.buyTiliNum = in.u16();
    hero.rechargeGold = in.u32();
    hero.accumulateRecharge = in.u32();
    hero.shadowNumber = in.u32();
    hero.achievePoint = in.u32();
    hero.familyId = in.u64();
    hero.familyName = in.text();
    hero.fightSpeed = in.u8();
    if (const ConfigPartnerVO* figure = ConfigData::GetPartnerTpl(hero.templateId)) hero.modelId = figure->modelid;
    return hero;
}

// The player's data starts afresh when the world is left, which may happen after the login for another role.
void keepAreaId() { GameData::sharedGameData().areaId = uint16_t(toInterger(AccountInfoProxy::getAreaId())); }

// A view of the scene before lives on to the end of the turn.
template <class View>
bool isShown(const Weak<View>& view)
{
    return view && view->isRunning();
}

KWAccountServerManager& road() { return *KWAccountServerManager::getInstance(); }
AccountScene& stage() { return AccountScene::isOnStage() ? *g_AccountScene : *AccountScene::enterToStage(); }

}  // namespace

LoginController::LoginController()
{
    observe(this, kRoleCreationLeft,
            [this] { AccountInfoProxy::getRolesList().empty() ? PlatformManager::gameServerClose() : showSelectRoleView(); });
    observe(this, kNewRoleWanted, [this] { showCreateRoleView(); });
    observe<int>(this, kServerPicked, &LoginController::onServerPicked);
    observe(this, kLevelChanged, [] {
        if (ProtocolRoleInfo* role = AccountInfoProxy::getRoleById(heroId())) role->level = uint8_t(hero().level);
    });
    observe(this, kLoggedOut, [this] { showIndexView(); });
    observe(this, kAccountSceneLeft, [this] {
        selectRole_ = nullptr;
        indexPage_ = nullptr;
    });
}

// --- requests

void LoginController::cmdLogin(const std::string& userId, uint16_t areaId)
{
    log("发送登陆协议");
    GameData::sharedGameData().areaId = areaId;
    Request(1, 0).text(userId).u32(getVersionValue()).u16(areaId).send();
}

bool LoginController::sendAlone(Request&& request)
{
    if (isSendProtocol) return false;
    isSendProtocol = request.send();
    if (isSendProtocol) road().expectAnswer();
    return isSendProtocol;
}

void LoginController::cmdCreateRole(const std::string& name, int templateId)
{
    sendAlone(Request(2, 0).text(name).u32(uint32_t(templateId)));
}

void LoginController::cmdSelectRole(uint64_t roleId) { sendAlone(Request(3, 0).u64(roleId)); }
void LoginController::cmdDeleteRole(uint64_t roleId) { sendAlone(Request(5, 0).u64(roleId)); }

void LoginController::cmdChangeRoleName(uint64_t roleId, const std::string& name)
{
    keepAreaId();
    if (sendAlone(request(7).u64(roleId).text(name))) newName_ = name;
}

// --- replies

void LoginController::protocolHandler(NetPacket& packet)
{
    isSendProtocol = false;
    road().endWaiting();
    PacketReader in(packet);
    if (const uint16_t result = in.u16()) return onRefused(packet.opcode(), result);
    switch (packet.opcode()) {
        case 1:
            return onLogin(in);
        case 2:
            return onCreateRole(in);
        case 3:
            return onSelectRole(in);
        case 5:
            return onDeleteRole(in);
        case 7:
            return onChangeRoleName(in);
    }
}

void LoginController::onRefused(uint16_t request, uint16_t result)
{
    // Another role was wanted while playing: the game that the player left is gone.
    if (request == 1 && !AccountScene::isOnStage()) PlatformManager::gameServerClose();
    // The last role was chosen without asking: now the player chooses.
    if (request == 3 && isShown(indexPage_)) showSelectRoleView();
    Alert::show(Util::errorCodeShow(result));
}

void LoginController::onLogin(PacketReader& in)
{
    log("登陆成功，返回角色信息");
    std::vector<ProtocolRoleInfo> roles = in.list(in.u8(), [&] {
        ProtocolRoleInfo role = readRole(in);
        role.mustRename = in.u8();
        return role;
    });
    for (ProtocolRoleInfo& role : roles) findClass(role);
    AccountInfoProxy::setRolesList(std::move(roles));

    log("下一步去哪个分界面");
    if (AccountInfoProxy::getRolesList().empty()) return showCreateRoleView();
    const uint64_t last = std::strtoull(AccountInfoProxy::getLastLoginCharacterId().c_str(), nullptr, 10);
    const ProtocolRoleInfo* role = AccountInfoProxy::getRoleById(last);
    const bool wasInGame = !AccountInfoProxy::getCharacterId().empty();  // then the player wants to choose
    if (!wasInGame && role && !role->mustRename)
        cmdSelectRole(last);
    else
        showSelectRoleView();
}

void LoginController::onCreateRole(PacketReader& in)
{
    ProtocolRoleInfo role = readRole(in);
    findClass(role);
    GameSelectRole::selectedRoleId = role.id;
    AccountInfoProxy::addRole(std::move(role));
    showSelectRoleView();
}

void LoginController::onSelectRole(PacketReader& in)
{
    PlayerDataProxy::getPlayer() = readHero(in);
    keepAreaId();
    startEnterGameScene();
}

void LoginController::onDeleteRole(PacketReader& in)
{
    AccountInfoProxy::removeRole(in.u64());
    refreshRoles();
}

void LoginController::onChangeRoleName(PacketReader& in)
{
    const uint64_t id = in.u64();
    Alert::show(text(kRenamed), 3, kNewsIcon);
    const std::string name = std::exchange(newName_, "");
    if (ProtocolRoleInfo* role = AccountInfoProxy::getRoleById(id)) {
        role->name = name;
        role->mustRename = 0;
    }
    refreshRoles();
}

// He may be typing the name of another one already.
void LoginController::refreshRoles()
{
    if (isShown(selectRole_)) selectRole_->refresh();
}

void LoginController::startEnterGameScene()
{
    const std::string& id = hero().id;
    AccountInfoProxy::setCharacterId(id);
    AccountInfoProxy::setLastLoginCharacterId(id);
    AccountInfoProxy::setLastLoginAreaId(AccountInfoProxy::getAreaId());
    SoundController::getInstance()->stopBackgroudSound();
    enterWorld();
}

// --- views

void LoginController::showIndexView()
{
    isSendProtocol = false;
    if (!gbFrameInited) return;  // the game still loads, and shows that
    LoaderManager::removeLoader();
    AccountScene& scene = stage();
    clearUILayer();
    if (isShown(indexPage_)) return indexPage_->loginAndUpdateView();
    clearIndexView();
    indexPage_ = scene.getIndexPageLayer()->add(make<KWIndexPage>(indexPages_++));
}

void LoginController::showServerInfoView(bool fetch)
{
    if (!AccountScene::isOnStage()) return showIndexView();
    Node* layer = g_AccountScene->getServerListLayer();
    layer->removeAll();
    const auto panel = make<ServerListPanel>();
    panel->addSelfToParent(layer);
    panel->sendGetServer(fetch);
}

void LoginController::onServerPicked(int id)
{
    if (!indexPage_) PlatformManager::gameServerClose();  // a late reply would lead him back
    if (indexPage_) indexPage_->setShowServerInfo(id);
}

void LoginController::showSelectRoleView()
{
    AccountScene& scene = stage();
    clearIndexView();
    if (isShown(selectRole_)) return selectRole_->initView();
    clearUILayer();
    selectRole_ = scene.getUILayer()->add(make<GameSelectRole>());
}

void LoginController::showCreateRoleView()
{
    AccountScene& scene = stage();
    clearIndexView();
    clearUILayer();
    scene.getUILayer()->add(make<KWCreateRolePanel>());
    log("createRoleView complete");
}

// With the questions that the role views asked.
void LoginController::clearUILayer()
{
    Node* layer = stage().getUILayer();
    if (!layer->children().empty()) PopUpManager::removeAllPopUp();
    layer->removeAll();
}

void LoginController::clearIndexView()
{
    if (g_AccountScene) g_AccountScene->getIndexPageLayer()->removeAll();
}

}  // namespace zav
