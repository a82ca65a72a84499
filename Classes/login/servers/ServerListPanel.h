#pragma once
// The window in which the player picks a game server: the account's last two on top, all of them below.
#include "engine/ui/ScrollView.h"
#include "login/account/KWBaselayer.h"
#include "login/servers/KWLoginServerDataProxy.h"

namespace zav {

inline constexpr std::string_view kServerPicked = "ServerListPanel_itemClick";  // its id, an int

class ServerListPanel : public KWBaselayer {
public:
    ServerListPanel();
    void sendGetServer(bool fetch);  // fetch: also asks for a fresh list

private:
    void initView();
    void showAll(const std::vector<ServerInfo>& servers);
    void showRecent();
    void addServer(const ServerInfo& server, engine::Point at, engine::Node& to, engine::ScrollView* view = nullptr);

    engine::ScrollView* list_;
    engine::Node* recent_;
    std::vector<ServerInfo> shown_;
    bool asked_ = false;  // once: the answer may be empty again
};

}  // namespace zav
