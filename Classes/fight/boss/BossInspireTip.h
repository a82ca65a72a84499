#pragma once
// Raising the hero's inspire level, which makes his attacks on the boss stronger.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

// For insight or for gold. A touch beside it closes it, and so does the top level.
class BossInspireTip : public LiveWindow<BossInspireTip, WindowFrame> {
public:
    BossInspireTip();
    void touchEnded(const engine::Touch&) override;

private:
    void addOffer(float x, std::string_view frame, const std::string& caption, engine::MenuItem::Tap onTap);
};

// The plain question whether to do it for gold.
class InspireTip : public WindowFrame {
public:
    InspireTip();
    void touchCancelled(const engine::Touch&) override { removeSelf(); }
};

}  // namespace zav
