#include "login/TarnwickUIController.h"

#include "core/text/Language.h"
#include "engine/Host.h"
#include "login/KWLayer.h"

namespace zav {

using namespace engine;

static constexpr int kLayerZ = 1000;

void TarnwickUIController::setRootLayer(Node* root) { layer_ = root->add(make<KWLayer>(), kLayerZ); }

// No window is built yet, whatever the layer.
void TarnwickUIController::setViewState(KWViewState) { showMessage(text(2215), "Error"); }
void TarnwickUIController::delaySetViewState(KWViewState state) { setViewState(state); }
void TarnwickUIController::removeView() {}

void TarnwickUIController::showIndicator()
{
    if (layer_) layer_->showIndicator();
}

void TarnwickUIController::removeIndicator()
{
    if (layer_) layer_->hideIndicator();
}

}  // namespace zav
