#pragma once
// One large file, fetched on a thread of its own. It continues where an earlier attempt stopped, and has its final name only
// when it is whole.
#include <atomic>
#include <cstdint>
#include <cstdio>
#include <string>
#include <thread>

namespace zav {

class CURLHelper {
public:
    enum State { kCreated = 99, kQueued = 0, kTransferring = 1, kFinished = 2 };  // finished: well, or after the last retry

    ~CURLHelper();  // ends a running download

    static int64_t getLocalFileSize(const std::string& path);  // 0 when there is no such file

    void downloadFile(const std::string& url, const std::string& target);
    int getState() const { return state_; }
    double getPercent() const { return percent_; }           // of the whole file, with what earlier attempts left
    int64_t getTotalFileSize() const { return totalSize_; }  // -1 as long as it is unknown

private:
    struct Attempt;
    void doDownload();
    bool fetch(FILE* file, int64_t before);  // one attempt, after what the file holds already
    void downloadProgressCallback(int64_t now, int64_t total);

    std::string url_, target_, temporary_;
    // Written by the worker, read by the main thread; the other way round for `cancelled_`.
    std::atomic<int> state_ = kCreated;
    std::atomic<double> percent_ = 0;
    std::atomic<int64_t> totalSize_ = -1;
    std::atomic<bool> cancelled_ = false;
    std::thread thread_;
};

}  // namespace zav
