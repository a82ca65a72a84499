#include "core/config/Table.h"

#include "engine/base/Log.h"

#include <mutex>

namespace zav {

namespace {
struct Retired {
    std::mutex lock;
    std::vector<std::shared_ptr<const void>> rows;
};
Retired& retired()
{
    static auto* all = new Retired;
    return *all;
}
}  // namespace

void retireTable(std::shared_ptr<const void> rows)
{
    std::lock_guard guard(retired().lock);
    retired().rows.push_back(std::move(rows));
}

void freeRetiredTables()
{
    std::lock_guard guard(retired().lock);
    retired().rows.clear();
}

void logMissing(const std::string& complaint) { engine::log("%s", complaint.c_str()); }

bool readTable(const std::string& file, const std::function<void(XmlRow root)>& store, std::string_view completed)
{
    auto opened = XmlFile::open(file);
    if (!opened) return false;
    store(opened->root());
    if (!completed.empty()) engine::log("%s", formatText(completed, file).c_str());
    return true;
}

}  // namespace zav
