#include "login/servers/ServerListPanel.h"

#include "Components/buttons/LayerMenu.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWAccountServerManager.h"
#include "login/servers/ServerInfoNode.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr const char* kCaptionFont = "Fonts/InnerWhiteFnt.fnt";
constexpr Size kView{365, 126};
constexpr float kRow = 44, kLeft = 99, kRight = 265;  // the two columns

}  // namespace

ServerListPanel::ServerListPanel()
{
    KWBaselayer::setViewState(KWViewState::serverList);
    for (const auto& [caption, y] : {std::pair("最近登陆", 201.f), std::pair("其他服务器", 140.f)})
        elements().add(createBMFontWith(caption, kCaptionFont), {20, y})->setAnchor({0, 0.5f});
    recent_ = elements().add(make<Node>());
    list_ = elements().add(make<ScrollView>(kView, nullptr, Scroll::vertical), {0, 1});
    list_->takeTouches(kPriority, false);
    observe(this, kServerListCame, [this] { initView(); });
}

void ServerListPanel::sendGetServer(bool fetch)
{
    if (fetch) {
        asked_ = true;
        KWAccountServerManager::getInstance()->getServiceList();
    }
    initView();  // what is known already serves until the answer comes, or if none does
}

void ServerListPanel::initView()
{
    const std::vector<ServerInfo> servers = KWLoginServerDataProxy::getInstance()->getServerList();
    if (!servers.empty() && servers == shown_) return;  // nothing new, and he may be tapping one
    shown_ = servers;
    list_->container()->removeAll();
    list_->rest();
    recent_->removeAll();
    if (servers.empty()) {
        if (!asked_) sendGetServer(true);
        return;
    }
    showAll(servers);
    showRecent();
}

// The newest first, in two columns; the corner belongs to the recommended one.
void ServerListPanel::showAll(const std::vector<ServerInfo>& servers)
{
    const float height = std::max(kRow * float((servers.size() + 1) / 2 + 1), kView.height);
    const bool isNew = height != list_->contentSize().height;
    list_->setContentSize({kView.width, height});
    if (isNew) list_->scrollToTop();  // else he may be looking through it

    const ServerInfo* recommended = KWLoginServerDataProxy::getInstance()->getRecommandServerInfo();
    Node& content = *list_->container();
    int cell = 1;  // 0 is the corner
    for (auto server = servers.rbegin(); server != servers.rend(); ++server) {
        const int place = recommended && server->realmId == recommended->realmId ? 0 : cell++;
        const float y = height - kRow * (float(place / 2) + 0.5f);
        addServer(*server, {place % 2 ? kRight : kLeft, y}, content, list_);
    }
}

void ServerListPanel::showRecent()
{
    const auto& servers = *KWLoginServerDataProxy::getInstance();
    float x = kLeft;
    for (int id : servers.getRecentlyServerListByAccount(AccountInfoProxy::getAccountOrUIN()))
        if (const ServerInfo* server = servers.getServerInfoById(id)) {
            addServer(*server, {x, 172}, *recent_);
            x += kRight - kLeft;
        }
}

void ServerListPanel::addServer(const ServerInfo& server, Point at, Node& to, ScrollView* view)
{
    auto item =
        make<MenuItem>(make<Sprite>(getUISpriteFrame("KW_server_item_normal_bg")),
                       make<Sprite>(getUISpriteFrame("KW_server_item_selected_bg")), nullptr, [this, id = server.realmId] {
                           post(kServerPicked, id);
                           removeSelf();
                       });
    const Size size = item->size();
    item->add(make<ServerInfoNode>(), size.center())->setInfo(server);
    if (server.recommend == 1) {
        auto* mark = item->add(make<Sprite>(getUISpriteFrame("KW_server_item_recommand_icon")));
        mark->setPosition(size.width - mark->size().width / 2 - 4, size.height - 5);
    }
    auto* menu = to.add(make<LayerMenu2>(item), at);
    menu->setPriority(kPriority);
    if (view) menu->setScrollView(view, menu);
}

}  // namespace zav
