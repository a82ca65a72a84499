#include "Net/net_client.h"

#include "Net/FrameReader.h"
#include "engine/base/Log.h"

#include <arpa/inet.h>
#include <linux/sockios.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <ctime>

namespace zav {

using namespace std::chrono;

namespace {
constexpr size_t kLargestFrame = 10240;  // that we send
constexpr uint32_t kPause = 1;           // millisecond after each turn, so that packets come and go in groups

milliseconds now() { return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()); }

void logTimeOfClosing()
{
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    engine::log("断开时间: hour:%d, minute:%d, second:%d", local.tm_hour, local.tm_min, local.tm_sec);
}
}  // namespace

// One attempt and the connection that comes of it.
struct net_client::Link {
    explicit Link(uint32_t attempt) : attempt(attempt), socket(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0))
    {
    }
    ~Link()
    {
        if (socket < 0) return;
        shutdown(socket, SHUT_RDWR);
        close(socket);
    }
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;

    void ask(bool regularly, int seconds)  // whether the other end is there, while nothing else goes to and fro
    {
        setsockopt(socket, IPPROTO_TCP, TCP_KEEPIDLE, &seconds, sizeof seconds);
        setsockopt(socket, IPPROTO_TCP, TCP_KEEPINTVL, &seconds, sizeof seconds);
        const int on = asks = regularly;
        setsockopt(socket, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on);
    }
    // When both ways were last seen alive: something came, be it only an answer to our asking, and of what was sent nothing
    // waits, or more was confirmed.
    milliseconds aliveAt()
    {
        tcp_info info{};
        socklen_t size = sizeof info;
        int waiting = 0;
        getsockopt(socket, IPPROTO_TCP, TCP_INFO, &info, &size);
        ioctl(socket, SIOCOUTQ, &waiting);
        const size_t confirmed = sent - size_t(waiting);
        if (waiting == 0 || confirmed != confirmed_) confirmedAt_ = now();
        confirmed_ = confirmed;
        const milliseconds heardAt = now() - milliseconds(std::min(info.tcpi_last_data_recv, info.tcpi_last_ack_recv));
        return std::min(heardAt, confirmedAt_);
    }
    void forgetUnsent() const  // closed without this, the socket goes on trying
    {
        const linger atOnce{.l_onoff = 1, .l_linger = 0};
        setsockopt(socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    }

    const uint32_t attempt;
    const int socket;
    bool asks = false;
    FrameReader frames;
    PacketQueue packets;  // just received
    std::string unsent;   // what is left of the frame being sent
    size_t sent = 0;      // bytes

private:
    size_t confirmed_ = 0;  // of those, at the last look
    milliseconds confirmedAt_{};
};

net_client::net_client(const Patience& patience) : patience_(patience) {}

net_client::~net_client()
{
    Stop();
    if (wakeUp_ >= 0) close(wakeUp_);
}

// --- the main thread

void net_client::Connect(const std::string& address, uint16_t port, uint32_t timeoutMilliseconds)
{
    {
        std::lock_guard guard(lock_);
        if (state_ == State::connecting) return;
        state_ = State::connecting;
        orders_ = {orders_.attempt + 1, address, port, timeoutMilliseconds};
        received_.clear();
        toSend_.clear();
        traffic_ = {};
        running_ = true;
    }
    inbox_.clear();
    // No sooner: processes that fork after the library has loaded, as the tour's do, would take each other's wake-ups.
    if (wakeUp_ < 0) wakeUp_ = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    if (!thread_.joinable()) thread_ = std::thread([this] { run(); });
    wake();
}

void net_client::Disconnect()
{
    {
        std::lock_guard guard(lock_);
        if (state_ != State::connecting && state_ != State::connected) return;
        state_ = State::idle;
        ++orders_.attempt;
        toSend_.clear();
    }
    wake();
}

bool net_client::IsConnect() const
{
    std::lock_guard guard(lock_);
    return state_ == State::connected;
}

bool net_client::isConnecting() const
{
    std::lock_guard guard(lock_);
    return state_ == State::connecting;
}

Traffic net_client::traffic() const
{
    std::lock_guard guard(lock_);
    return traffic_;
}

void net_client::setInFront(bool inFront)
{
    if (inFront == isInFront()) return;
    frontSince_ = inFront ? now().count() : kInBackground;
    wake();
}

int net_client::SendPacket(PacketPtr packet)
{
    {
        std::lock_guard guard(lock_);
        if (state_ != State::connected) {
            engine::log("网络已断开!发送协议号%d", packet->opcode());
            return -1;
        }
        toSend_.push_back(std::move(packet));
        ++traffic_.requests;
    }
    wake();
    return 0;
}

PacketPtr net_client::GetRecvPacket()
{
    if (inbox_.empty() && hasReceived_) {
        inbox_.clear();
        std::lock_guard guard(lock_);
        std::swap(inbox_, received_);
        hasReceived_ = false;
    }
    return inbox_.next();
}

void net_client::Stop()
{
    Disconnect();
    {
        std::lock_guard guard(lock_);
        running_ = false;
    }
    wake();
    if (thread_.joinable()) thread_.join();
}

void net_client::Sleep(uint32_t milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

// --- the network thread

void net_client::run()
{
    for (;;) {
        Orders orders;
        State state;
        {
            std::lock_guard guard(lock_);
            if (!running_) return;
            orders = orders_;
            state = state_;
        }
        if (state == State::connecting)
            serve(orders);
        else
            wait(-1, 0, -1);
    }
}

void net_client::serve(const Orders& orders)
{
    Link link(orders.attempt);
    if (!establish(link, orders)) {
        report(orders.attempt, State::idle, Notice::failed);
        return;
    }
    if (!report(orders.attempt, State::connected, Notice::connected)) return;
    while (isCurrent(orders.attempt)) {
        const bool inFront = isInFront();
        if (link.asks != inFront) link.ask(inFront, patience_.askEvery);
        const short writable = hasToSend(link) ? POLLOUT : 0;
        const int untilNextLook = inFront ? int(patience_.betweenLooks.count()) : -1;
        const short events = wait(link.socket, short(POLLIN | POLLPRI | writable), untilNextLook);
        bool isLost = (events & POLLPRI) || ((events & (POLLIN | POLLERR | POLLHUP)) && !receive(link));
        if (!isLost && isDead(link)) {
            link.forgetUnsent();
            isLost = true;
        }
        if (isLost) {
            if (report(orders.attempt, State::closed, Notice::closed)) logTimeOfClosing();
            return;
        }
        if (events & POLLOUT) send(link);
        if (!fast_) Sleep(kPause);
    }
}

bool net_client::establish(Link& link, const Orders& orders)
{
    sockaddr_in server{};
    server.sin_family = AF_INET;
    server.sin_port = htons(orders.port);
    if (inet_pton(AF_INET, orders.address.c_str(), &server.sin_addr) != 1) return false;
    if (connect(link.socket, reinterpret_cast<sockaddr*>(&server), sizeof server) == 0) return true;
    if (errno != EINPROGRESS) return false;

    const auto end = steady_clock::now() + seconds(orders.timeout / 1000);
    while (isCurrent(orders.attempt)) {
        const auto left = std::max(0ms, ceil<milliseconds>(end - steady_clock::now()));
        if (wait(link.socket, POLLOUT, int(left.count()))) {
            int error = 0;
            socklen_t size = sizeof error;
            return getsockopt(link.socket, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
        }
        if (left == 0ms) return false;
    }
    return false;
}

bool net_client::receive(Link& link)
{
    const std::span<char> room = link.frames.room();
    const ssize_t count = recv(link.socket, room.data(), room.size(), 0);
    if (count < 0 && (errno == EAGAIN || errno == EINTR)) return true;
    if (count < 0) engine::log("error_no: %d", errno);
    if (count <= 0) return false;

    const bool isSound = link.frames.take(size_t(count), link.packets);
    std::lock_guard guard(lock_);
    if (orders_.attempt == link.attempt) {
        traffic_.replyBytes += size_t(count);
        received_.add(link.packets);
        hasReceived_ = !received_.empty();
    }
    link.packets.clear();
    return isSound;
}

// Absences do not count, and one may have begun during the last wait.
bool net_client::isDead(Link& link) const
{
    const int64_t frontSince = frontSince_;
    return frontSince != kInBackground &&
           now() - std::max(link.aliveAt(), milliseconds(frontSince)) >= patience_.longestSilence;
}

bool net_client::hasToSend(const Link& link) const
{
    std::lock_guard guard(lock_);
    return !link.unsent.empty() || !toSend_.empty();
}

// One frame a turn. What the socket does not take stays for the next; that the connection is dead shows when receiving.
void net_client::send(Link& link)
{
    if (link.unsent.empty()) {
        PacketPtr packet;
        {
            std::lock_guard guard(lock_);
            if (orders_.attempt != link.attempt || toSend_.empty()) return;
            packet = std::move(toSend_.front());
            toSend_.pop_front();
        }
        link.unsent = packet->GetBuffToSend(kLargestFrame);
        if (link.unsent.empty())
            return engine::logFault("request %d is too long to send: %zu bytes", packet->opcode(), packet->length());
    }
    const ssize_t count = ::send(link.socket, link.unsent.data(), link.unsent.size(), MSG_NOSIGNAL);
    if (count <= 0) return;
    link.unsent.erase(0, size_t(count));
    link.sent += size_t(count);
}

bool net_client::report(uint32_t attempt, State state, Notice notice)
{
    std::lock_guard guard(lock_);
    if (orders_.attempt != attempt) return false;
    state_ = state;
    received_.add(notice);
    hasReceived_ = true;
    toSend_.clear();
    return true;
}

bool net_client::isCurrent(uint32_t attempt) const
{
    std::lock_guard guard(lock_);
    return orders_.attempt == attempt;
}

short net_client::wait(int socket, short events, int milliseconds)
{
    pollfd both[] = {{wakeUp_, POLLIN, 0}, {socket, events, 0}};  // a negative socket is passed over
    if (poll(both, 2, milliseconds) < 0) return 0;
    uint64_t times;
    if (both[0].revents) (void)!read(wakeUp_, &times, sizeof times);
    return both[1].revents;
}

void net_client::wake()
{
    const uint64_t once = 1;
    if (wakeUp_ >= 0) (void)!write(wakeUp_, &once, sizeof once);
}

}  // namespace zav
