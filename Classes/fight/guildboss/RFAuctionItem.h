#pragma once
// One item of the guild's auction: what it is, its prices, and the button that bids.
#include "Components/windows/Form.h"
#include "fight/guildboss/RFData.h"

namespace zav {

struct ItemTemplate;

class RFAuctionItem : public Form {
public:
    RFAuctionItem(uint8_t index, engine::Node& window);  // empty when the item is unknown; its tip opens on the window

private:
    void addPicture(const ItemTemplate& item, engine::Node& window);
    void addPrices();
    void auctionCallBack() const;
    stRFAuctionInfo entry() const;

    const uint8_t index_;
};

}  // namespace zav
