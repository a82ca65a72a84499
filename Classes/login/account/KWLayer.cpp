#include "login/account/KWLayer.h"

#include "Components/windows/TouchPanel.h"
#include "core/ui/PopUpManager.h"
#include "login/account/KWLoginView.h"

namespace zav {

using namespace engine;

static constexpr int kMaskPriority = -200, kMaskOpacity = 100, kMaskZ = 10;  // over the window

void KWLayer::showLoginView(KWViewState state)
{
    if (!window_ || PopUpManager::isLeaving(window_.get())) {
        if (window_) window_->removeSelf();  // while it still slides out
        const auto window = make<KWLoginView>();
        window->addSelfToParent(this);
        window_ = window;
    }
    window_->setViewState(state);
}

void KWLayer::clearLoginView() { PopUpManager::removePopUp(window_.get()); }

void KWLayer::showIndicator()
{
    hideIndicator();
    auto* mask = add(make<TouchPanel>(kMaskPriority), kMaskZ);
    mask->add(make<ColorLayer>(kBlack, kMaskOpacity));
    mask_ = mask;
}

void KWLayer::hideIndicator()
{
    if (mask_) mask_->removeSelf();
}

}  // namespace zav
