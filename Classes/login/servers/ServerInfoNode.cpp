#include "login/servers/ServerInfoNode.h"

#include "core/ui/UiHelpers.h"
#include "login/servers/KWLoginServerDataProxy.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNumber = 2211;
struct Status {
    int text;
    ColorStyle color;
};
constexpr Status kStatuses[] = {{2206, 6}, {2207, 9}, {2208, 7}, {2209, 9}}, kUnknown{2210, 6};
}  // namespace

ServerInfoNode::ServerInfoNode()
    : number_(add(make<ShaderLabelFX>())), name_(add(make<ShaderLabelFX>())), status_(add(make<ShaderLabelFX>()))
{
}

void ServerInfoNode::show(const ServerInfo& server, float numberX, float statusX)
{
    const bool isKnown = server.realmStatus >= 0 && server.realmStatus < int(std::size(kStatuses));
    const Status& status = isKnown ? kStatuses[server.realmStatus] : kUnknown;
    number_->setString(text(kNumber, server.realmId));
    number_->setPosition(numberX, 0);
    name_->setString(server.realmName);
    status_->setString(text(status.text));
    status_->setColor(getLabelColorByType(status.color));
    status_->setPosition(statusX, 0);
}

}  // namespace zav
