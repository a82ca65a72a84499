#include "guild/members/FramilyCreateLayer.h"

#include "Components/buttons/LayerMenu.h"
#include "Components/buttons/UIRadioButton.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Clock.h"
#include "guild/BadgeComponent.h"
#include "guild/guildToast.h"
#include "guild/members/ColorPicker.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/guildName.h"

namespace zav {

using namespace engine;
using Payment = FamilyData::Payment;

namespace {

constexpr int kFound = 12054, kFromLevel = 12096, kName = 12097, kInGold = 12098, kInSilver = 12099, kLevelTooLow = 12102,
              kNoSilver = 12103, kNoGold = 12104;
constexpr float kCellStep = 64, kStripWidth = 6.5f * kCellStep;  // half a cell shows that it scrolls
constexpr Point kBadge{62, 53}, kPicker{242, 176};

const FamilyConfigData& rules() { return FamilyConfigData::getInstance(); }
bool hasLevel() { return hero().level >= rules().createFamilyNeedLevel; }

bool canPay(Payment payment)
{
    const bool inGold = payment == Payment::gold;
    const uint32_t price = inGold ? rules().createUseGold : rules().createUseMoney;
    if ((inGold ? hero().gold : hero().silver) >= price) return true;
    guildToast(text(inGold ? kNoGold : kNoSilver, getPriceShow(price)));
    return false;
}

Color randomColor() { return {uint8_t(randomBelow(255)), uint8_t(randomBelow(255)), uint8_t(randomBelow(255))}; }

}  // namespace

FramilyCreateLayer::FramilyCreateLayer() : Form(FamilyLayer::kContent)
{
    box({9, 10, 442, 86}, "bgPanel_A");
    box({9, 103, 442, 161}, "bgPanel_A");
    badge_ = put(kBadge, make<BadgeComponent>());
    badge_->setScale(1.4f);
    for (const BadgePart part : {BadgePart::background, BadgePart::pattern}) {
        badge_->choose(part, 1);
        badge_->tint(part, randomColor());
    }
    addStrip(BadgePart::background, "选底图:", {30, 182, kStripWidth, 60});
    addStrip(BadgePart::pattern, "选装饰:", {30, 108, kStripWidth, 55});
    addPayments();

    label({117, 30}, text(kName));
    name_ = put({250, 30}, makeGuildNameBox());
    name_->setEvents({.began = [this] {
        if (picker_) picker_->removeSelf();
    }});
    button({400, 30}, text(kFound), [this] { createF(); }, {.enabledIf = hasLevel, .waitsFor = FamilyData::kCreate});
    showIf(label({400, 52}, text(kFromLevel, rules().createFamilyNeedLevel), {.color = kRedText, .anchor = kCentred}),
           std::not_fn(hasLevel));
    refreshOn(kLevelChanged);
}

void FramilyCreateLayer::addStrip(BadgePart part, const char* heading, Rect place)
{
    put({place.left(), place.top() + 9}, createBMFontWith(heading, "Fonts/contentFnt.fnt"))->setAnchor({0, 0.5f});
    auto* strip = put(place.origin, make<ScrollView>(place.size, nullptr, Scroll::horizontal));
    strip->setContentSize({kCellStep * float(rules().icons(part).size()), place.size.height});
    float x = -kCellStep / 2;
    for (const FamilyIconInfo& icon : rules().icons(part)) {
        auto cell =
            make<MenuItem>(makeCell(part, icon), nullptr, nullptr, [this, part, id = icon.id] { itemClickHandler(part, id); });
        cell->setName(icon.iconId);
        strip->container()->add(make<LayerMenu>(cell), {x += kCellStep, place.size.height / 2});
    }
}

Ref<Node> FramilyCreateLayer::makeCell(BadgePart part, const FamilyIconInfo& icon)
{
    const Size size = Size{56, 56} * (part == BadgePart::pattern ? 0.8f : 1);
    auto cell = make<Form>(size);
    cell->setIgnoresAnchor(false);
    cell->box({{}, size}, "HeadImgBk");
    showIf(cell->box({{}, size}, "PhalanxGridFore"), [this, part, id = icon.id] { return badge_->idOf(part) == id; });
    auto* picture = cell->put(size.center(), make<BadgeComponent>());
    picture->choose(part, icon.id);
    picture->tint(part, kWhite);
    return cell;
}

void FramilyCreateLayer::addPayments()
{
    const auto group = std::make_shared<RadioGroup>([this](int value) { payment_ = Payment(value); });
    put({117, 62}, make<UIRadioButton>(text(kInGold, rules().createUseGold), group, int(Payment::gold)));
    put({240, 62}, make<UIRadioButton>(text(kInSilver, rules().createUseMoney), group, int(Payment::silver)))->SetSel(true);
}

void FramilyCreateLayer::itemClickHandler(BadgePart part, int id)
{
    if (picker_) return;
    badge_->choose(part, id);
    refresh();
    picker_ = put(kPicker, make<ColorPicker>(badge_->tintOf(part), [this, part](Color color) { badge_->tint(part, color); }));
}

void FramilyCreateLayer::createF()
{
    const std::string& name = name_->text();
    if (picker_ || !hasFitWords(name)) return;
    if (!hasLevel()) return guildToast(text(kLevelTooLow, rules().createFamilyNeedLevel));
    if (canPay(payment_) && hasFitShape(name)) FamilyData::SendFamilyCreate(name, badge_->info(), payment_);
}

}  // namespace zav
