#pragma once
// The last three lines of the chat along the lower edge, the chat button, and the alert that pulses until every whisper was
// shown.
#include "mainui/chat/MainUiData.h"
#include "mainui/screen/IconButton.h"

#include <array>

namespace zav {

class ColorLabel;

class ChatStrip : public engine::Node {
public:
    explicit ChatStrip(const IconButton::Tap& onTap);

    void makeWay(bool isAway);  // for the row of the round menu

private:
    void refreshMainChatContent();

    engine::Node *strip_, *button_, *alert_;
    std::array<ColorLabel*, MainUiData::kStripLines> lines_ = {};
};

}  // namespace zav
