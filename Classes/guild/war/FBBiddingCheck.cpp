#include "guild/war/FBBiddingCheck.h"

#include "Components/texts/TimeAndMoney.h"
#include "core/text/Util.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kBiddingFor = 1187, kNoBidYet = 1188, kHighestBid = 1189, kOffer = 1190, kFund = 1191, kTooLittleFund = 1192,
              kAttackersAllowed = 12155;
constexpr float kMiddle = 105;

std::array<uint64_t, 2> offers(const FamilyBattle_Forts& fort, const HoldBid& highest)
{
    const uint64_t base = highest.family ? highest.price : fort.origin_price;
    return {highest.family ? base + fort.add_price : base, base + fort.add_price10};
}

}  // namespace

FBBiddingCheck::FBBiddingCheck(const FamilyBattle_Forts& fort)
    : LiveWindow({210, 207}, "", {.panel = "tipPanelBg"}), fort_(fort)
{
    bitmapLabel({kMiddle, 191}, fort.name, "InnerWhiteFnt");
    put({kMiddle, 173}, markedText(kBiddingFor, kYellowText, {fort.name}));
    box({15, 143, 180, 6}, "dividingLine2");
    redrawn({}, [this](Form& part) {
        if (const StrongHoldInfo* hold = g_FamilyBattleData.hold(fort_.id)) drawBids(part, *hold);
    });
    button({48, 24}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    button({162, 24}, text(kOkCaption), [this] {
        FamilyBattleData::sendBidding(chosen_, fort_.id);
        close();
    });
    observe(this, kBidsChanged, [this] {
        const StrongHoldInfo* hold = g_FamilyBattleData.hold(fort_.id);
        if (!hold || !g_FamilyBattleData.mayBid(*hold)) return close();
        if (hold->bid.price != seenPrice_) refresh();  // a bid for another hold must not take his tap from him
    });
    closeAfter(eStringHoldType::bidding);
}

void FBBiddingCheck::drawBids(Form& part, const StrongHoldInfo& hold)
{
    const HoldBid& highest = hold.bid;
    if (std::exchange(seenPrice_, highest.price) != highest.price) rest();  // his tap was meant for the old one
    part.put({kMiddle, 157}, highest.family
                                 ? markedText(kHighestBid, kYellowText, {highest.family.name, getPriceShow(highest.price)})
                                 : markedText(kNoBidYet, kGreenText, {}));

    const auto amounts = offers(fort_, highest);
    for (uint8_t i = 0; i < amounts.size(); ++i) {
        const std::string caption = text(kOffer, getPriceShow(amounts[i]));
        option(part, {20, 114 - 29.f * i, 170, 25}, caption, i == chosen_, [this, i] {
            chosen_ = i;
            refresh();
        });
    }

    const uint32_t fund = g_FamilyBattleData.familyFund;
    const bool canPay = fund >= amounts[chosen_];
    part.label({kMiddle, 70}, text(kFund, Util::monetarySimplification(fund)), kCentredText);
    part.label({kMiddle, 53}, canPay ? text(kAttackersAllowed, hold.attackerCount) : text(kTooLittleFund),
               {.color = canPay ? kYellowText : kRedText, .fontSize = 8, .anchor = kCentred});
}

}  // namespace zav
