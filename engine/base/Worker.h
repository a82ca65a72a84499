#pragma once
// Works beside the main thread, in threads of its own: the jobs begin in the order in which they were asked for, and hand
// their results over with onMainThread(). Its end waits for all of them, so keep it where it ends before what they use:
//
//     static thread_local Worker reader;  // ends with the main thread, and so before anything static
//
// On a phone the main thread ends with the activity, and the process may live on.
#include "engine/base/Scheduler.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class Worker {
public:
    explicit Worker(size_t mostThreads = 1) : mostThreads_(mostThreads) {}
    ~Worker() { finish(); }
    void add(std::function<void()> job);
    void finish();  // waits until everything is done

private:
    struct Job {
        std::function<void()> run;
        Errand errand = {};
    };
    void work();

    const size_t mostThreads_;
    std::vector<std::thread> threads_;  // started when there is something to do
    std::mutex lock_;                   // guards what follows
    std::condition_variable wake_;
    std::deque<Job> jobs_;
    bool isLast_ = false;  // no further job comes
};

}  // namespace engine
