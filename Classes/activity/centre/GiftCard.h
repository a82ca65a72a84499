#pragma once
// What the first-recharge page and each card of the rebate are made of: a title, some words, a button to the recharge window,
// the gift on its plate, and who presents it. The page adds its own claim button.
#include "Components/windows/Form.h"
#include "activity/events/ActivityConfig.h"

namespace zav {

class GiftCard : public Form {
public:
    static constexpr engine::Size kSize{302, 253};
    static constexpr engine::Point kRechargeButton{205, 135}, kClaimButton{205, 24};

    GiftCard(const std::string& title, const std::string& describe);

    void addHost(const std::string& sheet, float x);
    void addPartner(uint32_t partnerId);                                                    // in the host's place
    void addGift(const ActRewards& rewards, std::initializer_list<RewardType> shownTypes);  // others leave a gap
    UIButton3* addClaimButton(std::function<void()> onTap, uint16_t request, std::function<bool()> isReached,
                              std::function<bool()> isClaimed);

private:
    void addIcon(engine::Point at, float room, const RewardVO& reward);
};

}  // namespace zav
