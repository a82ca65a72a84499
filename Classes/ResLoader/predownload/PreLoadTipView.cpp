#include "ResLoader/predownload/PreLoadTipView.h"

#include "Components/ShaderLabelFX.h"
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "core/text/Language.h"
#include "core/ui/UiHelpers.h"

namespace zav {

using namespace engine;

PreLoadTipView::PreLoadTipView() : TipWindow({240, 130})
{
    const Point corner = centre_ - panel_.center();
    add(make<Sprite>(getUISpriteFrame("tip_icon3")), corner + Point{43, 82});
    add(make<ShaderLabelFX>(text(2441), 10, kGreen), corner + Point{73, 100})->setAnchor({0, 0.5f});
    auto* why = add(make<ShaderLabelFX>(text(2442)), corner + Point{73, 68});
    why->setStringSize({138, 42});
    why->setAnchor({0, 0.5f});

    addButton(3103, ButtonStyle::strong, {37, -36}, [this] {
        close();
        AssetsPreDownloadController::getInstance()->setDownloadState(true);
        AssetsPreDownloadController::getInstance()->loadResData();
    });
    addButton(8009, ButtonStyle::strong, {-37, -36}, [this] { close(); });
}

}  // namespace zav
