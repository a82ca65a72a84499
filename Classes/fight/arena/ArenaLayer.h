#pragma once
// The arena window: the hero's standing and daily reward, his last battles, and those whom he may challenge. It fills the
// screen, and the map has no figures meanwhile. ArenaData opens it.
#include "Components/windows/TouchPanel.h"
#include "core/data/TimerManager.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class RowList;

class ArenaLayer : public LiveWindow<ArenaLayer, TouchPanel>, private TimerDelegate {
public:
    ArenaLayer();

    void update();  // shows all anew
    void onEnter() override;
    void onExit() override;

private:
    void addTitle();
    void addHero();
    void addReward();
    void addActions();
    void showTargets();

    void tickCallBackHandler(std::string, float) override { scheduleArena(); }
    void scheduleArena();
    void playerPowerChange();
    std::string rewardCountdown() const;

    void addCallBack();
    void cleanCallBack();

    ShaderLabelFX* power_ = nullptr;
    RowList* log_ = nullptr;
    engine::Node* targets_ = nullptr;
    bool isNewDay_ = false;  // for one second, when the next reward has come
};

}  // namespace zav
