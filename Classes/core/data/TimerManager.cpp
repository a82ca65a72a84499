#include "core/data/TimerManager.h"

#include "engine/base/Log.h"

namespace zav {

TimerDelegate::~TimerDelegate() { TimerManager::getInstance().forget(this); }

TimerManager& TimerManager::getInstance()
{
    static auto* manager = new TimerManager;  // never destroyed: global delegates die after everything else
    return *manager;
}

void TimerManager::addDelegate(std::string_view key, TimerDelegate* delegate)
{
    if (!delegate) return engine::log("增加的代理为空");
    auto [at, isNew] = delegates_.try_emplace(std::string(key), delegate);
    if (isNew) return;
    if (at->second) engine::log("增加的计时器key已存在，请换用其他Key。");
    std::erase(leaving_, key);
    at->second = delegate;
}

void TimerManager::removeDelegateByKey(std::string_view key)
{
    if (delegates_.contains(key)) remove(std::string(key));
}

void TimerManager::removeDelegate(TimerDelegate* delegate)
{
    std::vector<std::string> keys;
    for (const auto& [key, registered] : delegates_)
        if (registered == delegate) keys.push_back(key);
    for (const std::string& key : keys) remove(key);
}

void TimerManager::remove(const std::string& key)
{
    if (ticking_)
        leaving_.push_back(key);
    else
        delegates_.erase(key);
}

void TimerManager::forget(const TimerDelegate* dying)
{
    if (!ticking_) {
        std::erase_if(delegates_, [&](const auto& entry) { return entry.second == dying; });
        return;
    }
    for (auto& [key, delegate] : delegates_)
        if (delegate == dying) delegate = nullptr;
}

void TimerManager::update(float seconds)
{
    ticking_ = true;
    for (auto at = delegates_.begin(); at != delegates_.end(); ++at)  // nothing is erased during a tick
        if (at->second) at->second->tickCallBackHandler(at->first, seconds);
    ticking_ = false;

    for (const std::string& key : std::exchange(leaving_, {})) delegates_.erase(key);
    std::erase_if(delegates_, [](const auto& entry) { return !entry.second; });
}

}  // namespace zav
