#pragma once
// The tour as a program plays it: each part in a process of its own, several at a time, into a folder of its name.
#include "engine/base/Geometry.h"

#include <string>

namespace desktop {

// The part of that name, or else all whose names begin so. The program's exit code: 0 when each got to its end.
int playTour(const std::string& folder, const std::string& part, engine::Size pixels, unsigned lag);

}  // namespace desktop
