#pragma once
// The whole seconds after which a battle of each fight type may be skipped. The battle's own button goes by
// MapModelLocator::getJumpDelayTimer, which reads the same file but keeps the last of two rows.
#include "core/config/Table.h"

namespace zav {

class FightConfig {
public:
    bool LoadConfig(const std::string& file);
    uint8_t getJumpSec(int fightType) const { return seconds_.value(fightType); }
    void Clear() { seconds_.clear(); }

private:
    Table<uint8_t, int> seconds_;
};

extern FightConfig g_FightConfig;

}  // namespace zav
