#pragma once
// Menus at a fixed touch priority: which control gets a touch first is decided by these numbers.
//
//     window->add(make<CCCloseMenu>(closeItem));
#include "Components/texts/ShaderLabelFX.h"
#include "engine/ui/Menu.h"

#include <concepts>

namespace zav {

template <int priority>
class FixedMenu : public engine::Menu {
public:
    template <std::convertible_to<engine::Ref<engine::MenuItem>>... Item>
    explicit FixedMenu(Item... items) : Menu({items...}, priority)
    {
    }
};

using CCCloseMenu = FixedMenu<-127>;  // the close buttons of windows
using CCMyReturnMenu = FixedMenu<-1>;

// Among the controls of a window. As large as its first item.
class CCMyNormalMenu : public FixedMenu<0> {
public:
    template <std::convertible_to<engine::Ref<engine::MenuItem>>... More>
    explicit CCMyNormalMenu(engine::Ref<engine::MenuItem> first, More... more) : FixedMenu(first, more...)
    {
        setSize(first->size());
    }
    void SetText(const std::string& text);  // centred once, by the first text

private:
    ShaderLabelFX* text_ = nullptr;
};

// With a "!" at its upper left.
class CCMyNormalMenuIntrest : public CCMyNormalMenu {
public:
    using CCMyNormalMenu::CCMyNormalMenu;
    void setExclMark(bool show);

private:
    engine::Sprite* mark_ = nullptr;
};

}  // namespace zav
