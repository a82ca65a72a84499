#pragma once
// Frame animations on a sprite.
#include "core/ui/SpriteFrameManager.h"
#include "engine/draw/Sprite.h"

#include <functional>

namespace zav {

inline constexpr int kPlayingFrames = 0xf4a;  // the action's tag; a sprite plays one animation

void playForever(engine::Sprite* sprite, const FrameList& frames, float secondsPerFrame);
// `then` also runs when there are no frames, in the next turn.
void playOnce(engine::Sprite* sprite, const FrameList& frames, float secondsPerFrame, std::function<void()> then);

}  // namespace zav
