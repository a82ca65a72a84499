#include "sandbox/services/WebServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <sstream>
#include <stdexcept>

namespace zav::sandbox {

static constexpr size_t kMostRemembered = 1000;

WebServer::WebServer(Answer answer, uint16_t port, Reach reach)
    : answer_(std::move(answer)), listener_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(reach == Reach::everybody ? INADDR_ANY : INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    const int yes = 1;
    setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener_, 64) != 0) {
        const int why = errno;
        close(listener_);
        throw std::runtime_error("port " + std::to_string(port) + ": " + std::strerror(why));
    }
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    accepting_ = std::thread([this] { accept(); });
}

WebServer::~WebServer()
{
    shutdown(listener_, SHUT_RDWR);
    accepting_.join();
    forgetEnded(true);
    close(listener_);
}

std::vector<std::string> WebServer::requests() const
{
    std::lock_guard guard(lock_);
    return requests_;
}

std::string WebServer::ok(const std::string& body, const std::string& headers, const std::string& status)
{
    return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers +
           "\r\n" + body;
}

void WebServer::accept()
{
    for (int client; (client = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        forgetEnded(false);
        Connection& connection = connections_.emplace_back(client);
        connection.thread = std::thread([this, &connection] {
            serve(connection.socket);
            shutdown(connection.socket, SHUT_RDWR);
            connection.isOver = true;
        });
    }
}

void WebServer::forgetEnded(bool all)
{
    connections_.remove_if([&](Connection& connection) {
        if (!all && !connection.isOver) return false;
        shutdown(connection.socket, SHUT_RDWR);
        connection.thread.join();
        close(connection.socket);
        return true;
    });
}

static bool isWhole(const std::string& request)
{
    const size_t end = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
    return end != request.npos &&
           (length == request.npos || request.size() >= end + 4 + size_t(std::atoi(&request[length + 16])));
}

void WebServer::serve(int client)
{
    std::string request;
    char bytes[4096];
    while (!isWhole(request)) {
        const ssize_t got = recv(client, bytes, sizeof bytes, 0);
        if (got <= 0) return;
        request.append(bytes, size_t(got));
    }
    {
        std::lock_guard guard(lock_);
        if (requests_.size() == kMostRemembered) requests_.erase(requests_.begin());
        requests_.push_back(request);
    }
    const WebAnswer answer = answer_(request);
    for (size_t sent = 0; sent < answer.bytes.size();) {
        const size_t left = answer.bytes.size() - sent;
        const ssize_t now = send(client, &answer.bytes[sent], answer.piece ? std::min(left, answer.piece) : left, MSG_NOSIGNAL);
        if (now <= 0) return;
        sent += size_t(now);
        if (sent < answer.bytes.size()) std::this_thread::sleep_for(std::chrono::milliseconds(answer.pause));
    }
    if (answer.bytes.empty())
        while (recv(client, bytes, sizeof bytes, 0) > 0) {
        }
}

static std::string decoded(const std::string& text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] == '%' && i + 2 < text.size()) {
            plain += char(std::strtol(text.substr(i + 1, 2).c_str(), nullptr, 16));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    return plain;
}

WebRequest::WebRequest(const std::string& raw)
{
    std::istringstream lines(raw);
    std::string method, address, line;
    lines >> method >> address;
    std::getline(lines, line);
    while (std::getline(lines, line) && line.size() > 1) {
        const size_t colon = line.find(':');
        if (colon == line.npos) continue;
        std::string name = line.substr(0, colon);
        std::ranges::transform(name, name.begin(), [](char c) { return char(std::tolower(uint8_t(c))); });
        const size_t begin = line.find_first_not_of(' ', colon + 1), end = line.find_last_not_of("\r ");
        headers[name] = begin <= end ? line.substr(begin, end - begin + 1) : "";
    }
    host = headers["host"];

    const size_t question = address.find('?');
    path = decoded(address.substr(0, question));
    if (question == address.npos) return;
    std::istringstream pairs(address.substr(question + 1));
    for (std::string pair; std::getline(pairs, pair, '&');) {
        const size_t equals = pair.find('=');
        if (equals != pair.npos) values[pair.substr(0, equals)] = decoded(pair.substr(equals + 1));
    }
}

const std::string& WebRequest::operator[](const std::string& name) const
{
    static const std::string missing;
    const auto found = values.find(name);
    return found == values.end() ? missing : found->second;
}

}  // namespace zav::sandbox
