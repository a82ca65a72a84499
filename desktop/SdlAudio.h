#pragma once
// Sound through SDL's mixer, as plain samples.
#include "engine/Host.h"

#include <memory>

namespace desktop {

std::unique_ptr<engine::AudioDevice> openSdlAudio();  // null, with a log line, when there is no sound device

}  // namespace desktop
