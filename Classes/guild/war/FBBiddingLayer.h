#pragma once
// The bids for the right to attack each stronghold; the touched hold stands on top.
#include "core/ui/LiveWindow.h"
#include "guild/war/pieces.h"

namespace zav {

class FBBiddingLayer : public LiveWindow<FBBiddingLayer, WarWindow> {
public:
    FBBiddingLayer();
    void close() override;
};

}  // namespace zav
