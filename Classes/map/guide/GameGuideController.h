#pragma once
// The tutorial's means, for any window that is met for the first time: a mask that leaves one button to press, and the guide
// who explains it. Both lie over all windows. Everything here may be called at any time; outside the world nothing happens.
//
//     if (PlayerDataProxy::isModuleOpenEffectPlay(kModule)) {
//         GameGuideController::showMaskBgLayer(*drawButton);
//         GameGuideController::showHalfRoleView(getGuideDes(20), true);
//     }
//     ...
//     GameGuideController::removeMaskBgLayer();  // when the button is pressed
//
// A mask never traps the player: after five seconds it offers to go, and a window must work on when it has.
#include "map/guide/GuideCommonLayer.h"
#include "map/guide/Hole.h"

#include <string>

namespace zav {

std::string getGuideDes(int id);  // of "Config/guide.dat"; "" when there is none

struct GameGuideController {
    // Each replaces the mask that is there.
    static void showMaskBgLayer(const Hole& hole);                         // in towns only
    static void showMaskBgLayerEx(const Hole& first, const Hole& second);  // on any map
    static void showCarrying(const Hole& from, const Hole& to);            // likewise, and a finger shows the way
    static void removeMaskBgLayer();                                       // and what the guide is saying
    static bool hasMask();

    // She looks over the screen's lower edge, in place of what she said before. With the button only that strip of the screen
    // sends her away, and the rest works on; without it she takes every touch.
    static GuideCommonLayer& showHalfRoleView(const std::string& text, bool withButton);
    static void clearUILayer();  // she goes, the mask stays
    static void clearAnimateLayer();

    static void mapChangeHandler();  // all of it goes; a module that was being announced comes again in the next town
};

}  // namespace zav
