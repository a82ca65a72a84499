#pragma once
// Animations that have a sheet of their own, "UI/NAME", and are seldom seen: the sheet is in memory only while they play.
#include "core/ui/SpriteFrameManager.h"
#include "engine/draw/Sprite.h"

#include <string>

namespace zav {

inline constexpr float kEffectDelay = 0.2f, kEffectFrameSeconds = 0.0625f;

FrameList effectFrames(const std::string& sheet, const std::string& name);  // none when they are missing
engine::Ref<engine::Sprite> passingEffect(const std::string& name);         // plays once, in a moment, and goes

}  // namespace zav
