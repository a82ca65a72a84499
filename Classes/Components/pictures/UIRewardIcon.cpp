#include "Components/pictures/UIRewardIcon.h"

#include "Components/pictures/RewardPicture.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

namespace zav {

using namespace engine;
using enum RewardType;

// Of points and gems the plate is plain, whatever their quality.
static int qualityOfPlate(RewardType type, const RewardLook& look)
{
    if (type == gold || type == secondGold) return 5;
    const bool isGoods = type == item || type == mark || type == holyWeapon;
    return isGoods ? look.quality : 1;
}

std::string_view iconOfMoney(RewardType type)
{
    static constexpr std::pair<RewardType, std::string_view> kIcons[] = {
        {gold, "GoldIcon_big"},      {secondGold, "GoldIcon_big"}, {silver, "SilverIcon_big"}, {fame, "fame_big"},
        {insight, "EsoIcon_big"},    {energy, "energy_big"},       {experience, "exp_big"},    {ninjaSoul, "NinjaSoul_big"},
        {beastSoul, "sealicon_big"}, {shadowPill, "shadowpill"}};
    for (const auto& [kind, icon] : kIcons)
        if (kind == type) return icon;
    return "";
}

// Money and points have these pictures here, whatever the table of tips says.
static std::optional<RewardLook> lookOf(RewardType type, uint32_t value)
{
    if (const std::string_view icon = iconOfMoney(type); !icon.empty()) return RewardLook{.icon = std::string(icon)};
    if (type == washStone) return RewardLook{.frame = "xilian_ston_icon"};
    return rewardLook({.type = uint8_t(type), .value = value, .count = 1});
}

UIRewardIcon::UIRewardIcon(RewardType type, uint32_t value, Tap onTap, bool withFrame)
{
    setAnchor(kCentred);
    if (type == partner || type == guildContribution) return;
    const auto look = lookOf(type, value);
    if (!look) {
        const char* kind = type == item ? "物品" : type == mark ? "咒印" : type == holyWeapon ? "神器" : "";
        log("%s%d 异常", kind, int(type));
        return;
    }

    auto plate = make<MenuItem>(make<Sprite>(getUISpriteFrame(plateOf(qualityOfPlate(type, *look)))), nullptr, nullptr,
                                std::move(onTap));
    if (!withFrame) plate->setOpacity(0);
    setSize(plate->size());
    add(make<LayerMenu>(plate), size().center());
    add(make<RewardPicture>(*look), size().center())->setScale(type == holyWeapon ? 0.7f : 1);
}

}  // namespace zav
