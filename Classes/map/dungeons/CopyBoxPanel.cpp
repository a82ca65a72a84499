#include "map/dungeons/CopyBoxPanel.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Net/messages/CopyMessages.h"
#include "core/text/commonTexts.h"

namespace zav {

using namespace engine;

namespace {

Ref<Form> boxCell(const RewardVO& reward)
{
    auto cell = make<Form>(Size{142, 52});
    cell->box({0, 2, 142, 48}, "UIAreaBk");
    auto* icon = cell->put({26, 26}, make<UIRewardItemNode>(reward));
    icon->setScale(0.85f);
    icon->setCountLabelVersible(false);
    cell->label({54, 34}, icon->name(), {.color = kYellowText});
    cell->label({54, 18}, formatText("X %d", reward.count), {.color = kYellowText});
    return cell;
}
}  // namespace

CopyBoxPanel::CopyBoxPanel(uint32_t boxId, const std::vector<RewardVO>& rewards)
    : WindowFrame({181, 242}, "", {.panel = "Lvl3Bk", .darkness = 0})
{
    countAsWindow();
    box({10.5f, 45, 160, 186}, "PropertyBk");
    auto* list = put({19.5f, 48}, make<RowList>(Size{142, 180}));
    for (const RewardVO& reward : rewards) list->addRow(boxCell(reward));
    button({panel_.width / 2, 25}, text(kOkCaption), [this, boxId] {
        PPickBoxItem::send(boxId);
        removeSelf();
    });
}

}  // namespace zav
