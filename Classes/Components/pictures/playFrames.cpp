#include "Components/pictures/playFrames.h"

using namespace engine;

namespace zav {

static void play(Sprite* sprite, const FrameList& frames, Ref<Action> action)
{
    sprite->stopAction(kPlayingFrames);
    if (!frames.empty()) sprite->setFrame(frames[0]);  // its size is right at once
    sprite->run(std::move(action))->setTag(kPlayingFrames);
}

void playForever(Sprite* sprite, const FrameList& frames, float secondsPerFrame)
{
    play(sprite, frames, repeatForever(animate(frames, secondsPerFrame)));
}

void playOnce(Sprite* sprite, const FrameList& frames, float secondsPerFrame, std::function<void()> then)
{
    play(sprite, frames, sequence(animate(frames, secondsPerFrame), call(std::move(then))));
}

}  // namespace zav
