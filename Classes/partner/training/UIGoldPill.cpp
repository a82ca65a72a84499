#include "partner/training/UIGoldPill.h"

#include "Components/buttons/UITabCtrl.h"
#include "Components/pictures/UIIcon.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "items/bag/PlayerItemsManager.h"
#include "mainui/mainui.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/shownPartner.h"
#include "partner/training/GoldPillTemplateMgr.h"
#include "partner/training/goldPills.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kSumOfFirstGroup = 2284;
constexpr int kAboutPills = 8;  // of the guide's texts
const Rect kPage{0, 20, 238, 215};
constexpr float kIconScale = 0.75f, kLineHeight = 34, kCellStep = 23;

const GoldPillLvl& takenOf(uint8_t group, uint8_t level) { return shownPartner().goldPills.groups[group].levels[level]; }

}  // namespace

UIGoldPill::UIGoldPill()
{
    box(kPage, "bgPanel_B3");
    for (uint8_t level = 0; level < GoldPill::kLevels; ++level) addLine(level);
    addTabs();
    refreshOn(kPartnerChanged);
    refreshOn(kItemsChanged);
}

void UIGoldPill::addLine(uint8_t level)
{
    const float y = kPage.top() - 22 - kLineHeight * float(level);
    auto icon = make<UIIcon>(make<Sprite>(getUISpriteFrame("ItemSlot")));
    MenuItem* button = touchable({26, y}, icon, [this, level] { take(level); });
    button->setName("pill " + std::to_string(level + 1));
    button->setScale(kIconScale);
    if (level == 0 && PlayerDataProxy::isModuleOpenEffectPlay(kGoldPillModule)) {
        GameGuideController::showMaskBgLayer(*button);
        GameGuideController::showHalfRoleView(getGuideDes(kAboutPills), true);
    }
    Sprite* inBag = picture({38, y - 8}, "GoldPillLvlupFlag");
    inBag->setScale(kIconScale);
    auto* name = label({52, y + 7}, "");
    auto* sum = label({kPage.right() - 10, y + 7}, "", {.color = kGreenText, .anchor = {1, 0.5f}});
    addCells(level, {63, y - 7});

    keepFresh([=, icon = icon.get()] {
        const GoldPillTemplate* pill = g_GoldPillTplMgr.GetGoldPillTpl({group_, level, 0});
        const GoldPillLvl& taken = takenOf(group_, level);
        const int positions = g_GoldPillTplMgr.GetGoldPillPosNum(group_, level);
        icon->SetItemId(pill ? pill->itemid : 0, 1);
        inBag->setVisible(pill && !taken.isComplete() && g_ItemsManager.getNumByItemId(pill->itemid) > 0);
        name->setString(pill ? formatText("%s %d/%d", pill->levelName, taken.GetActivatedPosNum(), positions) : "");
        sum->setString(taken.sum() > 0 ? text(kSumOfFirstGroup + group_, taken.sum()) : "");
    });
}

void UIGoldPill::addCells(uint8_t level, Point first)
{
    for (uint8_t position = 0; position < GoldPillLvl().positions.size(); ++position) {
        const Point place = first + Point{kCellStep * float(position), 0};
        showIf(picture(place, "GoldPillGridBk"), [=] { return g_GoldPillTplMgr.GetGoldPillTpl({group_, level, position}); });
        showIf(picture(place, "GoldPillGrid"), [=] { return position < takenOf(group_, level).GetActivatedPosNum(); });
    }
}

void UIGoldPill::addTabs()
{
    auto* tabs = put({5, kPage.top()}, make<UITabCtrl>([this](int tab) {
                         group_ = uint8_t(tab);
                         refresh();
                     }));
    for (uint8_t group = 0; group < GoldPillMgr::kGroups; ++group) {
        const GoldPillTemplate* first = g_GoldPillTplMgr.GetGoldPillTpl({group, 0, 0});
        tabs->AddTab("TabBk", "TabBkSel", first ? first->groupName : "");
    }
    tabs->SetSel(group_);
}

// The request goes first: the next module may close every window.
void UIGoldPill::take(uint8_t level)
{
    takeGoldPill(shownPartner(), group_, level);
    if (!PlayerDataProxy::isModuleOpenEffectPlay(kGoldPillModule)) return;
    GameGuideController::removeMaskBgLayer();
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kGoldPillModule);
}

}  // namespace zav
