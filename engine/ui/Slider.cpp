#include "engine/ui/Slider.h"

#include <algorithm>
#include <utility>

namespace engine {

Slider::Slider(Ref<Sprite> track, Ref<Sprite> fill, Ref<Sprite> thumb, int priority)
    : track_(std::move(track)), fill_(std::move(fill)), thumb_(std::move(thumb))
{
    setAnchor({0.5f, 0.5f});
    setSize(track_->size());
    add(track_, size().center());
    fill_->setAnchor({0, 0.5f});
    add(fill_, {(size().width - fill_->size().width) / 2, size().height / 2});
    if (thumb_) {
        add(thumb_);
        takeTouches(priority);
    }
    layOut();
}

void Slider::layOut()
{
    const float part = (value_ - least_) / (most_ - least_);
    const Size full = fill_->size();
    fill_->setClip(Rect{0, 0, full.width * part, full.height});
    if (thumb_) thumb_->setPosition(fill_->position() + Point{full.width * part, 0});
}

void Slider::setRange(float least, float most)
{
    least_ = least;
    most_ = std::max(most, std::nextafter(least, INFINITY));  // never empty
    value_ = std::clamp(value_, least_, most_);
    layOut();
}

void Slider::setValue(float value)
{
    value = std::clamp(value, least_, most_);
    if (value == value_) return;
    value_ = value;
    layOut();
    onChange_(*this);
}

void Slider::follow(const Touch& touch)
{
    const float width = fill_->size().width, x = fromWorld(touch.position).x - fill_->position().x;
    setValue(width > 0 ? least_ + x / width * (most_ - least_) : least_);
}

bool Slider::touchBegan(const Touch& touch)
{
    if (!thumb_ || !enabled_ || (finger_ && finger_ != touch.id)) return false;
    if (!isHit(*this, touch.position) && !isHit(*thumb_, touch.position)) return false;
    finger_ = touch.id;
    follow(touch);
    return true;
}

void Slider::touchMoved(const Touch& touch)
{
    if (finger_ == touch.id) follow(touch);
}

void Slider::touchEnded(const Touch& touch)
{
    if (finger_ != touch.id) return;
    finger_.reset();
    onRelease_(*this);
}

void Slider::onExit()
{
    if (std::exchange(finger_, {})) onRelease_(*this);
    TouchNode::onExit();
}

}  // namespace engine
