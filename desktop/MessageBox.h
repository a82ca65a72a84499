#pragma once
// A box with a title, a text and an OK button, over every scene. The game goes on behind it but gets no touch.
#include <functional>
#include <string>

namespace desktop {

void showMessage(const std::string& text, const std::string& title);
// With "Cancel" and another button in place of OK.
void askQuestion(const std::string& text, const std::string& title, const std::string& yes, std::function<void()> onYes);

}  // namespace desktop
