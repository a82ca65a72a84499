#pragma once
// The toast of the guild's windows, for good news and bad.
#include "Components/questions/Alert.h"

namespace zav {

inline void guildToast(const std::string& message) { Alert::show(message, 3, kWarningIcon); }

}  // namespace zav
