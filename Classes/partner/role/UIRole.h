#pragma once
// The role page, the left half of the role tab: a page for each partner of the team as it is now, and the buttons under them.
// A worn item shows its tip on a tap, comes off on a double tap, and can be carried to the bag.
#include "Components/windows/Form.h"

namespace zav {

class PagedStrip;
class PressRecogniser;
class Role_Ctrl;
class UIRolePartner;
struct Press;

class UIRole : public Form {
public:
    explicit UIRole(UIRolePartner& tab);  // on the page of g_PartnerSystem.shownPartnerId

    void SetCurPartner(uint32_t id);
    void OnDragEquipToRole(uint64_t uid, engine::Point at);  // out of the bag, to a point of the world
    void PlayModuleOpenEffect() const;                       // the guide points at the button of a module that is new

private:
    void addPages();
    void addButtons();
    void addPresses();
    int pageOf(uint32_t id) const;
    Role_Ctrl* page() const;  // null when there is no team

    void OnClick(const Press& press);
    void OnDBLClick(const Press& press);
    void onDrop(const Press& press);
    void ViewProperty();
    void askToDismiss();

    UIRolePartner& tab_;
    std::vector<uint32_t> ids_;  // by page
    PagedStrip* strip_ = nullptr;
    PressRecogniser* worn_ = nullptr;
    engine::Node *training_ = nullptr, *goldPills_ = nullptr;
};

}  // namespace zav
