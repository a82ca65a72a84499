#pragma once
// Opens and closes the windows of the account centre over whatever scene runs.
#include "engine/scene/Node.h"

namespace zav {

enum class KWViewState { login, guest, switchAccount, reg, bind, changePassword, serverList, none = 101 };

class KWLayer;

class TarnwickUIController {
public:
    void setRootLayer(engine::Node* root);
    void setViewState(KWViewState state);
    void delaySetViewState(KWViewState state);  // after 0.2 s
    void removeView();
    void showIndicator();  // a dark mask that takes every touch
    void removeIndicator();

private:
    engine::Weak<KWLayer> layer_;
};

}  // namespace zav
