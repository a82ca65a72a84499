#pragma once
// The team as cards, five to a page. A card opens the role window on its partner, with the tab that this list was opened for;
// the title bar shows what that tab spends.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "partner/role/RoleTab.h"

namespace zav {

class PagedStrip;

class UIRolePartnerList : public LiveWindow<UIRolePartnerList, UIWindow2> {
public:
    explicit UIRolePartnerList(eRoleUIWindow tab = eRoleUIWindow::role);
    // Both in place of an open one.
    static void open(eRoleUIWindow tab = eRoleUIWindow::role);  // the guide then points at the card that leads to what is new
    static void comeBack(eRoleUIWindow tab);                    // from the role window; the guide has had her say

    void OnAddToParent() override;

private:
    void InitTitleCtrl();
    void listTeam();
    engine::Ref<engine::Node> makePage(int page) const;
    std::optional<uint64_t> partnerAt(engine::Point at) const;
    void tapCard(uint32_t partnerId, engine::Point at);
    void ShowUIRole(uint32_t partnerId);

    const eRoleUIWindow tab_;
    std::vector<uint32_t> ids_;
    PagedStrip* strip_ = nullptr;
};

}  // namespace zav
