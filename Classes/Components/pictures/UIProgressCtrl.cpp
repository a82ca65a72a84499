#include "Components/pictures/UIProgressCtrl.h"

#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

using namespace engine;

static Ref<Sprite> picture(const char* frame) { return make<Sprite>(getUISpriteFrame(frame)); }

ProgressCtrl::ProgressCtrl(Picture slot, Picture track, Picture fill, AsLargeAs what, float inset)
    : slot_(add(slot)), track_(add(track)), fill_(add(fill, 1)), label_(add(make<ShaderLabelFX>(), 10))
{
    setAnchor(kCentred);
    setSize((what == AsLargeAs::slot ? slot_ : track_)->size());
    const Point middle = size().center();
    slot_->setPosition(middle);
    track_->setPosition(middle);
    label_->setPosition(middle);
    fill_->setAnchor({0, 0.5f});
    fill_->setPosition(track_->bounds().left() + inset, middle.y);
    setValue(0);
}

void ProgressCtrl::setValue(double value)
{
    value_ = std::clamp(value, least_, most_);
    const Size full = fill_->size();
    fill_->setClip(Rect{0, 0, full.width * float((value_ - least_) / (most_ - least_)), full.height});
    label_->setString(formatText("%d/%d", int64_t(value_), int64_t(most_)));
    valueChanged(value_ >= most_);
}

void ProgressCtrl::setMinimumValue(double least)
{
    least_ = least;
    if (most_ <= least_) most_ = least_ + 1;
    setValue(value_);
}

void ProgressCtrl::setMaximumValue(double most)
{
    most_ = most;
    if (most_ <= least_) least_ = most_ - 1;
    setValue(value_);
}

Point ProgressCtrl::getTouchLocationInControl(const Touch& touch) const
{
    const Point at = track_->fromWorld(touch.position);
    return {std::clamp(at.x, 0.f, track_->size().width), at.y};
}

double ProgressCtrl::valueForLocation(Point at) const { return least_ + at.x / track_->size().width * (most_ - least_); }

UIProgressCtrl::UIProgressCtrl(Picture track, Picture fill)
    : ProgressCtrl(picture("ProgressSlotBar"), track, fill, AsLargeAs::track, 5)
{
}
UIProgressCtrl::UIProgressCtrl(Picture slot, Picture track, Picture fill) : ProgressCtrl(slot, track, fill, AsLargeAs::track) {}

UIEducateProgressCtrl::UIEducateProgressCtrl(Picture track, Picture fill)
    : ProgressCtrl(picture("EducateProgressSlot"), track, fill, AsLargeAs::slot),
      full_(add(picture("EducateProgressValueFull"), fill_->position(), 1))
{
    full_->setAnchor({0, 0.5f});
    full_->setVisible(false);
}

void UIEducateProgressCtrl::valueChanged(bool isFull)
{
    full_->setVisible(isFull);
    fill_->setVisible(!isFull);
}

}  // namespace zav
