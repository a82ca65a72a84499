#pragma once
// The accounts saved on this device, to pick one for the login form. A touch beside the list closes it.
#include "engine/scene/Touch.h"
#include "login/account/TarnwickUserInfoDataProxy.h"

#include <functional>

namespace zav {

class KWRecentlyAccountView : public engine::TouchNode {
public:
    explicit KWRecentlyAccountView(std::function<void(const TarnwickUserInfo&)> onPicked);

    bool touchBegan(const engine::Touch&) override { return true; }
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }
};

}  // namespace zav
