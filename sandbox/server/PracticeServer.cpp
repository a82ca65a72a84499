#include "sandbox/server/PracticeServer.h"

#include "sandbox/lag.h"
#include "sandbox/server/Service.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <utility>

namespace zav::sandbox {

namespace {
constexpr size_t kLargestFrame = 20479;
constexpr size_t kFramesKept = 64;
constexpr uint16_t kLastOfLogin = 7, kNewMap = 11, kQuitCopy = 21;
constexpr int kLookAtClock = 20;  // milliseconds

sockaddr_in here(uint16_t port)
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

const Handler* handlerOf(uint16_t code)
{
    for (const Service* service : services())
        if (service->handlers.contains(code)) return &service->handlers.at(code);
    return nullptr;
}

int openSocket() { return ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }

int listenOn(uint16_t port)
{
    const int listener = openSocket(), yes = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    const sockaddr_in address = here(port);
    if (bind(listener, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 && listen(listener, 16) == 0)
        return listener;
    const int why = errno;
    close(listener);
    throw std::runtime_error("port " + std::to_string(port) + ": " + std::strerror(why));
}
}  // namespace

PracticeServer::PracticeServer(uint16_t port, const std::filesystem::path& folder)
    : listener_(listenOn(port)),
      realm_(folder.empty() ? folder : folder / "roles.json"),
      wakeUp_(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC))
{
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { run(); });
}

PracticeServer::~PracticeServer()
{
    {
        std::lock_guard guard(lock_);
        running_ = false;
    }
    wake();
    thread_.join();
    if (isUnsaved_) realm_.save();
    for (const Client& client : clients_) close(client.socket);
    for (int filler : fillers_) close(filler);
    close(listener_);
    close(wakeUp_);
}

void PracticeServer::push(uint16_t code, int times)
{
    for (const Line& prepared : answers_.pushes)
        if (prepared.code == code) push(*prepared.packet(), times);
}

void PracticeServer::push(const NetPacket& packet, int times)
{
    const std::string frame = packet.GetBuffToSend(kLargestFrame);
    std::string all;
    for (; times > 0; --times) all += frame;
    send(std::move(all));
}

void PracticeServer::send(std::string bytes)
{
    {
        std::lock_guard guard(lock_);
        accept();  // whoever has connected just now gets it too
        for (Client& client : clients_) send(client, bytes);
    }
    wake();
}

std::vector<PacketPtr> PracticeServer::takeRequests()
{
    std::lock_guard guard(lock_);
    return std::exchange(requests_, {});
}

std::vector<std::string> PracticeServer::takeComplaints()
{
    std::lock_guard guard(lock_);
    return std::exchange(complaints_, {});
}

void PracticeServer::withVisit(const std::function<void(Visit&)>& act)
{
    std::lock_guard guard(lock_);
    const auto client = std::find_if(clients_.rbegin(), clients_.rend(), [](const Client& c) { return c.visit.isInWorld(); });
    if (client == clients_.rend()) throw std::runtime_error("no role is in the world");
    serve(*client, [&] { act(client->visit); });
    isUnsaved_ = true;
    wake();
}

void PracticeServer::withRealm(const std::function<void(Realm&)>& act)
{
    std::lock_guard guard(lock_);
    act(realm_);
    isUnsaved_ = true;
}

bool PracticeServer::withRole(uint64_t roleId, const std::function<void(Visit&)>& act)
{
    std::lock_guard guard(lock_);
    Role* role = realm_.find(roleId);
    if (!role) return false;
    const auto plays = [&](const Client& client) { return client.visit.isInWorld() && &client.visit.role() == role; };
    if (const auto client = std::find_if(clients_.rbegin(), clients_.rend(), plays); client != clients_.rend()) {
        serve(*client, [&] { act(client->visit); });
    } else {
        Visit unheard(realm_);
        unheard.enter(*role);
        act(unheard);
    }
    isUnsaved_ = true;
    wake();
    return true;
}

std::optional<Traffic> PracticeServer::catchUp()
{
    std::lock_guard guard(lock_);
    if (clients_.empty() || clients_.back().isHungUp) return {};
    Client& client = clients_.back();
    keepTime(client);
    if (!client.unsent.empty()) wake();
    return Traffic{client.done.requests, client.done.replyBytes + (holds_ ? 0 : client.unsent.size())};
}

void PracticeServer::beSilent(bool silent)
{
    std::lock_guard guard(lock_);
    silent_ = silent;
}

void PracticeServer::holdReplies(bool holds)
{
    std::lock_guard guard(lock_);
    holds_ = holds;
    wake();
}

void PracticeServer::lag(unsigned seed)
{
    std::lock_guard guard(lock_);
    lag_ = seed;
}

bool PracticeServer::isReplyLate()
{
    std::lock_guard guard(lock_);
    return !clients_.empty() && clients_.back().awaitedUntil > engine::tickMilliseconds();
}

void PracticeServer::refuseNextRequest(uint16_t result)
{
    std::lock_guard guard(lock_);
    nextRefusal_ = result;
}

void PracticeServer::repeatAnOldPacket()
{
    std::lock_guard guard(lock_);
    for (Client& client : clients_)
        if (!client.lastFrames.empty()) send(client, client.lastFrames[size_t(realm_.roll(int(client.lastFrames.size())))]);
    wake();
}

void PracticeServer::sendInPieces(size_t bytes)
{
    std::lock_guard guard(lock_);
    piece_ = bytes;
}

void PracticeServer::hangUp()
{
    std::lock_guard guard(lock_);
    accept();
    for (Client& client : clients_) {
        shutdown(client.socket, SHUT_RDWR);  // our thread closes it
        client.isHungUp = true;
    }
}

void PracticeServer::refuse()
{
    std::lock_guard guard(lock_);
    isOpen_ = false;
    shutdown(listener_, SHUT_RDWR);
}

void PracticeServer::ignoreNewcomers()
{
    std::lock_guard guard(lock_);
    isOpen_ = false;
    listen(listener_, 0);  // a waiting room for one; the system lets nobody else get through
    for (int i = 0; i < 3; ++i) {
        const sockaddr_in address = here(port_);
        fillers_.push_back(openSocket());
        (void)!connect(fillers_.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address);
    }
}

// --- the server's thread

void PracticeServer::run()
{
    std::unique_lock guard(lock_);
    while (running_) {
        std::vector<pollfd> all{{wakeUp_, POLLIN, 0}, {isOpen_ ? listener_ : -1, POLLIN, 0}};
        for (Client& client : clients_)
            all.push_back({client.socket, short(POLLIN | (client.unsent.empty() || holds_ ? 0 : POLLOUT)), 0});
        guard.unlock();
        poll(all.data(), all.size(), kLookAtClock);
        uint64_t times;
        if (all[0].revents) (void)!read(wakeUp_, &times, sizeof times);
        guard.lock();

        accept();
        std::erase_if(clients_, [&](Client& client) {
            keepTime(client);
            const bool isOver = !receive(client) || !flush(client);
            if (isOver) close(client.socket);
            return isOver;
        });
        saveSoon();
    }
}

void PracticeServer::accept()
{
    if (!isOpen_) return;
    for (int socket; (socket = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) {
        const int yes = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);  // pieces stay pieces
        clients_.push_back({socket, Visit(realm_)});
    }
}

bool PracticeServer::receive(Client& client)
{
    for (;;) {
        const std::span<char> room = client.frames.room();
        const ssize_t count = recv(client.socket, room.data(), room.size(), 0);
        if (count < 0 && errno == EAGAIN) return true;
        PacketQueue packets;
        if (count <= 0 || !client.frames.take(size_t(count), packets)) return false;
        while (PacketPtr packet = packets.next()) {
            if (!silent_) answer(client, *packet);
            requests_.push_back(std::move(packet));
            ++client.done.requests;
        }
    }
}

bool PracticeServer::flush(Client& client)
{
    size_t sent = 0;
    while (sent < client.unsent.size() && !holds_) {
        const size_t left = client.unsent.size() - sent;
        const ssize_t count =
            ::send(client.socket, client.unsent.data() + sent, piece_ ? std::min(piece_, left) : left, MSG_NOSIGNAL);
        if (count < 0 && errno != EAGAIN) return false;
        if (count < 0) break;
        sent += size_t(count);
        if (piece_) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    client.unsent.erase(0, sent);
    client.done.replyBytes += sent;
    return true;
}

void PracticeServer::answer(Client& client, NetPacket& request)
{
    isUnsaved_ = true;
    const auto act = [&] {
        if (nextRefusal_ && request.opcode() > kLastOfLogin)
            return client.visit.refuse(request.opcode(), std::exchange(nextRefusal_, 0));
        const Handler* handler = handlerOf(request.opcode());
        if (!handler) {
            for (const PacketPtr& reply : answers_.to(request)) send(client, reply->GetBuffToSend(kLargestFrame));
            return;
        }
        const std::string name = "request " + std::to_string(request.opcode());
        try {
            PacketReader in(request);
            (*handler)(in, client.visit);
        } catch (const std::exception& error) {
            throw std::runtime_error(name + ": " + error.what());
        }
        if (request.position() != request.length()) throw std::runtime_error(name + " is longer than its handler reads");
    };
    serve(client, act, request.opcode());
}

void PracticeServer::serve(Client& client, const std::function<void()>& act, uint16_t request)
{
    try {
        act();
    } catch (const std::exception& error) {
        complaints_.push_back(error.what());
    }
    std::vector<PacketPtr> packets = client.visit.takePackets();
    if (lag_ && request > kLastOfLogin) reorder(packets, request);
    std::string all;
    for (const PacketPtr& packet : packets) {
        std::string frame = packet->GetBuffToSend(kLargestFrame);
        if (frame.empty()) complaints_.push_back("packet " + std::to_string(packet->opcode()) + " is too long to send");
        all += frame;
        isUnsaved_ = true;
        if (packet->opcode() > kLastOfLogin) client.lastFrames.push_back(std::move(frame));
        if (client.lastFrames.size() > kFramesKept) client.lastFrames.pop_front();
    }
    if (!all.empty()) send(client, std::move(all));
}

// What belongs to a new map has to follow the message that brings the hero there.
void PracticeServer::reorder(std::vector<PacketPtr>& packets, uint16_t reply) const
{
    const auto bringsMap = [](const PacketPtr& packet) { return packet->opcode() == kNewMap || packet->opcode() == kQuitCopy; };
    if (std::ranges::any_of(packets, bringsMap)) return;
    const bool isLast = isReplyLast(lag_);
    std::ranges::stable_partition(packets, [&](const PacketPtr& packet) { return (packet->opcode() == reply) != isLast; });
}

// Nobody waits for what it sends: it comes unasked.
void PracticeServer::keepTime(Client& client)
{
    const int64_t awaitedUntil = client.awaitedUntil;
    if (!silent_) serve(client, [&] { client.visit.keepTime(); });
    client.awaitedUntil = awaitedUntil;
    sendWhatIsDue(client);
}

void PracticeServer::send(Client& client, std::string bytes)
{
    const int64_t before = client.late.empty() ? 0 : client.late.back().due;
    client.awaitedUntil = std::max(before, arrival(lag_));
    client.late.push_back({client.awaitedUntil, std::move(bytes)});
    sendWhatIsDue(client);
}

void PracticeServer::sendWhatIsDue(Client& client)
{
    for (; !client.late.empty() && client.late.front().due <= engine::tickMilliseconds(); client.late.pop_front())
        client.unsent += client.late.front().bytes;
}

// Not after every request: a walking hero sends several a second.
void PracticeServer::saveSoon()
{
    const auto now = std::chrono::steady_clock::now();
    if (!isUnsaved_ || now - savedAt_ < std::chrono::seconds(1)) return;
    realm_.save();
    savedAt_ = now;
    isUnsaved_ = false;
}

void PracticeServer::wake()
{
    const uint64_t once = 1;
    (void)!write(wakeUp_, &once, sizeof once);
}

}  // namespace zav::sandbox
