#pragma once
// The game's one connection, and the packet pump: everything received enters the game in getPackage(), on the main thread.
// A packet goes to the feature that claims its operation code, then to the scripts, and is gone after that.
#include "Net/net_client.h"

#include <functional>
#include <optional>

namespace zav {

inline constexpr std::string_view kGameServerClosed = "NOTE_GAME_SERVER_CLOSED";  // the connection is lost
inline constexpr std::string_view kGameServerUnreachable = "NOTE_SOCKET_SERVER_CONNECTED_FAILED";

class Socket : public net_client {
public:
    void Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds) override;  // waits 3 s longer
    void Disconnect() override;
    void setInFront(bool inFront) override;
    // Called at every fast tick: takes one packet, up to 500 when many are expected, and up to 20 when some have waited without
    // a break for half a second, until none is left.
    void getPackage(float seconds = 0);

    std::function<void(NetPacket&)> scripts = {};        // sees every packet last, from its first body byte
    std::function<void(const NetPacket&)> watcher = {};  // sees a packet as its feature has left it; for the tour
    std::function<void()> logOut = {};                   // the account was logged in from elsewhere

private:
    int takenAtOnce() const;
    bool mayBeHeldBack() const;
    void handle(NetPacket& packet);

    std::optional<int64_t> behindSince_;  // the first tick that left packets behind
    int64_t leftAt_ = 0, heldUntil_ = 0;  // the app; replies, at the latest
    size_t heardBefore_ = 0;              // bytes, when it came back
};

extern Socket g_Socket;
inline int SendPacket(PacketPtr packet) { return g_Socket.SendPacket(std::move(packet)); }

}  // namespace zav
