#pragma once
// The frame of the recharge window and of the accumulated recharge, and the picture of a VIP level.
#include "Components/windows/WindowFrame.h"

namespace zav {

class VipFrame : public WindowFrame {
protected:
    static constexpr engine::Size kPanel{470, 310};
    static constexpr int kPrivileges = 2357;  // a caption

    VipFrame();
    void addTitle(Text title);
    void pageButton(engine::Point at, Text caption, std::function<void()> onTap);
};

// "VIP" and its digits, from its place to the right. The digits stop at 12.
class VipBadge : public engine::Node {
public:
    explicit VipBadge(int level, float scale = 1);
    void show(int level);
};

}  // namespace zav
