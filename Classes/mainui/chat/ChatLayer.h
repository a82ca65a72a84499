#pragma once
// The chat window: a tab for world, whispers and guild, each with its lines and its speakers, and the input box. It shows what
// g_MainUiData holds. It leaves whenever a full-screen window closes, so close your own before you open it:
//
//     close();
//     ChatLayer::enter(name);
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "mainui/chat/MainUiData.h"

#include <string>

namespace zav {

class ChatInput;
class ChatPane;
class ChatTips;
class NameList;

class ChatLayer : public LiveWindow<ChatLayer, UIWindow2> {
public:
    explicit ChatLayer(const std::string& partner = "");  // on the whispers with him; without a name on the world tab
    static void enter(const std::string& partner = "");   // as a pop-up, in place of an open one

    bool touchBegan(const engine::Touch&) override;
    void onExit() override;

private:
    using Channel = CHAT_CHANNEL_TYPE;
    void addPanels();
    void addTabs();
    void onTab(Channel channel);
    void isWhisper(const std::string& name);
    void holdPartner();
    void showTab(Channel channel);
    void leaveTab();
    void showChat();
    void onName(const std::string& name, float worldY);
    void closeTips();  // the buttons beside a name
    void sendChat(ChatInput& input);
    bool sendAsCommand(const std::string& line);

    Channel channel_ = Channel::world;
    bool awaitsGuild_ = false;  // its tab was the last one tapped, and its history has not come yet
    std::string partner_;       // whose whispers show
    ChatPane* pane_ = nullptr;
    NameList* names_ = nullptr;
    ChatInput* input_ = nullptr;
    ChatTips* tips_ = nullptr;
};

}  // namespace zav
