#include "partner/role/UIRoleWindow.h"

#include "Components/buttons/FixedMenus.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "holyweapon/holyweapon.h"
#include "items/bag/UIItemConfirm.h"
#include "items/marks/UIRoleFateGridBag.h"
#include "partner/role/UIRolePartner.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/team/UIRolePartnerList.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kHolyWeapons = 2328, kMarks = 8003, kRole = 8005, kStrengthen = 8006;
constexpr Color kNotChosen{205, 205, 205};

template <class T>
Ref<RoleTab> build()
{
    return make<T>();
}

struct Tab {
    int caption;
    int module;  // that has to be open; 0: none
    Ref<RoleTab> (*build)();
};
// In the order of eRoleUIWindow.
constexpr Tab kTabs[] = {
    {kRole, 0, build<UIRolePartner>},
    {kStrengthen, kStrengthenModule, build<UIItemConfirm>},
    {kMarks, kMarksModule, build<UIRoleFateGridBag>},
    {kHolyWeapons, kHolyWeaponModule, makeHolyWeaponTab},
};

uint32_t memberOrMainRole(uint32_t id)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(id);
    return partner && !partner->leftTeam && partner->config() ? id : g_PartnerSystem.mainRoleId();
}

}  // namespace

UIRoleWindow::UIRoleWindow(eRoleUIWindow tab, uint32_t partnerId) : current_(tab)
{
    if (partnerId != 0) g_PartnerSystem.shownPartnerId = partnerId;
    addTabButtons();
    showTab(tab);
    observe(this, kTeamChanged, [this] { rest(); });  // a finger on its way was meant for the partner before
}

UIRoleWindow* UIRoleWindow::open(eRoleUIWindow tab, uint32_t partnerId)
{
    return PopUpManager::addPopUp(make<UIRoleWindow>(tab, partnerId));
}

void UIRoleWindow::openGuided(eRoleUIWindow tab, uint32_t partnerId)
{
    auto window = make<UIRoleWindow>(tab, partnerId);
    PopUpManager::addPopUp(window, false, nullptr, [shown = window.get()] { shown->OnAddToParent(); });
}

void UIRoleWindow::addTabButtons()
{
    const float y = titleBar().center().y;
    auto pressed = createBMFontWith("返回", "Fonts/btnFnt.fnt");
    pressed->setScale(1.2f);
    auto back = make<MenuItem>(createBMFontWith("返回", "Fonts/btnFnt.fnt"), pressed, nullptr, [this] { goBack(); });
    put({42, y}, make<CCMyReturnMenu>(back));

    float x = 135;
    for (size_t i = 0; i < buttons_.size(); ++i) {
        const Tab& row = kTabs[i];
        const auto choose = [this, i] { SetRoleWindow(eRoleUIWindow(i)); };
        buttons_[i] = button({x, y}, text(row.caption), choose, {.style = ButtonStyle::plain});
        x += buttons_[i]->size().width + 1;
        if (row.module != 0 && !PlayerDataProxy::isModuleOpen(row.module)) buttons_[i]->Hide();
    }
    // Chosen again, it leads back from training and the like.
    buttons_[0]->on(ButtonEvent::upSelected, [this] { SetRoleWindow(eRoleUIWindow::role); });
}

UIRolePartner* UIRoleWindow::partnerPage() const { return static_cast<UIRolePartner*>(tab(eRoleUIWindow::role)); }

// --- from tab to tab

void UIRoleWindow::SetRoleWindow(eRoleUIWindow next)
{
    if (next == current_) {
        if (next == eRoleUIWindow::role) partnerPage()->SetRightPartUI(eRoleUIRight::bag);
        return;
    }
    leaveTab();
    if (RoleTab* left = tab(current_)) left->setVisible(false);
    showTab(next);
}

void UIRoleWindow::leaveTab()
{
    RoleTab* left = tab(current_);
    if (!left) return;
    left->onLeave();
    if (const uint32_t id = left->curPartner()) g_PartnerSystem.shownPartnerId = id;
}

void UIRoleWindow::showTab(eRoleUIWindow next)
{
    current_ = next;
    g_PartnerSystem.shownPartnerId = memberOrMainRole(g_PartnerSystem.shownPartnerId);
    const size_t index = size_t(next);
    for (size_t i = 0; i < buttons_.size(); ++i) {
        buttons_[i]->setButtonSelected(i == index);
        buttons_[i]->setColor(i == index ? kWhite : kNotChosen);
    }
    if (!tabs_[index]) tabs_[index] = put({0, 0}, kTabs[index].build());
    tabs_[index]->setVisible(true);
    tabs_[index]->SetCurPartner(g_PartnerSystem.shownPartnerId);
}

// --- coming and going

void UIRoleWindow::OnAddToParent()
{
    if (RoleTab* shown = tab(current_)) shown->OnAddToParent();
}

void UIRoleWindow::close()
{
    UIWindow2::close();
    if (PopUpManager::isLeaving(this)) leaveTab();
}

void UIRoleWindow::goBack()
{
    if (current_ == eRoleUIWindow::role && partnerPage()->rightPart() != eRoleUIRight::bag)
        return partnerPage()->SetRightPartUI(eRoleUIRight::bag);
    close();
    UIRolePartnerList::comeBack(current_);
}

}  // namespace zav
