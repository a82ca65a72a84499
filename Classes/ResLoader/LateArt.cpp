#include "ResLoader/LateArt.h"

#include "engine/base/Scheduler.h"

#include <algorithm>
#include <utility>

namespace zav {

static constexpr float kLongestPause = 60;

LateArt::LateArt(FileType type, std::string name, int status, std::function<void()> whenHere) : whenHere_(std::move(whenHere))
{
    dataLoadErrorHandler(type, name, status, "");
}

void LateArt::dataLoadCompletedHandler(FileType, const std::string&) { whenHere_(); }

void LateArt::dataLoadErrorHandler(FileType type, const std::string& name, int status, const std::string&)
{
    const bool isRefused = status >= 400 && status < 500;
    if (isRefused) return;
    engine::after(this, std::exchange(pause_, std::min(pause_ * 2, kLongestPause)), "ask again", [=, this] {
        if (HttpDownloadManager::getInstance()->pushResQueue(type, {name}, this).empty()) whenHere_();
    });
}

}  // namespace zav
