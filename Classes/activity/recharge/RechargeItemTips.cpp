#include "activity/recharge/RechargeItemTips.h"

#include "Components/pictures/UIImage2.h"
#include "activity/activity.h"
#include "core/Feature.h"
#include "core/config/MapTables.h"
#include "engine/scene/Director.h"

#include <array>
#include <map>
#include <span>

namespace zav {

using namespace engine;

namespace {

constexpr int kDescription = 2359;
constexpr uint32_t kFinestWeaponGift = 3022;  // an item with texts of its own
constexpr std::array kWeaponLines{12355, 12356, 12357, 12358, 12359, 12360};
constexpr std::array kFinestWeaponLines{2360, 12356, 2361, 2362, 2363, 2364, 2365};

const std::map<RewardType, int> kAmounts = {
    // their descriptions, which take the count
    {RewardType::gold, 12597},      {RewardType::silver, 12598},     {RewardType::fame, 12599},
    {RewardType::insight, 12600},   {RewardType::energy, 12601},     {RewardType::experience, 12602},
    {RewardType::ninjaSoul, 12603}, {RewardType::secondGold, 12604}, {RewardType::beastSoul, 12605},
    {RewardType::washStone, 12606}, {RewardType::shadowPill, 12608}, {RewardType::picture, 12607},
};

bool hasOwnTable(RewardType type)
{
    return type == RewardType::item || type == RewardType::mark || type == RewardType::holyWeapon || type == RewardType::gem;
}

}  // namespace

RechargeItemTips::RechargeItemTips(Point at, const std::string& name, const std::string& description, int quality) : at_(at)
{
    auto* body = label({8, 8}, text(kDescription, description), {.anchor = {0, 0}, .wrapsAt = 97});
    setSize({120, body->size().height + 35});
    auto* title = label({8, size().height - 7}, name, {.anchor = {0, 1}});
    if (quality >= 1 && quality <= 5) title->setColor(getColorByQuality(quality));
    addRule(size().height - 23);
    addBackground();
}

RechargeItemTips::RechargeItemTips(Point at, const std::string& name, uint32_t itemId) : at_(at)
{
    constexpr float kLine = 13, kGap = 6;
    const bool isFinest = itemId == kFinestWeaponGift;
    const auto lines = isFinest ? std::span<const int>(kFinestWeaponLines) : std::span<const int>(kWeaponLines);
    setSize({100, kLine * float(lines.size() + 2) + kGap});
    float y = size().height - kLine;
    label({7, y}, name, {.color = isFinest ? kYellowText : kPurpleText});
    for (size_t i = 0; i < lines.size(); ++i) {
        y -= i == 2 ? kLine + kGap : kLine;
        label({7, y}, text(lines[i]), {.color = i == 1 ? kCreamText : kWhiteText});
    }
    addBackground();
}

Ref<RechargeItemTips> RechargeItemTips::ofReward(Point at, const ActRewardTpl& reward, int quality)
{
    if (kAmounts.contains(RewardType(reward.rewardtype)))
        return make<RechargeItemTips>(at, reward.name, reward.description, quality);
    return ofReward(at, rewardOf(reward), quality);
}

Ref<RechargeItemTips> RechargeItemTips::ofReward(Point at, const RewardVO& reward, int quality)
{
    const auto type = RewardType(reward.type);
    if (const auto amount = kAmounts.find(type); amount != kAmounts.end())
        return make<RechargeItemTips>(at, amountName(type), text(amount->second, reward.count), quality);
    if (!hasOwnTable(type)) return make<RechargeItemTips>(at, "", "", quality);
    const auto look = rewardLook(reward);
    if (!look) return nullptr;
    return make<RechargeItemTips>(at, look->name, look->description, look->quality);
}

void RechargeItemTips::onEnter()
{
    PassingTip::onEnter();
    const Point world = parent()->toWorld(at_);
    const bool fitsRight = world.x + size().width <= director().size().width, fitsBelow = world.y >= size().height;
    setPosition(at_ + Point{fitsRight ? 0 : -size().width - displacement_.x, fitsBelow ? -size().height : displacement_.y});
}

RechargePartnerTips::RechargePartnerTips(const std::string& name)
{
    takeTouches(-128);
    setCovers(Covers::screen);
    add(make<UIImage2>("Icon/" + name + ".jpg"), director().center())->setAnchor(kCentred);
}

bool RechargePartnerTips::touchBegan(const Touch&)
{
    removeSelf();
    return true;
}

void showTextTip(Node& parent, Point at, const std::string& name, const std::string& description, int quality)
{
    parent.add(make<RechargeItemTips>(at, name, description, quality));
}

}  // namespace zav
