#pragma once
// Whether the start-up settings switch the debug mode on. GameConfiguration says so here whenever it reads them; every thread
// may ask, also while that object is being replaced.
#include <atomic>

namespace zav {

inline std::atomic<bool> isInDebugMode = false;

}  // namespace zav
