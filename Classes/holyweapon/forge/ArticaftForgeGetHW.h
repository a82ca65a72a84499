#pragma once
// A weapon that was just drawn, on a black screen. Once its description shows, a touch sends it away.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class ArticaftForgeGetHW : public LiveWindow<ArticaftForgeGetHW, UIPopupWindow> {
public:
    explicit ArticaftForgeGetHW(uint64_t uid);
    bool touchBegan(const engine::Touch&) override;

private:
    void showIcon();
    void describe();

    const uint64_t uid_;
    bool finished_ = false;
};

}  // namespace zav
