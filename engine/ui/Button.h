#pragma once
// A button: a caption over a nine-slice, one background for each state.
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"
#include "engine/ui/Control.h"

#include <array>
#include <optional>

namespace engine {

enum class ButtonState { normal, highlighted, disabled, selected };
enum class ButtonEvent { down, dragInside, dragOutside, dragEnter, dragExit, upInside, upSelected, upOutside, cancel };

class Button : public TouchNode {  // anchor (0.5, 0.5)
public:
    static constexpr int kPriority = -128;
    using Tap = Callback<Button>;

    // The caption is a Label, a BitmapLabel or null.
    Button(Ref<Node> caption, Ref<NineSlice> background, Tap onTap = {}, int priority = kPriority);

    void on(ButtonEvent event, Tap f) { handlers_[size_t(event)] = std::move(f); }
    void setTap(Tap f) { on(ButtonEvent::upInside, std::move(f)); }  // while it is selected, a tap is upSelected

    // A state without a background of its own shows the normal one.
    void setBackground(Ref<NineSlice> background, ButtonState state = ButtonState::normal);
    NineSlice* background(ButtonState state = ButtonState::normal) const { return backgrounds_[size_t(state)].get(); }
    void setCaption(Ref<Node> caption);
    Node* caption() const { return caption_.get(); }
    void setCaptionText(const std::string& text);
    // Stretches the backgrounds. Until then they keep their natural size. The button is as large as what it shows.
    void setSize(Size size) override;
    void setZoomsOnTouch(bool zooms) { zooms_ = zooms; }
    void layOut();  // after a background or the caption was changed from outside

    void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    void setSelected(bool selected);
    bool isSelected() const { return selected_; }
    virtual void setHighlighted(bool highlighted);
    ButtonState state() const;
    void setOpacity(int opacity) override;  // reaches backgrounds and caption
    void setColor(Color color) override;

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch&) override;
    void onExit() override;

private:
    void letGo() { finger_.reset(); }
    void fire(ButtonEvent event) { handlers_[size_t(event)](*this); }
    void zoom(bool in);
    template <class F>
    void eachPart(const F& f) const;

    Ref<Node> caption_;
    std::array<Ref<NineSlice>, 4> backgrounds_;
    std::array<Tap, 9> handlers_;
    std::optional<Size> asked_;
    std::optional<int> finger_;  // the touch it follows
    Point rest_{1, 1};           // its scale when it is not zoomed
    bool enabled_ = true, selected_ = false, highlighted_ = false, zooms_ = true, zoomed_ = false;
};

}  // namespace engine
