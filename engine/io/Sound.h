#pragma once
// Sound files (.m4a, .ogg, .wav and what else libavcodec reads) as samples for an AudioDevice. Any thread.
#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

using Samples = std::vector<int16_t>;  // stereo at 44,100 Hz

Samples decodeSound(std::string_view file);           // its first five minutes; empty, with a log line, when there is none
Samples changeRate(const Samples& from, float rate);  // 2 = twice as fast, and an octave higher

}  // namespace engine
