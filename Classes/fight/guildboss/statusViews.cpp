/*
 * Builds the two forms from functions instead of fixed values: on a refresh, labels, bar and
 * buttons read g_RFData and g_RFConfig again, so the forms keep no copy that could grow stale. The
 * period, the cooldown and the free attacks left decide which lines and which button appear. A tap
 * checks the cooldown once more and then sends a request or asks for gold; what it changes comes
 * back through g_RFData.
 */
#include "fight/guildboss/statusViews.h"

#include "Components/pictures/UIProgressCtrl.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "fight/guildboss/RFData.h"

#include <iterator>

namespace zav {

using namespace engine;

namespace {

constexpr int kRestTitles[] = {12618, 12619, 12620, 2499, 12621, 12622}, kReached = 12623, kNotReached = 12624;
constexpr int kRankingTitle = 12625, kCoolingDown = 12626, kSurvived = 12627, kKilled = 12628, kFreeAttacks = 12629,
              kNoAttacks = 12630, kGoldAttackCosts = 12631, kAttack = 11008, kGoldAttack = 12632, kAuction = 12633;
constexpr int kStillCoolingDown = 90002083, kAllBought = 90002084;

constexpr ColorStyle kRankColors[] = {kFlameText, kOrangeText, kYellowText};
constexpr Point kLeft{0, 0.5f}, kMiddle{0.5f, 0.5f}, kRight{1, 0.5f};

const stRFBaseInfo& info() { return g_RFData.info(); }
bool isAttacked() { return info().status == RFStatus::attack; }
bool isCoolingDown() { return !info().own.cooldown.isOver(); }
// Steps count from 1: after two bought attacks the third is priced. Null means that no more are
// for sale.
const stBuyBack* nextGoldAttack() { return g_RFConfig.getBuyBack(info().own.bought + 1u); }

// --- the lines of the battle

std::string bossLine()
{
    // Without a current boss this is group 1. A group or NPC the tables lack leaves the line
    // empty.
    const stBossAttr* group = g_RFConfig.getBossAttrByGroupId(info().shownGroup());
    return group && !group->bossName().empty() ? formatText("%s(%s)", group->bossName(), group->groupname) : "";
}

std::string cooldownLine()
{
    // No cooldown matters once the attacks are over, so the same line then tells how the battle
    // ended.
    if (info().status == RFStatus::auction) return text(info().hitPoints > 0 ? kSurvived : kKilled);
    return isAttacked() && isCoolingDown() ? text(kCoolingDown, Util::getCountdownTimeStr(info().own.cooldown.left(), true))
                                           : "";
}

std::string attacksLine()
{
    if (!isAttacked()) return "";
    if (info().own.freeLeft > 0) return text(kFreeAttacks, info().own.freeLeft);
    return nextGoldAttack() ? text(kGoldAttackCosts, nextGoldAttack()->cost) : text(kNoAttacks);
}

// Without a name the row is empty.
stRankInfo rankRow(int row)
{
    // Rows count from 1 and follow the order of the map, not the position itself: with positions 1
    // and 3 told, row 2 shows position 3. The size is tested first, as stepping past the end of
    // the map is undefined.
    if (size_t(row) > info().ranking.size()) return {};
    const stRankInfo& rank = std::next(info().ranking.begin(), row - 1)->second;
    return {formatText("%d %s", row, rank.name), rank.damage};
}

void addDamageRow(Form& view, int row, ColorStyle color, std::function<stRankInfo()> who)
{
    // The label outlives this call, so its function copies who and words, while cell itself may
    // refer to them. In row 2 the first panel is "pnlName_2".
    const auto cell = [&](const char* panel, Point anchor, std::string (*words)(const stRankInfo&)) {
        view.label(formatText(panel, row).c_str(), [=] { return who().name.empty() ? "" : words(who()); },
                   {.color = color, .anchor = anchor});
    };
    cell("pnlName_%d", kLeft, [](const stRankInfo& one) { return one.name; });
    cell("pnlCount_%d", kRight, [](const stRankInfo& one) { return Util::monetarySimplification(one.damage); });
    cell("pnlPercentage_%d", kRight, [](const stRankInfo& one) { return shareText(one.damage, info().maxHitPoints); });
}

void addHitPoints(Form& view)
{
    auto* bar = view.put("pnlProgresBar", make<UIProgressCtrl>(make<Sprite>(), make<Sprite>(getUISpriteFrame("bossBarbg")),
                                                               make<Sprite>(getUISpriteFrame("bossBloodBar"))));
    view.keepFresh([bar] {
        // Before a maximum is told there is nothing to measure against, so the bar stays hidden
        // and untouched.
        bar->setVisible(info().maxHitPoints > 0);
        if (!bar->isVisible()) return;
        bar->setMaximumValue(info().maxHitPoints);
        bar->setValue(info().hitPoints);
    });
}

// --- its buttons

void challenge()
{
    if (isCoolingDown()) return Alert::show(text(kStillCoolingDown));
    RFData::sendRFAttack(eRFAttack_Type::free);
}

void challengeGold()
{
    if (isCoolingDown()) return Alert::show(text(kStillCoolingDown));
    // Must come before the cost is read, because the pointer is null after the last step.
    // spendGold does not send the attack; that happens in the confirmed entry for attackReborn in
    // guildBossFeature.
    if (!nextGoldAttack()) return Alert::show(text(kAllBought));
    spendGold(AlertGoldType::attackReborn, {nextGoldAttack()->cost});
}

void addButtons(Form& view)
{
    // All three buttons share one panel, so their conditions must exclude each other: free attacks
    // left, none left, or the auction. During rest none shows. The gold button stays visible when
    // all attacks are bought, and a tap then says so.
    view.showIf(view.button("pnlBtnChallenge", text(kAttack), challenge, {.waitsFor = RFData::kAttack}),
                [] { return isAttacked() && info().own.freeLeft > 0; });
    view.showIf(view.button("pnlBtnChallenge", text(kGoldAttack), challengeGold, {.waitsFor = RFData::kAttack}),
                [] { return isAttacked() && info().own.freeLeft == 0; });
    auto* auction = view.button("pnlBtnChallenge", text(kAuction), RFData::sendRFAuctionInfo,
                                {.enabledIf = [] { return info().hitPoints == 0; }, .waitsFor = RFData::kAuctionInfo});
    auction->setName("auction");
    view.showIf(auction, [] { return info().status == RFStatus::auction; });
}

}  // namespace

Ref<Form> restView(std::function<const stBossAttr*()> selected)
{
    auto view = make<Form>();
    view->layOut("UIStudio/RebronMapChoice_Family.json");
    const auto cell = [&](const char* panel, size_t index, const std::string& words, const TextLook& look) {
        return view->label(formatText(panel, index + 1).c_str(), words, look);
    };
    for (size_t i = 0; i < std::size(kRestTitles); ++i)
        cell("pnlTile_%d", i, text(kRestTitles[i]), {.color = kBrownText, .fontSize = 12, .anchor = kMiddle});

    for (size_t i = 0; i < std::tuple_size_v<decltype(stBossAttr::needs)>; ++i) {
        auto* needed = cell("m_pnlNeedCount_%d", i, "", {.anchor = kMiddle});
        auto* reached = cell("m_pnlNowCount_%d", i, "", {.anchor = kMiddle});
        auto* state = cell("m_pnlStatus_%d", i, "", {.anchor = kMiddle});
        view->keepFresh([=] {
            const stBossAttr* group = selected();
            // With no group selected the labels keep their last words. Otherwise a need counts as
            // reached from equality on, so a need of 0 is reached even when no progress was told.
            if (!group) return;
            const int need = group->needs[i], progress = info().progressOf(group->groupid, i);
            needed->setText(toString(need));
            reached->setText(toString(progress));
            state->setText(text(progress >= need ? kReached : kNotReached));
            state->setColor(getLabelColorByType(progress >= need ? kGreenText : kRedText));
        });
    }
    return view;
}

Ref<Form> battleView()
{
    auto view = make<Form>();
    view->layOut("UIStudio/RebronBattleInfo_Family.json");
    view->label("pnlBossName", bossLine, {.fontSize = 12});
    addHitPoints(*view);
    view->label("pnlTitle", text(kRankingTitle), {.color = kRedText, .anchor = kMiddle});
    int row = 0;
    for (ColorStyle color : kRankColors) {
        ++row;
        addDamageRow(*view, row, color, [row] { return rankRow(row); });
    }
    // The loop ends with row at 3, so the hero gets row 4. His numbers come from his own attacks,
    // and he appears there whether or not he is ranked.
    addDamageRow(*view, row + 1, 0, [] { return stRankInfo{hero().name, info().own.damage}; });
    view->label("pnlColdTime", cooldownLine, {.color = kCreamText, .wrapsAt = view->widget("pnlColdTime").size().width});
    view->label("pnlChallengeCount", attacksLine,
                {.color = kCreamText, .anchor = kRight, .wrapsAt = view->widget("pnlChallengeCount").size().width - 25});
    addButtons(*view);
    return view;
}

std::string shareText(uint32_t damage, uint32_t maxHitPoints)
{
    // Counts in hundredths of a percent: 1234 of 10000 gives 1234, shown as "12.34%", and 5 gives
    // "0.05%". Anything smaller than one hundredth becomes "0.0%", as does a maximum of 0. The
    // product needs 64 bits, since a damage above 429496 times 10000 no longer fits into 32.
    const uint64_t share = maxHitPoints > 0 ? uint64_t(damage) * 10000 / maxHitPoints : 0;
    return share == 0 ? "0.0%" : formatText("%d.%d%d%%", share / 100, share / 10 % 10, share % 10);
}

}  // namespace zav
