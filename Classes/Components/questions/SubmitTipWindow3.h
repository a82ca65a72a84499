#pragma once
// The gold confirmation: asks one of the questions of AlertGoldType and carries out the answer. spendGold() opens it.
#include "Components/buttons/UICheckBox.h"
#include "Components/questions/SubmitTipWindow.h"
#include "Components/questions/confirmations.h"

namespace zav {

class SubmitTipWindow3 : public TipWindow {
public:
    SubmitTipWindow3(AlertGoldType type, const AlertParameters& parameters, engine::Color itemColor);
    void touchMoved(const engine::Touch&) override;

private:
    void addTitle(const Confirmation& question, const AlertParameters& parameters);
    void addLines(const Confirmation& question, const AlertParameters& parameters, engine::Color itemColor);
    void addCheckBox(PayType payType, const UIButton3* below);

    UICheckBox2* dontAsk_ = nullptr;
};

}  // namespace zav
