#include "Components/UIEffectMoveUp.h"

#include "Components/ShaderLabelFX.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace zav {

namespace {
struct Gain {
    const char* text = "";
    ColorStyle color = 0;
};

// Nothing for goods: they have windows of their own.
Gain gainOf(RewardType type)
{
    switch (type) {
        case RewardType::gold:
            return {"金币+%d", 2};
        case RewardType::silver:
            return {"银币+%d", 2};
        case RewardType::insight:
            return {"阅历+%d", 10};
        case RewardType::energy:
            return {"活力+%d", 10};
        case RewardType::experience:
            return {"经验+%d", 9};
        case RewardType::ninjaSoul:
            return {"忍魂+%d", 10};
        case RewardType::beastSoul:
            return {"兽魂+%d", 10};
        case RewardType::washStone:
            return {"洗练石+%d", 10};
        case RewardType::shadowPill:
            return {"影丸+%d", 10};
        case RewardType::guildContribution:
            return {"家族贡献度+%d", 10};
        default:
            return {};
    }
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
        const Gain gain = gainOf(RewardType(reward.type));
        auto* label = row->add(make<ShaderLabelFX>(formatText(gain.text, reward.count), 10.f, getLabelColorByType(gain.color)));
        label->setAnchor({0, 0});
        label->setPosition(width, 0);
        width += label->size().width + kGap;
    }
    row->setPosition(director().center() - Point{width / 2, 80});
    rise(row, moveBy(0.5f, {0, 60}));
}

void UIEffectMoveUp::rise(Node* what, Ref<Action> way)
{
    what->run(sequence(std::move(way), delay(0.2f), fadeOut(0.2f), call([this] { PopUpManager::removePopUp(this); })));
}

}  // namespace zav
