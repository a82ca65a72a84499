#pragma once
// A drum of numbers to spin: the one in the middle is chosen. It is dragged, thrown, or turned to a number by a tap, and goes
// round: after the largest comes the smallest. On an upright drum the smaller numbers lie above, on a flat one to the right.
//
//     picker_ = add(make<ScrollNumberPicker>(Size{140, 130}), {292, 97});
//     picker_->setDataprovider(5, 1, 80, 10);
//     observe(this, kNumberPicked, [this] { showCost(picker_->getvalue()); });
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"
#include "engine/ui/ScrollView.h"

#include <string_view>

namespace zav {

// Follows every choice, the first number too: that one in the next turn.
inline constexpr std::string_view kNumberPicked = " NOTE_PICKER_CHANGE";

class ScrollNumberPicker : public engine::TouchNode {
public:
    explicit ScrollNumberPicker(engine::Size view, engine::Scroll direction = engine::Scroll::vertical);

    // Shows an odd number of them. A value out of range counts as the least.
    void setDataprovider(int shown, int least, int most, int value);
    void setMinAndMaxValue(int least, int most, int value);
    int getvalue() const { return chosen_; }  // where it turns to; dragged or thrown, the number in the middle
    void setvalue(int value);                 // the drum turns there when it shows that number
    void refreshValue(int value) { setvalue(value); }
    void setIndicator(std::string_view frame);

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;
    void touchCancelled(const engine::Touch&) override;
    void onExit() override;

private:
    float along(engine::Point p) const { return direction_ == engine::Scroll::vertical ? p.y : p.x; }
    float length() const { return along({size().width, size().height}); }
    int around(int value) const;  // goes on at the other end
    void show();
    void turn(float points);
    void turnTo(int steps);  // so many numbers on from the middle; then that one is chosen
    void spin(float speed);
    void choose();
    void letGo();

    const engine::Scroll direction_;
    engine::Sprite* background_;
    engine::Node* drum_;
    engine::Sprite* indicator_;
    std::vector<engine::BitmapLabel*> cells_;
    int least_ = 0, most_ = 0;
    int chosen_ = 0;
    int middle_ = 0;              // the number nearest to the middle, `shift_` points away from it
    float shift_ = 0, slot_ = 1;  // slot: the length of one cell
    int fingers_ = 0;
    bool dragged_ = false, held_ = false;  // held: a second finger came, so the drum follows none
    float speed_ = 0;                      // points of the last movement
};

}  // namespace zav
