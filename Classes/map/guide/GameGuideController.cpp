#include "map/guide/GameGuideController.h"

#include "core/config/RuleTables.h"
#include "map/MapMode.h"
#include "map/guide/GuideLayer.h"
#include "map/guide/GuideUI.h"
#include "map/guide/MaskGuideLayer.h"
#include "map/scene/MapScene.h"

namespace zav {

using namespace engine;

std::string getGuideDes(int id) { return RuleTables::getGuideDes(id); }

void GameGuideController::showMaskBgLayer(const Hole& hole)
{
    if (MapScene::mapType() == kTownMap) showMaskBgLayerEx(hole, Rect());
}

void GameGuideController::showMaskBgLayerEx(const Hole& first, const Hole& second)
{
    if (GuideLayer* layer = GuideLayer::live()) layer->showMask({first, second});
}

void GameGuideController::showCarrying(const Hole& from, const Hole& to)
{
    if (GuideLayer* layer = GuideLayer::live()) layer->showMask({from, to}).showFinger();
}

bool GameGuideController::hasMask() { return GuideLayer::live() && GuideLayer::live()->hasMask(); }

void GameGuideController::removeMaskBgLayer()
{
    if (GuideLayer* layer = GuideLayer::live()) layer->removeMask();
    clearUILayer();
}

GuideCommonLayer& GameGuideController::showHalfRoleView(const std::string& text, bool withButton)
{
    const auto talk = make<GuideCommonLayer>(text, GuideCommonLayer::Stands::atLowerEdge);
    if (withButton) talk->setButtonTouch();
    if (GuideLayer* layer = GuideLayer::live()) layer->say(talk);
    return *talk;  // without a layer it lives until the end of the turn
}

void GameGuideController::clearUILayer()
{
    if (GuideLayer* layer = GuideLayer::live()) layer->getUILayer().removeAll();
}

void GameGuideController::clearAnimateLayer()
{
    if (GuideLayer* layer = GuideLayer::live()) layer->getAnimateLayer().removeAll();
}

void GameGuideController::mapChangeHandler()
{
    if (GuideUI* announcement = GuideUI::live()) announcement->postpone();
    removeMaskBgLayer();
    clearAnimateLayer();
}

}  // namespace zav
