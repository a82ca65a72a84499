#include "partner/role/UIRolePartner.h"

#include "items/bag/UIBag.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/UIRole.h"
#include "partner/role/UIRoleProperty.h"
#include "partner/role/shownPartner.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/UIEducate.h"
#include "partner/training/UIGoldPill.h"

namespace zav {

using namespace engine;

namespace {

template <class T>
Ref<Form> build()
{
    return make<T>();
}

struct Panel {
    float x;
    Ref<Form> (*build)();
};
// In the order of eRoleUIRight.
constexpr Panel kPanels[] = {
    {210, build<UIBag>},
    {220, build<UIEducate>},
    {220, build<UIGoldPill>},
    {220, build<UIRoleProperty>},
};
constexpr Size kPanelSize{270, 280};

}  // namespace

UIRolePartner::UIRolePartner()
{
    box({10, 14, 460, 260}, "UIAreaBk");
    showTeam();
    observe<uint32_t>(this, kPartnerJoined, [this](auto id) {  // before the team is shown anew
        if (live() == this && isVisible()) g_PartnerSystem.shownPartnerId = id;
    });
    observe(this, kTeamChanged, [this] { showTeam(); });
}

// Anew: the pages are in another order, and the partner who was shown may have gone.
void UIRolePartner::showTeam()
{
    if (rolePage_) rolePage_->removeSelf();
    rolePage_ = put({10, 0}, make<UIRole>(*this));
    followPartner();
}

void UIRolePartner::SetRightPartUI(eRoleUIRight part)
{
    HideTips();
    if (right_ == eRoleUIRight::training) seenResultOf_ = shownPartner().hasTmpEducate ? shownPartner().id : 0;
    if (part != eRoleUIRight::bag) GameGuideController::removeMaskBgLayer();
    if (Form* shown = panel(right_)) shown->setVisible(false);
    right_ = part;
    Form*& next = panels_[size_t(part)];
    const Panel& row = kPanels[size_t(part)];
    if (next) {
        next->setVisible(true);
        next->refresh();
    } else {
        next = put({row.x, 0}, row.build());
        next->setSize(kPanelSize);
    }
}

void UIRolePartner::showTip(Ref<Node> tip)
{
    HideTips();
    tip_ = overlay().add(std::move(tip));
}

void UIRolePartner::HideTips()
{
    if (tip_) tip_->removeSelf();
}

void UIRolePartner::SetCurPartner(uint32_t id)
{
    SetRightPartUI(eRoleUIRight::bag);
    seenResultOf_ = 0;  // he comes from another tab
    rolePage_->SetCurPartner(id);
}

void UIRolePartner::onPageTurned(uint32_t id)
{
    if (right_ == eRoleUIRight::training) g_PartnerSystem.CmdEducateCancel(g_PartnerSystem.shownPartnerId);
    g_PartnerSystem.shownPartnerId = id;
    followPartner();
}

void UIRolePartner::followPartner()
{
    HideTips();
    if (right_ == eRoleUIRight::properties) g_PartnerSystem.CmdAskPartnerProperty(g_PartnerSystem.shownPartnerId);
    if (Form* shown = panel(right_)) shown->refresh();
}

void UIRolePartner::OnAddToParent() { rolePage_->PlayModuleOpenEffect(); }

void UIRolePartner::onLeave()
{
    HideTips();
    const uint32_t shown = g_PartnerSystem.shownPartnerId;
    // A result that came after he had gone back waits on.
    if (right_ == eRoleUIRight::training || seenResultOf_ == shown) g_PartnerSystem.CmdEducateCancel(shown);
}

}  // namespace zav
