#pragma once
// A box with a title, a text and an OK button, over every scene. The game goes on behind it but gets no touch.
#include <string>

namespace desktop {

void showMessage(const std::string& text, const std::string& title);

}  // namespace desktop
