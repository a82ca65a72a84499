#include "holyweapon/tutorial.h"

#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "mainui/mainui.h"
#include "map/guide/GameGuideController.h"

namespace zav {

bool isTutorialDue() { return PlayerDataProxy::isModuleOpenEffectPlay(kHolyWeaponModule); }

bool isGuided() { return isTutorialDue() && GameGuideController::hasMask(); }

void endGuidedStep()
{
    if (isGuided()) GameGuideController::removeMaskBgLayer();
}

void finishTutorial()
{
    if (!isTutorialDue()) return;
    endGuidedStep();
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kHolyWeaponModule);
}

}  // namespace zav
