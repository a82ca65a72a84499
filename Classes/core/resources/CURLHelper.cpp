#include "core/resources/CURLHelper.h"

#include "core/config/DebugMode.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/io/Transfer.h"

#include <unistd.h>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <string_view>

namespace fs = std::filesystem;
using engine::log;
using engine::Transfer;

namespace zav {

namespace {
constexpr int kRetries = 3, kNoSuchRange = 416;
constexpr int64_t kLargestUnannounced = int64_t(2) << 30;  // more than any store takes

long statusOf(CURL* curl)
{
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    return status;
}

bool hasFile(CURL* curl)  // and not a page: one that says why there is none, or the login of a public network
{
    const char* type = nullptr;
    curl_easy_getinfo(curl, CURLINFO_CONTENT_TYPE, &type);
    const bool isPage = type && std::string_view(type).starts_with("text/html");
    return (statusOf(curl) == 200 || statusOf(curl) == 206) && !isPage;
}

}  // namespace

struct CURLHelper::Attempt {
    CURL* curl;
    FILE* file;

    static size_t store(char* data, size_t, size_t length, void* self)
    {
        auto* attempt = static_cast<Attempt*>(self);
        return hasFile(attempt->curl) ? std::fwrite(data, 1, length, attempt->file) : length;
    }
};

CURLHelper::~CURLHelper()
{
    cancelled_ = true;
    if (thread_.joinable()) thread_.join();
    log("~CURLHelper");
}

int64_t CURLHelper::getLocalFileSize(const std::string& path)
{
    std::error_code error;
    auto size = fs::file_size(path, error);
    return error ? 0 : int64_t(size);
}

void CURLHelper::downloadFile(const std::string& url, const std::string& target)
{
    url_ = url;
    target_ = target;
    temporary_ = target + ".tmp";
    state_ = kQueued;
    thread_ = std::thread([this] {
        doDownload();
        state_ = kFinished;
    });
}

void CURLHelper::doDownload()
{
    std::error_code error;
    fs::create_directories(fs::path(target_).parent_path(), error);
    for (int retries = 0;; ++retries) {
        int64_t before = getLocalFileSize(temporary_);
        if (before > 0) log("断点下载模式");
        FILE* file = std::fopen(temporary_.c_str(), before > 0 ? "ab" : "wb");
        if (!file || fetch(file, before) || cancelled_ || retries == kRetries) return;
        state_ = kQueued;
    }
}

void CURLHelper::downloadProgressCallback(int64_t now, int64_t total)
{
    totalSize_ = total;
    percent_ = double(now) * 100 / double(total);
}

bool CURLHelper::fetch(FILE* file, int64_t before)
{
    Transfer transfer(url_);
    CURL* curl = transfer.get();
    Attempt attempt{curl, file};
    CURLcode result = CURLE_FAILED_INIT;
    if (curl) {
        curl_easy_setopt(curl, CURLOPT_RESUME_FROM_LARGE, curl_off_t(before));
        curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Attempt::store);
        curl_easy_setopt(curl, CURLOPT_WRITEDATA, &attempt);
        transfer.onProgress = [&](int64_t received, int64_t total) {
            if (total > 0 && hasFile(curl)) downloadProgressCallback(before + received, before + total);
            return !cancelled_ && (total > 0 || before + received <= kLargestUnannounced);
        };
        state_ = kTransferring;
        result = curl_easy_perform(curl);
        // A page says nothing about what has come, unless the server says that there is no such range.
        if (!hasFile(curl) && (result == CURLE_OK || result == CURLE_RANGE_ERROR))
            result = statusOf(curl) == kNoSuchRange ? CURLE_RANGE_ERROR : CURLE_HTTP_RETURNED_ERROR;
    }
    // It is on the disk before it has its name: after a power cut nobody would notice that it is not whole.
    if (result == CURLE_OK && (std::fflush(file) != 0 || fsync(fileno(file)) != 0)) result = CURLE_WRITE_ERROR;
    if (std::fclose(file) != 0 && result == CURLE_OK) result = CURLE_WRITE_ERROR;

    if (result != CURLE_OK) {
        log("下载失败，curl code %d", int(result));
        if (isInDebugMode) engine::showMessage("下载失败，curl code " + std::to_string(result), "Warnning");
        if (result == CURLE_RANGE_ERROR)  // else what has come stays good
            log("下载失败，删除tmp文件，并重新下载 %d", std::remove(temporary_.c_str()));
        return false;
    }
    if (std::rename(temporary_.c_str(), target_.c_str()) == 0)
        log("改名成功");
    else
        log("rename failed %d", errno);
    return true;
}

}  // namespace zav
