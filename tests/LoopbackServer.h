#pragma once
// A web server on this machine for one test. The test gives the raw answer to each request, and so can cut it, send a wrong
// one, or (with "") stay silent until the client gives up.
#include "engine/base/Scheduler.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>
#include <chrono>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class LoopbackServer {
public:
    using Answer = std::function<std::string(const std::string& request)>;

    explicit LoopbackServer(Answer answer) : answer_(std::move(answer)), listener_(socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {INADDR_ANY}, .sin_zero = {}};
        socklen_t length = sizeof address;
        if (bind(listener_, reinterpret_cast<sockaddr*>(&address), length) || listen(listener_, 64)) abort();
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &length);
        port_ = ntohs(address.sin_port);
        accepting_ = std::thread([this] { accept(); });
    }
    ~LoopbackServer()
    {
        shutdown(listener_, SHUT_RDWR);
        accepting_.join();
        for (Connection& c : connections_) {
            shutdown(c.socket, SHUT_RDWR);
            c.thread.join();
            close(c.socket);
        }
        close(listener_);
    }

    std::string url(const std::string& path = "", const std::string& host = "127.0.0.1") const
    {
        return "http://" + host + ":" + std::to_string(port_) + "/" + path;
    }
    std::vector<std::string> requests() const
    {
        std::lock_guard guard(lock_);
        return requests_;
    }

    static std::string ok(const std::string& body, const std::string& headers = "", const std::string& status = "200 OK")
    {
        return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
               headers + "\r\n" + body;
    }

private:
    struct Connection {
        int socket;
        std::thread thread;
    };

    void accept()
    {
        for (int client; (client = ::accept(listener_, nullptr, nullptr)) >= 0;) {
            Connection& c = connections_.emplace_back(Connection{client, {}});
            c.thread = std::thread([this, client] { serve(client); });
        }
    }

    void serve(int client)
    {
        std::string request;
        char bytes[4096];
        auto isWhole = [&] {
            size_t end = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            return end != request.npos &&
                   (length == request.npos || request.size() >= end + 4 + size_t(std::atoi(&request[length + 16])));
        };
        while (!isWhole()) {
            ssize_t got = recv(client, bytes, sizeof bytes, 0);
            if (got <= 0) return;
            request.append(bytes, size_t(got));
        }
        {
            std::lock_guard guard(lock_);
            requests_.push_back(request);
        }
        std::string answer = answer_(request);
        for (size_t sent = 0; sent < answer.size();) {
            ssize_t now = send(client, &answer[sent], answer.size() - sent, MSG_NOSIGNAL);
            if (now <= 0) return;
            sent += size_t(now);
        }
        if (answer.empty())
            while (recv(client, bytes, sizeof bytes, 0) > 0) {
            }
        shutdown(client, SHUT_RDWR);
    }

    Answer answer_;
    int listener_;
    int port_ = 0;
    std::list<Connection> connections_;
    mutable std::mutex lock_;  // guards requests_
    std::vector<std::string> requests_;
    std::thread accepting_;
};

// Turns the main loop until something on another thread has happened. False after 20 seconds.
template <class F>
bool turnUntil(F happened)
{
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!happened()) {
        if (std::chrono::steady_clock::now() > end) return false;
        engine::runScheduled(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
