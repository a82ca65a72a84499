#pragma once
// What a role may be called, and names drawn at random. For role creation and the rename box.
#include <string>

namespace zav {

int faultOfRoleName(const std::string& name);  // the text that tells the player what is wrong; 0: nothing
std::string randomRoleName(bool female);

}  // namespace zav
