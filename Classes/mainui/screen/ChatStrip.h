#pragma once
// The last three lines of the chat along the lower edge, the chat button, and the alert that pulses until every whisper was
// shown.
#include "engine/scene/Node.h"
#include "mainui/chat/MainUiData.h"

#include <array>
#include <functional>
#include <string>

namespace zav {

class ColorLabel;

class ChatStrip : public engine::Node {
public:
    explicit ChatStrip(std::function<bool()> mayOpen);

    void makeWay(bool isAway);  // for the row of the round menu

private:
    engine::Node* addButton(const std::string& frame, const std::string& pressedFrame, engine::Point at);
    void refreshMainChatContent();
    void chatBottomCallBack();

    const std::function<bool()> mayOpen_;
    engine::Node *strip_, *button_, *alert_;
    std::array<ColorLabel*, MainUiData::kStripLines> lines_ = {};
};

}  // namespace zav
