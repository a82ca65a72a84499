#include "Components/buttons/UITabCtrl.h"

#include "core/ui/UiHelpers.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kIndent = 3, kGap = 1, kSinks = 1.5f;  // points; the chosen tab sits a little lower
}

UITabCtrl::UITabCtrl(std::function<void(int tab)> onTab) : onTab_(std::move(onTab)) { takeTouches(0); }

void UITabCtrl::AddTab(std::string_view normalFrame, std::string_view selectedFrame, const std::string& caption)
{
    AddTab(make<UIImage2>(getUISpriteFrame(normalFrame)), make<UIImage2>(getUISpriteFrame(selectedFrame)), caption);
}

void UITabCtrl::AddTab(Ref<UIImage2> normal, Ref<UIImage2> selected, const std::string& caption)
{
    const Point at{tabs_.empty() ? kIndent : tabs_.back().selected->bounds().right() + kGap, 0};
    const Tab tab{add(normal, at), add(selected, at)};
    tab.selected->setVisible(false);
    tabs_.push_back(tab);
    add(make<BitmapLabel>(caption, "Fonts/torvik.fnt"), tab.normal->bounds().center(), 1);
    setSize({tab.normal->bounds().right(), tab.normal->size().height});
}

void UITabCtrl::SetSel(int chosen)
{
    if (chosen < 0 || chosen >= int(tabs_.size())) return;
    selected_ = chosen;
    for (int i = 0; i < int(tabs_.size()); ++i) {
        const Tab& tab = tabs_[size_t(i)];
        tab.normal->setVisible(i != chosen);
        tab.selected->setVisible(i == chosen);
        tab.selected->setPosition(tab.normal->position() - Point{0, kSinks});
    }
    if (const auto onTab = onTab_) onTab(chosen);
}

bool UITabCtrl::touchBegan(const Touch& touch)
{
    const Point at = fromWorld(touch.position);
    for (size_t i = 0; i < tabs_.size(); ++i) {
        if (!tabs_[i].normal->bounds().contains(at)) continue;
        SetSel(int(i));
        return true;
    }
    return false;
}

}  // namespace zav
