#include "login/OBBHelper.h"

#include "Components/windows/LoaderManager.h"
#include "core/app/Shell.h"
#include "core/config/MapModelLocator.h"
#include "core/resources/CURLHelper.h"
#include "core/text/formatText.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"

#include <algorithm>

namespace zav {

static constexpr const char* kPoll = "progress";

static void postCheckComplete()
{
    std::vector<std::string> places{OBBHelper::getObbDirectory(), OBBHelper::getObbFullPath()};
    engine::post(kExpansionChecked, places);
}

OBBHelper::OBBHelper() = default;
OBBHelper::~OBBHelper() = default;

std::string OBBHelper::getObbDirectory() { return shell().expansionDirectory(); }
std::string OBBHelper::getObbFullPath() { return shell().expansionPath(); }
std::string OBBHelper::getObbFileName() { return shell().expansionName(); }
bool OBBHelper::isObbExist() { return shell().hasExpansionFile(); }

bool OBBHelper::checkObbExist()
{
    bool exists = isObbExist();
    if (exists) postCheckComplete();
    return exists;
}

void OBBHelper::downloadFile(const std::string& baseUrl)
{
    std::string url = baseUrl + getObbFileName(), target = getObbFullPath();
    engine::log("OBB 下载地址 %s", url.c_str());
    engine::log("本地存放地址 %s", target.c_str());
    percentBefore_ = 0;
    download_ = std::make_unique<CURLHelper>();
    download_->downloadFile(url, target);
    engine::every(this, 1, kPoll, [this](float) { progressBack(); });
}

int64_t OBBHelper::getOBBFileSize() const { return download_ ? download_->getTotalFileSize() : 0; }

void OBBHelper::progressBack()
{
    if (download_->getState() == CURLHelper::kTransferring) {
        constexpr double megabyte = 1024 * 1024;
        double total = double(std::max<int64_t>(0, download_->getTotalFileSize())), percent = download_->getPercent();
        int speed = int(total * std::max(0.0, percent - percentBefore_) / 100 / 1024);  // kilobytes in the last second
        percentBefore_ = percent;
        LoaderManager::setLabel(
            formatText(MapModelLocator::getLoadingTipsByIndex(2), total / megabyte * percent / 100, total / megabyte, speed));
        LoaderManager::setProgress(int(percent));
    }
    if (download_->getState() != CURLHelper::kFinished) return;
    engine::log("CURLHelper_COMPLETE");
    engine::unschedule(this, kPoll);
    download_.reset();
    postCheckComplete();
    engine::post(kExpansionEnded, *this);
}

}  // namespace zav
