#pragma once
// The window in which the player picks a game server. Posts "ServerListPanel_itemClick" with its id, an int.
#include "engine/scene/Scene.h"

namespace zav {

class ServerListPanel : public engine::Layer {
public:
    void addSelfToParent(engine::Node* parent) { parent->addChild(this); }
    void sendGetServer(bool fetch) { (void)fetch; }  // fetch: asks for a fresh list first
};

}  // namespace zav
