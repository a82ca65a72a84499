#include "activity/awards/AwardIcon.h"

#include "Components/pictures/RewardPicture.h"
#include "Components/pictures/UIRewardIcon.h"
#include "Components/windows/PassingTip.h"
#include "activity/awards/StageRewardMainLayer.h"
#include "activity/looks.h"
#include "core/text/Util.h"
#include "items/items.h"
#include "items/marks/UIMarkTips.h"
#include "map/dungeons/RewardItemIcon.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
std::optional<RewardLook> lookOfMark(uint32_t id) { return rewardLook({.type = uint8_t(RewardType::mark), .value = id}); }

class NameTip : public PassingTip {
public:
    explicit NameTip(const AwardPart& part)
    {
        const auto* name = label({8, 12}, part.name, {.color = kYellowText, .fontSize = 8});
        const auto* amount = label(rightOf(name, 5), part.amount, {.fontSize = 8});
        setSize({std::max(amount->bounds().right() + 8, 68.f), 24});
        addBackground();
    }
};
}  // namespace

std::optional<AwardPart> AwardPart::of(const RewardVO& reward)
{
    const auto type = RewardType(reward.type);
    if (reward.count == 0 && type != RewardType::mark) return std::nullopt;
    if (const std::string_view icon = iconOfMoney(type); !icon.empty())
        return AwardPart{reward, amountName(type), Util::monetarySimplification(reward.count), std::string(icon)};

    const auto look = type == RewardType::item ? rewardLook(reward) : lookOfMark(reward.value);
    if (!look || (look->icon.empty() && look->model.empty())) return std::nullopt;
    return AwardPart{reward, look->name, std::to_string(reward.count), look->icon};
}

AwardIcon::AwardIcon(const AwardPart& part) : Form(Size{})
{
    auto* slot = put({0, 0}, make<RewardItemIcon>());
    if (part.icon.empty())
        put({0, 0}, make<RewardPicture>(*lookOfMark(part.reward.value)))->setScale(0.8f);
    else
        slot->setPath(getIconSource(part.icon));
    label({0, -26}, part.name, kCentredText);
    label({0, -39}, part.amount, {.color = kGreenText, .anchor = kCentred});

    auto area = make<Node>();
    area->setSize(slot->size());
    touchable({0, 0}, area, [this, part] { showTip(part); })->setName("icon of " + part.name);
}

void AwardIcon::showTip(const AwardPart& part)
{
    Node* window = StageRewardMainLayer::live();
    if (!window) return;
    const auto type = RewardType(part.reward.type);
    const Point at = toWorld({});
    if (type == RewardType::item) return showItemTip(*window, at, part.reward.value);
    if (type == RewardType::mark) return window->add(UIMarkTips::ofKind(part.reward.value))->hangFrom(at);
    if (!part.icon.empty() && type != RewardType::experience)
        window->add(make<NameTip>(part), window->fromWorld(at) + Point{-34, 20});
}

}  // namespace zav
