#pragma once
// The window in which the player looks after his team. It is only the shell: the tabs, the way back to the partner list, and
// the partner who is carried from tab to tab. A tab is built when it is first chosen and then kept, hidden, while another
// shows.
//
//     UIRoleWindow::open(eRoleUIWindow::marks, partnerId);
//     if (auto* window = UIRoleWindow::live()) window->SetRoleWindow(eRoleUIWindow::role);
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "partner/role/RoleTab.h"

#include <array>

namespace zav {

class UIRolePartner;

class UIRoleWindow : public LiveWindow<UIRoleWindow, UIWindow2> {
public:
    // Partner 0: the one who was shown last.
    explicit UIRoleWindow(eRoleUIWindow tab = eRoleUIWindow::role, uint32_t partnerId = 0);
    static UIRoleWindow* open(eRoleUIWindow tab = eRoleUIWindow::role, uint32_t partnerId = 0);  // as a pop-up
    static void openGuided(eRoleUIWindow tab, uint32_t partnerId = 0);  // the guide then points at what is new there

    void SetRoleWindow(eRoleUIWindow tab);  // the role tab, chosen again, goes back to the bag
    RoleTab* tab(eRoleUIWindow which) const { return tabs_[size_t(which)]; }  // null until it is built
    UIRolePartner* partnerPage() const;                                       // the role tab, likewise

    void close() override;
    void OnAddToParent() override;

private:
    void addTabButtons();
    void leaveTab();
    void showTab(eRoleUIWindow tab);
    void goBack();

    eRoleUIWindow current_;
    std::array<RoleTab*, 4> tabs_ = {};
    std::array<UIButton3*, 4> buttons_ = {};
};

}  // namespace zav
