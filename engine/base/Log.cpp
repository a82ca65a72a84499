#include "engine/base/Log.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <deque>
#include <mutex>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace engine {

namespace {
class Newest {
public:
    void add(const std::string& line)
    {
        lines_.push_back(line);
        if (lines_.size() > kKept) lines_.pop_front();
    }
    std::vector<std::string> take()
    {
        std::vector<std::string> taken(lines_.begin(), lines_.end());
        lines_.clear();
        return taken;
    }

private:
    static constexpr size_t kKept = 10'000;
    std::deque<std::string> lines_;
};

struct Lines {
    std::mutex lock;
    Newest all, faults;
    bool echoes = true;
};
Lines& lines()
{
    static auto* all = new Lines;
    return *all;
}

void write(bool isFault, const char* format, va_list arguments)
{
    va_list again;
    va_copy(again, arguments);
    std::string line(size_t(std::max(0, std::vsnprintf(nullptr, 0, format, arguments))), '\0');
    std::vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);

    std::lock_guard guard(lines().lock);
#ifdef __ANDROID__
    __android_log_write(isFault ? ANDROID_LOG_WARN : ANDROID_LOG_DEBUG, "zav", line.c_str());
#else
    if (lines().echoes) std::fprintf(stderr, "%s\n", line.c_str());
#endif
    lines().all.add(line);
    if (isFault) lines().faults.add(line);
}
}  // namespace

void log(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    write(false, format, arguments);
    va_end(arguments);
}

void logFault(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    write(true, format, arguments);
    va_end(arguments);
}

std::vector<std::string> takeLog()
{
    std::lock_guard guard(lines().lock);
    return lines().all.take();
}

std::vector<std::string> takeFaults()
{
    std::lock_guard guard(lines().lock);
    return lines().faults.take();
}

void echoLog(bool echoes)
{
    std::lock_guard guard(lines().lock);
    lines().echoes = echoes;
}

}  // namespace engine
