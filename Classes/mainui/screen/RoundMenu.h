#pragma once
// The round button in the lower right corner, with the row and the column that unfold from it. Unfolded it covers the screen:
// a touch beside its buttons folds it and does nothing else.
#include "mainui/screen/IconButton.h"

namespace zav {

class RoundMenu : public engine::Layer {
public:
    struct Events {
        IconButton::Tap tapped;
        std::function<bool()> mayToggle;
        std::function<void(bool unfolds)> moves;
    };
    explicit RoundMenu(Events events);

    bool isUnfolded() const { return isUnfolded_; }  // from the moment that it begins to unfold
    void setUnfolded(bool unfolds);                  // also in the middle of a move
    void setMenuVisable(bool isShown) { round_->parent()->setVisible(isShown); }
    void setMainMenuExclMarkShow(bool isShown) { mark_->setVisible(isShown); }

    bool touchBegan(const engine::Touch&) override;

private:
    void toggle();
    void fold();
    void unfold();

    const Events events_;
    engine::Node *bar_, *round_, *mark_;
    std::vector<IconButton*> buttons_;
    bool isUnfolded_ = false;
};

// Ends what the node was doing.
void runInstead(engine::Node& node, engine::Ref<engine::Action> action);

}  // namespace zav
