#pragma once
// The operator's web services for practice and tests, on this machine only: account centre, server list, account login,
// binding, bills and their payment, gift codes, support, web pages, and the files of a resource server. They can be told to
// fail.
#include "sandbox/services/AccountCentre.h"

namespace zav::sandbox {

class PracticeServer;

enum class Fault {
    notFound,   // 404
    empty,      // 200, and nothing
    wrongSign,  // of the account centre
    slow,       // a few bytes every 20 ms
    half,       // the connection ends in the middle
    silent,     // no answer at all
};

class WebServices {
public:
    // In `folder`: accounts.json, and below files/ what is to be served beside sandbox/services/files, or in its place:
    // files/resources/manifest.xml.
    WebServices(std::filesystem::path folder, PracticeServer& game, uint16_t port = 0);
    ~WebServices() { lag(0); }

    uint16_t port() const { return server_.port(); }
    std::string host(const std::string& name = "127.0.0.1") const { return name + ":" + std::to_string(port()); }
    std::filesystem::path files() const { return folder_ / "files"; }

    // Requests whose host and path hold this text fail so many times: "/login/login.php", "localhost", "" = all.
    void fail(const std::string& part, Fault fault, int times = 1 << 30);
    void recover();
    // World::lag, but for the files. What is late comes together, and with the first file that is asked for: so the tour can
    // tell when all that is under way in the game waits for the clock.
    void lag(unsigned seed);
    size_t late();                                                         // so many answers wait for the clock
    std::vector<WebRequest> requests(const std::string& part = "") const;  // so far

private:
    WebAnswer answer(const WebRequest& request);
    void waitForItsTime();
    std::string find(const WebRequest& request);
    std::string serverList(const WebRequest& request);
    std::string accountLogin(const WebRequest& request);
    std::string bindAccount(const WebRequest& request);
    std::string billNumber(const WebRequest& request);
    std::string payBill(const WebRequest& request);
    std::string giftCode(const WebRequest& request);
    std::string listQuestions(const WebRequest& request);
    std::string takeQuestion(const WebRequest& request);
    std::string file(const std::string& path) const;

    struct Bill {
        uint64_t role;
        int payLevel;
    };
    struct Failing {
        std::string part;
        Fault fault;
        int times;
    };

    const std::filesystem::path folder_;
    PracticeServer& game_;
    AccountCentre accounts_;
    std::mutex lock_;  // guards what follows
    std::vector<Failing> failing_;
    std::map<std::string, std::vector<std::string>> questions_;  // by player
    std::map<std::string, Bill> unpaid_;                         // by number
    int bills_ = 0;
    unsigned lag_ = 0;
    size_t late_ = 0;
    int64_t due_ = 0, fileSentAt_ = 0;  // by tickMilliseconds()
    WebServer server_;                  // last: ends before what it uses
};

}  // namespace zav::sandbox
