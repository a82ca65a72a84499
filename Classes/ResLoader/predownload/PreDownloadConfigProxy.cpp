#include "ResLoader/predownload/PreDownloadConfigProxy.h"

#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "core/config/Table.h"
#include "core/resources/writablePath.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <ranges>

namespace zav {

bool PreFileGroupConfigVO::isComplete()
{
    std::erase_if(files, PreDownloadConfigProxy::isFileRealExist);
    return files.empty();
}

PreDownloadConfigProxy* PreDownloadConfigProxy::getInstance()
{
    static PreDownloadConfigProxy only;
    return &only;
}

bool PreDownloadConfigProxy::isFileRealExist(const std::string& path) { return engine::files().exists(path); }

static PreFileGroupConfigVO readGroup(XmlRow row)
{
    PreFileGroupConfigVO group{
        .id = row["id"], .startLevel = row["startLevel"], .finishLevel = row["finishLevel"], .des = row["des"]};
    for (XmlRow file : row)
        if (std::string path = file["file"]; writablePath(path)) group.files.insert(std::move(path));
    return group;
}

void PreDownloadConfigProxy::loadConfig()
{
    if (!AssetsPreDownloadController::openLevelDownloadFunction) return groups_.clear();
    const auto store = [this](XmlRow root) {
        groups_.clear();
        maxId_ = 0;
        isFast = false;
        const XmlRow setting = root.child("setting");
        slowSpeed_ = setting["minspd"];
        fastSpeed_ = setting["maxspd"];
        for (XmlRow row = setting.next(); row; row = row.next()) {
            PreFileGroupConfigVO group = readGroup(row);
            maxId_ = std::max(maxId_, group.id);
            if (!group.isComplete()) groups_.insert_or_assign(group.id, std::move(group));
        }
    };
    readTable("Config/preDownloadConfig.dat", store, "CONFIG_PRE_DOWNLOAD_CONFIG parseComplete");
}

int64_t PreDownloadConfigProxy::getDownloadSpeed() const { return int64_t{isFast ? fastSpeed_ : slowSpeed_} * 1024; }

// The first group, in the order of the ids or against it, that fits.
template <class Groups, class Fits>
static PreFileGroupConfigVO* first(Groups&& groups, Fits fits)
{
    const auto at = std::ranges::find_if(groups, [&](auto& entry) { return fits(entry.second); });
    return at == std::ranges::end(groups) ? nullptr : &at->second;
}

PreFileGroupConfigVO* PreDownloadConfigProxy::getDataById(int id)
{
    return first(groups_, [&](auto& group) { return group.id == id; });
}

PreFileGroupConfigVO* PreDownloadConfigProxy::getPreGroupByLevel(int level)
{
    return first(groups_, [&](auto& group) { return group.startLevel <= level && level < group.finishLevel; });
}

PreFileGroupConfigVO* PreDownloadConfigProxy::getNearestData(int level)
{
    if (auto* above = first(groups_, [&](auto& group) { return group.startLevel > level; })) return above;
    // The last band comes after all others.
    const auto isBelow = [&](auto& group) { return group.id != maxId_ && group.finishLevel < level; };
    if (auto* below = first(std::views::reverse(groups_), isBelow)) return below;
    return first(groups_, [](auto&) { return true; });
}

PreFileGroupConfigVO* PreDownloadConfigProxy::getNextDataById(int id)
{
    if (auto* next = first(groups_, [&](auto& group) { return group.id > id; })) return next;
    return first(groups_, [&](auto& group) { return group.id < id; });
}

}  // namespace zav
