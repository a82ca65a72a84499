#include "guild/war/FamilyHoldBetChooseLayer.h"

#include "Components/texts/TimeAndMoney.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kYouBetOn = 12123, kAttackers = 12124, kDefenders = 12125, kToWin = 12126, kYourSilver = 12127, kYouStake = 12128,
              kYouMayWin = 12130, kTooLittleSilver = 12132, kStake = 12133, kNote = 12134;
constexpr float kMiddle = 133.5f;

uint32_t silver() { return hero().silver; }

}  // namespace

std::string stakeText(uint32_t silver) { return text(kStake) + " " + getPriceShow(silver); }

FamilyHoldBetChooseLayer::FamilyHoldBetChooseLayer(uint32_t holdId, BetSide side, const std::string& family)
    : LiveWindow({267, 250}, "", {.panel = "tipPanelBg"})
{
    bitmapLabel({kMiddle, 231}, getLanguageById("忍村下注"), "contentFnt");
    const std::vector<ColorLabel::Segment> sentence{
        {text(kYouBetOn), kWhite},
        {text(side == BetSide::attack ? kAttackers : kDefenders) + family, getLabelColorByType(kYellowText)},
        {text(kToWin), kWhite}};
    put({kMiddle, 207}, make<ColorLabel>(sentence))->setAnchor(kCentred);
    label({kMiddle, 189}, Util::numberSimplification(text(kYourSilver), silver()), kCentredText);
    redrawn({}, [this](Form& part) { drawStakes(part); });
    label({kMiddle, 54}, text(kNote), {.color = kCreamText, .fontSize = 8, .anchor = kCentred});

    const auto bet = [=, this] {
        FamilyBattleData::cmdFamilyHoldBet(holdId, side, chosen_ + 1);
        close();
    };
    button({70, 25}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    button({197, 25}, text(kOkCaption), bet, {.enabledIf = [this] { return checkMoneyIsEnough(); }});
    closeAfter(eStringHoldType::prepare);
}

bool FamilyHoldBetChooseLayer::checkMoneyIsEnough() const { return tier_ && silver() >= std::ranges::min(tier_->prices); }

void FamilyHoldBetChooseLayer::drawStakes(Form& part)
{
    tier_ = g_FamilyBattleConfig.getFamilyBattleBetsConfig(uint8_t(hero().level));
    if (!tier_) return;
    const uint64_t stake = tier_->prices[chosen_];
    const std::string outlook = text(kYouStake) + " " + getPriceShow(stake) + text(kYouMayWin) + " " + getPriceShow(2 * stake);
    part.label({kMiddle, 171}, checkMoneyIsEnough() ? outlook : text(kTooLittleSilver),
               {.color = checkMoneyIsEnough() ? kGreenText : kRedText, .anchor = kCentred});

    for (uint8_t i = 0; i < tier_->prices.size(); ++i) {
        MenuItem* item = option(part, {38, 130 - 30.f * i, 191, 25}, stakeText(tier_->prices[i]), i == chosen_, [this, i] {
            chosen_ = i;
            refresh();
        });
        if (silver() >= tier_->prices[i]) continue;
        item->setEnabled(false);
        item->setPassesOpacity(true);
        item->setOpacity(110);
    }
}

}  // namespace zav
