#pragma once
// The frame of the login road's windows: 430 x 280 in the middle of the screen, with a title and a close button. It slides in,
// and nothing behind it reacts. Subclasses fill it:
//
//     elements().add(make<UIButton3>(text(2227), ButtonStyle::login, [this] { ... }, kPriority), {182, 30});
#include "core/ui/HeldSheet.h"
#include "engine/draw/Label.h"
#include "engine/ui/Menu.h"
#include "login/account/TarnwickUIController.h"

namespace zav {

class KWBaselayer : public engine::Layer {
public:
    static constexpr int kPriority = -131;  // of the window, and of every control in it
    static constexpr engine::Size kWindow{430, 280};

    KWBaselayer();

    void addSelfToParent(engine::Node* parent);
    virtual void setViewState(KWViewState state);  // and its title
    KWViewState viewState() const { return state_; }
    engine::Node& elements() { return *elements_; }  // from 33 points right of and above the window's lower left corner
    void removeAllElements() { elements_->removeAll(); }
    virtual void closeHandler();

    bool touchBegan(const engine::Touch&) override { return true; }

private:
    const HeldSheet sheet_ = holdSheet("KWLoginWindowAssets");
    KWViewState state_ = KWViewState::none;
    engine::BitmapLabel* title_;
    engine::Node* elements_;
};

// A picture to tap, in another tint while it is pressed. `middle`: the part that stretches, see NineSlice.
engine::Ref<engine::MenuItem> tintedItem(const char* frame, engine::Color pressed, engine::MenuItem::Tap onTap,
                                         engine::Size size = {}, std::optional<engine::Rect> middle = {});

}  // namespace zav
