#pragma once
// Files that the package does not carry, fetched from the resource servers when they are first needed. They land in the
// writable folder, where the game finds them from then on. Callers that want the same file share one request. A link that
// breaks ends it, but for one that a phone has cut while the game was away, or an update's between two networks.
#include "core/data/Deadline.h"
#include "core/resources/keepDownload.h"

#include <memory>
#include <string>
#include <vector>

namespace zav {

inline constexpr std::string_view kDownloadsBegin = "HttpDownloadManager_loadBegin";
inline constexpr std::string_view kDownloadsAreOver = "HttpDownloadManager_loadOver";  // nobody waits for anything any more

enum class FileType {
    sound = 0,
    texture = 1,
    sheet = 2,
    update = 10,  // waits in the UpdateFolder and is never shared with the others
};

// Who waits for files; derives from engine::Owner too and is not called after its end. Both calls name the file as it was
// asked for, also when a twin of it arrived.
class HttpDownloadDelegate {
public:
    virtual ~HttpDownloadDelegate() = default;
    virtual void dataLoadCompletedHandler(FileType type, const std::string& name) = 0;
    // `code` is the server's status, 0 without an answer, or kNoRoom when the disk does not take the file.
    static constexpr int kNoRoom = -1;
    virtual void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) = 0;
};

class HttpDownloadManager : public engine::Owner {
public:
    static HttpDownloadManager* getInstance();

    // False when there is nothing to wait for: the file is here and not `forced`, or its name is no good.
    bool loadRes(FileType type, const std::string& name, HttpDownloadDelegate* delegate, bool forced = false);
    // The names that are on their way.
    std::vector<std::string> pushResQueue(FileType type, const std::vector<std::string>& names, HttpDownloadDelegate* delegate,
                                          bool forced = false);
    void removeDelegate(HttpDownloadDelegate* delegate);  // it is not called again, not even by a running answer

    static std::string getTextureNameByPlistFile(const std::string& plist);  // "" when the sheet names none

private:
    HttpDownloadManager();

    enum class Source { mainServer, mainServerAsPng, secondServer, none };
    struct Waiting {
        FileType type;
        engine::Weak<HttpDownloadDelegate> delegate;
    };
    struct Download : engine::Owner {
        Download(std::string name, bool isUpdate) : name(std::move(name)), isUpdate(isUpdate) {}

        std::string name;
        bool isUpdate;
        Source source = Source::mainServer;  // none: answered
        std::vector<Waiting> waiting;

        std::string file() const;  // what is asked for: the name or its twin
        std::string url() const;
        bool isWanted() const;
        Source next() const;  // where to look when it is not there
    };

    Download& downloadOf(const std::string& name, bool isUpdate);
    void send(const std::shared_ptr<Download>& download);
    void onAnswer(const std::shared_ptr<Download>& download, const engine::HttpResponse& answer);
    void tell(Download& download, Kept kept, const engine::HttpResponse& answer);
    void checkIsOver();

    std::vector<std::shared_ptr<Download>> downloads_;
    bool isLoading_ = false;  // somebody waits
    bool isCut_ = false;      // the running update's link, and no file has come since
    Deadline networkReturns_;
};

}  // namespace zav
