#pragma once
// One libcurl transfer with the rules that hold for all of ours: http and https only, certificates verified, redirects
// followed, no proxy, given up when the server cannot be reached or falls silent.
#include <curl/curl.h>

#include <chrono>
#include <functional>
#include <string>

namespace engine {

// Whom https trusts from now on, in place of the system's list: certificates as PEM text. "" is the system's list again.
void trustCertificates(std::string pem);

CURLM* newMulti();  // drives many transfers; null when the library cannot start

class Transfer {  // any thread
public:
    explicit Transfer(const std::string& url, int connectSeconds = 5, int silentSeconds = 10);
    ~Transfer() { curl_easy_cleanup(curl_); }
    Transfer(const Transfer&) = delete;

    CURL* get() const { return curl_; }  // null when the library cannot start

    void setPatience(int silentSeconds) { patience_ = std::chrono::seconds(silentSeconds); }  // on its own thread

    // At least once a second, with the bytes of the body; the total is 0 while it is unknown. False ends the transfer.
    std::function<bool(int64_t received, int64_t total)> onProgress;

private:
    static int progress(void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent);
    bool hasFallenSilent(int64_t bytes);

    CURL* const curl_;
    std::chrono::seconds patience_;
    std::chrono::steady_clock::time_point lastHeard_;
    int64_t bytes_ = -1;  // -1: not connected yet
};

}  // namespace engine
