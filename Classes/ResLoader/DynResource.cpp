#include "ResLoader/DynResource.h"

#include "ResLoader/AssetsUpdateManager.h"
#include "engine/base/Notifications.h"
#include "engine/base/Worker.h"

namespace zav {

DynResource g_DynResource;

static thread_local engine::Worker reader;

static std::vector<ActivityTable> activityTables()
{
    std::vector<ActivityTable> all;
    for (const Feature* feature : features())
        all.insert(all.end(), feature->activityTables.begin(), feature->activityTables.end());
    return all;
}

// Nothing when one of them cannot be read: a shop without its wares is worse than none.
DynResource::Rows DynResource::read(const std::vector<ActivityTable>& tables)
{
    Rows rows;
    for (const ActivityTable& table : tables) {
        rows.push_back(table.load(table.file));
        if (!rows.back()) return {};
    }
    return rows;
}

bool DynResource::take(Rows rows)
{
    rows_ = std::move(rows);
    merge();
    engine::post(kActivityChanged);  // he may have opened its shop again while the files came
    return !rows_.empty();
}

void DynResource::merge()
{
    if (!isMerging) return;
    for (const auto& join : rows_) join();
}

bool DynResource::syncLoadResource() { return take(read(activityTables())); }

bool DynResource::loadResource()
{
    if (status_ != kIdle) return false;
    status_ = kRequested;
    reader.add([this, life = life(), tables = activityTables()] {
        engine::onMainThread([this, life, rows = read(tables)] {
            if (life->alive()) status_ = take(rows) ? kLoaded : kIdle;
        });
    });
    return true;
}

void DynResource::stop() { reader.finish(); }

}  // namespace zav
