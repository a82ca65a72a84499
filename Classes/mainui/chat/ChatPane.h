#pragma once
// The lines of a channel, the newest at the bottom; the finger scrolls to older ones.
#include "engine/ui/ScrollView.h"
#include "mainui/chat/MainUiData.h"

namespace zav {

class ShaderLabelFX;

class ChatPane : public engine::ScrollView {
public:
    explicit ChatPane(engine::Size view);

    void refreshLabel(const ChatLines& lines);

private:
    std::vector<ShaderLabelFX*> labels_;
};

}  // namespace zav
