#include "items/mall/MallLayer.h"

#include "core/data/PlayerDataProxy.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "items/bag/PlayerItemsManager.h"
#include "items/mall/MallConfigData.h"
#include "items/mall/MallData.h"
#include "items/mall/MallItems.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr uint16_t kFilteredSheet = 99;
constexpr uint32_t kFirstUnfiltered = 1000;  // a reference id
constexpr float kGap = 5;

Rect placeOf(const Node& node, const Node& space)
{
    return (space.toWorld().inverse() * node.toWorld()).bounds({{}, node.size()});
}

size_t countOnSale()
{
    size_t count = 0;
    for (const auto& [sheet, name] : g_MallConfigData.sheetNames()) count += g_MallData.onSale(sheet).size();
    return count;
}
}  // namespace

MallLayer::MallLayer() : LiveWindow(0)
{
    setCovers(Covers::screen);
    countAsWindow();
    for (const char* sheet : {"mall", "gamstone", "VipRights"}) useSheet(sheet);  // goods may be pictured from any
    add(make<ColorLayer>(kBlack, 100));
    Widget& form = layOut("UIStudio/Mall_form.ExportJson");
    form.setPosition(director().center() - form.size().center());

    label("mPnlgold", [] { return std::to_string(hero().gold); }, {.widest = widget("mPnlgold").size().width});
    row_ = put("mPnlscrollview", make<ScrollView>(widget("mPnlscrollview").size(), nullptr, Scroll::horizontal));
    row_->setPosition({});
    widgetTap("mBtnexit", [this] { PopUpManager::removePopUp(this); });
    widgetTap("mChkpack", [this] {
        filters_ = !widget("mChkpack").isChecked();
        row_->setOffset({});
        showCells();
    });
    showGoodsOnSale();

    refreshOn(kGoldChanged);
    observe(this, kMallGoodsChanged, [this] { showGoodsOnSale(); });
    for (std::string_view change : {kMallCountsChanged, kItemsChanged, kLevelChanged, kVipLevelChanged})
        observe(this, change, [this] { showCells(); });
    every(this, 0.1f, "sales end", [this](float) {
        if (countOnSale() != onSale_) showGoodsOnSale();
    });
}

void MallLayer::showGoodsOnSale()
{
    onSale_ = countOnSale();
    setTabDisplay();
    setSheetItems(tabs_.empty() || tabs_.contains(sheet_) ? sheet_ : tabs_.begin()->first);
    row_->rest();
}

// The last tab stays, even without goods.
void MallLayer::setTabDisplay()
{
    for (const auto& [sheet, tab] : std::exchange(tabs_, {})) tab->removeSelf();
    float x = 0;
    for (const auto& entry : g_MallConfigData.sheetNames()) {
        const uint16_t sheet = entry.first;
        if (onSale_ > 0 ? g_MallData.onSale(sheet).empty() : sheet != sheet_) continue;
        auto* tab = tabs_[sheet] =
            button("mLbl1", entry.second, [=, this] { setSheetItems(sheet); }, {.style = ButtonStyle::plain});
        tab->setPosition(x + tab->size().width / 2, tab->position().y);
        x += tab->size().width;
    }
    if (!tabs_.empty()) fitTabs(x);
}

// Before the gold and the exit, where the layout has them in the same line.
void MallLayer::fitTabs(float length)
{
    constexpr float kCoin = 22;  // stands to the left of the gold
    const Rect first = tabs_.begin()->second->bounds();
    float room = length;
    for (const char* name : {"mPnlgold", "mBtnexit"}) {
        const Rect other = placeOf(widget(name), widget("mLbl1"));
        const bool isInLine = other.left() > 0 && other.bottom() < first.top() && first.bottom() < other.top();
        if (isInLine) room = std::min(room, other.left() - kCoin);
    }
    for (const auto& [sheet, tab] : tabs_) {
        tab->setScale(room / length);
        tab->setPosition(tab->position().x * room / length, tab->position().y);
    }
}

void MallLayer::ShowInstrestMark()
{
    for (const auto& [sheet, tab] : tabs_) tab->setExclMark(g_MallData.sheetsWithNews.contains(sheet));
}

void MallLayer::setSheetItems(uint16_t chosen)
{
    if (std::exchange(sheet_, chosen) != chosen) row_->setOffset({});
    for (const auto& [sheet, tab] : tabs_) {
        tab->setButtonSelected(sheet == chosen);
        tab->setColor(sheet == chosen ? kWhite : kGray);
    }
    for (const char* name : {"mCheckgroup", "mChkpack", "Txtpack@"}) widget(name).setVisible(chosen == kFilteredSheet);
    if (g_MallData.sheetsWithNews.erase(chosen) > 0) post(kMallSheetSeen, chosen);
    ShowInstrestMark();
    arrangeGoods();
    showCells();
}

void MallLayer::arrangeGoods()
{
    std::vector<const MallGoods*> all = g_MallData.onSale(sheet_);
    std::ranges::stable_partition(all, [](const MallGoods* goods) { return !goods->config()->isSoldOut(goods->boughtCount); });
    order_.clear();
    for (const MallGoods* goods : all) order_.push_back(goods->id);
}

void MallLayer::showCells()
{
    const bool filters = sheet_ == kFilteredSheet && filters_;
    row_->container()->removeAll();
    float x = 0;
    for (const uint32_t id : order_) {
        const MallGoods* goods = g_MallData.find(sheet_, id);
        if (!goods || !goods->config() || (filters && goods->config()->referenceId() < kFirstUnfiltered)) continue;
        row_->container()->add(make<MallItems>(*goods), {x, 0});
        x += MallItems::kSize.width + kGap;
    }
    row_->setContentSize({std::max(x - kGap, row_->size().width), row_->size().height});
    row_->setOffset({std::clamp(row_->offset().x, row_->leastOffset().x, 0.f), 0});
}

}  // namespace zav
