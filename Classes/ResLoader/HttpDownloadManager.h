#pragma once
// Files the package does not carry, fetched when they are first needed. Callers that want the same file share one request.
#include "engine/io/Http.h"

#include <memory>
#include <string>
#include <vector>

namespace zav {

enum class FileType { sound = 0, texture = 1, sheet = 2, update = 10 };

// Who waits for files. It stops waiting with removeDelegate(), and must have done so before it is destroyed.
class HttpDownloadDelegate {
public:
    virtual ~HttpDownloadDelegate() = default;
    virtual void dataLoadCompletedHandler(FileType type, const std::string& name) = 0;  // the name that was asked for
    virtual void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) = 0;
};

class HttpDownloadManager : public engine::Owner {
public:
    static HttpDownloadManager* getInstance();

    // False when the file exists here and is not forced. Posts "HttpDownloadManager_loadBegin" and "..._loadOver".
    bool loadRes(FileType type, const std::string& name, HttpDownloadDelegate* delegate, bool forced = false);
    std::vector<std::string> pushResQueue(FileType type, const std::vector<std::string>& names, HttpDownloadDelegate* delegate,
                                          bool forced = false);
    void removeDelegate(HttpDownloadDelegate* delegate);
    bool isLoading() const;

private:
    HttpDownloadManager();
    ~HttpDownloadManager() override;
    struct Waiting;
    std::vector<std::unique_ptr<Waiting>> waiting_;
};

}  // namespace zav
