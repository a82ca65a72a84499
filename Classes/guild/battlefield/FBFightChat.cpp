#include "guild/battlefield/FBFightChat.h"

#include "Components/questions/Alert.h"
#include "Net/Socket.h"
#include "core/text/Language.h"
#include "engine/ui/EditBox.h"
#include "mainui/chat/ChatPane.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kSend = 12196, kTypeHere = 12197, kLine = 12198, kMyself = 12199, kNotConnected = 12200;
constexpr auto kChannel = CHAT_CHANNEL_TYPE::guild;

std::string wordsOf(const RECEIVE_CHAT& line) { return text(kLine, line.isOwn() ? text(kMyself) : line.sender, line.text); }

void send(const std::string& typed)
{
    if (!g_Socket.IsConnect()) return Alert::show(text(kNotConnected));
    if (const auto line = checkedChatLine(typed)) g_MainUiData.say(kChannel, *line);
}

}  // namespace

FBFightChat::FBFightChat(Size size) : Form(size)
{
    auto* pane = put({8, 34}, make<ChatPane>(Size{size.width - 16, size.height - 39}, wordsOf));
    keepFresh([pane] { pane->refreshLabel(g_MainUiData.lines(kChannel)); });
    refreshOn(kChatChanged);

    auto* input = editBox({145, 18}, {280, 27});
    input->setName("war chat input");
    input->setPlaceholder(text(kTypeHere), getLabelColorByType(kBrownText));
    input->setLongest(MainUiData::kLongestLine);
    observe(this, kChatLineIsOver, [input] { input->setText(""); });
    button({size.width - 38, 18}, text(kSend), [input] { send(input->text()); });
}

}  // namespace zav
