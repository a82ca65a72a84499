#pragma once
// A place in the scene over which the shell lays a web page. The page goes when the layer leaves the scene.
#include "engine/scene/Scene.h"

#include <string>

namespace zav {

class FMLayerWebView : public engine::Layer {
public:
    void showWebView(const std::string& address);  // where the layer lies now
    void setURL(const std::string& address);       // another page in the same place
    const std::string& address() const { return address_; }
    void onExit() override;

private:
    std::string address_;
};

}  // namespace zav
