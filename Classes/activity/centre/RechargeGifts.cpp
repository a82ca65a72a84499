#include "activity/centre/RechargeGifts.h"

#include "Components/lists/PagedStrip.h"
#include "activity/centre/GiftCard.h"
#include "activity/events/Activity.h"
#include "activity/looks.h"
#include "core/text/Util.h"

#include <algorithm>
#include <iterator>

namespace zav {

using namespace engine;

namespace {

constexpr int kGoldGained = 12340, kSilverGained = 12341, kVigourGained = 12354;
constexpr uint32_t kFirstSecret = 7, kLastSecret = 9;

bool isSecret(uint32_t tier) { return tier >= kFirstSecret && tier <= kLastSecret; }

std::string gainText(const RewardVO& reward)
{
    const std::string count = Util::monetarySimplification(reward.count);
    switch (RewardType(reward.type)) {
        case RewardType::gold:
            return text(kGoldGained, count);
        case RewardType::silver:
            return text(kSilverGained, count);
        case RewardType::energy:
            return text(kVigourGained, count);
        case RewardType::partner:
            return formatText("%s X %d", nameOf(reward), 1);
        default:
            return formatText("%s X %s", nameOf(reward), count);
    }
}

}  // namespace

RechargeGifts::RechargeGifts() : Form(GiftCard::kSize)
{
    for (const auto& [id, tier] : g_ActivityConfigTpl.tiers)
        if (!g_Activity.hasClaimed(id) && (!isSecret(id) || g_Activity.hasClaimed(id - 1))) tiers_.insert(id);

    const auto tierOn = [this](int page) { return *std::next(tiers_.begin(), page); };
    strip_ = add(make<PagedStrip>(
        GiftCard::kSize, int(tiers_.size()), [=, this](int page) { return makeCard(tierOn(page)); },
        PageRules{.slide = 0.16f}));
    for (const PagedStrip::Way way : {PagedStrip::back, PagedStrip::forth})
        showIf(put(GiftCard::kRechargeButton + Point{72.f * float(way), 0}, strip_->arrow(way)),
               [=, this] { return !tiers_.empty() && tierOn(strip_->page()) < kFirstSecret; });
    strip_->onPage([this](int) { refresh(); });

    observe<int>(this, kTierReached, [this](auto tier) { rechargesuccess_Callback(uint32_t(tier)); });
    observe<int>(this, kTierClaimed, [this](auto tier) { token_callback(uint32_t(tier)); });
}

Ref<Node> RechargeGifts::makeCard(uint32_t id)
{
    using enum RewardType;
    const ActAccumulateCashTpl* tier = g_ActivityConfigTpl.GetActAccumulateTpl(id);
    if (!tier) return make<Node>();  // an update has taken it away
    auto card = make<GiftCard>("充值返利", tier->describe);
    const auto joins =
        std::ranges::find(tier->rewards, uint32_t(partner), [](const auto& entry) { return entry.second.rewardtype; });
    if (joins == tier->rewards.end())
        card->addHost("girl02", 58);
    else
        card->addPartner(joins->second.itemid);
    ActRewards things = tier->rewards;
    std::erase_if(things, [](const auto& entry) { return entry.second.rewardtype == uint32_t(partner); });
    card->addGift(things, {gold, silver, item, energy, mark, beastSoul, holyWeapon});
    card->addClaimButton([id] { Activity::CmdReceiveAccumulateCashReward(uint8_t(id)); }, Activity::kClaimTier,
                         [=, this] { return id <= reached_ || Activity::CanReceiveAccumulateCashReward(id); },
                         [id] { return g_Activity.hasClaimed(id); })
        ->setName(formatText("claim%u", id));
    return card;
}

void RechargeGifts::rechargesuccess_Callback(uint32_t tier)
{
    reached_ = std::max(reached_, tier);
    adjustPosition(tier);
}

void RechargeGifts::token_callback(uint32_t tier)
{
    std::vector<std::string> gains;
    if (const ActAccumulateCashTpl* row = g_ActivityConfigTpl.GetActAccumulateTpl(tier))
        for (const auto& [id, reward] : row->rewards) gains.push_back(gainText(rewardOf(reward)));
    floatRewards(*this, GiftCard::kClaimButton, gains);
    adjustPosition(tier);
}

void RechargeGifts::adjustPosition(uint32_t tier)
{
    if (isSecret(tier + 1) && g_ActivityConfigTpl.GetActAccumulateTpl(tier + 1)) tiers_.insert(tier + 1);
    passed_.insert(tier);
    strip_->setPages(int(tiers_.size()));
    const auto next = std::ranges::find_if(tiers_, [this](uint32_t id) { return !passed_.contains(id); });
    strip_->turnTo(int(std::distance(tiers_.begin(), next)));
    refresh();
}

}  // namespace zav
