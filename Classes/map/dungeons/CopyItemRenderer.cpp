#include "map/dungeons/CopyItemRenderer.h"

#include "Components/buttons/LayerMenu.h"
#include "Components/pictures/Portrait.h"
#include "core/config/MapTables.h"
#include "map/dungeons/dungeons.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/guidedTasks.h"
#include "map/tasks/TaskDataProxy.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kSweep = 8016;
constexpr int kAboutFirstCopy = 3;  // of the guide's texts
constexpr Color kYield{220, 220, 0};
}  // namespace

CopyItemRenderer::CopyItemRenderer(const MapCopyVO& copy, int number, std::function<void()> onEnter,
                                   std::function<void()> onSweep)
    : copy_(copy)
{
    const ConfigCopyVO& row = *copy.getConfigCopyInfo();
    const auto card = getUISpriteFrame("copyitembg");
    auto item = make<MenuItem>(make<Sprite>(card), make<Sprite>(getUISpriteFrame("copyitembg_touched")), make<GraySprite>(card),
                               std::move(onEnter));
    put({0, 0}, make<LayerMenu>(item));
    addPicture(row, number);
    picture({0, -20.5f}, "copyHalfMask");
    auto* name = label({0, -6}, row.copyname, {.anchor = {0.5f, 1}});
    auto* yield = label({0, -27}, row.copyoutput, {.fontSize = 8, .anchor = kCentred});
    addStars();
    if (copy.star == 0 && TaskDataProxy::isInState(kFirstCopyTask, taskUnderWay)) {
        GameGuideController::showMaskBgLayer({*item, {100, 100}});
        GameGuideController::showHalfRoleView(getGuideDes(kAboutFirstCopy), true);
    }
    if (onSweep)
        sweep_ = button({0, -52}, text(kSweep), std::move(onSweep),
                        {.style = ButtonStyle::small, .enabledIf = [this] { return !isUsedUp(); }});

    keepFresh([this, item = item.get(), name, yield] {
        item->setEnabled(!isUsedUp());
        name->setColor(isUsedUp() ? kGray : kWhite);
        yield->setColor(isUsedUp() ? kGray : kYield);
    });
}

void CopyItemRenderer::addPicture(const ConfigCopyVO& row, int number)
{
    if (row.specialpicture >= kFirstCopyFace) {
        auto* head = put({0, 14}, make<Portrait>(row.specialpicture, Size{72, 44}));
        keepFresh([this, head] { head->setGray(isUsedUp()); });
    } else if (row.copytype == normalCopy) {
        bitmapLabel({0, 15}, toString(number), "copyNumFont");
    }
}

void CopyItemRenderer::addStars()
{
    for (int i = 0; i < copy_.star; ++i) {
        auto star = make<GraySprite>(getUISpriteFrame("copystar"));
        put({(float(i) - float(copy_.star - 1) / 2) * star->size().width, 40}, star);
        keepFresh([this, star = star.get()] { star->setGray(isUsedUp()); });
    }
}

void CopyItemRenderer::showGuide() const
{
    if (sweep_) GameGuideController::showMaskBgLayer({*sweep_, {80, 27}});
}

void CopyItemRenderer::changeAtkNum(uint8_t entriesLeft)
{
    copy_.remainCount = entriesLeft;
    refresh();
}

bool CopyItemRenderer::isUsedUp() const
{
    const ConfigCopyVO* row = copy_.getConfigCopyInfo();
    return row && row->dailylimit > 0 && copy_.remainCount == 0;
}

}  // namespace zav
