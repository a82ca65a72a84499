#pragma once
// One libcurl transfer with the rules that hold for all of ours: http and https only, certificates verified, redirects
// followed, no proxy, given up when the server cannot be reached or falls silent.
#include <curl/curl.h>
#include <memory>
#include <string>

namespace engine {

using Transfer = std::unique_ptr<CURL, void (*)(CURL*)>;

// Null when the library cannot start. Any thread.
Transfer makeTransfer(const std::string& url, int connectSeconds = 5, int silentSeconds = 10);

}  // namespace engine
