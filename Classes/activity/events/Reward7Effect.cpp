#include "activity/events/Reward7Effect.h"

#include "core/ui/UiHelpers.h"
#include "engine/base/Scheduler.h"

#include <cmath>
#include <cstdlib>

namespace zav {

using namespace engine;

namespace {
constexpr int kDays = 7, kFront = 3;
constexpr float kTurnSeconds = 0.3f;
constexpr float kCardX[kDays] = {-120, -88, -50, 0, 50, 88, 120};
constexpr const char* kResting = "resting";
}  // namespace

class Reward7Effect::IconNode : public Sprite {
public:
    IconNode(Point front, int place) : Sprite(getUISpriteFrame("7_calendar_selected")), front_(front), place_(place)
    {
        setPosition(front);
        step(0);
    }

    void step(int by)
    {
        place_ = (place_ + by + kDays) % kDays;
        const int behind = std::abs(place_ - kFront);
        setZ(-behind);
        run(together(tintTo(0.2f, behind == 0 ? kWhite : Color{180, 180, 180}),
                     scaleTo(kTurnSeconds, std::pow(0.8f, float(behind))),
                     moveTo(kTurnSeconds, front_ + Point{kCardX[place_], 0})));
    }

private:
    const Point front_;
    int place_;
};

Reward7Effect::Reward7Effect(Size size, std::function<void(int)> onDay) : onDay_(std::move(onDay))
{
    setSize(size);
    takeTouches(0);
    for (int place = 0; place < kDays; ++place) cards_.push_back(add(make<IconNode>(size.center(), place)));
}

void Reward7Effect::setValue(int day)
{
    if (isScheduled(this, kResting)) return;
    after(this, kTurnSeconds, kResting, [] {});
    if (picture_)
        for (IconNode* card : cards_) card->step(day < day_ ? 1 : -1);
    day_ = day > kDays ? 1 : day < 1 ? kDays : day;
    showPicture();
    onDay_(day_);
}

void Reward7Effect::showPicture()
{
    if (picture_) picture_->run(sequence(together(fadeOut(0.3f), moveBy(0.25f, {0, -80}), scaleTo(0.4f, 0.2f)), vanish()));
    const std::string frame = formatText("7_eff_%d", day_);
    picture_ = add(make<Sprite>(getUISpriteFrame(frame)), size().center() + Point{0, 100}, 100);
    picture_->setName(frame);
    picture_->setOpacity(0);
    picture_->run(together(easeElasticOut(moveTo(0.4f, size().center())), fadeIn(0.2f)));
}

bool Reward7Effect::touchBegan(const Touch& touch)
{
    swipe_.reset();
    return !isScheduled(this, kResting) && holds(touch.position);
}

void Reward7Effect::touchMoved(const Touch& touch)
{
    const Point way = touch.position - touch.start;
    const Swipe now =
        std::abs(way.x) > std::abs(way.y) ? (way.x < 0 ? Swipe::left : Swipe::right) : (way.y < 0 ? Swipe::down : Swipe::up);
    swipe_ = swipe_.value_or(now) == now ? now : Swipe::mixed;
}

void Reward7Effect::touchEnded(const Touch&)
{
    if (swipe_ == Swipe::left) setValue(day_ + 1);
    if (swipe_ == Swipe::right) setValue(day_ - 1);
}

}  // namespace zav
