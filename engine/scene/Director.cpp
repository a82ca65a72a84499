#include "engine/scene/Director.h"

#include "engine/Host.h"
#include "engine/base/Attempts.h"
#include "engine/base/Clock.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Label.h"

#include <algorithm>

namespace engine {

Director& director()
{
    static auto* one = new Director;
    return *one;
}

// --- screen

void Director::setFrameSize(Size pixels) { frame_ = pixels; }
void Director::setDesignSize(Size points) { design_ = points; }

Rect Director::shownArea() const
{
    const float scale = std::min(frame_.width / design_.width, frame_.height / design_.height);
    const Size shown = design_ * scale;
    return {frame_.center() - shown.center(), shown};
}

Point Director::toDesign(Point framePixel) const
{
    const Rect shown = shownArea();
    const Point fromBelow{framePixel.x, frame_.height - framePixel.y};
    return (fromBelow - shown.origin) * (design_.width / shown.size.width);
}

// --- scenes

namespace {
// A scene that fades out would go on in the layers that the next one has taken over.
void standStill(Node& node)
{
    node.pause();
    for (const Ref<Node>& child : node.children()) standStill(*child);
}
}  // namespace

void Director::run(Ref<Scene> scene, float fadeSeconds)
{
    if (next_) endFade();
    if (!scene || scene == scene_) return;
    next_ = std::move(scene);
    fadeSeconds_ = scene_ ? fadeSeconds : 0;
    faded_ = -1;  // the turn that built the scene does not count
    if (fadeSeconds_ > 0) {
        blockTouches(true);
        standStill(*scene_);
        next_->enter();
    } else {
        endFade();
    }
}

void Director::fade(float seconds)
{
    if (!next_) return;
    faded_ = faded_ < 0 ? std::min(seconds, kFrameSeconds) : faded_ + seconds;
    if (faded_ >= fadeSeconds_) endFade();
}

void Director::endFade()
{
    const Ref<Scene> old = std::exchange(scene_, std::exchange(next_, nullptr));
    blockTouches(false);
    if (old) {
        old->exit();
        old->cleanUp();
    }
    if (scene_) scene_->enter();
}

// --- time

void Director::step(float seconds, bool draws)
{
    turnedAt_ = tickMilliseconds();
    Attempts attempts;
    if (!paused_) {
        attempts.run([=] { runScheduled(seconds * timeScale()); });
        attempts.run([=] { runActions(seconds * timeScale()); });
        attempts.run([=, this] { fade(seconds); });
    }
    if (draws) attempts.run([this] { draw(); });
    destroyReleased();
    attempts.run(endTouchTurn);
    attempts.end();
}

void Director::pause() { paused_ = true; }
void Director::resume() { paused_ = false; }

void Director::end()
{
    if (host()) host()->quit();
}

// --- pictures

void Director::draw()
{
    if (!Renderer::canDraw()) return;
    Renderer& r = renderer();
    r.begin(design_, frame_);
    // A fade goes through black: the old scene until half time, then the new one.
    const float progress = next_ ? std::clamp(faded_ / fadeSeconds_, 0.f, 1.f) : 1;
    if (const Ref<Scene>& shown = progress < 0.5f ? scene_ : next_ ? next_ : scene_) shown->visitScreen(r);
    const float light = std::abs(2 * progress - 1);
    if (light < 1) r.fill({{}, design_}, Shade(kBlack, 1 - light));
    if (overlay_) overlay_->visit(r, {}, 1);
    r.end();
    if (host()) host()->present();
}

Node& Director::overlay()
{
    if (!overlay_) {
        overlay_ = make<Node>();
        overlay_->enter();
    }
    return *overlay_;
}

bool Director::savePicture(const std::string& pngFile) { return renderer().picture().savePng(pngFile); }
void Director::restoreGraphics() { renderer().restore(); }

namespace {
class Statistics : public Label {
public:
    Statistics() : Label("...", 10)
    {
        setAnchor({0, 0});
        setColor(kGreen);
        setOutline(1);
        everyFrame(this, "count", [this](float) { count(); });
    }

private:
    void count()
    {
        ++frames_;
        const int64_t now = tickMilliseconds(), passed = now - since_;
        if (passed < 1000) return;
        setText(std::to_string(frames_ * 1000 / passed) + " fps, " + std::to_string(renderer().drawCalls()) + " draw calls");
        since_ = now;
        frames_ = 0;
    }
    int64_t since_ = tickMilliseconds(), frames_ = 0;
};
}  // namespace

void Director::showStatistics(bool show)
{
    constexpr int kTag = 1;
    overlay().removeTag(kTag);
    if (show) overlay().add(make<Statistics>(), {4, 2}, 1, kTag);
}

}  // namespace engine
