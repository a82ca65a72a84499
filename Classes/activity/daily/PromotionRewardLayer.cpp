#include "activity/daily/PromotionRewardLayer.h"

#include "Components/questions/spendGold.h"
#include "Components/texts/floatText.h"
#include "activity/helper/HelperLayer.h"
#include "activity/helper/HelperMenu.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "fight/arena/ArenaData.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kConfirmClaim = 12431, kLevel = 12432, kSalary = 12433, kRank = 12434, kRankSilver = 12435;
constexpr int kWallet = 12437, kTouches = 12438, kCosts = 12439, kYields = 12440, kBatchNeedsVip = 12441, kBatch = 12442,
              kTouch = 12443, kGained = 12444, kNoMore = 12445;
constexpr Size kClaimPanel{303, 138}, kTouchPanel{340, 210};
constexpr Point kClaimButton{kClaimPanel.width / 2, 27};
constexpr int kLargestBatch = 10;

uint32_t silverPerTouch() { return ConfigData::getCoin(hero().level); }
DAILY_REWARD_INFO touches() { return g_HelperData.getDailyRewardInfo(ePromotionType::touchGold); }

uint32_t batchVipLevel()
{
    const auto row = std::ranges::find(ConfigData::configTouchVip, 1u, &ConfigVip::batch);
    return row == ConfigData::configTouchVip.end() ? 0 : row->viplevel;
}

// One touch and a batch raise each other's price.
bool mayTouch()
{
    return g_HelperData.touchesLeft() > 0 && !isAwaited(HelperData::kClaimWelfare) && !isAwaited(HelperData::kTouchOften);
}
bool isListFresh() { return !isAwaited(HelperData::kWelfare); }  // after a claim a new one follows
bool mayBatch() { return hero().vipLevel >= batchVipLevel(); }

void touchGoldMoreCallBack()
{
    const auto batch = uint32_t(std::min(g_HelperData.touchesLeft(), kLargestBatch));
    spendGold(AlertGoldType::touchGoldOften,
              {batch, touchUsedGold(uint32_t(touches().count + 1), batch), uint64_t(batch) * silverPerTouch()});
}
}  // namespace

uint32_t touchUsedGold(uint32_t first, uint32_t touches)
{
    const auto& prices = ConfigData::configTouchUseGold;
    uint32_t gold = 0;
    for (uint32_t touch = first; touch < first + touches; ++touch) {
        const auto row = std::ranges::find_if(
            prices, [&](const ConfigUsedGold& any) { return any.lowtime <= touch && touch < any.hightime; });
        if (row != prices.end()) gold += row->usegold;
    }
    return gold;
}

PromotionRewardLayer::PromotionRewardLayer(ePromotionType type)
    : LiveWindow(type == ePromotionType::touchGold ? kTouchPanel : kClaimPanel, "",
                 {.panel = type == ePromotionType::touchGold ? "bgPanel_B1" : "tipPanelBg", .darkness = 0}),
      type(type)
{
    const char* title = type == ePromotionType::touchGold ? "使用点金" : "奖励发放";
    bitmapLabel({panel_.width / 2, panel_.height - 20}, Language::layoutText(title), "contentFnt");

    if (type == ePromotionType::touchGold)
        addTouchGold();
    else if (type == ePromotionType::salary)
        addSalary();
    else
        addArenaReward();
}

void PromotionRewardLayer::addSalary()
{
    addClaim(
        "dailySalary", "薪酬", [] { return text(kLevel, hero().level); },
        [] { return text(kSalary, ConfigData::getWelfareCoin(hero().level)); });
    button(kClaimButton, text(kConfirmClaim), [] { HelperData::CmdReceiveDailyWelfare(ePromotionType::salary); },
           {.enabledIf = isListFresh, .waitsFor = HelperData::kClaimWelfare});
}

void PromotionRewardLayer::addArenaReward()
{
    const auto rank = [] { return int(g_ArenaData.baseInfo.rewardRank); };
    addClaim(
        "ArenaReward", "排行奖励", [=] { return text(kRank, rank()); },
        [=] {
            return text(kRankSilver, ConfigData::getArenaRewardCoin(rank())) +
                   text(kFameAmount, ConfigData::getArenaRewardFame(rank()));
        });
    button(kClaimButton, text(kConfirmClaim), ArenaData::CmdRewardOfArena,
           {.enabledIf = isListFresh, .waitsFor = ArenaData::kReward});
    observe<int>(this, kArenaRewardAnswered, [this](auto result) {
        if (result != 0) removeSelf();  // else a new welfare list follows
    });
}

void PromotionRewardLayer::addClaim(std::string_view icon, const std::string& caption, Text why, Text what)
{
    setCovers(Covers::nothing);
    put({0, 0}, make<Form>(panel_))->setCovers(Covers::ownRect);

    put({44, 80}, captionedIcon(icon, caption));
    label({82, 92}, std::move(why), {.fontSize = 12});
    label({82, 70}, std::move(what), {.fontSize = 12});
    picture({panel_.width / 2, 50}, "dividingLine2")->setScale(1.4f, 1);
    observe(this, kWelfareTold, [this] { g_HelperData.getDailyRewardInfo(type).count != 0 ? refresh() : removeSelf(); });
}

void PromotionRewardLayer::addTouchGold()
{
    box({8, 66, 324, 108}, "bgPanel_B2");
    put({44, 120}, captionedIcon("GoldenTouch", "点金"));
    addWallet();
    label({80, 126}, [] { return text(kTouches, g_HelperData.touchesLeft(), touches().count); }, {.fontSize = 12});
    picture({200, 110}, "dividingLine2")->setScale(1.3f, 1);

    auto* costs = label({80, 92}, text(kCosts), {.fontSize = 12});
    auto* price =
        label({0, 92}, [] { return text(kGoldAmount, touches().price) + ","; }, {.color = kYellowText, .fontSize = 12});
    auto* yield = label({0, 92}, [] { return touches().price != 0 ? text(kYields, silverPerTouch()) : text(kNoMore); },
                        {.color = kGreenText, .fontSize = 12});
    keepFresh([=] {
        price->setPosition(costs->bounds().right() + 5, 92);
        yield->setPosition(price->bounds().right() + 5, 92);
    });
    showIf(label({panel_.width / 2, 55}, text(kBatchNeedsVip, batchVipLevel()), {.color = kRedText, .anchor = kCentred}),
           [] { return !mayBatch(); });
    addTouchButtons();

    refreshOn(kWelfareTold);
    observe<int>(this, kGoldTouched, [=, this](auto times) {
        const std::string before = price->text();
        refresh();
        if (price->text() != before) rest();  // a tap would pay more than he has seen
        floatText(*yield->parent(), {yield->bounds().right() + 40, 92}, text(kGained, int64_t(times) * silverPerTouch()),
                  {.color = getLabelColorByType(11), .rises = 60, .seconds = 1.5f});
    });
}

void PromotionRewardLayer::addWallet()
{
    constexpr float y = 152;
    label({80, y}, text(kWallet), {.fontSize = 12});
    picture({150, y}, "gold");
    label({162, y}, [] { return std::to_string(hero().gold); }, {.color = kYellowText, .fontSize = 12, .widest = 58});
    picture({232, y}, "copper");
    label({244, y}, [] { return Util::monetarySimplification(hero().silver); }, {.fontSize = 12});
    refreshOn(kGoldChanged);
    refreshOn(kSilverChanged);
}

void PromotionRewardLayer::addTouchButtons()
{
    const auto touchOnce = [this] { spendGold(AlertGoldType::touchGold, {touches().price, silverPerTouch()}, this); };
    button({80, 28}, text(kCancelCaption), [this] { backCallBack(); }, {.style = ButtonStyle::quit});
    button({170, 28}, text(kBatch), touchGoldMoreCallBack, {.enabledIf = [] { return mayTouch() && mayBatch(); }});
    button({260, 28}, text(kTouch), touchOnce, {.enabledIf = mayTouch});
    refreshOn(kAwaitedChanged);
}

void PromotionRewardLayer::backCallBack()
{
    if (HelperLayer::live()) g_HelperData.CmdDailyWelfare();
    close();
}

}  // namespace zav
