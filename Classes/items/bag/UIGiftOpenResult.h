#pragma once
// What was in a gift, or in a reward of an activity: up to twelve plates, and fireworks for a gift that has some.
#include "Components/windows/WindowFrame.h"
#include "items/bag/PlayerItemsManager.h"

#include <deque>

namespace zav {

class UIGiftOpenResult : public WindowFrame {
public:
    explicit UIGiftOpenResult(const ItemUse& use);
    explicit UIGiftOpenResult(const std::vector<std::string>& rewards);  // of an activity, in its own words

    static std::string GetOneGiftText(const GiftItem& gift);  // "" for what nobody knows
    void PlayOneGiftAni(engine::Point from);  // its text rises from this point of the world, then that of the next

    void close() override;

private:
    UIGiftOpenResult(const std::string& title, const std::vector<std::string>& rows, int okCaption);
    void StartPlayGiftAnimate(const std::string& effect);

    std::deque<std::string> toRise_;
};

}  // namespace zav
