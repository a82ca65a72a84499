#include "Components/lists/ScrollNumberPicker.h"

#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace zav {

using namespace engine;

namespace {
constexpr std::string_view kMotion = "motion";
constexpr float kTurns = 2, kSlowsTo = 0.95f, kRests = 1;  // in 1/60 s: points, part of the speed, points
constexpr float kDragStarts = 5;                           // points; less is a tap

std::string twoDigits(int number) { return formatText("%02d", number); }
}  // namespace

ScrollNumberPicker::ScrollNumberPicker(Size view, Scroll direction)
    : direction_(direction),
      background_(add(make<Sprite>(), view.center())),
      drum_(add(make<Node>())),
      indicator_(add(make<Sprite>(), view.center()))
{
    setSize(view);
    setClip(Rect({}, view));
    const bool upright = direction == Scroll::vertical;
    setIndicator(upright ? "pickerSelectionIndicator" : "gemNumScrollFocus");
    if (!upright) background_->setFrame(getUISpriteFrame("gemNumScrollBG2"));
    takeTouches(0);
}

void ScrollNumberPicker::setIndicator(std::string_view frame) { indicator_->setFrame(getUISpriteFrame(frame)); }

void ScrollNumberPicker::setDataprovider(int shown, int least, int most, int value)
{
    drum_->removeAll();
    cells_.clear();
    slot_ = length() / float(std::max(shown, 1));
    for (int i = 0; i < shown + 2; ++i)  // one more at each end comes into view while it turns
        cells_.push_back(drum_->add(make<BitmapLabel>("", "Fonts/rush_digit.fnt")));
    setMinAndMaxValue(least, most, value);
}

void ScrollNumberPicker::setMinAndMaxValue(int least, int most, int value)
{
    least_ = least;
    most_ = std::max(least, most);
    chosen_ = middle_ = value >= least_ && value <= most_ ? value : least_;
    shift_ = 0;
    show();
    after(this, 0, kMotion, [this] { choose(); });
}

void ScrollNumberPicker::setvalue(int value)
{
    if (value < least_ || value > most_) value = least_;
    const int reach = int(cells_.size()) / 2;
    for (int steps = 0; steps <= reach; ++steps)
        for (int way : {steps, -steps})
            if (around(middle_ + way) == value) return turnTo(way);
    setMinAndMaxValue(least_, most_, value);
}

int ScrollNumberPicker::around(int value) const
{
    const int count = most_ - least_ + 1, place = (value - least_) % count;
    return least_ + (place < 0 ? place + count : place);
}

// The larger numbers lie towards the origin.
void ScrollNumberPicker::show()
{
    const int half = int(cells_.size()) / 2;
    for (int i = 0; i < int(cells_.size()); ++i) {
        const int steps = i - half;
        const float way = shift_ - float(steps) * slot_;
        cells_[size_t(i)]->setText(twoDigits(around(middle_ + steps)));
        cells_[size_t(i)]->setPosition(size().center() + (direction_ == Scroll::vertical ? Point{0, way} : Point{way, 0}));
    }
}

void ScrollNumberPicker::turn(float points)
{
    shift_ += points;
    const int steps = int(std::lround(shift_ / slot_));
    middle_ = around(middle_ + steps);
    shift_ -= float(steps) * slot_;
    show();
}

void ScrollNumberPicker::turnTo(int steps)
{
    chosen_ = around(middle_ + steps);
    everyFrame(this, kMotion, [this, way = float(steps) * slot_ - shift_](float passed) mutable {
        const float most = kTurns * passed * 60, by = std::clamp(way, -most, most);
        way -= by;
        turn(by);
        if (way == 0) choose();
    });
}

// Slower and slower, then to the number that is nearest.
void ScrollNumberPicker::spin(float speed)
{
    everyFrame(this, kMotion, [this, speed](float passed) mutable {
        const float frames = passed * 60;
        speed *= std::pow(kSlowsTo, frames);
        turn(speed * frames);
        chosen_ = middle_;
        if (std::abs(speed) <= kRests) turnTo(0);
    });
}

void ScrollNumberPicker::choose()
{
    unschedule(this, kMotion);
    shift_ = 0;
    show();
    chosen_ = middle_;
    post(kNumberPicked);
}

bool ScrollNumberPicker::touchBegan(const Touch& touch)
{
    if (dragged_ || cells_.empty() || !isHit(*this, touch.position)) return false;
    unschedule(this, kMotion);
    speed_ = 0;
    held_ = ++fingers_ > 1;
    return true;
}

void ScrollNumberPicker::touchMoved(const Touch& touch)
{
    if (held_ || (!dragged_ && distance(touch.start, touch.position) < kDragStarts)) return;
    speed_ = along(fromWorld(touch.position)) - along(fromWorld(dragged_ ? touch.previous : touch.start));
    dragged_ = true;
    if (holds(touch.position)) turn(speed_);
    chosen_ = middle_;
}

void ScrollNumberPicker::touchEnded(const Touch& touch)
{
    if (dragged_)
        spin(speed_);
    else if (!held_)
        turnTo(int(std::lround((shift_ - along(fromWorld(touch.position) - size().center())) / slot_)));
    letGo();
}

void ScrollNumberPicker::touchCancelled(const Touch&) { letGo(); }

void ScrollNumberPicker::letGo()
{
    if (--fingers_ > 0) return;
    fingers_ = 0;
    if (!isScheduled(this, kMotion)) turnTo(0);
    dragged_ = held_ = false;
}

// No finger is followed any more, and nothing turns while nobody looks.
void ScrollNumberPicker::onExit()
{
    TouchNode::onExit();
    fingers_ = 0;
    dragged_ = held_ = false;
    unschedule(this, kMotion);
    shift_ = 0;
    chosen_ = middle_;
    show();
}

}  // namespace zav
