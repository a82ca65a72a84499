#include "login/roles/GameSelectRole.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/questions/Alert.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "login/account/KWAccountServerManager.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "login/roles/SelectRoleItemRenderer.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "login/servers/ServerInfoNode.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kCards = 3;
constexpr float kGap = 23, kRowHeight = 115;
constexpr int kGuest = 2181, kMember = 2182, kNoRole = 2183;
constexpr float kEnterPause = 2;  // seconds: a second press sends nothing
constexpr const char *kFont = "Fonts/btnFnt.fnt", *kEntering = "entering";

void showServers() { KWAccountServerManager::getInstance()->getLoginController()->showServerInfoView(true); }

void bindOrSwitchAccount()
{
    AccountInfoProxy::isGuest() ? PlatformManager::doBind() : KWAccountServerManager::getInstance()->switchAccount();
}

Ref<MenuItem> topItem(const char* caption, void (*onTap)())
{
    const auto picture = [](const char* frame) {
        return make<NineSlice>(getUISpriteFrame(frame), Size{220, 25.5f}, Rect(10, 0, 6, 6));
    };
    auto item = make<MenuItem>(picture("KW_selectedrole_view_top_normal"), picture("KW_selectedrole_view_top_selected"),
                               nullptr, onTap);
    auto* label = item->add(createBMFontWith(caption, kFont), {5, item->size().height / 2});
    label->setAnchor({0, 0.5f});
    label->setScale(0.8f);
    return item;
}

}  // namespace

GameSelectRole::GameSelectRole()
{
    tileScreen(*this);
    addTopBar();
    auto enter = make<MenuItem>(make<Sprite>(getUISpriteFrame("KW_index_enter_btnbg")),
                                make<Sprite>(getUISpriteFrame("KW_index_enter_btnbg2")), nullptr, [this] { enterGame(); });
    enter->add(createBMFontWith("进入游戏", kFont), enter->size().center());
    add(make<CCMyNormalMenu>(enter), director().center() - Point{0, 135});
    cards_ = add(make<Node>());
    initView();
}

void GameSelectRole::addTopBar()
{
    auto server = topItem("其他服务器", showServers), account = topItem("当前帐号", bindOrSwitchAccount);
    const Point middle = server->size().center();
    const int area = toInterger(AccountInfoProxy::getAreaId());
    if (const ServerInfo* info = KWLoginServerDataProxy::getInstance()->getServerInfoById(area))
        server->add(make<ServerInfoNode>(), middle + Point{35, 0})->setInfo2(*info);
    auto* kind = account->add(make<ShaderLabelFX>(text(AccountInfoProxy::isGuest() ? kGuest : kMember)), middle);
    kind->setAnchor({0.2f, 0.5f});
    observe(this, kAccountLoggedIn, [kind] { kind->setString(text(kMember)); });

    auto* menu = add(make<Menu>(Menu::Items{server, account}), {director().center().x, director().size().height - 21});
    menu->alignInRow(6);
}

void GameSelectRole::initView()
{
    cards_->removeAll();
    chosen_ = nullptr;
    const auto tapped = [this](SelectRoleItemRenderer& card) { card.isInfo() ? choose(card) : post(kNewRoleWanted); };
    uint64_t wanted = std::exchange(selectedRoleId, 0);
    if (wanted == 0) wanted = std::strtoull(AccountInfoProxy::getLastLoginCharacterId().c_str(), nullptr, 10);

    const auto& roles = AccountInfoProxy::getRolesList();
    // After servers were joined he may have many: smaller ones then, in two rows if need be.
    const int slots = std::max(kCards, int(roles.size())), rows = slots > 6 ? 2 : 1, inRow = (slots + rows - 1) / rows;
    const Size screen = director().size();
    SelectRoleItemRenderer* best = nullptr;  // the wanted one, or else the first
    for (int i = 0; i < slots; ++i) {
        const ProtocolRoleInfo* role = size_t(i) < roles.size() ? &roles[size_t(i)] : nullptr;
        auto* card = cards_->add(make<SelectRoleItemRenderer>(role, tapped));
        const float width = card->size().width + kGap;
        const float scale = std::min(rows > 1 ? 0.6f : 1, screen.width / (width * float(inRow)));
        const float x = screen.width / 2 + (float(i % inRow) - float(inRow - 1) / 2) * width * scale;
        const float y = screen.height / 2 + (float(rows - 1) / 2 - float(i / inRow)) * kRowHeight;
        card->setScale(scale);
        card->setPosition(x, screen.height * 1.5f);
        card->setDestination({x, y}, i + 1);
        if (role && (!best || role->id == wanted)) best = card;
    }
    if (best) choose(*best);
}

void GameSelectRole::refresh()
{
    if (chosen_ && AccountInfoProxy::getRoleById(chosen_->roleId())) selectedRoleId = chosen_->roleId();
    initView();
}

void GameSelectRole::choose(SelectRoleItemRenderer& card)
{
    if (chosen_ && chosen_ != &card) chosen_->selected(false);
    chosen_ = &card;
    card.selected(true);
}

void GameSelectRole::enterGame()
{
    if (isScheduled(this, kEntering)) return;
    after(this, kEnterPause, kEntering, [] {});
    if (chosen_) return LoginController::cmdSelectRole(chosen_->roleId());
    if (AccountInfoProxy::getRolesList().empty()) Alert::show(text(kNoRole), 3, kWarningIcon);
}

void GameSelectRole::onExit()
{
    Layer::onExit();
    SpriteFrameManager::removeSpriteFrames("UI", "Rolechoose");
}

}  // namespace zav
