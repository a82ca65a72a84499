#include "sandbox/server/PracticeServer.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <utility>

namespace zav::sandbox {

namespace {
constexpr size_t kLargestFrame = 20479;

sockaddr_in here(uint16_t port)
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

int openSocket() { return ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }
}  // namespace

PracticeServer::PracticeServer(uint16_t port, const std::filesystem::path& folder)
    : handlers_(allHandlers(folder)), listener_(openSocket()), wakeUp_(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC))
{
    const int yes = 1;
    setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address = here(port);
    socklen_t size = sizeof address;
    if (bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener_, 16) != 0)
        throw std::runtime_error("the practice server can't use port " + std::to_string(port));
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
        for (Client& client : clients_) client.unsent += bytes;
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

void PracticeServer::beSilent(bool silent)
{
    std::lock_guard guard(lock_);
    silent_ = silent;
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
    for (Client& client : clients_) shutdown(client.socket, SHUT_RDWR);  // our thread closes it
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
            all.push_back({client.socket, short(POLLIN | (client.unsent.empty() ? 0 : POLLOUT)), 0});
        guard.unlock();
        poll(all.data(), all.size(), -1);
        uint64_t times;
        if (all[0].revents) (void)!read(wakeUp_, &times, sizeof times);
        guard.lock();

        accept();
        std::erase_if(clients_, [&](Client& client) {
            const bool isOver = !receive(client) || !flush(client);
            if (isOver) close(client.socket);
            return isOver;
        });
    }
}

void PracticeServer::accept()
{
    if (!isOpen_) return;
    for (int socket; (socket = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) {
        const int yes = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);  // pieces stay pieces
        clients_.push_back({socket});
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
        }
    }
}

bool PracticeServer::flush(Client& client)
{
    size_t sent = 0;
    while (sent < client.unsent.size()) {
        const size_t left = client.unsent.size() - sent;
        const ssize_t count =
            ::send(client.socket, client.unsent.data() + sent, piece_ ? std::min(piece_, left) : left, MSG_NOSIGNAL);
        if (count < 0 && errno != EAGAIN) return false;
        if (count < 0) break;
        sent += size_t(count);
        if (piece_) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    client.unsent.erase(0, sent);
    return true;
}

void PracticeServer::answer(Client& client, NetPacket& request)
{
    try {
        const auto handler = handlers_.find(request.opcode());
        PacketReader in(request);
        for (const PacketPtr& reply : handler != handlers_.end() ? handler->second(in, client.session) : answers_.to(request))
            client.unsent += reply->GetBuffToSend(kLargestFrame);
    } catch (const std::exception& error) {
        complaints_.push_back(error.what());
    }
}

void PracticeServer::wake()
{
    const uint64_t once = 1;
    (void)!write(wakeUp_, &once, sizeof once);
}

}  // namespace zav::sandbox
