#include "guild/battlefield/FBFightChat.h"

#include "Components/questions/Alert.h"
#include "Net/Socket.h"
#include "core/text/Language.h"
#include "mainui/chat/ChatInput.h"
#include "mainui/chat/ChatPane.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kLine = 12198, kMyself = 12199, kNotConnected = 12200;
constexpr auto kChannel = CHAT_CHANNEL_TYPE::guild;

std::string wordsOf(const RECEIVE_CHAT& line) { return text(kLine, line.isOwn() ? text(kMyself) : line.sender, line.text); }

void send(ChatInput& input)
{
    if (!g_Socket.IsConnect()) return Alert::show(text(kNotConnected));
    if (const auto line = checkedChatLine(input.typed())) input.say(kChannel, *line);
}

}  // namespace

FBFightChat::FBFightChat(Size size) : Form(size)
{
    auto* pane = put({8, 34}, make<ChatPane>(Size{size.width - 16, size.height - 39}, wordsOf));
    keepFresh([pane] { pane->refreshLabel(g_MainUiData.lines(kChannel)); });
    refreshOn(kChatChanged);
    put({5, 4.5f}, make<ChatInput>(size.width - 80, send));
}

}  // namespace zav
