#pragma once
// The five task levels with what they pay, and the one on offer: start it, ask the guild for help, or pay for another.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class ChooseConvoyTask : public LiveWindow<ChooseConvoyTask, WindowFrame> {
public:
    ChooseConvoyTask();

private:
    void addColumn(int taskLevel);
    void addDetails();
    void addButtons();
};

}  // namespace zav
