#include "engine/base/Log.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <deque>
#include <mutex>

namespace engine {

namespace {
constexpr size_t kKept = 10'000;
struct Lines {
    std::mutex lock;
    std::deque<std::string> kept;
};
Lines& lines()
{
    static auto* all = new Lines;
    return *all;
}
}  // namespace

void log(const char* format, ...)
{
    va_list arguments, again;
    va_start(arguments, format);
    va_copy(again, arguments);
    std::string line(size_t(std::max(0, std::vsnprintf(nullptr, 0, format, arguments))), '\0');
    std::vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);
    va_end(arguments);

    std::lock_guard guard(lines().lock);
    std::fprintf(stderr, "%s\n", line.c_str());
    lines().kept.push_back(std::move(line));
    if (lines().kept.size() > kKept) lines().kept.pop_front();
}

std::vector<std::string> takeLog()
{
    std::lock_guard guard(lines().lock);
    std::vector<std::string> taken(lines().kept.begin(), lines().kept.end());
    lines().kept.clear();
    return taken;
}

}  // namespace engine
