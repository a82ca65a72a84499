#include "mainui/chat/ChatLayer.h"

#include "Components/questions/Alert.h"
#include "core/config/DebugMode.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/ui/TextField.h"
#include "mainui/chat/ChatInput.h"
#include "mainui/chat/ChatPane.h"
#include "mainui/chat/ChatTips.h"
#include "mainui/chat/NameList.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/titleTabs.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kWorldTab = 2478, kWhisperTab = 2479, kGuildTab = 2480, kNoPartner = 2481, kNoGuild = 2482, kLevelTooLow = 2484;
constexpr int kWorldChatLevel = 10;
constexpr std::string_view kIsAboutToWrite = "is about to write";

constexpr const char* kGrantAll[] = {"setgold 100000000", "setmoney 100000000", "setfame 100000000", "setplayerlevel 90",
                                     "setviplevel 10",    "openmodule 0",       "addpartner 4001"};
}  // namespace

ChatLayer::ChatLayer(const std::string& partner)
{
    RelationMgr::CmdAskFriendList();  // for the buttons beside a name
    setTitle("聊天");
    addPanels();
    addTabs();
    if (partner.empty())
        showTab(Channel::world);
    else
        isWhisper(partner);

    observe<Channel>(this, kChatChanged, [this](auto channel) {
        if (live() == this && channel == channel_) showChat();
    });
    observe(this, kIsWhispering, [this](const Note& note) {
        if (channel_ == Channel::whisper && (isWriting(input_) || isScheduled(this, kIsAboutToWrite))) *note.get<bool>() = true;
    });
    observe(this, kGuildHistoryArrived, [this] {
        if (awaitsGuild_) showTab(Channel::guild);
    });
    observe(this, kFriendAdded, [this](const Note& note) {
        if (tips_ || channel_ == Channel::whisper) *note.get<bool>() = true;
        closeTips();
    });
    observe(this, kWindowCloses, [this](const Note& note) {
        if (live() != this || isWriting(input_)) return;  // the other window may have come unasked, when the hero arrived
        *note.get<bool>() = true;
        leaveTab();
        PopUpManager::removePopUp(this);
    });
}

void ChatLayer::enter(const std::string& partner)
{
    if (ChatLayer* open = live()) open->close();
    PopUpManager::addPopUp(make<ChatLayer>(partner));
}

void ChatLayer::onExit()
{
    UIWindow2::onExit();
    leaveTab();
}

void ChatLayer::addPanels()
{
    Form* panel = addTabPanel(*this);
    panel->box({{10, 9}, {138, 255.5f}}, "bgPanel_A");
    panel->box({{154.5f, 9}, {295.5f, 255.5f}}, "bgPanel_A");

    names_ =
        panel->put({15, 14}, make<NameList>(Size{128, 245.5f}, [this](const std::string& name, float y) { onName(name, y); }));
    pane_ = panel->put({162, 48}, make<ChatPane>(Size{281, 211}));

    input_ = panel->put({160, 14.5f}, make<ChatInput>(216.f, [this](ChatInput& input) { sendChat(input); }));
}

void ChatLayer::addTabs()
{
    const auto tab = [this](int caption, Channel channel) {
        return TitleTab{text(caption), [=, this] { onTab(channel); }, [=, this] { return channel_ == channel; }};
    };
    addTitleTabs(*this, {tab(kWorldTab, Channel::world), tab(kWhisperTab, Channel::whisper), tab(kGuildTab, Channel::guild)});
}

// --- the tabs

void ChatLayer::onTab(Channel channel)
{
    awaitsGuild_ = false;
    if (channel == Channel::whisper && g_MainUiData.speakers(channel).empty()) return Alert::show(text(kNoPartner));
    if (channel != Channel::guild) return showTab(channel);

    if (hero().familyId == 0) return Alert::show(text(kNoGuild));
    awaitsGuild_ = true;
    MainUiData::sendRequestOfflineMSG(channel);
}

void ChatLayer::isWhisper(const std::string& name)
{
    if (name != g_MainUiData.whisperTarget()) g_MainUiData.letRefusedLinesGo();
    g_MainUiData.talkTo(name);
    showTab(Channel::whisper);
}

// Until his finger has reached the box, nobody else's whisper takes the place.
void ChatLayer::holdPartner()
{
    after(this, 3, kIsAboutToWrite, [] {});
}

void ChatLayer::showTab(Channel channel)
{
    if (channel != channel_) g_MainUiData.letRefusedLinesGo();
    leaveTab();
    channel_ = channel;
    holdPartner();
    refresh();
    closeTips();
    showChat();
    for (ScrollView* view : std::initializer_list<ScrollView*>{pane_, names_}) {
        view->stopMoving();
        view->setOffset({});
    }
}

// The guild's lines are asked for anew each time.
void ChatLayer::leaveTab()
{
    awaitsGuild_ = false;
    if (std::exchange(channel_, Channel::world) == Channel::guild) g_MainUiData.forgetGuildChat();
}

void ChatLayer::showChat()
{
    const bool whispers = channel_ == Channel::whisper;
    if (whispers && tips_ && tips_->player != g_MainUiData.whisperTarget()) closeTips();
    if (whispers && partner_ != g_MainUiData.whisperTarget()) {
        partner_ = g_MainUiData.whisperTarget();
        input_->restUnlessTapped();
        pane_->setOffset({});
    }
    const std::string tapped = tips_ ? tips_->player : "";
    pane_->refreshLabel(g_MainUiData.lines(channel_));
    names_->refreshLabel(g_MainUiData.speakers(channel_), whispers ? g_MainUiData.whisperTarget() : tapped);
    if (whispers) g_MainUiData.seeWhispers();
}

// --- the names

void ChatLayer::onName(const std::string& name, float worldY)
{
    closeTips();
    UIButton3::Tap whisper;
    if (channel_ == Channel::whisper)
        isWhisper(name);
    else
        whisper = [this, name] { isWhisper(name); };
    const Point beside{names_->toWorld({names_->size().width, 0}).x, worldY};
    tips_ = add(make<ChatTips>(name, whisper), fromWorld(beside));
    showChat();
}

void ChatLayer::closeTips()
{
    if (!tips_) return;
    std::exchange(tips_, nullptr)->removeSelf();
    showChat();
}

bool ChatLayer::touchBegan(const Touch&)
{
    closeTips();
    return true;
}

// --- sending

void ChatLayer::sendChat(ChatInput& input)
{
    const std::optional<std::string> line = checkedChatLine(input.typed());
    if (!line) return;
    if (channel_ == Channel::world) {
        if (sendAsCommand(*line)) return close();
        if (hero().level < kWorldChatLevel) return Alert::show(text(kLevelTooLow));
    }
    input.say(channel_, *line);
    holdPartner();
    pane_->setOffset({});
}

// For developers.
bool ChatLayer::sendAsCommand(const std::string& line)
{
    if (!isInDebugMode || !line.starts_with('@')) return false;
    if (line == "@vrtqk" || line == "@VRTQK") {
        for (const char* command : kGrantAll) g_MainUiData.CmdSendChat(Channel::command, command);
    } else {
        g_MainUiData.CmdSendChat(Channel::command, line.substr(1));
    }
    return true;
}

}  // namespace zav
