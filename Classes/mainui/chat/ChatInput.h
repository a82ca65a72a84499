#pragma once
// What the chat window and the battlefield are typed into, with the button that sends. A line leaves the box when it goes out;
// one that the server refuses comes back, unless he has typed another meanwhile.
#include "Components/windows/Form.h"
#include "mainui/chat/MainUiData.h"

namespace zav {

class ChatInput : public Form {
public:
    using Send = std::function<void(ChatInput&)>;
    ChatInput(float boxWidth, Send onSend);  // the button stands to the right of the box

    const std::string& typed() const;
    void say(CHAT_CHANNEL_TYPE channel, const std::string& line);  // in place of what was typed

private:
    engine::EditBox* box_;
};

}  // namespace zav
