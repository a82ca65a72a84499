#pragma once
// The system's message box under its usual title: it shows over every scene, also while one gives way to another.
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "engine/Host.h"

#include <string>
#include <utility>

namespace zav {

inline void showHint(std::string message) { engine::showMessage(std::move(message), text(kHintTitle)); }

}  // namespace zav
