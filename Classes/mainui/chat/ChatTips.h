#pragma once
// The buttons beside a tapped name of the chat window. Its place is the middle of its left side.
#include "Components/windows/TouchPanel.h"

namespace zav {

class ChatTips : public TouchPanel {
public:
    ChatTips(const std::string& name, UIButton3::Tap whisper);  // no whisper button without a tap; it may stay empty

    const std::string player;

private:
    void addButton(int caption, UIButton3::Tap onTap, const ButtonLook& look = {});
};

}  // namespace zav
