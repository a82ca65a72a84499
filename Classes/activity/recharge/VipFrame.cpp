#include "activity/recharge/VipFrame.h"

#include <algorithm>

namespace zav {

using namespace engine;

static constexpr float kTitleY = 295;

VipFrame::VipFrame() : WindowFrame(kPanel, "", {.panel = "first_vip_bg", .sheet = "VipRights"})
{
    box({2, 2, 466, 278}, "vip_bg1")->setOpacity(200);
    pictureButton({kPanel.width - 16, kTitleY}, "closeNormal_vip_icon", "closePress_vip_icon", [this] {
        close();
    })->setName("close");
}

void VipFrame::addTitle(Text title)
{
    picture({kPanel.width / 2, kTitleY}, "title_vip_bg");
    bitmapLabel({kPanel.width / 2, kTitleY}, std::move(title), "btnFnt_2");
}

void VipFrame::pageButton(Point at, Text caption, std::function<void()> onTap)
{
    pictureButton(at, "vip_btn1", "vip_btn2", std::move(onTap));
    bitmapLabel(at, std::move(caption), "torvik");
}

VipBadge::VipBadge(int level, float scale)
{
    setScale(scale);
    show(level);
}

void VipBadge::show(int level)
{
    constexpr int kHighest = 12;
    const std::string digits = toString(std::min(level, kHighest));
    setName("VIP " + digits);
    removeAll();
    float x = 0;
    const auto append = [&](const std::string& frame) {
        Sprite* part = add(make<Sprite>(getUISpriteFrame(frame)), {x, 0});
        part->setAnchor({0, 0.5f});
        x += part->size().width;
    };
    append("vip");
    for (const char digit : digits) append(std::string("vip_") + digit);
}

}  // namespace zav
