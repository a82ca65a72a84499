#pragma once
// The mark tab of the role window: the partners' slots on the left, the bag on the right. Its halves show; what a tap, a double
// tap or carrying a mark from one place to another does is decided here.
#include "partner/role/RoleTab.h"

#include <optional>

namespace zav {

class UIFateGridBag;
class UIMarkTips;
class UIRoleFateGrid;
struct PressRules;

class UIRoleFateGridBag : public RoleTab {
public:
    UIRoleFateGridBag();

    void SetCurPartner(uint32_t id) override;
    uint32_t curPartner() const override;
    void onLeave() override { HideTips(); }
    void HideTips();

private:
    void watchPresses(const PressRules& rules, std::function<std::optional<uint64_t>(engine::Point)> uidAt);
    void showTip(uint64_t uid, engine::Point at);
    void sendAcross(uint64_t uid, std::optional<uint8_t> to) const;
    void drop(uint64_t uid, engine::Point at) const;

    UIRoleFateGrid* grid_;
    UIFateGridBag* bag_;
    engine::Weak<UIMarkTips> tip_;
};

}  // namespace zav
