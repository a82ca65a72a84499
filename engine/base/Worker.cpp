#include "engine/base/Worker.h"

#include <utility>

namespace engine {

void Worker::add(std::function<void()> job)
{
    {
        std::lock_guard guard(lock_);
        jobs_.push_back({std::move(job)});
    }
    wake_.notify_one();
    if (threads_.size() < mostThreads_) threads_.emplace_back([this] { work(); });
}

void Worker::finish()
{
    {
        std::lock_guard guard(lock_);
        isLast_ = true;
    }
    wake_.notify_all();
    for (std::thread& thread : threads_) thread.join();
    threads_.clear();
    isLast_ = false;
}

void Worker::work()
{
    for (;;) {
        std::unique_lock guard(lock_);
        wake_.wait(guard, [this] { return isLast_ || !jobs_.empty(); });
        if (jobs_.empty()) return;
        const Job job = std::move(jobs_.front());
        jobs_.pop_front();
        guard.unlock();
        job.run();
    }
}

}  // namespace engine
