#pragma once
// The guild prayer: a few times a day, for free or for gold, which costs more with each prayer.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

struct PrayerOutcome;

class PrayPopWindow : public LiveWindow<PrayPopWindow, WindowFrame> {
public:
    PrayPopWindow();
    static void show();  // unless it is open

    void touchCancelled(const engine::Touch&) override { close(); }

private:
    void goldPrayHandler() const;
    void Pray_Callback(const PrayerOutcome& outcome);
    void showGains(const PrayerOutcome& outcome);

    bool hasFailed_ = false;  // the last prayer: the player may try again, whatever the count says
};

}  // namespace zav
