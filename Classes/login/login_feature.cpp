// What the road from the start page into the game plugs in.
#include "core/Feature.h"
#include "core/script/binding.h"
#include "core/ui/FMLayerWebView.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWAccountServerManager.h"
#include "login/pageAddresses.h"
#include "login/roles/ChangeNameBox.h"
#include "login/servers/KWLoginServerDataProxy.h"

namespace zav {

static const auto showActWeb = [](engine::Widget& panel, int type) {
    auto page = engine::make<FMLayerWebView>();
    page->setSize({panel.size().width - 20, panel.size().height - 20});
    panel.add(page, {10, 10})->showWebView(getActivityURL() + "&type=" + std::to_string(type));
};

const Feature& loginFeature()
{
    static const auto table = [](const char* file, bool (KWLoginServerDataProxy::*load)()) {
        return TableLoader{LoadStep::onFirstUse, file,
                           [load](const std::string&) { return (KWLoginServerDataProxy::getInstance()->*load)(); }};
    };
    static const Feature feature{
        .name = "login",
        .packets = {route(
            {{1, 3}, 5, 7},
            [](NetPacket& p) { KWAccountServerManager::getInstance()->getLoginController()->protocolHandler(p); })},
        .tables = {table("Config/login.dat", &KWLoginServerDataProxy::loadRoles),
                   table("Config/name.dat", &KWLoginServerDataProxy::loadNames),
                   table("Config/loading_config.dat", &KWLoginServerDataProxy::loadConfig)},
        .scripts = {scriptFunction("showActWeb", showActWeb),
                    scriptFunction("getServerZoneID", [] { return toInterger(AccountInfoProxy::getAreaId()); })},
        .confirmed = {{AlertGoldType::deleteRole,
                       [](const AlertParameters& p) { LoginController::cmdDeleteRole(p.number(0)); }}},
    };
    return feature;
}

}  // namespace zav
