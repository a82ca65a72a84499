#include "items/marks/UIMarkSlot.h"

#include "Components/pictures/RewardPicture.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

Color GetMarkColor(int quality)
{
    static constexpr Color kColors[] = {kWhite, {140, 255, 0}, {0, 200, 255}, {200, 80, 250}, {255, 235, 0}};
    return quality >= 1 && quality <= 5 ? kColors[quality - 1] : kWhite;
}

bool UIMarkSlot::CreateMarkCtrl(Node* parent, uint64_t markUid)
{
    const auto owned = ownedReward(RewardType::mark, markUid);
    const auto look = owned ? rewardLook(*owned) : std::nullopt;
    if (!slot || !look) return false;
    ClearMarkCtrl();
    uid = markUid;

    auto* picture = parent->add(make<RewardPicture>(*look), slot->bounds().center(), 255);
    mark = picture;
    const float middle = picture->size().width / 2;
    auto* name = picture->add(make<ShaderLabelFX>(look->name, 10.f, GetMarkColor(look->quality)), {middle, -2});
    name->setAnchor({0.5f, 0});
    name->setOutline(0.75f);   // it lies on the rim
    shrinkToWidth(*name, 50);  // the next mark's begins there
    auto* level = picture->add(make<ShaderLabelFX>("Lv." + std::to_string(owned->count)), {middle, -1});
    level->setAnchor({0.5f, 1});
    return true;
}

void UIMarkSlot::ClearMarkCtrl()
{
    if (mark) mark->removeSelf();
    mark = nullptr;
    uid = 0;
}

}  // namespace zav
