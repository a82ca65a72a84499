#pragma once
// Tells that a cell of the formation has opened. A touch on the news opens the formation window.
#include "core/ui/LiveWindow.h"
#include "partner/NewsCard.h"

namespace zav {

class UIPhalanxOpenTip : public LiveWindow<UIPhalanxOpenTip, NewsCard> {
public:
    UIPhalanxOpenTip(int cell, int shownValue);
    static void show(int cell, int shownValue);  // in place of every open window

    bool touchBegan(const engine::Touch&) override;

private:
    engine::Node* news_;
};

}  // namespace zav
