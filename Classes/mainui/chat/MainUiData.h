#pragma once
// What was said in the chat, the hero's scene buffs, and the road of the server's bulletins. It knows no window: each change is
// told by a notification. Every store has a limit, and all is forgotten when the player leaves the world.
//
// The hero's own lines are stored when he says them; the server's echo is dropped, and so is a line that it refuses. What
// players write is plain text wherever it is shown.
#include "mainui/mainui.h"

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>

namespace zav {

class NetPacket;
class PacketReader;
class Request;

inline constexpr std::string_view kChatChanged = "chat changed";  // lines, speakers or partner; the value is the channel
inline constexpr std::string_view kChatStripChanged = "chat strip changed";  // its lines or the unseen whispers
inline constexpr std::string_view kIsWhispering = "is whispering";  // who holds a half-written one sets the value, a bool
inline constexpr std::string_view kGuildHistoryArrived = "guild history arrived";  // after sendRequestOfflineMSG()
inline constexpr std::string_view kBulletinsArrived = "bulletins arrived";         // the value is a BulletInfo
inline constexpr std::string_view kBulletinAnswered = "bulletin answered";         // the value: whether it was taken

enum class CHAT_CHANNEL_TYPE : uint8_t { command = 1, world = 3, whisper = 5, guild = 7 };

struct RECEIVE_CHAT {
    CHAT_CHANNEL_TYPE channel = CHAT_CHANNEL_TYPE::world;
    std::string text = {};
    uint8_t flag = 0;
    std::string sender = {}, target = {};

    bool namesSender() const { return flag == 0 || flag == 7; }  // in the strip
    bool isOwn() const;
    bool isOfTheSystem() const;
    bool operator==(const RECEIVE_CHAT&) const = default;
};
using ChatLines = std::deque<RECEIVE_CHAT>;  // the oldest first, at most 50

struct BulletDelInfo {
    uint32_t id = 0;
    uint8_t kind = 0;
    uint16_t messageId = 0;  // of "Config/messages.dat"
    uint8_t route = 0;       // where one without a template goes
    std::vector<std::string> params = {};
};
struct BulletInfo {
    std::vector<BulletDelInfo> items;
};

// What was typed, with its forbidden words masked. None, and a toast, when it cannot be sent.
std::optional<std::string> checkedChatLine(const std::string& typed);

class MainUiData {
public:
    static constexpr uint16_t kHistory = 1005;
    static constexpr size_t kStripLines = 3, kLongestLine = 40;  // characters
    struct StripLine {
        std::string text;
        uint8_t messageId;  // gives the colours of its parts in brackets; 0: plain
    };

    // --- chat
    const ChatLines& lines(CHAT_CHANNEL_TYPE channel) const;             // whisper: with the present partner
    std::vector<std::string> speakers(CHAT_CHANNEL_TYPE channel) const;  // the latest first; whisper: the partners
    const std::string& whisperTarget() const { return whisperTarget_; }
    const std::deque<StripLine>& stripLines() const { return strip_; }            // the newest first
    const std::vector<std::string>& unseenWhisperers() const { return unseen_; }  // the latest first
    void seeWhispers() { endUnseen(whisperTarget_); }                             // those of the partner are shown

    // Stores and sends it; a whisper goes to the partner. A refusal calls `refused`, unless it is no use to try again.
    void say(CHAT_CHANNEL_TYPE channel, const std::string& text, std::function<void()> refused = {});
    void letRefusedLinesGo();              // he turns to somebody else: no line that he has said comes back into the box
    void talkTo(const std::string& name);  // makes him the partner
    void OnReceiveChat(CHAT_CHANNEL_TYPE channel, const std::string& text, uint8_t messageId);  // a line of the system
    void forgetGuildChat() { guild_ = {}; }

    void CmdSendChat(CHAT_CHANNEL_TYPE channel, const std::string& text);
    static void sendRequestOfflineMSG(CHAT_CHANNEL_TYPE channel);

    // --- bulletins and buffs
    static bool SendBulletMsg(uint32_t id);  // false while the last one waits for its reply
    BUF_INFO getSceneBufInfo(int type) const;
    std::vector<BUF_INFO> sceneBuffs() const;

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    struct Room {
        ChatLines lines;
        std::vector<std::string> speakers;
    };
    struct Conversation {
        std::string partner;
        ChatLines lines = {};
    };

    struct Sent {
        RECEIVE_CHAT line = {};  // as it was stored; empty for one that the player has not said
        std::function<void()> refused = {};
    };

    void send(Request&& request, Sent line);
    void OnSendChat(PacketReader& in);
    void takeBack(const RECEIVE_CHAT& line);
    void OnReceiveChat(PacketReader& in);
    void getRequestOfflineMSG(PacketReader& in);
    void OnSceneBufChange(PacketReader& in);
    Room& room(CHAT_CHANNEL_TYPE channel) { return channel == CHAT_CHANNEL_TYPE::guild ? guild_ : world_; }
    ChatLines& conversationWith(const std::string& name);
    void addToRoom(const RECEIVE_CHAT& line, uint8_t messageId = 0);
    void addWhisper(const std::string& partner, const RECEIVE_CHAT& line);
    void endUnseen(const std::string& whisperer);
    void refreshMainUIChatContent(const RECEIVE_CHAT& line, uint8_t messageId);

    Room world_, guild_;
    std::vector<Conversation> whispers_;  // the newest partner first
    std::string whisperTarget_;           // one of them, once there is any
    std::vector<std::string> unseen_;     // those of them whose last words were not shown yet
    std::deque<Sent> underWay_;           // the oldest first
    std::deque<StripLine> strip_;
    std::map<uint8_t, BUF_INFO> buffs_;  // by the low byte of the id
};

extern MainUiData g_MainUiData;

}  // namespace zav
