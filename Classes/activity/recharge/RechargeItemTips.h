#pragma once
// A few lines about a reward that hang from a point of their parent, until the next touch. Where the screen ends they open to
// the left of the point, or above it.
//
//     add(make<RechargeItemTips>(point, item.name, item.commenttext, item.quality));
#include "Components/windows/PassingTip.h"
#include "activity/looks.h"
#include "core/data/RewardVO.h"
#include "core/ui/Aside.h"

namespace zav {

struct ActRewardTpl;

class RechargeItemTips : public PassingTip {
public:
    RechargeItemTips(engine::Point at, const std::string& name, const std::string& description, int quality);
    RechargeItemTips(engine::Point at, const std::string& name, uint32_t itemId);  // a package that holds a holy weapon

    // Null for an item, mark, weapon or gem that no table knows. The quality is that of money and points.
    static engine::Ref<RechargeItemTips> ofReward(engine::Point at, const ActRewardTpl& reward, int quality);
    static engine::Ref<RechargeItemTips> ofReward(engine::Point at, const RewardVO& reward, int quality);

    void setDisplacementValue(engine::Point by) { displacement_ = by; }  // further left and up, when it has to give way

    void onEnter() override;

private:
    const engine::Point at_;
    engine::Point displacement_;
};

// A partner's large picture, "Icon/NAME.jpg", in the middle of the screen. The next touch only closes it.
class RechargePartnerTips : public engine::Layer, public Aside {
public:
    explicit RechargePartnerTips(const std::string& name);
    bool touchBegan(const engine::Touch&) override;
};

}  // namespace zav
