#pragma once
// Menus: items with a picture for each state. A menu takes the touches; its items are tapped through it.
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Control.h"

#include <optional>

namespace engine {

class MenuItem : public Node {  // anchor (0.5, 0.5); as large as its normal picture
public:
    using Tap = Callback<MenuItem>;
    // Any node serves as a picture; without a selected or disabled one the normal picture stays.
    explicit MenuItem(Ref<Node> normal, Ref<Node> selected = {}, Ref<Node> disabled = {}, Tap onTap = {});
    MenuItem(std::string text, float fontSize, Tap onTap = {});

    void setPictures(Ref<Node> normal, Ref<Node> selected = {}, Ref<Node> disabled = {});
    Node* picture() const;  // the one that shows
    void setTap(Tap onTap) { onTap_ = std::move(onTap); }
    void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    virtual void setSelected(bool selected);  // the pressed look
    bool isSelected() const { return selected_; }
    virtual void activate();  // as a tap does; nothing while disabled
    void setSize(Size size) override;
    void setOpacity(int opacity) override;
    void setColor(Color color) override;

private:
    template <class F>
    void eachPicture(const F& f) const;
    void showState();

    Ref<Node> normal_, pressed_, disabled_;
    Tap onTap_;
    bool enabled_ = true, selected_ = false;
};

class Menu : public Layer {
public:
    static constexpr int kPriority = -128;
    using Items = std::vector<Ref<MenuItem>>;

    explicit Menu(const Items& items = {}, int priority = kPriority);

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
    void onExit() override;
    MenuItem* itemAt(Point world) const;  // the topmost enabled one shown there

protected:
    void press(MenuItem* item);  // the item under the finger, or none

private:
    Items items() const;
    void letGo();

    bool enabled_ = true;
    std::optional<int> finger_;  // the touch it follows: one at a time
    Weak<MenuItem> pressed_;
};

}  // namespace engine
