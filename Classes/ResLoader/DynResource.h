#pragma once
// The tables of a timed activity: its shop, items and NPCs. Only an update brings them, and they are read after it. Their rows
// join the live tables while `isMerging`. Which tables there are, the features say (Feature::activityTables).
#include "core/Feature.h"

namespace zav {

class DynResource : public engine::Owner {
public:
    enum Status { kIdle, kRequested, kLoaded };

    bool syncLoadResource();  // at once; false when a table is missing or damaged
    bool loadResource();      // on a thread of its own, and only until it has succeeded once; false when it does nothing
    int getStatus() const { return status_; }
    void stop();   // waits until they are read
    void merge();  // what was read so far
    void Clear() { rows_.clear(); }

    bool isMerging = false;

private:
    using Rows = std::vector<std::function<void()>>;  // the steps that put them among the live ones
    static Rows read(const std::vector<ActivityTable>& tables);
    bool take(Rows rows);

    Rows rows_;
    int status_ = kIdle;
};

extern DynResource g_DynResource;

}  // namespace zav
