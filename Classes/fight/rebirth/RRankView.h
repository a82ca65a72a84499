#pragma once
// Who got furthest in the rebirth copies, at each difficulty, with the battle to watch.
#include "fight/rebirth/rebirthParts.h"

namespace zav {

class RowList;

class RRankView : public RebirthPage {
public:
    RRankView();

private:
    void setSelectedIndex(uint8_t difficulty);
    void rankInfoChangeHandler(const ProtocolRankInfos& ranking);
    engine::Ref<engine::Node> rowOf(const ProtocolRebirthFightMsg& entry);

    uint8_t difficulty_ = kNoDifficulty;
    RowList* list_ = nullptr;
    Throttle tapping_;
};

}  // namespace zav
