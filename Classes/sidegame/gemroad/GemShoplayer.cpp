#include "sidegame/gemroad/GemShoplayer.h"

#include "Components/buttons/UICheckBox.h"
#include "Components/lists/RowList.h"
#include "Components/questions/spendGold.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/gems/GamstoneBag.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 2128, kWare = 2129, kPrice = 2130, kPackagesOnly = 2131, kBuy = 12502;
constexpr Size kPanel{460, 318}, kRow{200, 37};
constexpr float kPriceX = 90, kPriceWidth = 52;  // up to the button

Ref<Form> rowOf(const hwGemShopTemplate& ware, const hwGemTemplate& gem)
{
    auto row = make<Form>(kRow);
    const float y = kRow.height / 2;
    row->picture({20, y}, gem.iconid);
    if (!gem.rewards.empty()) row->label({34, 8}, toString(int(gem.rewards[0].minnum)), {.anchor = {1, 0.5f}})->setOutline(1);
    row->label({40, y}, ware.gemname);
    shrinkToWidth(*row->label({kPriceX, y}, formatText("%d%s", ware.gold, text(kGoldName)), {.color = kYellowText}),
                  kPriceWidth);
    const auto buy = [ware] { spendGold(AlertGoldType::buyGem, {ware.gold, ware.gemid, ware.gemname}); };
    auto* button = row->button({kRow.width - 30, y}, text(kBuy), buy, {.waitsFor = kBuyGem});
    button->setScale(0.8f);
    button->setName("buy " + ware.gemname);
    shrinkToWidth(*row->picture({kRow.width / 2, 2}, "dividingLine2"), kRow.width - 8);
    return row;
}

}  // namespace

GemShoplayer::GemShoplayer() : LiveWindow(kPanel, text(kTitle))
{
    countAsWindow();
    useSheet("gamstone");
    box({10, 38, 200, 237}, "UIAreaBk");
    box({219, 38, 235, 237}, "UIAreaBk");
    label({50, 266}, text(kWare));
    label({10 + kPriceX, 266}, text(kPrice));
    list_ = put({10, 72}, make<RowList>(Size{kRow.width, 185}));
    put({32, 55}, make<UICheckBox2>(text(kPackagesOnly), [this](bool packagesOnly) { showRows(packagesOnly); }));
    put({220, 38}, make<GamstoneBag>(ArticaftLayerType::gems, eGemBagParent::shop));
    button({kPanel.width / 2, 20}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    showRows(false);
}

void GemShoplayer::showRows(bool packagesOnly)
{
    list_->clear();
    for (const auto& [key, ware] : g_HolyTemplateMgr.gemShop) {
        const hwGemTemplate* gem = g_HolyTemplateMgr.GetGemTpl(ware.gemid);
        if (gem && (!packagesOnly || gem->itemtype == hwGemTemplate::kPackage)) list_->addRow(rowOf(ware, *gem));
    }
}

}  // namespace zav
