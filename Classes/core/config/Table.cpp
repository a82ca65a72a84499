#include "core/config/Table.h"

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

}  // namespace zav
