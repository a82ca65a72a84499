#pragma once
// A slider, which also serves as a bar: without a thumb it takes no touch.
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"
#include "engine/ui/Control.h"

#include <optional>

namespace engine {

class Slider : public TouchNode {  // anchor (0.5, 0.5); as large as its track
public:
    Slider(Ref<Sprite> track, Ref<Sprite> fill, Ref<Sprite> thumb = {}, int priority = 0);

    void setRange(float least, float most);
    void setValue(float value);  // clamped; tells the handler when it changed
    float value() const { return value_; }
    float least() const { return least_; }
    float most() const { return most_; }
    void onChange(Callback<Slider> f) { onChange_ = std::move(f); }
    void onRelease(Callback<Slider> f) { onRelease_ = std::move(f); }  // the finger has lifted, or lost it
    void setEnabled(bool enabled) { enabled_ = enabled; }
    Sprite* thumb() const { return thumb_.get(); }

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch& touch) override { touchEnded(touch); }
    void onExit() override;

private:
    void layOut();
    void follow(const Touch& touch);

    Ref<Sprite> track_, fill_, thumb_;
    float least_ = 0, most_ = 1, value_ = 0;
    bool enabled_ = true;
    std::optional<int> finger_;
    Callback<Slider> onChange_, onRelease_;
};

}  // namespace engine
