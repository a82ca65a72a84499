#pragma once
// Menus on scrolling lists. They claim without swallowing, so the list under them still scrolls, and a drag is no tap.
#include "engine/ui/Menu.h"
#include "engine/ui/ScrollView.h"

#include <concepts>

namespace zav {

// Can be limited to a rectangle of the screen: the part of a list that shows.
class LayerMenu : public engine::Menu {
public:
    template <std::convertible_to<engine::Ref<engine::MenuItem>>... Item>
    explicit LayerMenu(Item... items) : Menu({items...})
    {
        setPriority(kPriority);
    }
    void setPriority(int priority) { takeTouches(priority, false); }
    void setTouchRect(engine::Rect world) { touchRect_ = world; }  // without a size it limits nothing

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;

private:
    engine::Rect touchRect_;
    bool moved_ = false;
};

// On one cell of a scroll view: rows that are scrolled out refuse touches.
class LayerMenu2 : public engine::Menu {
public:
    template <std::convertible_to<engine::Ref<engine::MenuItem>>... Item>
    explicit LayerMenu2(Item... items) : Menu({items...})
    {
        setPriority(kPriority);
    }
    void setPriority(int priority) { takeTouches(priority, false); }
    // The cell is the child of the view's container that carries this menu.
    void setScrollView(engine::ScrollView* view, engine::Node* cell);

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;

private:
    bool isOnCell() const { return view_ && cell_; }
    bool isCellInView() const;

    engine::Weak<engine::ScrollView> view_;
    engine::Weak<engine::Node> cell_;
    bool moved_ = false;
};

}  // namespace zav
