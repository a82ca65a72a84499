#pragma once
// The training panel of the role window, for the partner who is shown: his three trained values, what the last training would
// change, and the styles to train in. While a result waits, save and cancel show instead of the other buttons.
#include "Components/windows/Form.h"

namespace zav {

class UIEducate : public Form {
public:
    UIEducate();

private:
    void addValue(size_t index);
    void addStyles(Form& part);
    void addStyle(Form& part, uint8_t style, engine::Point at);
    void addButtons();
    void save();
};

}  // namespace zav
