#pragma once
// The recruiter's window: everybody who can be recruited now or soon, and those who have left the team, three to a page.
// Who was recruited stays listed until it is opened again.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

namespace zav {

struct ConfigPartnerVO;
class PagedStrip;

class UIInvitePartner : public LiveWindow<UIInvitePartner, UIWindow2> {
public:
    UIInvitePartner();
    static void open();  // unless it is open

private:
    void addHeader();
    void RefreshUI();
    engine::Ref<engine::Node> makePage(int page);
    void explainSkill(uint32_t skillId);
    void openFormation();

    std::vector<const ConfigPartnerVO*> listed_;
    PagedStrip* strip_ = nullptr;
    engine::Weak<engine::Node> skillTip_, formationFlash_;
};

}  // namespace zav
