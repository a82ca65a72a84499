#pragma once
// The first tab of the role window: the role page on the left, and on the right the bag, training, gold pills or the detailed
// properties. A right part is a Form that is built when it is first asked for (the list is in UIRolePartner.cpp). Its refresh()
// is called whenever it is shown again and whenever the role page turns to another partner; of other changes it hears itself.
#include "core/ui/LiveWindow.h"
#include "partner/role/RoleTab.h"

#include <array>

namespace zav {

class UIRole;

enum class eRoleUIRight : uint8_t { bag, training, goldPills, properties };

class UIRolePartner : public LiveWindow<UIRolePartner, RoleTab> {
public:
    UIRolePartner();

    void SetRightPartUI(eRoleUIRight part);
    eRoleUIRight rightPart() const { return right_; }
    Form* panel(eRoleUIRight part) const { return panels_[size_t(part)]; }  // null until it is built
    UIRole& rolePage() const { return *rolePage_; }

    // One tip at a time, on the overlay: of an item, a skill, the properties. It goes with the page, the part and the tab.
    void showTip(engine::Ref<engine::Node> tip);
    void HideTips();

    void SetCurPartner(uint32_t id) override;
    void onLeave() override;
    void OnAddToParent() override;
    void onPageTurned(uint32_t id);  // by the role page

private:
    void showTeam();
    void followPartner();

    UIRole* rolePage_ = nullptr;
    eRoleUIRight right_ = eRoleUIRight::bag;
    std::array<Form*, 4> panels_ = {};
    uint32_t seenResultOf_ = 0;  // the partner whose training result he has left for another part; 0: none
    engine::Weak<engine::Node> tip_;
};

}  // namespace zav
