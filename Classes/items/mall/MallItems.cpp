#include "items/mall/MallItems.h"

#include "Components/pictures/DrawnShapes.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "items/bag/ItemTemplateMgr.h"
#include "items/bag/PlayerItemsManager.h"
#include "items/mall/MallConfigData.h"

#include <initializer_list>

namespace zav {

using namespace engine;
using Condition = MALLCONFIGDATA::Condition;
using Currency = MALLCONFIGDATA::Currency;

namespace {

constexpr int kBuy = 1107, kStartsInDays = 2107, kStartsIn = 2108, kSoldOutForNow = 2109, kSoldOut = 2110, kFirstLimit = 2111,
              kNoEnd = 2115, kNeedsItem = 2118, kNeedsPoints = 2119, kFullPrice = 2120, kFromLevel = 8201, kVipBetween = 8202,
              kVipUpTo = 8203, kVipFrom = 8204, kUpToLevel = 8205, kNotMet = 8206, kTimes = 8207, kDays = 8209;
constexpr ColorStyle kInk = kBlackText, kWarning = kRedText, kCount = kGreenText;

std::string untilEnd(unsigned seconds) { return MallItems::refreshTime(seconds, true); }
std::string untilStart(unsigned seconds) { return MallItems::refreshTime(seconds, false); }

Ref<Sprite> coinOf(Currency currency)
{
    const bool isSilver = currency == Currency::silver;
    auto coin = make<Sprite>(getUISpriteFrame(isSilver ? "copper" : "mallGold"));
    coin->setScale(isSilver ? 0.8f : 1);
    return coin;
}

std::string priceInItems(uint32_t itemId, uint32_t count)
{
    return formatText("%s *%u", g_ItemTemplateMgr.nameOf(itemId), count);
}

// "3,6"; a bound below 1 is none.
std::string reasonByVip(const std::string& range, int vip)
{
    const std::vector<std::string> bounds = strSplit(range, ",");
    const int least = bounds.size() > 0 ? toInterger(bounds[0]) : 0, most = bounds.size() > 1 ? toInterger(bounds[1]) : 0;
    if (vip >= least && (most <= 0 || vip <= most)) return "";
    return most <= 0 ? text(kVipFrom, least) : least <= 0 ? text(kVipUpTo, most) : text(kVipBetween, least, most);
}

// Side by side in the middle of the panel that holds them.
void centre(std::initializer_list<Node*> parts)
{
    constexpr float kGap = 2;
    const Size panel = (*parts.begin())->parent()->size();
    float x = panel.width / 2 + kGap / 2;
    for (const Node* part : parts) x -= (part->bounds().size.width + kGap) / 2;
    for (Node* part : parts) {
        part->setAnchor({0, 0.5f});
        part->setPosition(x, panel.height / 2);
        x = part->bounds().right() + kGap;
    }
}

}  // namespace

std::string MallItems::reasonAgainst(const MallGoods& goods)
{
    const MALLCONFIGDATA& row = *goods.config();
    const int64_t number = toInterger(row.conditionText);
    const bool isFlagged = goods.flags.contains(row.stateOfCondition());
    switch (row.condition) {
        case Condition::leastLevel:
            return hero().level >= number ? "" : text(kFromLevel, row.conditionText);
        case Condition::highestLevel:
            return hero().level <= number ? "" : text(kUpToLevel, row.conditionText);
        case Condition::vipRange:
            return reasonByVip(row.conditionText, hero().vipLevel);
        case Condition::achievePoints:
            return hero().achievePoint >= number ? "" : text(kNeedsPoints, row.conditionText);
        case Condition::ownsItem:
            if (!isFlagged || g_ItemsManager.getNumByItemId(uint32_t(number)) >= row.conditionCount) return "";
            return text(kNeedsItem, g_ItemTemplateMgr.nameOf(uint32_t(number)), row.conditionCount);
        case Condition::firstFlag:
        case Condition::secondFlag:
            return isFlagged ? "" : text(kNotMet);
        default:
            return "";
    }
}

std::string MallItems::refreshTime(unsigned seconds, bool untilSaleEnd)
{
    if (seconds >= kSecondsADay) return text(untilSaleEnd ? kDays : kStartsInDays, seconds / kSecondsADay);
    if (untilSaleEnd || seconds == 0) return Util::getCountdownTimeStr(seconds, true);
    return text(kStartsIn, seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

MallItems::MallItems(const MallGoods& goods) : Form(kSize), goods_(goods), row_(*goods.config())
{
    setName(formatText("goods%u", goods.id));
    layOut("UIStudio/Mall_cell.ExportJson");
    for (const char* name : {"mPnlcount", "mPnltime", "Imgtime", "mPnlbtnbuy"}) widget(name).setVisible(true);
    widget("mPnlprice").setVisible(row_.rebate == 0);
    widget("mPnlpriceSP").setVisible(row_.rebate != 0);
    addGoods();
    row_.rebate == 0 ? addFullPrice() : addRebate();
    addLimit();
    addTime();
    addBuying();
    findNode(this, [](Node& node) {  // a shadow would blur the dark ink
        if (auto* label = dynamic_cast<ShaderLabelFX*>(&node)) label->setShadow(false);
        return false;
    });
}

void MallItems::addGoods()
{
    label("mPnlitemname", row_.pile >= 2 ? formatText("%s*%d", row_.name, row_.pile) : row_.name,
          {.color = kInk, .anchor = kCentred});
    label("mPnldesc", row_.description, {.color = kInk, .fontSize = 8, .anchor = kCentred})
        ->setStringSize(widget("mPnldesc").size(), Align::center, VAlign::center);
    widget("Imghot").setVisible(row_.badge == MALLCONFIGDATA::Badge::hot);
    widget("Imgnew").setVisible(row_.badge == MALLCONFIGDATA::Badge::fresh);
    put("mPnlitem", make<UIRewardItemNode>(RewardVO{.type = row_.itemType, .value = row_.itemId}));
}

void MallItems::addFullPrice()
{
    constexpr const char* kPanel = "mPnlprice";
    if (row_.currency == Currency::item)
        centre({label(kPanel, priceInItems(row_.currencyItem, row_.fullPrice), {.color = kInk})});
    else if (row_.currency == Currency::silver || row_.currency == Currency::gold)
        centre({put(kPanel, coinOf(row_.currency)), label(kPanel, getPriceShow(row_.fullPrice), {.color = kInk})});
}

void MallItems::addRebate()
{
    auto* full = label("mPnlprice_OP", text(kFullPrice) + " " + getPriceShow(row_.fullPrice),
                       {.color = kInk, .fontSize = 8, .anchor = kCentred});
    full->add(make<Line>(1.5f, full->size().width, kBlack), {0, full->size().height / 2});
    if (row_.currency == Currency::item) {
        label("mPnlicon_SP", priceInItems(row_.currencyItem, row_.rebatePrice), {.color = kInk});
    } else {
        put("mPnlicon_SP", coinOf(row_.currency));
        label("mPnlprice_SP", getPriceShow(row_.rebatePrice), {.color = kInk});
    }
}

void MallItems::addLimit()
{
    if (row_.limitKind < 1 || row_.limitKind > 4 || row_.isSoldOut(goods_.boughtCount)) return;
    auto* left = label("mPnlcount", toString(row_.limit - goods_.boughtCount), {.color = kCount});
    left->setOutline(1);
    centre({label("mPnlcount", text(kFirstLimit + row_.limitKind - 1), {.color = kInk}), left,
            label("mPnlcount", text(kTimes), {.color = kInk})});
}

void MallItems::addTime()
{
    const auto left = [this] { return goods_.secondsLeft(MallState::saleEnd); };
    centre({&widget("Imgtime"), left() > 0 ? countdown("mPnltime", left, {.color = kInk}, untilEnd)
                                           : label("mPnltime", text(kNoEnd), {.color = kInk, .fontSize = 8})});
}

void MallItems::addBuying()
{
    constexpr const char* kPanel = "mPnlbtnbuy";
    constexpr TextLook kReason{.color = kWarning, .anchor = kCentred};
    if (row_.isSoldOut(goods_.boughtCount)) {
        label(kPanel, text(row_.limitKind <= 2 ? kSoldOutForNow : kSoldOut), {.color = kInk, .anchor = kCentred});
    } else if (const std::string reason = reasonAgainst(goods_); !reason.empty()) {
        label(kPanel, reason, kReason);
    } else if (row_.condition <= Condition::thirdCountdown) {
        const auto left = [this] { return goods_.secondsLeft(row_.stateOfCondition()); };
        auto* buying = button(kPanel, text(kBuy), [this] { buy(); }, {.style = ButtonStyle::vip, .waitsFor = MallData::kBuy});
        buying->setName(formatText("buy%u", goods_.id));
        showIf(buying, [left] { return left() == 0; });
        if (left() > 0) showIf(countdown(kPanel, left, kReason, untilStart), [left] { return left() > 0; });
    }
}

void MallItems::buy() const
{
    enum MoneyKind { inGold, inSilver, inItems };  // as the question numbers them
    const auto ask = [this](const std::string& currency, MoneyKind kind) {
        spendGold(AlertGoldType::buyGoods,
                  {row_.name, row_.price(), currency, int(kind), row_.sheet, row_.id, row_.referenceId()});
    };
    if (row_.currency == Currency::item) return ask(g_ItemTemplateMgr.nameOf(row_.currencyItem), inItems);
    if (row_.currency == Currency::silver) return ask(text(kSilverName), inSilver);
    ask(text(kGoldName), inGold);
}

}  // namespace zav
