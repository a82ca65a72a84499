#pragma once
// The log: lines from any thread, Chinese texts included. Tests read them back.
#include <string>
#include <vector>

namespace engine {

[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// A line that says that the package or a peer is not as it should be: a picture, text or widget is missing, a packet cannot be
// read. The game goes on; the tour fails.
[[gnu::format(printf, 1, 2)]] void logFault(const char* format, ...);

// What was logged since the last call; at most the newest 10,000 lines.
std::vector<std::string> takeLog();
std::vector<std::string> takeFaults();  // they are in the log as well
void echoLog(bool echoes);              // to stderr, as it does at first

}  // namespace engine
