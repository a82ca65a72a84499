#pragma once
// The auction of a fallen guild boss's treasure: its items three to a row, bid for with the guild contribution.
#include "core/ui/LiveWindow.h"
#include "fight/guildboss/RFScreen.h"

namespace zav {

class RowList;

class RFAuctionFrame : public LiveWindow<RFAuctionFrame, RFScreen> {
public:
    RFAuctionFrame();

private:
    void showItems();

    RowList* list_ = nullptr;
};

}  // namespace zav
