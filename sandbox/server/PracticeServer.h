#pragma once
// A game server for practice and tests, on this machine only and in a thread of its own. It answers from the text files of
// sandbox/server/answers, and through a Handler where an answer needs thought. It can also be told to misbehave.
#include "Net/FrameReader.h"
#include "sandbox/server/Answers.h"

#include <functional>
#include <list>
#include <mutex>
#include <thread>

namespace zav::sandbox {

// Who is at the other end of a connection.
struct Session {
    std::string user = {};  // "" until the login
    uint16_t area = 0;
    uint64_t role = 0;  // in the world; 0 until one is chosen
};

// Reads the request's body and returns the answer. Keeps what it has to remember in its own captures.
using Handler = std::function<std::vector<PacketPtr>(PacketReader& request, Session& session)>;
using Handlers = std::map<uint16_t, Handler>;
Handlers allHandlers(const std::filesystem::path& folder);  // sandbox/server/handlers.cpp
std::vector<PacketPtr> only(Request&& reply);               // an answer of one packet

class PracticeServer {
public:
    // Port 0: a free one. What outlives the server goes to the folder; without one it is forgotten.
    explicit PracticeServer(uint16_t port = 0, const std::filesystem::path& folder = {});
    ~PracticeServer();
    uint16_t port() const { return port_; }

    void push(uint16_t code, int times = 1);  // a prepared one
    void push(const NetPacket& packet, int times = 1);
    void send(std::string bytes);               // as they are
    std::vector<PacketPtr> takeRequests();      // what came in since the last call
    std::vector<std::string> takeComplaints();  // requests that it could not read or answer

    // --- misbehaving
    void beSilent(bool silent = true);  // reads requests and answers none
    void sendInPieces(size_t bytes);    // each on its way alone; 0 = whole again
    void hangUp();                      // on everybody
    void refuse();                      // new connections, at once
    void ignoreNewcomers();             // new connections get no answer at all

private:
    struct Client {
        int socket;
        FrameReader frames = {};
        Session session = {};
        std::string unsent = {};
    };

    void run();
    void accept();
    bool receive(Client& client);
    bool flush(Client& client);
    void answer(Client& client, NetPacket& request);
    void wake();

    std::mutex lock_;  // guards everything below but the thread
    const Answers answers_;
    const Handlers handlers_;
    std::list<Client> clients_;
    std::vector<int> fillers_;  // our own connections that keep the waiting room full
    std::vector<PacketPtr> requests_;
    std::vector<std::string> complaints_;
    const int listener_, wakeUp_;
    uint16_t port_ = 0;
    size_t piece_ = 0;
    bool running_ = true, isOpen_ = true, silent_ = false;
    std::thread thread_;
};

}  // namespace zav::sandbox
