#pragma once
// HTTP on a worker thread, several requests at a time; the answer comes on the main thread, to a living owner only.
#include "engine/base/Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct HttpRequest {
    std::string url;
    bool post = false;
    std::string body;                  // of a POST
    std::vector<std::string> headers;  // "Name: value"
    int connectSeconds = 5;
    int silentSeconds = 10;  // given up after so long without a byte
    int wholeSeconds = 20;   // or after so long in all, even if it still drips; 0 = never
    int slowSeconds = 0;     // once it comes: only after so long below the slowest speed, silent or not
    int slowest = 0;         // bytes per second
    size_t largestBody = 8 << 20;
    int64_t bytesPerSecond = 0;  // speed limit; 0 = none
    bool isPatient = false;      // one of many: few are under way until their answers are taken, and others pass them
    // Every received piece, from the worker thread.
    std::function<void(std::string_view bytes)> onReceived = {};

    // Whatever is kept as a file takes its time, and may be as large as a phone can bear.
    static HttpRequest file(std::string url) { return {.url = std::move(url), .wholeSeconds = 0, .largestBody = 128 << 20}; }
};

inline constexpr int kPartOfAFile = 206;  // nobody asks for one here

struct HttpResponse {
    bool ok = false;  // answered with 200 to 299, and not with a part
    int status = 0;   // 0 when there was no answer at all
    std::string error;
    std::string body;
    std::string url;       // as asked
    bool trusted = false;  // came over verified https or from this machine, redirects included
};

class Http {
public:
    using Answer = std::function<void(const HttpResponse&)>;
    void send(Owner* owner, HttpRequest request, Answer f);
    void get(Owner* owner, std::string url, Answer f) { send(owner, {.url = std::move(url)}, std::move(f)); }
    void post(Owner* owner, std::string url, std::string body, Answer f)
    {
        send(owner, {.url = std::move(url), .post = true, .body = std::move(body)}, std::move(f));
    }
    // The same on the calling thread, for loading threads.
    static HttpResponse fetch(const HttpRequest& request);
    size_t running() const;
};

Http& http();

}  // namespace engine
