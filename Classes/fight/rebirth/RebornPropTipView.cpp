#include "fight/rebirth/RebornPropTipView.h"

#include "Components/pictures/ShaderSprite.h"
#include "Components/questions/Alert.h"
#include "core/config/RebornTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "fight/rebirth/RFightView.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kAllCapped = 2342, kRandomPrice = 40007;
constexpr int kRandomBonus = 4;  // among the prices of the table

struct Choice {
    const char *button, *value, *icon;
    int description;
};
constexpr Choice kChoices[] = {{"Button_53", "atk_label", "Rebirth_attack_icon", 40001},
                               {"Button_53_0", "def_label", "Rebirth_defense_icon", 40002},
                               {"Button_53_1", "blood_label", "Rebirth_blood_icon", 40003}};

void refuse(int why) { Alert::show(text(why), 3, kWarningIcon); }

}  // namespace

RebornPropTipView::RebornPropTipView(const RebirthStage& stage, const ProtocolRebirthGroupInfo& group, bool withGold)
    : RebirthPage(withGold ? "UIStudio/h4_1.json" : "UIStudio/h5_1.json"), stage_(stage), group_(group)
{
    withGold ? setGold() : setYueli();
    observe<ProtocolRebirthGroupInfo>(this, kRebirthBonusesChanged, &RebornPropTipView::refreshView);
    observe(this, kRebirthPageLeaves, [this] { removeSelf(); });
}

void RebornPropTipView::tellAllCapped() { refuse(kAllCapped); }

void RebornPropTipView::setYueli()
{
    const auto offers = RebornTables::getRebornBuffBytype(kRandomBonus);
    const uint32_t price = offers.empty() ? 0 : offers.front().ccostnum;
    if (!offers.empty()) widget("R_label").setText(text(kRandomPrice, price));
    widget("m_totalyueli").setText(Util::monetarySimplification(hero().sophisticate) + text(kInsightName));
    const auto buy = [this, price] {
        if (hero().sophisticate < price) return refuse(kLacksInsight);
        RebornController::CmdBuyBonus(stage_, std::nullopt);
        close();
    };
    addButtons(kCancelCaption, [this] { close(); }, kOkCaption, buy, {.waitsFor = RebornController::kBuyBonus});
}

void RebornPropTipView::setGold()
{
    for (RFightBuffType bonus : kBonusKinds) addChoice(bonus);
    widgetText("R_des_label", [this] { return selected() ? text(kChoices[*selected()].description) : ""; });
    widgetText("R_cost_label", [this] { return selected() ? text(kGoldAmount, *group_.priceOf(*selected())) : ""; });
    widgetText("R_cost_gold", [] { return Util::monetarySimplification(hero().gold) + text(kGoldName); });
    const auto buy = [this] {
        if (!selected()) return;  // a new table has ended the sale
        if (hero().gold < *group_.priceOf(*selected())) return refuse(kLacksGold);
        RebornController::CmdBuyBonus(stage_, selected());
    };
    addButtons(kCancelCaption, [this] { close(); }, kOkCaption, buy,
               {.enabledIf = [this] { return selected().has_value(); }, .waitsFor = RebornController::kBuyBonus});
    refreshOn(kGoldChanged);
}

// The selected button is the one that is disabled.
void RebornPropTipView::addChoice(RFightBuffType bonus)
{
    const Choice& choice = kChoices[bonus];
    showBonus(choice.value, group_.bonuses[bonus]);
    const auto choose = [=, this] {
        if (group_.priceOf(bonus)) chosen_ = bonus;
        refresh();
    };
    widgetTap(choice.button, choose, {[=, this] { return selected() != bonus; }});
    showIf(put(choice.button, make<GraySprite>(getUISpriteFrame(choice.icon))), [=, this] { return !group_.priceOf(bonus); });
}

std::optional<RFightBuffType> RebornPropTipView::selected() const
{
    if (group_.priceOf(chosen_)) return chosen_;
    for (RFightBuffType bonus : kBonusKinds)
        if (group_.priceOf(bonus)) return bonus;
    return {};
}

void RebornPropTipView::refreshView(const ProtocolRebirthGroupInfo& group)
{
    group_ = group;
    refresh();
    widget("R_btn_layer").rest(kSecondTap);  // the next one costs more
    if (!group_.areAllCapped()) return;
    tellAllCapped();
    removeSelf();
}

}  // namespace zav
