#pragma once
// A button with a caption over a nine-slice, one look for each state.
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

#include <array>
#include <functional>

namespace engine {

enum class ButtonState { normal, highlighted, disabled, selected };
enum class ButtonEvent { down, dragInside, dragOutside, dragEnter, dragExit, upInside, upOutside, cancel };

class Button : public TouchNode {  // anchor (0.5, 0.5)
public:
    static constexpr int kPriority = -128;
    using Handler = std::function<void(Button&)>;

    // The caption is a Label, a BitmapLabel or null.
    Button(Ref<Node> caption, Ref<NineSlice> background, Handler onTap = {}, int priority = kPriority);

    void on(ButtonEvent event, Handler f);
    void setTap(Handler f) { on(ButtonEvent::upInside, std::move(f)); }
    // A state without a look of its own shows the normal one.
    void setBackground(Ref<NineSlice> background, ButtonState state = ButtonState::normal);
    void setCaption(Ref<Node> caption, ButtonState state = ButtonState::normal);
    void setCaptionText(const std::string& text, ButtonState state = ButtonState::normal);
    void setCaptionColor(Color color, ButtonState state);
    Node* caption(ButtonState state = ButtonState::normal) const;
    void setFitsCaption(bool fits);  // grows with its caption; else it keeps its size
    void setSize(Size size) override;
    void setZoomsOnTouch(bool zooms) { zooms_ = zooms; }

    void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    void setSelected(bool selected);
    bool isSelected() const { return selected_; }
    bool isHighlighted() const { return highlighted_; }
    ButtonState state() const;
    void setOpacity(int opacity) override;
    void setColor(Color color) override;

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch&) override;

private:
    void fire(ButtonEvent event);
    void layOut();
    std::array<Ref<Node>, 4> captions_;
    std::array<Ref<NineSlice>, 4> backgrounds_;
    std::array<Handler, 8> handlers_;
    std::array<std::optional<Color>, 4> captionColors_;
    bool enabled_ = true, selected_ = false, highlighted_ = false, fits_ = false, zooms_ = true, inside_ = false;
};

}  // namespace engine
