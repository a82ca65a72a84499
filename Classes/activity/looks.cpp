#include "activity/looks.h"

#include "Components/texts/floatText.h"
#include "core/Feature.h"
#include "core/config/MapTables.h"

#include <utility>

namespace zav {

using namespace engine;

RewardVO rewardOf(const ActRewardTpl& row)
{
    return {.type = uint8_t(row.rewardtype), .value = row.itemid, .count = row.mincount};
}

std::string nameOf(const RewardVO& reward) { return rewardLook(reward).value_or(RewardLook()).name; }

std::string amountName(RewardType type)
{
    using enum RewardType;
    static constexpr std::pair<RewardType, int> kNames[] = {
        {gold, 8108},      {silver, 8107},     {fame, 8110},      {insight, 8109},   {energy, 12343},    {experience, 8112},
        {ninjaSoul, 8113}, {secondGold, 2449}, {beastSoul, 2515}, {washStone, 8115}, {shadowPill, 8116}, {picture, 2357},
    };
    for (auto [known, name] : kNames)
        if (known == type) return text(name);
    return "";
}

ShaderLabelFX* inkLabel(Form& form, Form::Place place, const std::string& text, TextLook look)
{
    look.color = kBlackText;
    ShaderLabelFX* label = form.label(place, text, look);
    label->setShadow({0.5f, -0.5f}, {185, 183, 183});
    return label;
}

void floatRewards(Node& parent, Point button, const std::vector<std::string>& texts)
{
    constexpr float kFirst = 70, kEnd = 125, kLine = 14;
    for (size_t i = 0; i < texts.size(); ++i) {
        const float start = kFirst - kLine * float(i);
        floatText(parent, button + Point{0, start}, texts[i],
                  {.color = kGreen, .rises = kEnd - start, .seconds = 2 + 0.5f * float(i), .fades = false, .outline = 1.5f});
    }
}

}  // namespace zav
