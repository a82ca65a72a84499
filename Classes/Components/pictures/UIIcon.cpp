#include "Components/pictures/UIIcon.h"

using namespace engine;

namespace zav {

UIIcon::UIIcon(Ref<Sprite> frame)
{
    setSize(frame->size());
    frame->setAnchor({0.5f, 0.5f});
    add(frame, size().center(), 1);
    picture_ = add(make<RewardPicture>(), size().center(), 1);
    count_ = add(make<ShaderLabelFX>("", 12.f), 1);
    count_->setAnchor({1, 0});
    count_->setPosition(size().width - 3, 0);
}

void UIIcon::SetItem(uint64_t uid)
{
    const auto item = uid ? ownedReward(RewardType::item, uid) : std::nullopt;
    show(item.value_or(RewardVO{}));
    uid_ = itemId_ ? uid : 0;
}

void UIIcon::SetItemId(uint32_t itemId, uint8_t count)
{
    show({.type = uint8_t(RewardType::item), .value = itemId, .count = count});
    uid_ = 0;
}

void UIIcon::show(const RewardVO& item)
{
    const auto look = item.value ? rewardLook(item) : std::nullopt;
    itemId_ = look ? item.value : 0;
    picture_->show(look.value_or(RewardLook{}));
    SetStack(int(item.count));
    if (!look || item.count < 2) count_->setString("");
}

void UIIcon::SetStack(int count)
{
    if (count < 0) return;
    stack_ = count;
    count_->setString(std::to_string(count));
}

}  // namespace zav
