#pragma once
// Menus: items with a picture for each state. A menu takes the touches; its items are tapped through it.
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Scene.h"

#include <functional>

namespace engine {

class MenuItem : public Node {  // anchor (0.5, 0.5)
public:
    using Tap = std::function<void(MenuItem&)>;
    // Any node serves as a picture; without a selected or disabled one the normal picture stays.
    explicit MenuItem(Ref<Node> normal, Ref<Node> selected = {}, Ref<Node> disabled = {}, Tap onTap = {});
    explicit MenuItem(std::string text, float fontSize, Tap onTap);

    void setPictures(Ref<Node> normal, Ref<Node> selected = {}, Ref<Node> disabled = {});
    Node* picture() const;  // the one that shows
    void setTap(Tap onTap) { onTap_ = std::move(onTap); }
    void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    virtual void setSelected(bool selected);  // the pressed look
    bool isSelected() const { return selected_; }
    virtual void activate();  // as a tap does; nothing while disabled
    void setOpacity(int opacity) override;
    void setColor(Color color) override;

private:
    void showState();
    Ref<Node> normal_, selectedPicture_, disabledPicture_;
    Tap onTap_;
    bool enabled_ = true, selected_ = false;
};

class Menu : public Layer {
public:
    static constexpr int kPriority = -128;

    explicit Menu(std::vector<Ref<MenuItem>> items = {}, int priority = kPriority);

    void alignInRow(float gap);     // centred on the menu's place
    void alignInColumn(float gap);  // the first on top
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }
    void setOpacity(int opacity) override;  // reaches its items and their pictures
    void setColor(Color color) override;

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch&) override;
    MenuItem* itemAt(Point world) const;  // the topmost enabled one shown there

protected:
    Weak<MenuItem> pressed_;

private:
    bool enabled_ = true;
};

}  // namespace engine
