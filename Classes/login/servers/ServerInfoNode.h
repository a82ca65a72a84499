#pragma once
// A game server in one line: number, name and how busy it is.
#include "Components/texts/ShaderLabelFX.h"

namespace zav {

struct ServerInfo;

class ServerInfoNode : public engine::Node {
public:
    ServerInfoNode();
    void setInfo(const ServerInfo& server) { show(server, -50, 50); }   // on a button of the server list
    void setInfo2(const ServerInfo& server) { show(server, -30, 38); }  // in the role choice

private:
    void show(const ServerInfo& server, float numberX, float statusX);
    ShaderLabelFX *number_, *name_, *status_;
};

}  // namespace zav
