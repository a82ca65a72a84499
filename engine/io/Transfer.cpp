#include "engine/io/Transfer.h"

#include <csignal>
#include <mutex>
#include <utility>

namespace engine {

// Seconds for names and idle connections. Until the player has logged in, a public network leads every name to its own page.
static constexpr long kRemembered = 5;

static bool startLibrary()
{
    // A peer that closes during a write to it would otherwise end the program.
    struct sigaction now;
    if (sigaction(SIGPIPE, nullptr, &now) == 0 && now.sa_handler == SIG_DFL) std::signal(SIGPIPE, SIG_IGN);
    return curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
}

static bool hasLibrary()
{
    static const bool started = startLibrary();
    return started;
}

static CURL* newHandle() { return hasLibrary() ? curl_easy_init() : nullptr; }

CURLM* newMulti() { return hasLibrary() ? curl_multi_init() : nullptr; }

static std::mutex certificatesLock;
static std::string& certificates()
{
    static auto* pem = new std::string;
    return *pem;
}

void trustCertificates(std::string pem)
{
    const std::lock_guard guard(certificatesLock);
    certificates() = std::move(pem);
}

static void useCertificates(CURL* curl)
{
    const std::lock_guard guard(certificatesLock);
    if (certificates().empty()) return;
    curl_blob blob{certificates().data(), certificates().size(), CURL_BLOB_COPY};
    curl_easy_setopt(curl, CURLOPT_CAINFO_BLOB, &blob);
    curl_easy_setopt(curl, CURLOPT_CAPATH, nullptr);
}

Transfer::Transfer(const std::string& url, int connectSeconds, int silentSeconds) : curl_(newHandle()), patience_(silentSeconds)
{
    CURL* curl = curl_;
    if (!curl) return;
    useCertificates(curl);
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_PROXY, "");
    curl_easy_setopt(curl, CURLOPT_USERAGENT, "zav");  // some servers refuse whoever gives no name
    // HTTP/2 sends all answers down one connection, where one with a speed limit holds up the others.
    curl_easy_setopt(curl, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, long(connectSeconds));
    curl_easy_setopt(curl, CURLOPT_DNS_CACHE_TIMEOUT, kRemembered);
    curl_easy_setopt(curl, CURLOPT_MAXAGE_CONN, kRemembered);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, progress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);    // signals and threads do not mix
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // never waits for a slow name server at the end
}

int Transfer::progress(void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent)
{
    Transfer& transfer = *static_cast<Transfer*>(self);
    return transfer.hasFallenSilent(received + sent) || (transfer.onProgress && !transfer.onProgress(received, total));
}

// The library's own limit looks at an average over five seconds, and so comes five seconds late.
bool Transfer::hasFallenSilent(int64_t bytes)
{
    curl_off_t connectedAfter = 0;
    curl_easy_getinfo(curl_, CURLINFO_PRETRANSFER_TIME_T, &connectedAfter);
    if (connectedAfter == 0) return false;  // connecting has a limit of its own
    const auto now = std::chrono::steady_clock::now();
    if (std::exchange(bytes_, bytes) != bytes) lastHeard_ = now;
    return now - lastHeard_ >= patience_;
}

}  // namespace engine
