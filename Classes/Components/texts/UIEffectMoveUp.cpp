#include "Components/texts/UIEffectMoveUp.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

#include <algorithm>

using namespace engine;

namespace zav {

namespace {
struct Gain {
    RewardType type;
    const char* text;
    ColorStyle color;
};
constexpr Gain kGains[] = {
    {RewardType::gold, "金币+%d", 2},        {RewardType::silver, "银币+%d", 2},
    {RewardType::insight, "阅历+%d", 10},    {RewardType::energy, "活力+%d", 10},
    {RewardType::experience, "经验+%d", 9},  {RewardType::ninjaSoul, "忍魂+%d", 10},
    {RewardType::beastSoul, "兽魂+%d", 10},  {RewardType::washStone, "洗练石+%d", 10},
    {RewardType::shadowPill, "影丸+%d", 10}, {RewardType::guildContribution, "家族贡献度+%d", 10},
};

// Empty for goods: they have windows of their own.
Ref<ShaderLabelFX> gainLabel(const RewardVO& reward)
{
    const auto* gain = std::ranges::find(kGains, RewardType(reward.type), &Gain::type);
    if (gain == std::end(kGains)) return make<ShaderLabelFX>();
    return make<ShaderLabelFX>(formatText(gain->text, reward.count), 10.f, getLabelColorByType(gain->color));
}
}  // namespace

UIEffectMoveUp::UIEffectMoveUp(const std::string& text)
{
    auto* label = add(make<BitmapLabel>(text, "Fonts/contentFnt_1.fnt"), director().center());
    rise(label, sequence(moveBy(0.2f, {0, 20}), moveBy(1, {0, 50})));
}

UIEffectMoveUp::UIEffectMoveUp(const std::vector<RewardVO>& rewards)
{
    constexpr float kGap = 10;
    auto* row = add(make<Node>());
    row->setPassesOpacity(true);
    float width = 0;
    for (const RewardVO& reward : rewards) {
        auto* label = row->add(gainLabel(reward));
        label->setOutline(1);  // it rises over the map
        label->setAnchor({0, 0});
        label->setPosition(width, 0);
        width += label->size().width + kGap;
    }
    row->setPosition(director().center() - Point{width / 2, 80});
    rise(row, moveBy(0.5f, {0, 60}));
}

void UIEffectMoveUp::rise(Node* what, Ref<Action> way)
{
    what->run(sequence(std::move(way), delay(0.2f), fadeOut(0.2f), call([this] { removeSelf(); })));
}

}  // namespace zav
