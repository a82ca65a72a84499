#include "desktop/tour/Inspector.h"

#include "Net/Socket.h"
#include "core/Feature.h"
#include "desktop/Player.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <bit>
#include <iostream>
#include <utility>

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr size_t kEveryByte = 256;  // of a packet; of the rest about as many are tried

// What a reader can be seen to have done.
struct Effects {
    Effects()
    {
        findNode(director().scene(), [&](Node& node) {
            screen += node.isVisible() ? '+' : '-';
            if (const std::string* text = Player::textOf(node)) screen += *text;
            return false;
        });
    }
    size_t posts = postCount(), requests = g_Socket.traffic().requests;
    std::string screen;
};

void readCuts(const NetPacket& whole, const PacketRoute& route)
{
    const size_t needed = whole.position(), stride = needed / kEveryByte | 1;
    for (size_t length = NetPacket::kHeader; length < needed; length += length < kEveryByte ? 1 : stride) {
        NetPacket cut;
        cut.CreateReadPacket(uint32_t(length), whole.opcode(), whole.headerWord(), whole.bytes().data());
        try {
            route.handle(cut);
        } catch (const PacketReadError&) {
            // as the pump does
        }
    }
}

}  // namespace

Inspector::Inspector(const std::string& logFile)
{
    if (!logFile.empty()) file_.open(logFile);
    takeLog();
    engine::takeFaults();
    echoLog(false);
    g_Socket.watcher = [this](const NetPacket& packet) { inspect(packet); };
}

Inspector::~Inspector()
{
    g_Socket.watcher = nullptr;
    readLog();
    echoLog(true);
}

void Inspector::readLog()
{
    for (std::string& fault : engine::takeFaults()) faults_.push_back(std::move(fault));
    for (const std::string& line : takeLog()) {
        (file_.is_open() ? file_ : std::cerr) << line << std::endl;
        log_ += line + '\n';
    }
}

std::string Inspector::takeFaults(const std::vector<std::string>& serverComplaints)
{
    readLog();
    for (const std::string& complaint : serverComplaints) faults_.push_back("the server says: " + complaint);
    std::string all;
    for (const std::string& fault : std::exchange(faults_, {})) {
        const auto isPart = [&](const std::string& part) { return fault.find(part) != fault.npos; };
        if (std::ranges::none_of(tolerated_, isPart) && all.find(fault) == all.npos) all += (all.empty() ? "" : "; ") + fault;
    }
    return all;
}

void Inspector::inspect(const NetPacket& whole)
{
    const std::string packet = "packet " + std::to_string(whole.opcode());
    const std::string_view read = whole.bytes().substr(NetPacket::kHeader, whole.position() - NetPacket::kHeader);
    const bool isRefusal = read.size() == 2 && read != std::string_view("\0\0", 2);  // its result is enough
    if (!read.empty() && !isRefusal && whole.position() < whole.length())
        faults_.push_back(packet + " is longer than its reader reads");

    // Cut ones come after the whole one, so that what they spoil stays spoilt for the journey to see. A code comes again when
    // it is much longer or shorter: a refusal, an empty list, a full one.
    const PacketRoute* route = packetRoute(whole.opcode());
    if (!route || !kindsCut_.emplace(whole.opcode(), int(std::bit_width(whole.position() - NetPacket::kHeader))).second) return;
    readLog();
    const Effects before;
    readCuts(whole, *route);
    const Effects after;
    takeLog();
    engine::takeFaults();

    if (after.posts != before.posts) faults_.push_back(packet + ", cut short, posts a notification");
    if (after.requests != before.requests) faults_.push_back(packet + ", cut short, sends a request");
    if (after.screen != before.screen) faults_.push_back(packet + ", cut short, changes the screen");
}

}  // namespace desktop
