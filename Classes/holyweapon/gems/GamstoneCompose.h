#pragma once
// The left half of the gems view, 206 x 237: three gems of a stack that was dropped here make one of the next level.
#include "Components/windows/Form.h"
#include "holyweapon/PlayerHolyWeapon.h"

namespace zav {

class GemSlot;
class ScrollNumberPicker;

class GamstoneCompose : public Form {
public:
    GamstoneCompose();
    void takeDrop(const ElementStone& stack, engine::Point inWorld);  // on its upper part, and of a gem that has a next level

private:
    void addSlots();
    void addOutcome();
    void show(const ElementStone& stack);  // one without gems empties it
    void followStack();
    void pickerChange();
    void composeCallBack();
    void playAnimation(const ElementStone& gained);

    bool isFilled() const { return stack_.gemId != 0; }
    bool hasEnough() const;
    bool isBusy() const;
    ElementStone used() const;
    ElementStone made() const;

    ElementStone stack_;   // a copy: it stays in view while the lightning plays
    uint32_t wanted_ = 1;  // what the drum has come to rest on
    bool isFlashing_ = false;
    GemSlot* source_ = nullptr;
    ScrollNumberPicker* picker_ = nullptr;
};

}  // namespace zav
