#include "engine/io/Http.h"

#include "engine/base/Scheduler.h"
#include "engine/io/Transfer.h"

#include <strings.h>
#include <algorithm>
#include <atomic>
#include <deque>
#include <list>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

namespace engine {

namespace {
constexpr size_t kAtOnce = 8;
constexpr int kPatientAtOnce = 6;

// A request with its transfer and the answer so far. Libcurl knows its address.
class Exchange {
public:
    Exchange(HttpRequest asked, int id = 0);
    Exchange(const Exchange&) = delete;
    ~Exchange() { curl_slist_free_all(headers_); }

    CURL* curl() const { return transfer_.get(); }
    HttpResponse finish(CURLcode result);
    const int id;

private:
    static size_t onHeader(char* data, size_t one, size_t length, void* self);
    static size_t onBody(char* data, size_t one, size_t length, void* self);
    bool isHopTrusted() const;

    const Errand errand_;
    HttpRequest request_;
    HttpResponse response_;
    char error_[CURL_ERROR_SIZE] = "";
    curl_slist* headers_ = nullptr;
    Transfer transfer_;
};

Exchange::Exchange(HttpRequest asked, int id)
    : id(id), request_(std::move(asked)), transfer_(request_.url, request_.connectSeconds, request_.silentSeconds)
{
    response_.url = request_.url;
    response_.trusted = true;  // until a hop says otherwise
    if (!curl()) return;
    for (const std::string& header : request_.headers) headers_ = curl_slist_append(headers_, header.c_str());
    curl_easy_setopt(curl(), CURLOPT_HTTPHEADER, headers_);
    curl_easy_setopt(curl(), CURLOPT_ERRORBUFFER, error_);
    curl_easy_setopt(curl(), CURLOPT_PRIVATE, this);
    curl_easy_setopt(curl(), CURLOPT_HEADERFUNCTION, onHeader);
    curl_easy_setopt(curl(), CURLOPT_HEADERDATA, this);
    curl_easy_setopt(curl(), CURLOPT_WRITEFUNCTION, onBody);
    curl_easy_setopt(curl(), CURLOPT_WRITEDATA, this);
    curl_easy_setopt(curl(), CURLOPT_ACCEPT_ENCODING, "identity");  // but what comes packed all the same is unpacked
    curl_easy_setopt(curl(), CURLOPT_TIMEOUT, long(request_.wholeSeconds));
    curl_easy_setopt(curl(), CURLOPT_LOW_SPEED_LIMIT, long(request_.slowest));
    curl_easy_setopt(curl(), CURLOPT_LOW_SPEED_TIME, long(request_.slowSeconds));
    curl_easy_setopt(curl(), CURLOPT_MAX_RECV_SPEED_LARGE, curl_off_t(request_.bytesPerSecond));
    // The library takes up to a hundred buffers at once, then pauses until the speed is right: after large ones for so long
    // that the server seems silent.
    if (request_.bytesPerSecond) curl_easy_setopt(curl(), CURLOPT_BUFFERSIZE, 1024L);
    if (!request_.post) return;
    curl_easy_setopt(curl(), CURLOPT_POST, 1L);
    curl_easy_setopt(curl(), CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
    curl_easy_setopt(curl(), CURLOPT_POSTFIELDS, request_.body.c_str());
}

// Each answer of a chain of redirects begins with a line of its own.
size_t Exchange::onHeader(char* data, size_t, size_t length, void* self)
{
    auto& exchange = *static_cast<Exchange*>(self);
    if (std::string_view(data, length).starts_with("HTTP/")) exchange.response_.trusted &= exchange.isHopTrusted();
    return length;
}

bool Exchange::isHopTrusted() const
{
    const char *scheme = nullptr, *url = nullptr;
    curl_easy_getinfo(curl(), CURLINFO_SCHEME, &scheme);
    curl_easy_getinfo(curl(), CURLINFO_EFFECTIVE_URL, &url);
    // This machine by its own names only: whoever answers for others in a public network leads them where he likes.
    const std::string_view from = url ? url : "";
    return (scheme && strcasecmp(scheme, "https") == 0) || from.starts_with("http://127.0.0.1:") ||
           from.starts_with("http://localhost:");
}

size_t Exchange::onBody(char* data, size_t, size_t length, void* self)
{
    auto& exchange = *static_cast<Exchange*>(self);
    if (exchange.response_.body.size() + length > exchange.request_.largestBody) return 0;  // ends it
    exchange.response_.body.append(data, length);
    if (exchange.request_.slowSeconds) exchange.transfer_.setPatience(exchange.request_.slowSeconds);
    if (exchange.request_.onReceived) exchange.request_.onReceived({data, length});
    return length;
}

HttpResponse Exchange::finish(CURLcode result)
{
    long status = 0;
    if (curl()) curl_easy_getinfo(curl(), CURLINFO_RESPONSE_CODE, &status);
    response_.status = int(status);
    response_.ok = result == CURLE_OK && status >= 200 && status < 300 && status != kPartOfAFile;
    response_.trusted &= status != 0;
    if (result == CURLE_ABORTED_BY_CALLBACK)
        response_.error = "the server fell silent";
    else if (result == CURLE_WRITE_ERROR)
        response_.error = "the answer is too large";
    else if (result != CURLE_OK)
        response_.error = *error_ ? error_ : curl_easy_strerror(result);
    else if (!response_.ok)
        response_.error = "HTTP status " + std::to_string(status);
    return std::move(response_);
}

void deliver(int id, const HttpResponse& response);

void deliverLater(int id, HttpResponse response)
{
    onMainThread([id, response = std::make_shared<HttpResponse>(std::move(response))] { deliver(id, *response); });
}

// One thread drives all transfers. A request costs little until its turn comes: with its transfer it takes much memory.
class Transfers {
public:
    struct Question {
        int id;
        HttpRequest request;
        Errand errand = {};
    };

    Transfers() : multi_(newMulti()), thread_([this] { run(); }) {}

    void add(Question question)
    {
        {
            std::lock_guard guard(lock_);
            waiting_.push_back(std::move(question));
        }
        curl_multi_wakeup(multi_);
    }

    void stop()
    {
        stopped_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
    }

private:
    void run()
    {
        while (!stopped_) {
            while (auto question = next()) start(std::move(*question));
            int running = 0;
            curl_multi_perform(multi_, &running);
            size_t before = running_.size();
            int left = 0;
            while (CURLMsg* message = curl_multi_info_read(multi_, &left))
                if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
            if (running_.size() == before) curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);  // add() wakes it
        }
        for (auto& [curl, exchange] : running_) curl_multi_remove_handle(multi_, curl);
        running_.clear();
    }

    std::optional<Question> next()
    {
        std::lock_guard guard(lock_);
        if (running_.size() >= kAtOnce || waiting_.empty()) return {};
        auto at = std::ranges::find_if(waiting_, [](const Question& one) { return !one.request.isPatient; });
        if (at == waiting_.end()) at = waiting_.begin();
        std::optional<Question> found = std::move(*at);
        waiting_.erase(at);
        return found;
    }

    void start(Question question)
    {
        auto exchange = std::make_unique<Exchange>(std::move(question.request), question.id);
        CURL* curl = exchange->curl();
        if (!curl) return deliverLater(question.id, exchange->finish(CURLE_FAILED_INIT));
        curl_multi_add_handle(multi_, curl);
        running_.emplace(curl, std::move(exchange));
    }

    void finish(CURL* curl, CURLcode result)
    {
        const auto exchange = std::move(running_.extract(curl).mapped());
        curl_multi_remove_handle(multi_, curl);
        deliverLater(exchange->id, exchange->finish(result));
    }

    CURLM* multi_;
    std::atomic<bool> stopped_ = false;
    std::mutex lock_;  // guards waiting_
    std::list<Question> waiting_;
    std::map<CURL*, std::unique_ptr<Exchange>> running_;
    std::thread thread_;
};

Transfers& transfers()
{
    static auto* only = new Transfers;
    // Ends before the libraries under it, which were started earlier, clean up at the end of the program.
    static const struct AtEnd {
        ~AtEnd() { only->stop(); }
    } atEnd;
    return *only;
}

// --- who waits for which answer; main thread

struct Asker {
    std::shared_ptr<Owner::Life> life;
    Http::Answer answer;
    bool isPatient;
};
std::map<int, Asker>& askers()
{
    static auto* all = new std::map<int, Asker>;
    return *all;
}

// A patient request begins when the answer to another has been taken: while the player is away nobody takes them, and a whole
// update would pile up in memory.
struct Patient {
    std::deque<std::pair<int, HttpRequest>> waiting;
    int underWay = 0;

    void begin()
    {
        for (; underWay < kPatientAtOnce && !waiting.empty(); waiting.pop_front()) {
            auto& [id, request] = waiting.front();
            if (askers().at(id).life->gone())
                askers().erase(id);  // nobody waits for it any more
            else
                transfers().add({id, std::move(request)}), ++underWay;
        }
    }
};
Patient& patient()
{
    static auto* all = new Patient;
    return *all;
}

void deliver(int id, const HttpResponse& response)
{
    const Asker asker = std::move(askers().extract(id).mapped());
    patient().underWay -= asker.isPatient;
    patient().begin();  // before the answer, which may throw
    if (asker.life->alive()) asker.answer(response);
}
}  // namespace

Http& http()
{
    static Http all;
    return all;
}

void Http::send(Owner* owner, HttpRequest request, Answer f)
{
    static int lastId = 0;
    int id = ++lastId;
    askers().emplace(id, Asker{owner->life(), std::move(f), request.isPatient});
    if (!request.isPatient) return transfers().add({id, std::move(request)});
    patient().waiting.emplace_back(id, std::move(request));
    patient().begin();
}

HttpResponse Http::fetch(const HttpRequest& request)
{
    Exchange exchange(request);
    return exchange.finish(exchange.curl() ? curl_easy_perform(exchange.curl()) : CURLE_FAILED_INIT);
}

size_t Http::running() const { return askers().size() - patient().waiting.size(); }

}  // namespace engine
