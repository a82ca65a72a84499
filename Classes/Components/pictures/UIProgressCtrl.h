#pragma once
// Bars that show how much there is: a fill that grows from the left, and "50/200" in the middle. They take no touches.
#include "Components/texts/ShaderLabelFX.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

namespace zav {

class ProgressCtrl : public engine::Node {
public:
    using Picture = engine::Ref<engine::Sprite>;

    void setValue(double value);  // kept within the range, which starts as 0 to 1
    void setMinimumValue(double least);
    void setMaximumValue(double most);
    void HideBkSlot() { slot_->setVisible(false); }
    // Where on the track a finger is, from its left end and not beyond it; and the value there.
    engine::Point getTouchLocationInControl(const engine::Touch& touch) const;
    double valueForLocation(engine::Point at) const;

protected:
    enum class AsLargeAs { track, slot };
    // The slot lies behind the track; the fill begins `inset` from the track's left end.
    ProgressCtrl(Picture slot, Picture track, Picture fill, AsLargeAs what, float inset = 0);
    virtual void valueChanged(bool isFull) { (void)isFull; }

    engine::Sprite *slot_, *track_, *fill_;
    ShaderLabelFX* label_;

private:
    double value_ = 0, least_ = 0, most_ = 1;  // of experience there are billions
};

class UIProgressCtrl : public ProgressCtrl {
public:
    UIProgressCtrl(Picture track, Picture fill);
    UIProgressCtrl(Picture slot, Picture track, Picture fill);
    void HideValueLabel() { label_->setVisible(false); }
};

// For the training of partners: a full bar has a picture of its own.
class UIEducateProgressCtrl : public ProgressCtrl {
public:
    UIEducateProgressCtrl(Picture track, Picture fill);

private:
    void valueChanged(bool isFull) override;
    engine::Sprite* full_;
};

}  // namespace zav
