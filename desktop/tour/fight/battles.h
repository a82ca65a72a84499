#pragma once
// For every journey on which the hero fights.
namespace desktop {

class Tour;

// Waits for the battle to begin, skips it as soon as he may and else watches it to its end. Its result is shown then, or in an
// opening copy it has closed.
void reachResult(Tour& tour);
void finishBattle(Tour& tour);  // the same, and confirms the result

}  // namespace desktop
