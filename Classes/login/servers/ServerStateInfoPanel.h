#pragma once
// A modal window with a web page of the operator: announcement, guide.
#include "engine/scene/Scene.h"

#include <string>

namespace zav {

class ServerStateInfoPanel : public engine::Layer {
public:
    ServerStateInfoPanel(const std::string& address, bool framed);
    bool touchBegan(const engine::Touch&) override { return true; }
};

}  // namespace zav
