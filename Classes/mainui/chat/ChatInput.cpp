#include "mainui/chat/ChatInput.h"

#include "engine/ui/EditBox.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kSend = 12196, kTypeHere = 12197;
constexpr float kHeight = 27, kButtonX = 36;  // from the box to the middle of the button
}  // namespace

ChatInput::ChatInput(float boxWidth, Send onSend) : Form({boxWidth + 2 * kButtonX, kHeight})
{
    box_ = editBox({boxWidth / 2, kHeight / 2}, {boxWidth, kHeight});
    box_->setName("chat input");
    box_->setPlaceholder(text(kTypeHere), getLabelColorByType(kBrownText));
    box_->setLongest(MainUiData::kLongestLine);
    button({boxWidth + kButtonX, kHeight / 2}, text(kSend), [this, onSend = std::move(onSend)] { onSend(*this); },
           {.waitsFor = MainUiData::kHistory});  // the guild's tab is about to open: he means that one
}

const std::string& ChatInput::typed() const { return box_->text(); }

void ChatInput::say(CHAT_CHANNEL_TYPE channel, const std::string& line)
{
    const std::string& partner = g_MainUiData.whisperTarget();
    g_MainUiData.say(channel, line, [=, box = Weak<EditBox>(box_), typed = typed()] {
        if (!box || !box->text().empty()) return;
        const bool isForAnother = channel == CHAT_CHANNEL_TYPE::whisper && partner != g_MainUiData.whisperTarget();
        if (isForAnother && isWriting(box.get())) return;  // what he types now would go to the wrong one
        box->setText(typed);
        if (isForAnother) g_MainUiData.talkTo(partner);
    });
    box_->setText("");
}

}  // namespace zav
