#include "sidegame/gemroad/GemRoldDataProxy.h"

#include "core/config/Table.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

GemRoldDataProxy* GemRoldDataProxy::getInstance()
{
    static GemRoldDataProxy only;
    return &only;
}

bool GemRoldDataProxy::loadConfig(bool force)
{
    if (isLoaded_ && !force) return true;
    return readTable(kFile, [this](XmlRow root) {
        board_ = Board::read(root.child(1));
        paidMoves_ = root.child("plays").child(1)["buymax"];
        prices_.clear();
        for (XmlRow row : root.child("golds")) prices_[row["buynum"]] = row["gold"];
        isLoaded_ = true;
    });
}

// Nothing can be asked, and the server may have told already.
void GemRoldDataProxy::beginDay()
{
    state.freeMoves = std::max(state.freeMoves, mostFreeMoves);
    state.goldMoves = std::max(state.goldMoves, uint8_t(paidMoves_));
    engine::post(kGemRoadChanged);
}

uint32_t GemRoldDataProxy::getGoldGem() const
{
    const auto price = prices_.find(paidMoves_ - state.goldMoves + 1);
    return price == prices_.end() ? 0 : price->second;
}

}  // namespace zav
