#pragma once
// The choice between two bids for a stronghold. The server works out the amount, so the box follows every other bid.
#include "core/ui/LiveWindow.h"
#include "guild/war/pieces.h"

namespace zav {

struct FamilyBattle_Forts;
struct StrongHoldInfo;

class FBBiddingCheck : public LiveWindow<FBBiddingCheck, WarWindow> {
public:
    explicit FBBiddingCheck(const FamilyBattle_Forts& fort);

private:
    void drawBids(Form& part, const StrongHoldInfo& hold);

    const FamilyBattle_Forts& fort_;
    uint8_t chosen_ = 0;
    uint32_t seenPrice_ = 0;
};

}  // namespace zav
