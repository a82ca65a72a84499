#pragma once
// The one connection to the game server. Its thread connects, deciphers and sends; the main thread talks to it through two
// queues. Everything received enters the game in getPackage(), on the main thread.
#include "Net/NetPacket.h"

#include <memory>
#include <string>

namespace zav {

class net_client {
public:
    net_client();
    virtual ~net_client();

    // Connected at once: 1, else 0. How an attempt ends comes as a notice.
    virtual int Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds);
    virtual void Disconnect();
    virtual bool IsConnect() const;
    bool isConnecting() const;

    int SendPacket(PacketPtr packet);  // 0 when queued, -1 when there is no connection; takes the packet in both cases
    PacketPtr GetRecvPacket();         // the oldest received one, or null
    void Stop();

private:
    struct Connection;
    std::unique_ptr<Connection> connection_;
};

class Socket : public net_client {
public:
    int Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds) override;
    void getPackage(float seconds = 0);  // the packet pump: one packet a call, up to 500 in fast mode
};

extern Socket g_Socket;
inline int SendPacket(PacketPtr packet) { return g_Socket.SendPacket(std::move(packet)); }

}  // namespace zav
