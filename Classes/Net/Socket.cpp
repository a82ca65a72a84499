#include "Net/Socket.h"

#include "Net/messages/awaitedReplies.h"
#include "core/Feature.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

Socket g_Socket;

void Socket::Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds)
{
    forgetAwaitedReplies();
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
    for (int left = fast_ ? 500 : 1; left > 0; --left) {
        const PacketPtr packet = GetRecvPacket();
        if (!packet) return;
        handle(*packet);
    }
}

void Socket::handle(NetPacket& packet)
{
    switch (packet.notice()) {
        case Notice::connected:
            return;  // the login road watches IsConnect()
        case Notice::failed:
            return engine::post("NOTE_SOCKET_SERVER_CONNECTED_FAILED");
        case Notice::closed:
            forgetAwaitedReplies();
            return engine::post("NOTE_GAME_SERVER_CLOSED");
        case Notice::none:
            break;
    }
    const bool wasAwaited = endWaitFor(packet.opcode());  // before its reader, which may send the next one
    try {
        if (const PacketRoute* route = packetRoute(packet.opcode())) route->handle(packet);
        if (watcher) watcher(packet);
        packet.MoveReadPosToStart();
        if (scripts) scripts(packet);
    } catch (const PacketReadError&) {
        // The read has logged it. Only this packet is lost.
    }
    if (wasAwaited) engine::post(kAwaitedChanged);
}

}  // namespace zav
