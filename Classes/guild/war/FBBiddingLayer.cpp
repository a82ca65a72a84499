#include "guild/war/FBBiddingLayer.h"

#include "Components/buttons/UIHelpMark.h"
#include "Components/lists/RowList.h"
#include "Components/questions/Alert.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "guild/war/FBBiddingCheck.h"
#include "guild/war/FBStrongHoldIcon.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 12160, kFund = 12161, kAbout = 12162, kNoBid = 12163, kHighestBid = 12164, kWeWon = 12165,
              kTheyWon = 12166, kWeDefend = 12167, kNobodyDefends = 12168, kTheyDefend = 12169, kYield = 12170, kBid = 12172,
              kFinalPrice = 12176, kMayNotBid = 12177, kLevelTooLow = 12178, kPhaseEndsIn = 1193, kBidderWinsIn = 1194;
constexpr Size kRow{433, 70};
constexpr float kTextX = 78, kRightX = 343;
constexpr Point kOffer{kRightX, 28};

const FamilyBattleData& war = g_FamilyBattleData;

void openBidBox(uint32_t holdId)
{
    const FamilyBattle_Forts* fort = fortOf(holdId);
    if (!fort || !war.hold(holdId) || FBBiddingCheck::live()) return;
    if (war.familyLevel < fort->require_family_level) return Alert::show(text(kLevelTooLow));
    PopUpManager::addPopUp(make<FBBiddingCheck>(*fort));
}

void drawStatus(Form& row, const HoldBid& bid)
{
    const auto say = [&](const std::string& words, ColorStyle color) { row.label({kTextX, 54}, words, {.color = color}); };
    if (!bid.family) return say(text(kNoBid), kGreenText);
    if (bid.isOpen()) return say(text(kHighestBid, bid.family.name, getPriceShow(bid.price)), kYellowText);
    if (bid.family.isMine()) return say(text(kWeWon), kCyanText);
    say(text(kTheyWon, bid.family.name), kRedText);
}

void drawCountdown(Form& row, const HoldBid& bid)
{
    const auto words = [bid](unsigned seconds) -> std::string {
        if (!bid.family) return text(kPhaseEndsIn, Util::getCountdownTimeStr(seconds, true));
        return seconds == 0 ? "" : text(kBidderWinsIn, bid.family.name, Util::getCountdownTimeStr(seconds, false));
    };
    const auto left = [ends = bid.family ? bid.ends : war.phaseEnds] { return ends.left(); };
    row.countdown({kRightX, 55}, left, {.color = bid.family ? kYellowText : kWhiteText, .anchor = kCentred}, words);
}

void drawOffer(Form& row, const StrongHoldInfo& hold)
{
    const bool weLead = hold.bid.family.isMine() && war.myPost != GuildPost::member;
    if (!hold.bid.isOpen())
        row.label(kOffer, text(kFinalPrice, getPriceShow(hold.bid.price)), kCentredText);
    else if (!war.mayBid(hold) && !weLead)
        row.label(kOffer, text(kMayNotBid), {.color = kBrownText, .anchor = kCentred});
}

class FBBiddingList : public Form {  // one row
public:
    explicit FBBiddingList(const StrongHoldInfo& hold) : Form(kRow)
    {
        box({{}, kRow}, "bgPanel_B2");
        put({41, 34}, FBStrongHoldIcon::createIcon(hold.holdId));
        if (hold.defender.isMine())
            label({kTextX, 35}, text(kWeDefend), {.color = kCyanText});
        else
            label({kTextX, 35}, hold.defender ? text(kTheyDefend, hold.defender.name) : text(kNobodyDefends));
        if (const FamilyBattle_Forts* fort = fortOf(hold.holdId)) addFort(*fort);
        Sprite* divider = picture({253, 35}, "dividingLine2");
        divider->setScale(0.33f, 1);
        divider->setRotation(90);

        redrawn({}, [id = hold.holdId](Form& part) {
            const StrongHoldInfo* now = war.hold(id);
            if (!now) return;
            drawStatus(part, now->bid);
            if (war.holdState == eStringHoldType::bidding) drawCountdown(part, now->bid);
            drawOffer(part, *now);
        });
        addBidButton(hold.holdId);
        refreshOn(kBidsChanged);
        refreshOn(kWarChanged);
    }

private:
    // It stays while others bid: their bids must not take his tap from him.
    void addBidButton(uint32_t id)
    {
        UIButton3* button = this->button(kOffer, text(kBid), [id] { openBidBox(id); }, {.waitsFor = FamilyBattleData::kBid});
        button->setName(formatText("bid%u", id));
        showIf(button, [id] {
            const StrongHoldInfo* now = war.hold(id);
            return now && war.mayBid(*now) && war.holdState == eStringHoldType::bidding;
        });
    }

    void addFort(const FamilyBattle_Forts& fort)
    {
        label({kTextX, 16}, text(kYield, fort.resource_describe));
        helpButton({13, 57}, [about = fort.describe] {
            PopUpManager::addPopUp(make<UIHelpMark>(std::vector{text(kAbout)}, std::vector{about}));
        });
    }
};

}  // namespace

FBBiddingLayer::FBBiddingLayer() : LiveWindow({470, 310}, text(kTitle), {.darkness = 204})
{
    label(
        {380, 286}, [] { return text(kFund, Util::monetarySimplification(war.familyFund)); }, kCentredText);
    box({14, 38, 442, 234}, "bgPanel_A");
    auto* rows = put({18.5f, 42}, make<RowList>(Size{kRow.width, 226}, 5));
    if (const StrongHoldInfo* touched = war.hold(war.biddingTag)) rows->addRow(make<FBBiddingList>(*touched));
    for (const StrongHoldInfo& hold : war.holdList)
        if (hold.holdId != war.biddingTag) rows->addRow(make<FBBiddingList>(hold));
    closeButton(235);
    refreshOn(kBidsChanged);
}

void FBBiddingLayer::close()
{
    post(kWarChanged);  // a won bid has made an attacker
    WindowFrame::close();
}

}  // namespace zav
