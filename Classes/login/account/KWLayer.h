#pragma once
// Lies over a scene and holds the account centre's window and, while a request runs, a dark mask that takes every touch.
#include "login/account/TarnwickUIController.h"

namespace zav {

class KWLoginView;

class KWLayer : public engine::Node {
public:
    void showLoginView(KWViewState state);  // an open window changes its form in place
    void clearLoginView();
    void showIndicator();
    void hideIndicator();

private:
    engine::Weak<KWLoginView> window_;
    engine::Weak<engine::Node> mask_;
};

}  // namespace zav
