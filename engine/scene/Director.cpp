#include "engine/scene/Director.h"

#include "engine/Host.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Renderer.h"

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

void Director::run(Ref<Scene> scene, float fadeSeconds)
{
    if (next_) endFade();
    if (!scene || scene == scene_) return;
    next_ = std::move(scene);
    fadeSeconds_ = scene_ ? fadeSeconds : 0;
    faded_ = -1;  // the turn that built the scene does not count
    if (fadeSeconds_ > 0) {
        blockTouches(true);
        next_->enter();
    } else {
        endFade();
    }
}

void Director::fade(float seconds)
{
    if (!next_) return;
    faded_ = faded_ < 0 ? 0 : faded_ + seconds;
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

void Director::step(float seconds)
{
    if (!paused_) {
        runScheduled(seconds * timeScale());
        runActions(seconds * timeScale());
        fade(seconds);
    }
    draw();
    destroyReleased();
}

void Director::pause() { paused_ = true; }
void Director::resume() { paused_ = false; }

void Director::end()
{
    ended_ = true;
    if (host()) host()->quit();
}

// --- drawing

void Director::draw()
{
    Renderer& screen = renderer();
    screen.begin(design_, frame_);
    // One scene goes into black, the next comes out of it.
    const float way = next_ ? std::max(0.f, faded_) / fadeSeconds_ : 0;
    Scene* seen = way > 0.5f ? next_.get() : scene_.get();
    if (seen) seen->visit(screen, {}, 1);
    if (way > 0) screen.fill({{}, design_}, {kBlack, 1 - std::abs(2 * way - 1)});
    screen.end();
    if (host()) host()->present();
}

void Director::reloadTextures() { renderer().restore(); }
bool Director::savePicture(const std::string& pngFile) { return renderer().picture().savePng(pngFile); }

}  // namespace engine
