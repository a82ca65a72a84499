#pragma once
// The card game's window: the beast on the left, its cards on the right. While it animates, the run is already a step further,
// so it takes no tap until it has caught up.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "sidegame/beastcards/CardGamble.h"

#include <map>

namespace zav {

class UITailMonster : public LiveWindow<UITailMonster, UIWindow2> {
public:
    UITailMonster();

private:
    using Then = std::function<void()>;

    // --- the table
    void InitCtrls();
    void clearTable(uint8_t beast);
    void DrawUnStartState();
    void drawRun();
    void DrawCards();
    bool takesTaps() const;
    void setAnimating(bool animating);

    // --- taps
    void OnOpenCardDispose(uint8_t index);
    void sealWithGold();
    void buyRun();
    void endRun();

    // --- animations
    void play(const char* frames, engine::Point at, float secondsPerFrame, Then then);
    void stamp(const engine::Node& card);
    void PlayCardsResetAnimation();
    void DrawCardsWithAnimation();
    void OpenOneCardWithAnimation(const CardFlip& flip);
    void PlayTailMonsterCoverSealAnimation();
    void showResult();

    Form* table_ = nullptr;  // all that belongs to one beast, its animations too
    engine::Node* beast_ = nullptr;
    std::map<uint8_t, engine::MenuItem*> cards_;
    bool isAnimating_ = false;
};

}  // namespace zav
