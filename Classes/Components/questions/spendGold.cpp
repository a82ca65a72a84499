#include "Components/questions/spendGold.h"

#include "Components/questions/Alert.h"
#include "Components/questions/confirmations.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"

namespace zav {

namespace {

bool refuse(const std::string& why)
{
    Alert::show(why);
    return false;
}

template <class Field>
auto* fromFeatures(Field Feature::*field)
{
    for (const Feature* feature : features())
        if (feature->*field) return &(feature->*field);
    return static_cast<const Field*>(nullptr);
}

bool hasGold(uint64_t price, bool wasAsked) { return hero().gold >= price || refuse(text(wasAsked ? kLacksGold : 20010)); }

bool hasSilver(uint64_t price, bool wasAsked)
{
    return hero().silver >= price || refuse(text(wasAsked ? kLacksSilver : 21538));
}

bool hasItems(uint64_t price, uint32_t itemId)
{
    const auto* ownedItem = fromFeatures(&Feature::ownedItem);
    const auto item = ownedItem ? (*ownedItem)(itemId) : std::nullopt;
    return item && (item->count >= price || refuse(text(1123, item->name)));
}

bool hasMarkPoints(uint64_t price)
{
    const auto* markPoints = fromFeatures(&Feature::markPoints);
    return (markPoints ? (*markPoints)() : 0) >= price || refuse(text(1124));
}

bool canPayForGoods(uint64_t price, const AlertParameters& parameters, bool wasAsked)
{
    switch (parameters.number(3)) {
        case 0:
            return hasGold(price, wasAsked);
        case 1:
            return hasSilver(price, wasAsked);
        case 2:
            return hasItems(price, uint32_t(parameters.number(6)));
        default:
            return true;  // the server knows
    }
}

// Exactly enough is enough.
bool canPay(const Confirmation& question, const AlertParameters& parameters, bool wasAsked)
{
    const uint64_t price = parameters.number(question.price);
    switch (question.payment) {
        case Payment::vipAndGold:
            if (!CheckVip(int(parameters.number(0)))) return false;
            [[fallthrough]];
        case Payment::gold:
            return (price > 0 || !wasAsked) && hasGold(price, wasAsked);
        case Payment::goldOrFree:
            return hasGold(price, wasAsked);
        case Payment::goods:
            return price == 0 || canPayForGoods(price, parameters, wasAsked);
        case Payment::marks:
            return price > 0 && (parameters.number(0) == 1 ? hasMarkPoints(price) : hasSilver(price, wasAsked));
        case Payment::unchecked:
            return true;
        case Payment::nothing:
            return false;
    }
    return false;
}

// Some kinds exist only as numbers.
bool isPossible(AlertGoldType type, const AlertParameters& parameters)
{
    if (type == AlertGoldType::clearCooldown) return payTypeOf(type, parameters) != 0;
    if (type == AlertGoldType::drawHolyWeapon) return parameters.number(3) >= 1 && parameters.number(3) <= 3;
    return true;
}

}  // namespace

void carryOut(AlertGoldType type, const AlertParameters& parameters, bool wasAsked)
{
    const Confirmed* confirmed = confirmedAction(type);
    if (confirmed && isPossible(type, parameters) && canPay(confirmationOf(type), parameters, wasAsked))
        confirmed->act(parameters);
}

bool checkPlayerVip(int level) { return hero().vipLevel >= level || refuse(text(1125, level)); }

void spendGold(AlertGoldType type, const AlertParameters& parameters, engine::Node* parent, engine::Color itemColor)
{
    if (StartLogin::getPayWinInfo(payTypeOf(type, parameters)))
        carryOut(type, parameters, false);
    else
        Alert::show3(type, parameters, parent, itemColor);
}

}  // namespace zav
