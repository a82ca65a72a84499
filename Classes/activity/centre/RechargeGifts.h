#pragma once
// The accumulated recharge, as a page of the activity centre: a card for each tier that was not claimed when it opened. The
// tiers 7 to 9 stay secret until the one before is claimed, or reached while the page is open.
#include "Components/windows/Form.h"

#include <set>

namespace zav {

class PagedStrip;

class RechargeGifts : public Form {
public:
    RechargeGifts();

private:
    engine::Ref<engine::Node> makeCard(uint32_t tier);
    void rechargesuccess_Callback(uint32_t tier);
    void token_callback(uint32_t tier);
    void adjustPosition(uint32_t tier);

    std::set<uint32_t> tiers_, passed_;  // that have a card, and whose card the page has moved on from
    uint32_t reached_ = 0;               // as the server told meanwhile
    PagedStrip* strip_;
};

}  // namespace zav
