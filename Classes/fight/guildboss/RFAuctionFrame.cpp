#include "fight/guildboss/RFAuctionFrame.h"

#include "Components/lists/RowList.h"
#include "fight/guildboss/RFAuctionItem.h"
#include "fight/guildboss/RFData.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTimeLeft = 12609, kContribution = 12610;
constexpr size_t kItemsARow = 3;
constexpr float kRowHeight = 135, kMargin = 20, kGap = 17.5f;
}  // namespace

RFAuctionFrame::RFAuctionFrame() : LiveWindow("UIStudio/RebronAuctionFrame_Family.json", [] { return kTimeLeft; })
{
    auto* contribution = label("pnlContribution", [] { return text(kContribution, g_RFData.contribution()); });
    contribution->setPosition(contribution->position() + Point{10, 0});
    list_ = widget("m_pnlScrollView").add(make<RowList>(widget("m_pnlScrollView").size()));
    showItems();

    refreshOn(kGuildAuctionChanged);
    observe(this, kGuildAuctionTold, [this] { showItems(); });
    observe(this, kGuildAuctionOver, [this] { close(); });
}

void RFAuctionFrame::showItems()
{
    list_->clear();
    Node* row = nullptr;
    for (size_t index = 0; index < g_RFData.auction().size(); ++index) {
        const size_t column = index % kItemsARow;
        if (column == 0) row = list_->addRow(make<Form>(Size{list_->size().width, kRowHeight}));
        auto* item = row->add(make<RFAuctionItem>(uint8_t(index), *this));
        item->setPosition(kMargin + float(column) * (item->size().width + kGap), (kRowHeight - item->size().height) / 2);
    }
    refresh();
}

}  // namespace zav
