#pragma once
// The log: lines from any thread, Chinese texts included. Tests read them back.
#include <string>
#include <vector>

namespace engine {

[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// What was logged since the last call; at most the newest 10,000 lines.
std::vector<std::string> takeLog();

}  // namespace engine
