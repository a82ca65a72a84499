#pragma once
// The battlefield of one stronghold. The battles are the server's; each panel follows its pushes by itself. The window closes
// when the server has let the hero go. Taken away by something else, it tells the server.
#include "core/ui/LiveWindow.h"
#include "guild/war/pieces.h"

namespace zav {

class FBFightLayer : public LiveWindow<FBFightLayer, WarWindow> {
public:
    FBFightLayer();
    void close() override;
    void onExit() override;

private:
    bool hasAsked_ = false;  // to leave
};

}  // namespace zav
