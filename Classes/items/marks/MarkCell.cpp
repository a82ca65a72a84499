#include "items/marks/MarkCell.h"

#include "Components/pictures/RewardPicture.h"
#include "core/ui/UiHelpers.h"
#include "items/marks/Player_Mark.h"

namespace zav {

using namespace engine;

Ref<Sprite> markPicture(uint32_t markId)
{
    return make<RewardPicture>(rewardLook({.type = uint8_t(RewardType::mark), .value = markId}).value_or(RewardLook()));
}

MarkCell::MarkCell(uint8_t index) : index(index)
{
    auto frame = make<Sprite>(getUISpriteFrame("MarkBk"));
    setSize(frame->size());
    setAnchor(kCentred);
    shown_.slot = add(frame, size().center());
}

void MarkCell::show(const Player_Mark* mark)
{
    if (mark && mark->uid == shown_.uid && mark->markId == markId_) return;
    shown_.ClearMarkCtrl();
    if (mark && shown_.CreateMarkCtrl(this, mark->uid)) markId_ = mark->markId;
}

const MarkCell* MarkCell::at(Node* within, Point world)
{
    return static_cast<MarkCell*>(
        findNode(within, [&](Node& node) { return dynamic_cast<MarkCell*>(&node) && node.holds(world); }));
}

}  // namespace zav
