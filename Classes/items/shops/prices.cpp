#include "items/shops/prices.h"

#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"

namespace zav {

namespace {
constexpr int kShadowPills = 8116;
}

Price Price::inSilver(uint32_t amount)
{
    return {.text = formatText("%s %d", zav::text(kSilverName), amount), .amount = amount, .purse = &PlayerVO::silver};
}

Price Price::inShadowPills(uint32_t amount)
{
    return {.text = formatText("%s %d", zav::text(kShadowPills), amount), .amount = amount, .purse = &PlayerVO::shadowNumber};
}

void showPrice(Form& form, engine::Point at, const Price& price)
{
    form.keepFresh([price, shown = form.label(at, price.text, {.widest = 76})] {
        const bool isTooDear = price.purse && hero().*price.purse < price.amount;
        shown->setColor(isTooDear ? engine::kRed : price.color);
    });
    form.refreshOn(kSilverChanged);
    form.refreshOn(kShadowPillsChanged);
}

}  // namespace zav
