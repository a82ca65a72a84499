#pragma once
// Ten trainings of one partner at once, of whose results the player saves one. Those that he leaves go with the window.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class UIListCtrl;
struct EducateBatch;

class UIMultiEducate : public LiveWindow<UIMultiEducate, UIWindow2> {
public:
    UIMultiEducate(uint32_t partnerId, uint8_t style);
    bool holdsTrainings() const;  // or they are on their way

private:
    std::string price() const;
    void show(const EducateBatch& batch);

    const uint32_t partnerId_;
    const uint8_t style_;
    UIListCtrl* results_;
};

}  // namespace zav
