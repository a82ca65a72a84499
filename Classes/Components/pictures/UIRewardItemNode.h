#pragma once
// One thing to win: its picture in the colour of its quality, how many, and on a tap what it is. Its place is its middle, its
// name() that of the reward.
//
//     put({160, 30}, rewardIcons(rewards, 50, 240));
#include "Components/buttons/LayerMenu.h"
#include "Components/pictures/RewardPicture.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

struct ActRewardTpl;

class UIRewardItemNode : public engine::Node {
public:
    explicit UIRewardItemNode(const RewardVO& reward);
    explicit UIRewardItemNode(const ActRewardTpl& reward);

    void setRewardInfo(const RewardVO& reward);
    void setRewardConfigInfo(const ActRewardTpl& reward);
    void setCountLabelVersible(bool visible);  // holds for the next reward too
    void showBorder(bool visible);             // without it a tap still counts
    void setPriority(int priority) { menu_->setPriority(priority); }
    void setTouchArea(engine::Rect world) { menu_->setTouchRect(world); }  // the part of a list that shows
    void tipsClickHandler();                                               // as a tap does

private:
    UIRewardItemNode();
    void show(const RewardVO& reward, RewardLook row, const std::string& largePicture);
    void showText(engine::Point at) const;

    uint32_t amount_ = 0;
    bool showsCount_ = true;
    RewardLook look_;
    LayerMenu* menu_;
    engine::MenuItem* frame_;
    RewardPicture* picture_;
    ShaderLabelFX* count_;
};

// Icons `step` apart. Its place is its middle. Too many for the room stand closer, and then are smaller.
template <class Rewards>
engine::Ref<engine::Node> rewardIcons(const Rewards& rewards, float step, float room)
{
    constexpr float kClosest = 46;
    if (room > 0) step = std::clamp(room / float(rewards.size()), kClosest, step);  // a layout file may not say
    auto row = engine::make<engine::Node>();
    float x = -step / 2;
    for (const auto& reward : rewards) row->add(engine::make<UIRewardItemNode>(reward), {x += step, step / 2});
    row->setSize({x + step / 2, step});
    row->setAnchor(kCentred);
    if (room > 0) shrinkToWidth(*row, room);
    return row;
}

}  // namespace zav
