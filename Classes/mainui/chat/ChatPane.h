#pragma once
// The lines of a channel, the newest at the bottom; the finger scrolls to older ones.
#include "engine/ui/ScrollView.h"
#include "mainui/chat/MainUiData.h"

namespace zav {

class ShaderLabelFX;

class ChatPane : public engine::ScrollView {
public:
    using Words = std::string (*)(const RECEIVE_CHAT&);
    explicit ChatPane(engine::Size view, Words words = nullptr);  // without: those of the chat window

    void refreshLabel(const ChatLines& lines);

private:
    const Words words_;
    std::vector<ShaderLabelFX*> labels_;
};

}  // namespace zav
