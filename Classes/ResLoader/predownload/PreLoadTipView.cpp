#include "ResLoader/predownload/PreLoadTipView.h"

#include "ResLoader/predownload/AssetsPreDownloadController.h"

namespace zav {

using namespace engine;

PreLoadTipView::PreLoadTipView() : TipWindow({240, 130})
{
    picture({43, 82}, "tip_icon3");
    label({73, 100}, text(2441), {.color = kGreenText});
    label({73, 68}, text(2442))->setStringSize({138, 42});

    addButton(3103, ButtonStyle::strong, {37, -36}, [this] {
        close();
        AssetsPreDownloadController::getInstance()->setDownloadState(true);
        AssetsPreDownloadController::getInstance()->loadResData();
    });
    addButton(8009, ButtonStyle::strong, {-37, -36}, [this] { close(); });
}

}  // namespace zav
