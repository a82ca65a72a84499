#pragma once
// A small web server on this machine, with a thread for each connection. Whoever starts it gives the raw answer to each
// request, and so can cut it, send a wrong one, or (with "") stay silent until the client gives up.
#include <atomic>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace zav::sandbox {

struct WebAnswer {
    WebAnswer(std::string bytes) : bytes(std::move(bytes)) {}
    WebAnswer(const char* bytes) : bytes(bytes) {}
    std::string bytes;
    size_t piece = 0;  // so many bytes at a time; 0 = all at once
    int pause = 20;    // milliseconds between them
};

class WebServer {
public:
    // Called from the connections' threads, several at once.
    using Answer = std::function<WebAnswer(const std::string& request)>;
    enum class Reach { thisMachine, everybody };

    // Port 0: a free one. Throws when the port is taken.
    explicit WebServer(Answer answer, uint16_t port = 0, Reach reach = Reach::thisMachine);
    ~WebServer();

    uint16_t port() const { return port_; }
    std::string url(const std::string& path = "", const std::string& host = "127.0.0.1") const
    {
        return "http://" + host + ":" + std::to_string(port_) + "/" + path;
    }
    std::vector<std::string> requests() const;  // the newest 1,000

    static std::string ok(const std::string& body, const std::string& headers = "", const std::string& status = "200 OK");

private:
    struct Connection {
        int socket;
        std::atomic<bool> isOver = false;
        std::thread thread = {};
    };
    void accept();
    void serve(int client);
    void forgetEnded(bool all);

    const Answer answer_;
    const int listener_;
    uint16_t port_ = 0;
    std::list<Connection> connections_;  // of the accepting thread
    mutable std::mutex lock_;            // guards requests_
    std::vector<std::string> requests_;
    std::thread accepting_;
};

// A request taken apart: "GET /login?account=a%26b" with its headers.
struct WebRequest {
    explicit WebRequest(const std::string& raw);
    std::string path, host;
    std::map<std::string, std::string> values, headers;            // headers by name in small letters
    const std::string& operator[](const std::string& name) const;  // a value of the query; "" when missing
};

}  // namespace zav::sandbox
