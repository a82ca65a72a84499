#pragma once
// What moves on the battlefield: the bar of the attackers' advance with the clash at its head, the outcome of each attack for
// their leader, and the seal of the winner.
#include "Components/windows/Form.h"
#include "core/ui/HeldSheet.h"

namespace zav {

class FillBar;

class FBFightAnimation : public Form {
public:
    struct Places {
        engine::Rect road;                   // the bar fills it from the right
        engine::Point attackers, defenders;  // their names
    };
    explicit FBFightAnimation(const Places& places);

    bool isPlaying() const { return bool(outcome_); }  // the outcome of an attack

private:
    void play();
    void playWin();
    void playBattleFinish();
    engine::Point clashPlace() const;

    const Places places_;
    FillBar* bar_;
    float percent_;  // that the bar shows, or is on its way to
    engine::Sprite *clash_, *seal_;
    engine::Weak<engine::Sprite> outcome_;
    HeldSheet outcomeSheet_;  // large, and only the leader needs one
};

}  // namespace zav
