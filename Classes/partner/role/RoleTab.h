#pragma once
// What lies under one tab of the role window. It is 480 x 274 and stands at the corner of the window's design area; the window
// shows and hides it. UIRoleWindow.cpp has the list of tabs.
#include "Components/windows/Form.h"

namespace zav {

enum class eRoleUIWindow : uint8_t { role, strengthen, marks, holyWeapons };

class RoleTab : public Form {
public:
    // The tab was chosen, also for the first time. The partner is in the team, if anybody is.
    virtual void SetCurPartner(uint32_t id) = 0;
    virtual uint32_t curPartner() const { return 0; }  // whom the next tab shall show, if the tab has chosen another
    virtual void onLeave() {}                          // another tab is chosen, or the window closes
    virtual void OnAddToParent() {}                    // the window has slid in with this tab: the time for a guide

    // Above all else in the tab, for tips and dragged things. Its points are those of the screen.
    engine::Node& overlay() const { return *overlay_; }

protected:
    RoleTab();

private:
    engine::Node* overlay_;
};

}  // namespace zav
