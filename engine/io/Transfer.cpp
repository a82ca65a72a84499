#include "engine/io/Transfer.h"

#include <csignal>

namespace engine {

static bool startLibrary()
{
    // A peer that closes during a write to it would otherwise end the program.
    struct sigaction now;
    if (sigaction(SIGPIPE, nullptr, &now) == 0 && now.sa_handler == SIG_DFL) std::signal(SIGPIPE, SIG_IGN);
    return curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
}

Transfer makeTransfer(const std::string& url, int connectSeconds, int silentSeconds)
{
    static const bool started = startLibrary();
    Transfer transfer(started ? curl_easy_init() : nullptr, curl_easy_cleanup);
    CURL* curl = transfer.get();
    if (!curl) return transfer;
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_PROXY, "");
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, long(connectSeconds));
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, long(silentSeconds));
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);    // signals and threads do not mix
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // never waits for a slow name server at the end
    return transfer;
}

}  // namespace engine
