#pragma once
// Passwords as they are stored: enciphered with a key that this installation makes for itself and keeps in a file of its own,
// which only the game may read.
#include <string>
#include <string_view>

namespace zav {

std::string protectPassword(std::string_view password);  // "" stays ""
// Also takes a password that an older version stored in the clear. "" when the key is another one by now.
std::string revealPassword(std::string_view stored);

}  // namespace zav
