#pragma once
// The demon and the nine seats below it. Who takes a seat comes down in a beam; when all are taken, the beams fetch them again
// one after the other, and the result is shown. refresh() puts everybody on his seat at once. GolemData opens and drives it.
#include "Components/texts/ColorLabel.h"
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"
#include "core/ui/SpriteFrameManager.h"
#include "sidegame/sealdemon/GolemData.h"

#include <array>

namespace zav {

class GolemLayer : public LiveWindow<GolemLayer, TouchPanel> {
public:
    GolemLayer();

    // Seats count from 0. On one that there is not, nothing is seen.
    void playBeamByRole(int seat, const SEAL_MONSTER_ROLE_INFO& role);
    void playBeamBySelf(int seat) { playBeamByRole(seat, SEAL_MONSTER_ROLE_INFO::ofHero(g_GolemData.selfFlag)); }
    void playBeamByNPC(int seat) { playBeamByRole(seat, {}); }

    void finishSeal(bool isRewarded);  // begins when the last to come has sat down
    bool sealing() const { return sealing_; }
    void closeCallBack() { PopUpManager::removePopUp(this); }

private:
    void addTexts();
    void addJoinTarget();
    void showProgress();
    void showFigures();
    void addFigure(int seat, const SEAL_MONSTER_ROLE_INFO& role);
    void removeFigure(int seat);
    void playBeam(int seat, std::function<void()> then);
    void removeRoleNPC(int seat, bool isRewarded);
    void popUp(bool isRewarded);
    void helpSealCallBack();

    ColorLabel* progress_ = nullptr;
    engine::Node *joinTarget_ = nullptr, *figureLayer_ = nullptr, *question_ = nullptr;
    std::array<engine::Weak<engine::Node>, GolemData::kSeats> figures_;
    FrameList beam_;
    bool sealing_ = false;
};

}  // namespace zav
