#include "items/shops/prices.h"

#include "core/data/PlayerDataProxy.h"

namespace zav {

namespace {
constexpr int kSilver = 8107, kShadowPills = 8116;
}

Price Price::inSilver(uint32_t amount)
{
    return {.text = formatText("%s %d", zav::text(kSilver), amount), .amount = amount, .purse = &PlayerVO::silver};
}

Price Price::inShadowPills(uint32_t amount)
{
    return {.text = formatText("%s %d", zav::text(kShadowPills), amount), .amount = amount, .purse = &PlayerVO::shadowNumber};
}

void showPrice(Form& form, engine::Point at, const Price& price)
{
    form.keepFresh([price, shown = form.label(at, price.text)] {
        const bool isTooDear = price.purse && PlayerDataProxy::getPlayer().*price.purse < price.amount;
        shown->setColor(isTooDear ? engine::kRed : price.color);
    });
    form.refreshOn("NOTE_PLAYERPROP_COPPER_CHANGED");
    form.refreshOn("NOTE_PLAYERPROP_SHADOW_CHANGE");
}

}  // namespace zav
