#include "login/KWLayer.h"

#include "Components/TouchPanel.h"

namespace zav {

using namespace engine;

static constexpr int kMaskPriority = -200, kMaskOpacity = 100;

void KWLayer::showIndicator()
{
    hideIndicator();
    auto* mask = add(make<TouchPanel>(kMaskPriority), 1);
    mask->add(make<ColorLayer>(kBlack, kMaskOpacity));
    mask_ = mask;
}

void KWLayer::hideIndicator()
{
    if (mask_) mask_->removeSelf();
}

}  // namespace zav
