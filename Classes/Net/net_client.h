#pragma once
// The TCP connection to the game server, with a thread of its own that connects, deciphers and sends. Only that thread touches
// the socket. The main thread leaves orders and takes packets under one lock, which nobody holds for long.
#include "Net/PacketQueue.h"

#include <atomic>
#include <chrono>
#include <deque>
#include <mutex>
#include <string>
#include <thread>

namespace zav {

// Of one connection so far. When both ends count the same, nothing is on its way.
struct Traffic {
    size_t requests = 0, replyBytes = 0;
    bool operator==(const Traffic&) const = default;
};

// With a link that may be dead. It is found within 20 s, as a look comes every second.
struct Patience {
    int askEvery = 5;  // seconds; an idle one
    std::chrono::milliseconds longestSilence{19'000}, betweenLooks{1000};
};

class net_client {
public:
    explicit net_client(const Patience& patience = {});
    virtual ~net_client();
    net_client(const net_client&) = delete;
    net_client& operator=(const net_client&) = delete;

    // Starts an attempt, unless one is under way; how it ends comes as a notice. What an earlier connection left unread goes.
    virtual void Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds);
    virtual void Disconnect();  // without a notice; what was received can still be read
    virtual bool IsConnect() const;
    bool isConnecting() const;

    // While the game is in front, a connection counts as lost when for 20 s nothing is heard on it, or nothing that was sent
    // is confirmed. What still waits then never arrives. In the background it keeps.
    virtual void setInFront(bool inFront);
    bool isInFront() const { return frontSince_ != kInBackground; }

    int SendPacket(PacketPtr packet);  // 0 when queued, -1 when there is no connection; takes the packet in both cases
    PacketPtr GetRecvPacket();         // the oldest received one, or null
    void Stop();                       // also ends the thread; Connect starts it again
    static void Sleep(uint32_t milliseconds);

    Traffic traffic() const;  // what was queued for sending, and what has arrived
    bool hasUnread() const { return !inbox_.empty() || hasReceived_; }

protected:
    std::atomic<bool> fast_ = false;  // many packets are coming: no pauses. The main thread writes it, the network thread reads

private:
    enum class State { idle, connecting, connected, closed };
    struct Orders {
        uint32_t attempt = 0;  // a new number with every Connect and Disconnect: what belongs to an older one is dropped
        std::string address = {};
        uint16_t port = 0;
        uint32_t timeout = 0;  // milliseconds
    };
    struct Link;

    // --- the network thread
    void run();
    void serve(const Orders& orders);
    bool establish(Link& link, const Orders& orders);
    bool receive(Link& link);
    bool isDead(Link& link) const;
    bool hasToSend(const Link& link) const;
    void send(Link& link);
    bool report(uint32_t attempt, State state, Notice notice);
    bool isCurrent(uint32_t attempt) const;
    short wait(int socket, short events, int milliseconds);  // for an event, the time's end or wake(); the socket's events
    void wake();

    const Patience patience_;
    mutable std::mutex lock_;  // guards what follows up to running_
    State state_ = State::idle;
    Orders orders_;
    PacketQueue received_;
    std::deque<PacketPtr> toSend_;
    Traffic traffic_;
    bool running_ = false;

    static constexpr int64_t kInBackground = -1;
    std::atomic<int64_t> frontSince_ = 0;    // steady milliseconds
    std::atomic<bool> hasReceived_ = false;  // written under the lock, so that an idle tick need not take it
    PacketQueue inbox_;                      // the main thread's own: all of received_, taken over when it runs empty
    int wakeUp_ = -1;
    std::thread thread_;
};

}  // namespace zav
