#include "Components/texts/MoneyBar.h"

#include "Components/texts/ShaderLabelFX.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr float kHeight = 20, kGap = 10, kMargin = 3;
constexpr int kBeastPower = 2512, kShadowPills = 8116;

}  // namespace

Purse Purse::gold()
{
    return {"gold", [] { return zav::text(kGoldName) + ":" + getGoldShow(); }, kGoldChanged};
}

Purse Purse::exactGold()
{
    return {"gold", [] { return formatText("%s:%d", zav::text(kGoldName), hero().gold); }, kGoldChanged};
}

Purse Purse::silver() { return {"copper", getSilverShow, kSilverChanged}; }

Purse Purse::prestige()
{
    return {"fame", [] { return zav::text(kFameIs, hero().shengwan); }, kPrestigeChanged};
}

Purse Purse::beastPower()
{
    return {"sealicon", [] { return zav::text(kBeastPower, GetDigitShow(hero().tailMonsterPower)); }, kTailMonsterPowerChanged};
}

Purse Purse::shadowPills()
{
    return {"shadowpillicon", [] { return zav::text(kShadowPills) + ":" + std::to_string(hero().shadowNumber); },
            kShadowPillsChanged};
}

MoneyBar::MoneyBar(const std::vector<Purse>& purses, float boxWidth)
{
    float left = 0;
    for (const Purse& purse : purses) {
        auto* box = add(make<NineSlice>(getUISpriteFrame("PropertyBk"), Size{boxWidth, kHeight}), {left, 0});
        box->setAnchor({0, 0});
        auto* icon = box->add(make<Sprite>(), {kMargin, kHeight / 2});
        if (!purse.icon.empty()) icon->setFrame(getUISpriteFrame(purse.icon));
        icon->setAnchor({0, 0.5f});
        auto* amount = box->add(make<ShaderLabelFX>(), {icon->bounds().right() + kMargin, kHeight / 2});
        amount->setAnchor({0, 0.5f});
        const auto show = [amount, words = purse.text, room = boxWidth - kMargin - amount->position().x] {
            amount->setText(words());
            shrinkToWidth(*amount, room);
        };
        observe(amount, purse.changed, show);
        show();
        left += boxWidth + kGap;
    }
    setSize({std::max(left - kGap, 0.f), kHeight});
}

}  // namespace zav
