#pragma once
// A game server for practice and tests, on this machine only and in a thread of its own. It answers from the text files of
// sandbox/server/answers, and through a Service where an answer needs thought. It can also be told to misbehave.
#include "Net/FrameReader.h"
#include "Net/net_client.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Visit.h"

#include <functional>
#include <list>
#include <mutex>
#include <optional>
#include <thread>

namespace zav::sandbox {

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

    // For journeys and tests, between two requests: looks at the role that is in the world or changes it, or sets up roles.
    void withVisit(const std::function<void(Visit&)>& act);  // throws when no role is in the world
    void withRealm(const std::function<void(Realm&)>& act);
    // For the web services: also while the role is away. False when there is no such role.
    bool withRole(uint64_t roleId, const std::function<void(Visit&)>& act);
    // For playing in step: does now what the clock asks for, and tells what the newest client has asked and was sent.
    std::optional<Traffic> catchUp();

    // --- misbehaving
    void beSilent(bool silent = true);  // reads requests and answers none
    void holdReplies(bool holds);       // answers, but sends nothing until it is let go
    void lag(unsigned seed);            // World::lag
    bool isReplyLate();                 // the newest client still waits for what it has asked for
    void refuseNextRequest(uint16_t result);
    void repeatAnOldPacket();         // one of the last that a role in the world was sent
    void sendInPieces(size_t bytes);  // each on its way alone; 0 = whole again
    void hangUp();                    // on everybody
    void refuse();                    // new connections, at once
    void ignoreNewcomers();           // new connections get no answer at all

private:
    struct Late {
        int64_t due;  // by tickMilliseconds()
        std::string bytes;
    };
    struct Client {
        int socket;
        Visit visit;
        FrameReader frames = {};
        std::deque<Late> late = {};
        int64_t awaitedUntil = 0;
        std::string unsent = {};
        Traffic done = {};
        std::deque<std::string> lastFrames = {};
        bool isHungUp = false;
    };

    void run();
    void accept();
    bool receive(Client& client);
    bool flush(Client& client);
    void answer(Client& client, NetPacket& request);
    void serve(Client& client, const std::function<void()>& act, uint16_t request = 0);
    void reorder(std::vector<PacketPtr>& packets, uint16_t reply) const;
    void keepTime(Client& client);
    void send(Client& client, std::string bytes);
    static void sendWhatIsDue(Client& client);
    void saveSoon();
    void wake();

    std::mutex lock_;     // guards everything below but the thread
    const int listener_;  // first: whoever had the port until now was saving the realm
    const Answers answers_;
    Realm realm_;
    std::chrono::steady_clock::time_point savedAt_;
    std::list<Client> clients_;
    std::vector<int> fillers_;  // our own connections that keep the waiting room full
    std::vector<PacketPtr> requests_;
    std::vector<std::string> complaints_;
    const int wakeUp_;
    uint16_t port_ = 0;
    uint16_t nextRefusal_ = 0;
    unsigned lag_ = 0;
    size_t piece_ = 0;
    bool running_ = true, isOpen_ = true, silent_ = false, holds_ = false, isUnsaved_ = false;
    std::thread thread_;
};

}  // namespace zav::sandbox
