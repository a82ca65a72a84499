/*
 * Gets past stories and the guide's talk by touches, as a player would, while skipGuide()
 * dismisses announcements and removes the mask directly.
 */
#include "desktop/tour/map/guideSteps.h"

#include "engine/scene/Director.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideUI.h"
#include "map/story/PlotController.h"

namespace desktop {

using namespace zav;

void readStory(Tour& tour)
{
    for (int taps = 0; PlotController::isActive(); ++taps) {
        tour.expect(taps < 200, "the story comes to an end");
        tour.tap(engine::Point{engine::director().center().x, 10});
        if (PlotController::isActive()) tour.turn(0.2f);
    }
}

void hearGuideOut(Tour& tour)
{
    // Held weakly because closing destroys the talk: the handle then turns empty, where a plain
    // reference would dangle.
    const engine::Weak<GuideCommonLayer> talk = &tour.see<GuideCommonLayer>();
    tour.waitFor("点击关闭", 4);
    tour.tap("点击关闭");
    tour.waitUntil("the guide has left", [&] { return !talk; });
}

void skipGuide()
{
    while (GuideUI* announcement = GuideUI::live()) announcement->dismiss();
    GameGuideController::removeMaskBgLayer();
}

}  // namespace desktop
