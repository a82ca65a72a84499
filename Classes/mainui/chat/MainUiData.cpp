#include "mainui/chat/MainUiData.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/Socket.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/ShieldWord.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "mainui/oneLine.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;
using Channel = CHAT_CHANNEL_TYPE;

MainUiData g_MainUiData;

namespace {
enum Code : uint16_t { kBuffs = 162, kSay = 1001, kHeard, kBulletins, kConfirm };
constexpr uint16_t kRefusedForGood = 1004;  // a result of kSay
constexpr size_t kMostLines = 50, kMostSpeakers = 20, kMostPartners = 4;
constexpr int kWorldPrefix = 2493, kGuildPrefix = 2495, kSystemSender = 12350;
constexpr int kNotConnected = 2483, kNothingTyped = 12201, kTooLong = 12202;

constexpr ResultToast kToasts[] = {
    {kSay, kAnyRefusal, kErrorCode, 2},
    {kConfirm, kAnyRefusal, kWhyNotTaken},
};

void refreshChatMap(ChatLines& lines, const RECEIVE_CHAT& line)
{
    if (lines.size() == kMostLines) lines.pop_front();
    lines.push_back(line);
}

void refreshListMap(std::vector<std::string>& speakers, const std::string& name)
{
    std::erase(speakers, name);
    speakers.insert(speakers.begin(), name);
    if (speakers.size() > kMostSpeakers) speakers.pop_back();
}

BulletDelInfo readBulletin(PacketReader& in)
{
    BulletDelInfo bulletin{.id = in.u32(), .kind = in.u8(), .messageId = in.u16(), .route = in.u8()};
    bulletin.params = in.list(in.u8(), [&] { return in.text(); });
    return bulletin;
}

void GetBulletIn(PacketReader& in)
{
    const BulletInfo batch{in.list(in.u8(), [&] { return readBulletin(in); })};
    if (!batch.items.empty()) post(kBulletinsArrived, batch);
}

void GetBulletResult(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u32();  // a value that nothing shows
    post(kBulletinAnswered, !toastResult(kToasts, kConfirm, result));
}

bool isWhispering()
{
    bool isSo = false;
    post(kIsWhispering, isSo);
    return isSo;
}

// Of somebody whose game keeps to no limits.
std::string wordsFrom(PacketReader& in) { return Util::splitStringByLength(oneLine(in.text()), 200, true); }

std::string stripWords(const RECEIVE_CHAT& line)
{
    const std::string sender = line.namesSender() ? line.sender + ":" : "";
    return oneLine(text(line.channel == Channel::guild ? kGuildPrefix : kWorldPrefix) + sender + line.text);
}

int refusalOf(const std::string& typed)
{
    if (!g_Socket.IsConnect()) return kNotConnected;
    if (typed.find_first_not_of(' ') == typed.npos) return kNothingTyped;  // the filter would leave nothing of blanks
    return Util::getStringLength(typed) > MainUiData::kLongestLine ? kTooLong : 0;
}
}  // namespace

bool RECEIVE_CHAT::isOwn() const { return sender == hero().name; }
bool RECEIVE_CHAT::isOfTheSystem() const { return sender == Language::getLanguageById(kSystemSender); }

std::optional<std::string> checkedChatLine(const std::string& typed)
{
    if (const int refusal = refusalOf(typed)) {
        Alert::show(text(refusal));
        return std::nullopt;
    }
    ShieldWord filter;
    filter.readWord("wordfilter.conf");
    return filter.isTheShield(typed) ? filter.translationShield(typed) : typed;
}

// --- what was said

const ChatLines& MainUiData::lines(Channel channel) const
{
    if (channel != Channel::whisper) return channel == Channel::guild ? guild_.lines : world_.lines;
    static const ChatLines none;
    const auto present = std::ranges::find(whispers_, whisperTarget_, &Conversation::partner);
    return present != whispers_.end() ? present->lines : none;
}

std::vector<std::string> MainUiData::speakers(Channel channel) const
{
    if (channel != Channel::whisper) return channel == Channel::guild ? guild_.speakers : world_.speakers;
    std::vector<std::string> partners;
    for (const Conversation& conversation : whispers_) partners.push_back(conversation.partner);
    return partners;
}

// A new one takes the place of the oldest in which the player is not writing.
ChatLines& MainUiData::conversationWith(const std::string& name)
{
    const auto known = std::ranges::find(whispers_, name, &Conversation::partner);
    if (known != whispers_.end()) return known->lines;
    if (whispers_.size() == kMostPartners) {
        const bool writesToOldest = whispers_.back().partner == whisperTarget_ && isWhispering();
        const auto gone = whispers_.end() - (writesToOldest ? 2 : 1);
        endUnseen(gone->partner);
        whispers_.erase(gone);
    }
    whispers_.insert(whispers_.begin(), {name});
    return whispers_.front().lines;
}

void MainUiData::talkTo(const std::string& name)
{
    whisperTarget_ = name;
    conversationWith(whisperTarget_);
    post(kChatChanged, Channel::whisper);
}

void MainUiData::addWhisper(const std::string& partner, const RECEIVE_CHAT& line)
{
    refreshChatMap(conversationWith(partner), line);
    talkTo(isWhispering() ? whisperTarget_ : partner);
}

void MainUiData::endUnseen(const std::string& whisperer)
{
    if (std::erase(unseen_, whisperer) > 0) post(kChatStripChanged);
}

void MainUiData::addToRoom(const RECEIVE_CHAT& line, uint8_t messageId)
{
    refreshChatMap(room(line.channel).lines, line);
    post(kChatChanged, line.channel);
    refreshMainUIChatContent(line, messageId);
}

void MainUiData::refreshMainUIChatContent(const RECEIVE_CHAT& line, uint8_t messageId)
{
    strip_.push_front({stripWords(line), messageId});
    if (strip_.size() > kStripLines) strip_.pop_back();
    post(kChatStripChanged);
}

void MainUiData::OnReceiveChat(Channel channel, const std::string& words, uint8_t messageId)
{
    if (channel != Channel::world && channel != Channel::guild) return;
    addToRoom({.channel = channel, .text = words, .sender = text(kSystemSender)}, channel == Channel::world ? messageId : 0);
}

// --- requests

void MainUiData::say(Channel channel, const std::string& words, std::function<void()> refused)
{
    RECEIVE_CHAT line{.channel = channel, .text = words, .sender = hero().name};
    if (channel != Channel::whisper) {
        addToRoom(line);
        return send(Request(kSay, 0).u8(uint8_t(channel)).text(words), {line, std::move(refused)});
    }
    line.target = whisperTarget_;
    addWhisper(line.target, line);
    send(Request(kSay, 0).u8(uint8_t(channel)).text(line.target).text(words), {line, std::move(refused)});
}

void MainUiData::letRefusedLinesGo()
{
    for (Sent& line : underWay_) line.refused = {};
}

void MainUiData::CmdSendChat(Channel channel, const std::string& words)
{
    send(Request(kSay, 0).u8(uint8_t(channel)).text(words), {});
}

void MainUiData::send(Request&& request, Sent line)
{
    if (!isUnanswered(kSay)) underWay_.clear();  // the server has dropped them
    if (request.send()) underWay_.push_back(std::move(line));
}

void MainUiData::sendRequestOfflineMSG(Channel channel) { request(kHistory).u8(uint8_t(channel)).send(); }
bool MainUiData::SendBulletMsg(uint32_t id) { return Request(kConfirm, 0).u32(id).sendOnce(); }

// --- what the server says

void MainUiData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kSay:
            return OnSendChat(in);
        case kHeard:
            return OnReceiveChat(in);
        case kBulletins:
            return GetBulletIn(in);
        case kConfirm:
            return GetBulletResult(in);
        case kHistory:
            return getRequestOfflineMSG(in);
        case kBuffs:
            return OnSceneBufChange(in);
    }
}

// Relayed bulletins and commands are answered too, each in its turn.
void MainUiData::OnSendChat(PacketReader& in)
{
    const uint16_t result = in.result();
    const bool isRefused = toastResult(kToasts, kSay, result);
    if (underWay_.empty()) return;
    const Sent sent = std::move(underWay_.front());
    underWay_.pop_front();
    if (!isRefused) return;
    takeBack(sent.line);
    if (result != kRefusedForGood && sent.refused) sent.refused();
}

// Of several like it the last one goes.
void MainUiData::takeBack(const RECEIVE_CHAT& line)
{
    const auto eraseFrom = [&line](ChatLines& lines) {
        const auto last = std::find(lines.rbegin(), lines.rend(), line);
        if (last != lines.rend()) lines.erase(std::next(last).base());
    };
    if (line.channel == Channel::whisper) {
        const auto spoken = std::ranges::find(whispers_, line.target, &Conversation::partner);
        if (spoken != whispers_.end()) eraseFrom(spoken->lines);
    } else {
        eraseFrom(room(line.channel).lines);
        const auto shown = std::ranges::find(strip_, stripWords(line), &StripLine::text);
        if (shown != strip_.end()) strip_.erase(shown);
        post(kChatStripChanged);
    }
    post(kChatChanged, line.channel);
}

void MainUiData::OnReceiveChat(PacketReader& in)
{
    // Behind a break, what a stranger writes would pose as a line of somebody else.
    RECEIVE_CHAT line{.channel = Channel(in.u8()), .text = wordsFrom(in), .flag = in.u8()};
    if (line.channel == Channel::whisper) {
        line.sender = wordsFrom(in);
        line.target = in.text();
        if (line.isOwn()) return;
        refreshListMap(unseen_, line.sender);
        addWhisper(line.sender, line);
        post(kChatStripChanged);
    } else if (line.channel == Channel::world || line.channel == Channel::guild) {
        line.sender = wordsFrom(in);
        if (line.isOwn()) return;
        refreshListMap(room(line.channel).speakers, line.sender);
        addToRoom(line);
    }
}

void MainUiData::getRequestOfflineMSG(PacketReader& in)
{
    if (in.result() != 0) return;
    if (Channel(in.u8()) == Channel::guild) {
        Room history;
        for (int left = in.u8(); left > 0; --left) {
            const RECEIVE_CHAT line{Channel::guild, wordsFrom(in), in.u8(), wordsFrom(in), in.text()};
            if (!line.isOwn()) refreshListMap(history.speakers, line.sender);
            refreshChatMap(history.lines, line);
        }
        guild_ = std::move(history);
        post(kChatChanged, Channel::guild);
    }
    post(kGuildHistoryArrived);
}

// --- scene buffs

void MainUiData::OnSceneBufChange(PacketReader& in)
{
    const auto active = in.list(in.u8(), [&] { return BUF_INFO{.id = in.u32(), .value = in.u32()}; });
    buffs_.clear();
    for (const BUF_INFO& buff : active) buffs_.emplace(uint8_t(buff.id), buff);
    post(kSceneBuffsChanged);
}

std::vector<BUF_INFO> MainUiData::sceneBuffs() const
{
    std::vector<BUF_INFO> all;
    for (const auto& [key, buff] : buffs_) all.push_back(buff);
    return all;
}

BUF_INFO MainUiData::getSceneBufInfo(int type) const
{
    for (const auto& [key, buff] : buffs_)
        if (const ConfigSceneBufs* row = RuleTables::getSceneBuf(buff.id); row && row->type == type) return buff;
    return {};
}

}  // namespace zav
