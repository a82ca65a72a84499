#include "desktop/tour/Tour.h"

#include "Net/Socket.h"
#include "Net/messages/awaitedReplies.h"
#include "core/Feature.h"
#include "core/text/formatText.h"
#include "core/ui/PopUpManager.h"
#include "desktop/SdlHost.h"
#include "desktop/tour/Inspector.h"
#include "desktop/tour/windows.h"
#include "engine/base/Clock.h"
#include "engine/base/Scheduler.h"
#include "engine/io/Http.h"
#include "engine/scene/Director.h"
#include "sandbox/World.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr const char* kToast = "toast";

std::string quote(std::string_view text) { return "\"" + std::string(text) + "\""; }

std::string bodyOf(const NetPacket& packet)
{
    std::string digits;
    for (char byte : packet.bytes().substr(NetPacket::kHeader))
        digits += {' ', "0123456789abcdef"[uint8_t(byte) >> 4], "0123456789abcdef"[byte & 15]};
    return digits;
}

bool isAnyMoving()
{
    const auto isMoving = [](Node& node) { return node.rests() || PopUpManager::isSliding(&node); };
    return director().isFading() || findNode(director().scene(), isMoving);
}

}  // namespace

// --- in step with the servers

void Tour::frame(bool draws) { step(kFrameSeconds, draws); }

void Tour::step(float seconds, bool draws)
{
    catchUp();  // what a touch has sent is answered before the clock moves
    advanceClock(seconds);
    catchUp();
    game_.turn(seconds, draws);
    inspect();
}

void Tour::catchUp()
{
    using namespace std::chrono;
    const auto isLevel = [&] {
        if ((Errand::isAnyUnderWay() && !isOnlyWebLate()) || g_Socket.isConnecting()) return false;
        return !g_Socket.IsConnect() || server().catchUp() == g_Socket.traffic();
    };
    for (const auto end = steady_clock::now() + 60s; !isLevel(); std::this_thread::sleep_for(100us)) {
        inspect();
        if (steady_clock::now() < end) continue;
        if (Errand::isAnyUnderWay()) giveUp("a web service or a loading thread does not answer");
        const Traffic ours = g_Socket.traffic(), theirs = server().catchUp().value_or(Traffic());
        giveUp(formatText("the game server is out of step: it has read %d of %d requests, the game %d of %d bytes",
                          theirs.requests, ours.requests, ours.replyBytes, theirs.replyBytes));
    }
}

// All that is under way waits for the clock.
bool Tour::isOnlyWebLate()
{
    const size_t late = world_->web.late();
    return late > 0 && late == http().running();
}

bool Tour::hasAllReplies()
{
    catchUp();
    return !g_Socket.hasUnread() && !Errand::isAnyUnderWay() && !(g_Socket.IsConnect() && server().isReplyLate());
}

void Tour::inspect()
{
    const std::string faults = inspector_->takeFaults(server().takeComplaints());
    if (!faults.empty()) giveUp(faults);
}

// The pump often takes only one packet in a frame.
void Tour::letReact()
{
    turn();
    waitUntil(
        "all replies are read", [&] { return hasAllReplies(); }, 60);
}

void Tour::finish()
{
    letReact();
    inspect();
}

// --- time

void Tour::waitUntil(std::string_view what, const std::function<bool()>& isSo, float seconds)
{
    for (float waited = 0; !isSo(); waited += kFrameSeconds) {
        if (waited > seconds) giveUp("waited in vain until " + std::string(what));
        turn();
    }
}

void Tour::settle()
{
    waitUntil(
        "the replies are read, nothing slides and nothing rests",
        [&] { return hasAllReplies() && !isAnyMoving() && !isAnySpotResting() && !isAnyResting(); }, 60);
}

void Tour::waitOutToast()
{
    settle();
    waitUntil("the toast is gone",
              [] { return !findNode(director().scene(), [](Node& node) { return node.name() == kToast; }); });
}

void Tour::pass(int seconds)
{
    for (; seconds > 0; --seconds) step(1, false);
    if (lag_) turn(1);  // for what came unasked
    letReact();
}

// Packets are read meanwhile, as on a phone, and nothing can be drawn.
void Tour::goToBackground(int seconds, const std::function<void()>& meanwhile)
{
    game_.enterBackground();
    if (meanwhile) meanwhile();
    {
        const OffTheScreen away;
        letReact();
        advanceClock(seconds);
    }
    game_.enterForeground();
    letReact();
}

// --- hands

Point Tour::at(std::string_view nameOrText)
{
    settle();
    see(nameOrText);
    Point middle = Player::at(nameOrText);
    for (float waited = 0; waited < 1; waited += kFrameSeconds) {  // some things never stand still
        turn();
        see(nameOrText);
        const Point before = std::exchange(middle, Player::at(nameOrText));
        if (before == middle && !isAnyMoving()) break;
    }
    return middle;
}

void Tour::doubleTap(Point at)
{
    const auto frameWithoutPackets = [&] {
        catchUp();
        advanceClock(kFrameSeconds);
        director().step(kFrameSeconds, false);
    };
    for (int taps = 0; taps < 2; ++taps) {
        touchBegan(kFinger, at);
        frameWithoutPackets();
        touchEnded(kFinger, at);
        frameWithoutPackets();
    }
    letReact();
}

void Tour::tapTwice(std::string_view nameOrText)
{
    const Point spot = at(nameOrText);
    const int64_t first = tickMilliseconds();
    tap(spot);
    if (tickMilliseconds() - first < 250) tap(spot);  // else the replies lag: his finger is no longer quick
}

Node& Tour::open(std::string_view name)
{
    const Ref<Node> window = openWindow(name);
    expect(bool(window), "there is a window " + quote(name));
    if (!window->parent()) PopUpManager::addPopUp(window);
    settle();
    expect(window->isRunning(), "the window " + quote(name) + " stays open");
    return *window;
}

// --- eyes

Node& Tour::see(std::string_view nameOrText)
{
    waitFor(nameOrText, kSoon);
    return *find(nameOrText);
}

bool Tour::seesPart(std::string_view part) const
{
    return std::ranges::any_of(texts(), [&](const std::string& text) { return text.find(part) != text.npos; });
}

void Tour::seePart(std::string_view part)
{
    waitUntil(
        "a text holds " + quote(part), [&] { return seesPart(part); }, kSoon);
}

void Tour::seeToast(std::string_view text)
{
    see(text);
    waitOutToast();
}

void Tour::seeNo(std::string_view nameOrText)
{
    settle();
    expect(!sees(nameOrText), quote(nameOrText) + " is not shown");
}

void Tour::seeNoPart(std::string_view part)
{
    settle();
    expect(!seesPart(part), "no text holds " + quote(part));
}

void Tour::expect(bool isSo, std::string_view what)
{
    if (!isSo) giveUp("expected: " + std::string(what));
}

void Tour::picture(const std::string& name)
{
    settle();
    snapshot(name);
}

void Tour::snapshot(const std::string& name)
{
    const std::string number = std::to_string(++pictures_);
    if (folder_.empty()) return frame(true);
    savePicture(folder_ + (number.size() < 2 ? "/0" : "/") + number + " " + name + ".png");
}

// No turn: the game may be in no state for one.
void Tour::pictureOfTheEnd() const
{
    director().pause();
    director().step(0);
    director().resume();
    director().savePicture(folder_ + "/stuck.png");
}

bool Tour::logged(std::string_view part)
{
    inspect();
    return inspector_->logged(part);
}

void Tour::tolerate(std::string part) { inspector_->tolerate(std::move(part)); }

// --- requests

int Tour::timesSent(uint16_t code)
{
    catchUp();
    for (PacketPtr& request : server().takeRequests()) requests_[request->opcode()].all.push_back(std::move(request));
    Requests& requests = requests_[code];
    return int(requests.all.size() - std::exchange(requests.counted, requests.all.size()));
}

PacketReader Tour::expectSent(uint16_t code, int times)
{
    const int sent = timesSent(code);
    expect(sent == times,
           "request " + std::to_string(code) + " was sent " + std::to_string(times) + " times, not " + std::to_string(sent));
    NetPacket& last = *requests_[code].all.at(requests_[code].all.size() - 1);
    last.MoveReadPosToStart();
    return last;
}

void Tour::expectSent(Request&& request)
{
    const PacketPtr wanted = request.packet();
    expectSent(wanted->opcode());
    const std::string body = bodyOf(*requests_[wanted->opcode()].all.back());
    expect(body == bodyOf(*wanted),
           "request " + std::to_string(wanted->opcode()) + " holds" + bodyOf(*wanted) + ", not" + body);
}

void Tour::expectNotSent(uint16_t code) { expect(timesSent(code) == 0, "request " + std::to_string(code) + " was not sent"); }

// --- behind the stage

sandbox::PracticeServer& Tour::server() { return world_->game; }

void Tour::lag(unsigned seed)
{
    lag_ = seed;
    world_->lag(seed);
}

void Tour::onServer(const std::function<void(sandbox::Visit&)>& act)
{
    catchUp();
    server().withVisit(act);
    letReact();
}

void Tour::command(const std::string& line)
{
    bool isKnown = false;
    onServer([&](sandbox::Visit& visit) { isKnown = visit.obey(line); });
    expect(isKnown, "the server knows the command " + quote(line));
}

}  // namespace desktop
