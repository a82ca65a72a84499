#pragma once
// The name of a guild, as it is typed when founding and when renaming. A check that fails tells the player why.
#include "engine/ui/EditBox.h"

#include <string>

namespace zav {

engine::Ref<engine::EditBox> makeGuildNameBox();

bool hasFitWords(const std::string& name);  // there is one, without forbidden words or punctuation
bool hasFitShape(const std::string& name);  // at most six characters, none of them a blank

}  // namespace zav
