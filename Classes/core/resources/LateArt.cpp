#include "core/resources/LateArt.h"

#include "engine/base/Scheduler.h"

#include <algorithm>
#include <utility>

namespace zav {

static constexpr float kLongestPause = 60;

LateArt::LateArt(FileType type, std::string name, int code, std::function<void()> whenHere) : whenHere_(std::move(whenHere))
{
    dataLoadErrorHandler(type, name, code, "");
}

void LateArt::dataLoadCompletedHandler(FileType, const std::string&) { whenHere_(); }

static bool isFinal(int code)
{
    return code == HttpDownloadDelegate::kNoRoom || code == engine::kPartOfAFile || (code >= 400 && code < 500);
}

void LateArt::dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string&)
{
    if (isFinal(code)) return;
    engine::after(this, std::exchange(pause_, std::min(pause_ * 2, kLongestPause)), "ask again", [=, this] {
        if (HttpDownloadManager::getInstance()->pushResQueue(type, {name}, this).empty()) whenHere_();
    });
}

}  // namespace zav
