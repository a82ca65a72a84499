#pragma once
// The sweep: the server repeats cleared copies without battles and reports every run. Nothing is swept unseen: closing the
// window, or leaving the game for another app, stops it.
#include "Components/windows/UIWindow2.h"
#include "core/data/Records.h"
#include "core/ui/LiveWindow.h"

#include <map>

namespace engine {
class ScrollView;
}

namespace zav {

class ScrollNumberPicker;
class SweepShowLayer;
class UICheckBox2;
struct PSVRRaidCopy;

class SweepView : public LiveWindow<SweepView, UIWindow2> {
public:
    SweepView(uint32_t copyId, int suggestedRuns);                             // one normal copy, up to 80 times
    SweepView(uint32_t townMapId, const std::vector<MapCopyVO>& eliteCopies);  // each that can be swept, once

    static bool canSweep(const MapCopyVO& elite) { return elite.star > 0 && elite.remainCount > 0; }

    void close() override;
    void onExit() override;

private:
    enum class State { idle, starting, sweeping };
    explicit SweepView(uint32_t target);

    void listEliteCopies(const std::vector<MapCopyVO>& copies);
    void pointAtNextElite();
    uint32_t vigourForAll() const;
    uint32_t vigourToStart() const;

    void onButton();
    void onStarted(uint16_t result, int runs);
    void onReport(const PSVRRaidCopy& report);
    void stopIfRunning();
    void setState(State state);

    const uint32_t target_;
    State state_ = State::idle;
    int runs_ = 0;        // granted
    bool isNew_ = false;  // asked for, and nothing has come of it yet
    SweepShowLayer* gains_;
    UICheckBox2* sells_;
    UIButton3* button_;

    ScrollNumberPicker* picker_ = nullptr;  // of a normal copy

    std::vector<uint32_t> elitesLeft_;                // in the server's order
    std::map<uint32_t, ShaderLabelFX*> eliteLabels_;  // by copy
    engine::ScrollView* eliteList_ = nullptr;
    engine::Node* elitePointer_ = nullptr;
};

}  // namespace zav
