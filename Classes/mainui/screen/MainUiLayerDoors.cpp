// What each button of the main screen opens.
#include "Net/messages/MapMessages.h"
#include "core/Door.h"
#include "core/data/PlayerDataProxy.h"
#include "items/mall/MallData.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/UIRelation.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/MainUiLayer.h"
#include "mainui/system/SysSetting.h"
#include "map/guide/GameGuideController.h"
#include "map/scene/MapScene.h"
#include "map/tasks/TaskPanel.h"
#include "map/worldmap/WorldLayer.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/skills/UIUniSkill.h"
#include "partner/team/UIRolePartnerList.h"

#include <algorithm>

namespace zav {

namespace {
bool letsHeroWalkOn(MainButton button)
{
    constexpr MainButton kThese[] = {MainButton::holyWeapon, MainButton::worldMap, MainButton::practice, MainButton::guild,
                                     MainButton::sevenDays};
    return std::ranges::find(kThese, button) != std::end(kThese);
}

void openWhenClear(Door door)
{
    if (PopUpManager::isPopUpClear()) openDoor(door);
}
}  // namespace

void MainUiLayer::open(MainButton which)
{
    if (!letsHeroWalkOn(which)) g_MapScene->stopHeroBaseWalking();
    switch (which) {
        case MainButton::role:
            UIRolePartnerList::open(eRoleUIWindow::role);
            break;
        case MainButton::bag:
            GameGuideController::removeMaskBgLayer();
            UIRoleWindow::open(eRoleUIWindow::role);
            break;
        case MainButton::formation:
            UIPhalanx::open();
            break;
        case MainButton::strengthen:
            UIRolePartnerList::open(eRoleUIWindow::strengthen);
            break;
        case MainButton::esoteric:
            UIEsoteric::open();
            break;
        case MainButton::marks:
            UIRolePartnerList::open(eRoleUIWindow::marks);
            break;
        case MainButton::uniqueSkill:
            UIUniSkill::openOnce();
            break;
        case MainButton::forbiddenArt:
            openDoor(Door::forbiddenArt);
            break;
        case MainButton::holyWeapon:
            UIRoleWindow::open(eRoleUIWindow::holyWeapons);
            break;
        case MainButton::tasks:
            PopUpManager::addPopUp(engine::make<TaskPanel>());
            break;
        case MainButton::worldMap:
            WorldLayer::openOnce();
            break;
        case MainButton::practice:
            PPlayerSetPratice::send();
            break;
        case MainButton::friends:
            if (button(which).isBlinking()) UIRelation::m_CurPage = RelationList::friends;  // where the notices are
            UIRelation::openOnce();
            break;
        case MainButton::system:
            SysSetting::openOnce();
            break;
        case MainButton::guild:
            openDoor(Door::guild);
            break;
        case MainButton::chat: {
            const std::vector<std::string>& whisperers = g_MainUiData.unseenWhisperers();
            ChatLayer::enter(whisperers.empty() ? "" : whisperers.front());
            break;
        }
        case MainButton::helper:
            openDoor(Door::helperHub);
            finishPlayNoviceBootstrap();
            if (const int module = lookOf(which).module; PlayerDataProxy::isModuleOpenEffectPlay(module))
                PlayerDataProxy::resetModuleOpenEffect(module);
            break;
        case MainButton::achievement:
            openDoor(Door::achievements);
            break;
        case MainButton::mall:
            MallData::CmdMallList();
            break;
        case MainButton::recharge:
            if (UIWindow2::refrenceIndex == 0) openDoor(Door::recharge);
            break;
        case MainButton::activity:
            openWhenClear(Door::activityPage);
            break;
        case MainButton::levelUpAwards:
            openWhenClear(Door::levelUpAwards);
            break;
        case MainButton::firstRecharge:
            openDoor(Door::firstRecharge);
            break;
        case MainButton::rechargeRewards:
            openWhenClear(Door::rechargeRewards);
            break;
        case MainButton::sevenDays:
            openWhenClear(Door::sevenDays);
            break;
    }
}

}  // namespace zav
