#pragma once
// Tabs side by side in the title bar of a full-screen window. Which one is selected shows anew on every refresh().
//
//     addTitleTabs(*this, {{text(kMail), [this] { choose(Tab::mail); }, [this] { return tab_ == Tab::mail; }}, ...});
#include "Components/windows/UIWindow2.h"

#include <functional>
#include <string>
#include <vector>

namespace zav {

struct TitleTab {
    std::string caption;
    std::function<void()> choose;  // not called for the selected one
    std::function<bool()> isSelected;
};
std::vector<UIButton3*> addTitleTabs(UIWindow2& window, const std::vector<TitleTab>& tabs);

// The panel that hangs under the title bar; the two are centred together.
inline constexpr engine::Size kTabPanel{460, 273.5f};
Form* addTabPanel(UIWindow2& window);

}  // namespace zav
