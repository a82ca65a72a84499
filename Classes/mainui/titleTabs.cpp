#include "mainui/titleTabs.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kRoomForTitle = 95, kGap = 1;
}

std::vector<UIButton3*> addTitleTabs(UIWindow2& window, const std::vector<TitleTab>& tabs)
{
    std::vector<UIButton3*> buttons;
    Point left{window.titleBar().left() + kRoomForTitle, window.titleBar().center().y};
    for (const TitleTab& tab : tabs) {
        UIButton3* button = buttons.emplace_back(window.button(left, tab.caption, tab.choose, {.style = ButtonStyle::plain}));
        button->setPosition(left.x + button->size().width / 2, left.y);
        left.x += button->size().width + kGap;
        window.keepFresh([button, isSelected = tab.isSelected] { button->setButtonSelected(isSelected()); });
    }
    return buttons;
}

Form* addTabPanel(UIWindow2& window)
{
    auto* panel = window.add(make<Form>(kTabPanel), {(window.size().width - kTabPanel.width) / 2, 0});
    panel->setAnchor({0, 0});
    panel->box({{}, kTabPanel}, "bgPanel_A");
    window.adjustPos(panel);
    return panel;
}

}  // namespace zav
