#pragma once
// For every journey on which the hero fights.
#include <functional>

namespace zav {
struct FightMsgVO;
}
namespace zav::sandbox {
struct Battle;
}  // namespace zav::sandbox

namespace desktop {

class Tour;

// Sends the hero a report as if he had walked into a monster, and waits until it plays. `arrange` gets a battle in which he
// attacks nobody yet.
void watchBattle(Tour& tour, const std::function<void(zav::sandbox::Battle&)>& arrange);
void watchReport(Tour& tour, const zav::FightMsgVO& report);

// On a boss map whose way is open; until the battle begins.
void walkIntoBoss(Tour& tour);

// Waits for the battle to begin, skips it as soon as he may and else watches it to its end. Its result is shown then, or in an
// opening copy it has closed.
void reachResult(Tour& tour);
void finishBattle(Tour& tour);  // the same, and confirms the result

}  // namespace desktop
