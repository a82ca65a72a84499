#pragma once
// The first visit: masks lead through a free draw, the first cell of the bag, the inlay window and its first hole, and back to
// the hero's first slot. The player may send a mask away, and then everything works as on any other day.

namespace zav {

bool isTutorialDue();
bool isGuided();        // and a mask leads him now: only what it shows can be done
void endGuidedStep();   // he has pressed what the mask showed
void finishTutorial();  // he has put a weapon on

}  // namespace zav
