#pragma once
// A slider, which also serves as a bar: without a thumb it takes no touch.
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

#include <functional>

namespace engine {

class Slider : public TouchNode {  // anchor (0.5, 0.5)
public:
    Slider(Ref<Sprite> track, Ref<Sprite> fill, Ref<Sprite> thumb = {}, int priority = 0);

    void setRange(float least, float most);
    void setAllowed(float least, float most);  // a part of the range that the finger cannot leave
    void setValue(float value);                // clamped; tells the handler when it changed
    float value() const { return value_; }
    float least() const { return least_; }
    float most() const { return most_; }
    void onChange(std::function<void(float)> f) { onChange_ = std::move(f); }
    void setEnabled(bool enabled) { enabled_ = enabled; }
    Sprite* thumb() const { return thumb_.get(); }

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;

private:
    void layOut();
    Ref<Sprite> track_, fill_, thumb_;
    float least_ = 0, most_ = 1, allowedLeast_ = 0, allowedMost_ = 1, value_ = 0;
    bool enabled_ = true;
    std::function<void(float)> onChange_;
};

}  // namespace engine
