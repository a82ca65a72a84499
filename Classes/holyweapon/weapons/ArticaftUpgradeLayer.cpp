#include "holyweapon/weapons/ArticaftUpgradeLayer.h"

#include "core/text/commonTexts.h"
#include "holyweapon/weapons/ArticaftBag.h"
#include "holyweapon/weapons/ArticaftUpgradeItem.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTitle = 8129;
const Rect kLeft{15, 41, 206, 237}, kRight{233, 41, 231, 237};
}  // namespace

ArticaftUpgradeLayer::ArticaftUpgradeLayer(uint64_t targetUid) : LiveWindow(Size{479, 319}, text(kTitle))
{
    box(kLeft, "bgPanel_A");
    box(kRight, "bgPanel_A");
    button({panel_.width / 2, 22}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});

    auto* meal = put(kLeft.origin, make<ArticaftUpgradeItem>(targetUid));
    auto* bag =
        put(kRight.origin, make<ArticaftBag>(ArticaftBag::Use{.type = eBAGTYPE::food,
                                                              .without = targetUid,
                                                              .onTap = [meal](uint64_t uid) { meal->OnDragEquipToBag(uid); },
                                                              .isGrey = [meal](uint64_t uid) { return meal->isFood(uid); }}));
    meal->keepFresh([bag] { bag->refresh(); });
}

}  // namespace zav
