#include "core/resources/HttpDownloadManager.h"

#include "core/app/Shell.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/UpdateFolder.h"
#include "core/resources/writablePath.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/io/PropertyList.h"

#include <algorithm>
#include <utility>

namespace zav {

using engine::log;

static constexpr int kNetworkReturns = 15;  // seconds that a phone may need for it, after an absence or from Wi-Fi to mobile

std::string HttpDownloadManager::Download::file() const
{
    std::string file = name;
    if (source == Source::mainServerAsPng) ResourceManager::string_replace(file, "pvr.ccz", "png");
    return file;
}

std::string HttpDownloadManager::Download::url() const
{
    const GameConfiguration& settings = *GameConfiguration::getInstance();
    return (source == Source::secondServer ? settings.getPreResourcePath() : settings.getResourcePath()) + file();
}

HttpDownloadManager::Source HttpDownloadManager::Download::next() const
{
    if (source == Source::mainServer && name.find("pvr.ccz") != name.npos) return Source::mainServerAsPng;
    const bool hasSecond = !GameConfiguration::getInstance()->getPreResourcePath().empty();
    return source != Source::secondServer && hasSecond ? Source::secondServer : Source::none;
}

bool HttpDownloadManager::Download::isWanted() const
{
    return std::ranges::any_of(waiting, [](const Waiting& one) { return bool(one.delegate); });
}

HttpDownloadManager::HttpDownloadManager()
{
    engine::observe(this, kEntersForeground, [this] { networkReturns_ = Deadline::in(kNetworkReturns); });
}

HttpDownloadManager* HttpDownloadManager::getInstance()
{
    static auto* only = new HttpDownloadManager;
    return only;
}

bool HttpDownloadManager::loadRes(FileType type, const std::string& name, HttpDownloadDelegate* delegate, bool forced)
{
    if (!forced && ResourceManager::getFilePosInAppKit(name) == 0) return false;
    if (!writablePath(name)) return false;
    downloadOf(name, type == FileType::update).waiting.push_back({type, delegate});
    isLoading_ = true;
    return true;
}

std::vector<std::string> HttpDownloadManager::pushResQueue(FileType type, const std::vector<std::string>& names,
                                                           HttpDownloadDelegate* delegate, bool forced)
{
    std::vector<std::string> requested;
    for (const std::string& name : names)
        if (loadRes(type, name, delegate, forced)) requested.push_back(name);
    if (isLoading_) engine::post(kDownloadsBegin);
    return requested;
}

// The running one, if its answer is still to come and somebody waits for it.
HttpDownloadManager::Download& HttpDownloadManager::downloadOf(const std::string& name, bool isUpdate)
{
    for (const auto& running : downloads_)
        if (running->name == name && running->isUpdate == isUpdate && running->source != Source::none && running->isWanted())
            return *running;
    downloads_.push_back(std::make_shared<Download>(name, isUpdate));
    send(downloads_.back());
    return *downloads_.back();
}

void HttpDownloadManager::send(const std::shared_ptr<Download>& download)
{
    log("下载资源 %s", download->url().c_str());
    engine::HttpRequest request = engine::HttpRequest::file(download->url());
    request.isPatient = download->isUpdate;
    engine::http().send(download.get(), std::move(request),
                        [this, one = std::weak_ptr(download)](const auto& answer) { onAnswer(one.lock(), answer); });
}

void HttpDownloadManager::onAnswer(const std::shared_ptr<Download>& download, const engine::HttpResponse& answer)
{
    const bool isWanted = download->isWanted();
    Kept kept = Kept::broken;
    if (answer.ok) {
        isCut_ = false;
        // An art file is useful later; an update that was given up is not. A PNG takes the texture's name: pictures are known
        // by their content, and an older texture would hide it.
        const std::string folder = download->isUpdate ? UpdateFolder::path() : ResourceManager::writeablePath;
        if (isWanted || !download->isUpdate) kept = keepDownload(folder, download->name, answer);
    } else if (answer.status == 404) {
        const Source next = download->next();
        if (next == Source::mainServerAsPng) log(" %s 从oss下载pvr失败，则再去oss下载png", download->name.c_str());
        if (next == Source::none) log("404 Error：%s", answer.url.c_str());
        if (next != Source::none && isWanted) {
            download->source = next;
            return send(download);
        }
    } else {
        log("%s *下载失败，error:%d", answer.url.c_str(), answer.status);
        const bool isUpdateCut = download->isUpdate && answer.status == 0;
        if (isUpdateCut && !std::exchange(isCut_, true)) networkReturns_ = Deadline::in(kNetworkReturns);
        const bool hasRefused = answer.status >= 300 || answer.status == engine::kPartOfAFile;
        if (!hasRefused && isWanted && !networkReturns_.isOver())
            return engine::after(download.get(), 1, "again", [=, this] { send(download); });
    }
    tell(*download, kept, answer);
    std::erase(downloads_, download);
    checkIsOver();
}

// Each is taken off the list before its call, which may remove others from it or ask for the same file again.
void HttpDownloadManager::tell(Download& download, Kept kept, const engine::HttpResponse& answer)
{
    download.source = Source::none;
    const int code = kept == Kept::noRoom ? HttpDownloadDelegate::kNoRoom : answer.status;
    while (!download.waiting.empty()) {
        const Waiting next = download.waiting.front();
        download.waiting.erase(download.waiting.begin());
        if (!next.delegate) continue;
        if (kept == Kept::settled)
            next.delegate->dataLoadCompletedHandler(next.type, download.name);
        else
            next.delegate->dataLoadErrorHandler(next.type, download.name, code,
                                                answer.ok ? "the file cannot be written" : answer.error);
    }
}

void HttpDownloadManager::removeDelegate(HttpDownloadDelegate* delegate)
{
    for (const auto& download : downloads_)
        std::erase_if(download->waiting, [&](const Waiting& one) { return one.delegate == delegate; });
    std::erase_if(downloads_, [](const auto& download) { return download->isUpdate && !download->isWanted(); });
    checkIsOver();
}

void HttpDownloadManager::checkIsOver()
{
    if (std::ranges::any_of(downloads_, [](const auto& download) { return download->isWanted(); })) return;
    isCut_ = false;
    if (std::exchange(isLoading_, false)) engine::post(kDownloadsAreOver);
}

std::string HttpDownloadManager::getTextureNameByPlistFile(const std::string& plist)
{
    const auto sheet = engine::PropertyList::read(plist);
    return sheet ? (*sheet)["metadata"]["textureFileName"].text() : "";
}

}  // namespace zav
