#pragma once
// The main loop, the screen and the running scene. step() does one turn: scheduler, actions, drawing, release of what left
// the tree. The host calls it 60 times a second with the real time, tests with a time of their own.
#include "engine/scene/Scene.h"

namespace engine {

class Director {
public:
    // --- screen. The whole design area is shown, letterboxed.
    void setFrameSize(Size pixels);
    Size frameSize() const { return frame_; }
    void setDesignSize(Size points);
    Size size() const { return design_; }  // the window, in design points
    Point center() const { return design_.center(); }
    Rect shownArea() const;                  // where the design area lies in the frame: pixels, y up
    Point toDesign(Point framePixel) const;  // y down in the frame, up in the design

    // --- scenes
    void run(Ref<Scene> scene, float fadeSeconds = 0);  // the old one stands still in the fade; then its onExit runs
    Scene* scene() const { return next_ ? next_.get() : scene_.get(); }  // the one that runs or fades in; null before the first
    bool isFading() const { return bool(next_); }

    Node& overlay();  // lies over every scene and outlives them: message boxes

    // --- time
    void step(float seconds, bool draws = true);
    void pause();  // nothing is scheduled and no action runs
    void resume();
    bool isPaused() const { return paused_; }
    int64_t turnedAt() const { return turnedAt_; }  // tickMilliseconds() at the last turn's beginning: a touch may be as old
    void end();                                     // the host leaves its loop

    void showStatistics(bool show);  // frames and draw calls, in a corner
    void restoreGraphics();          // the drawing context was lost

    bool savePicture(const std::string& pngFile);  // what the last turn drew

private:
    void fade(float seconds);
    void endFade();
    void draw();

    Size frame_{960, 640}, design_{480, 320};
    Ref<Scene> scene_, next_;
    Ref<Node> overlay_;
    float fadeSeconds_ = 0, faded_ = 0;
    int64_t turnedAt_ = 0;
    bool paused_ = false;
};

Director& director();

}  // namespace engine
