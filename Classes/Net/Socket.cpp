#include "Net/Socket.h"

#include "Net/messages/awaitedReplies.h"
#include "Net/messages/wishes.h"
#include "core/Feature.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

Socket g_Socket;

static constexpr int64_t kLongestBacklog = 500, kLongestHold = 120'000;  // milliseconds

void Socket::Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds)
{
    forgetAwaitedReplies();
    heldUntil_ = 0;
    net_client::Connect(address, port, timeoutMilliseconds + 3000);
    engine::log("Connect Ip:%s", address.c_str());
}

void Socket::Disconnect()
{
    net_client::Disconnect();
    forgetAwaitedReplies();
}

void Socket::getPackage(float)
{
    fast_ = std::ranges::any_of(features(), [](const Feature* f) { return f->expectsManyPackets && f->expectsManyPackets(); });
    PacketPtr packet;
    for (int left = takenAtOnce(); left > 0 && (packet = GetRecvPacket()); --left) handle(*packet);
    if (!hasUnread())
        behindSince_.reset();
    else if (!behindSince_)
        behindSince_ = engine::tickMilliseconds();
    if (mayBeHeldBack())
        restartWaits();
    else if (!packet && isInFront())
        endOverdueWaits();
    endRests();
}

int Socket::takenAtOnce() const
{
    if (fast_) return 500;
    return behindSince_ && engine::tickMilliseconds() - *behindSince_ >= kLongestBacklog ? 20 : 1;
}

void Socket::setInFront(bool inFront)
{
    net_client::setInFront(inFront);
    const int64_t now = engine::tickMilliseconds();
    if (!inFront) {
        if (!mayBeHeldBack()) leftAt_ = now;  // else what he has missed is still to come
        return;
    }
    restartWaits();
    heldUntil_ = now + std::min(now - leftAt_, kLongestHold);
    heardBefore_ = traffic().replyBytes;
}

// A server that could not reach the phone for a minute tries again up to a minute later. Until then it takes requests, but its
// replies wait.
bool Socket::mayBeHeldBack() const { return engine::tickMilliseconds() < heldUntil_ && traffic().replyBytes == heardBefore_; }

void Socket::handle(NetPacket& packet)
{
    switch (packet.notice()) {
        case Notice::connected:
            return;  // the login road watches IsConnect()
        case Notice::failed:
            return engine::post(kGameServerUnreachable);
        case Notice::closed:
            forgetAwaitedReplies();
            return engine::post(kGameServerClosed);
        case Notice::none:
            break;
    }
    const bool wasUnanswered = isUnanswered(packet.opcode());
    const std::vector<uint16_t> answered = endWaitsFor(packet.opcode());  // before its reader, which may send the next one
    try {
        if (const PacketRoute* route = packetRoute(packet.opcode())) route->handle(packet);
        if (watcher) watcher(packet);
        packet.MoveReadPosToStart();
        if (scripts) scripts(packet);
    } catch (const PacketReadError&) {
        tellMissed(answered);  // the read has logged it, and only this packet is lost
    }
    if (!isUnanswered(packet.opcode())) endWishFor(packet.opcode());
    if (wasUnanswered || !answered.empty()) engine::post(kAwaitedChanged);
}

}  // namespace zav
