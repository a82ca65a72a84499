#pragma once
// Shown while the hero practises: what he has gained so far, and what the next levels will bring.
#include "Components/windows/Form.h"
#include "core/ui/LiveWindow.h"

#include <cstdint>
#include <string_view>

namespace zav {

// Its MObect: `first` is the experience of this practice, `second` what has just been added.
inline constexpr std::string_view kPracticeGains = "NOTE_CHANGE_PRATICE_EXP";
inline constexpr std::string_view kPracticeEnds = "NOTE_CLOSE_PRATICE_EXP";

class PraticeInfoPanel : public LiveWindow<PraticeInfoPanel, Form> {
public:
    PraticeInfoPanel();

    bool touchBegan(const engine::Touch&) override { return true; }

private:
    void showOutlook(Form& part);

    uint32_t experience_ = 0;
};

}  // namespace zav
