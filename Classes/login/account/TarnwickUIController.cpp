#include "login/account/TarnwickUIController.h"

#include "core/text/Language.h"
#include "engine/Host.h"
#include "engine/base/Scheduler.h"
#include "login/account/KWLayer.h"

namespace zav {

using namespace engine;

static constexpr int kLayerZ = 1000, kNoLayer = 2215;
static constexpr float kDelay = 0.2f;

void TarnwickUIController::setRootLayer(Node* root) { layer_ = root->add(make<KWLayer>(), kLayerZ); }

void TarnwickUIController::setViewState(KWViewState state)
{
    layer_ ? layer_->showLoginView(state) : showMessage(text(kNoLayer), "Error");
}

void TarnwickUIController::delaySetViewState(KWViewState state)
{
    if (!layer_) return setViewState(state);
    after(layer_.get(), kDelay, "login view", [layer = layer_.get(), state] { layer->showLoginView(state); });
}

void TarnwickUIController::removeView()
{
    if (layer_) layer_->clearLoginView();
}

void TarnwickUIController::showIndicator()
{
    if (layer_) layer_->showIndicator();
}

void TarnwickUIController::removeIndicator()
{
    if (layer_) layer_->hideIndicator();
}

}  // namespace zav
