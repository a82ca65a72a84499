#include "items/marks/UIMarkExchange.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/questions/toastResult.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "items/marks/MarkCell.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIMarkHunt.h"
#include "items/marks/UIMarkTips.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 8039, kNoFragments = 12537, kNoSilver = 12538, kFragments = 12539, kNeedsLevel = 12540,
              kExchanged = 12565;
const Rect kArea{30, 28, 400, 210};
constexpr Size kEntry{194, 49};
constexpr size_t kOnPage = 8;

struct Offer {
    const MarkShopTemplate& terms;
    const MarkTemplate& mark;

    bool isForFragments() const { return terms.currency == MarkShopTemplate::fragments; }
    bool isForSilver() const { return terms.currency == MarkShopTemplate::silver; }
    int64_t means() const { return isForFragments() ? g_PlayerMarksManager.fragments() : hero().silver; }
    std::string price() const
    {
        if (isForFragments()) return text(kFragments, terms.price);
        return isForSilver() ? text(kSilverName) + getPriceShow(uint64_t(terms.price)) : "";
    }
    void take() const
    {
        if (!isForFragments() && !isForSilver()) return;
        if (means() == 0) return Alert::show(text(isForFragments() ? kNoFragments : kNoSilver));
        spendGold(AlertGoldType::exchangeMark, {terms.currency, mark.id, terms.price, mark.name});
    }
};

std::vector<Offer> allOffers()
{
    std::vector<Offer> offers;
    for (const auto& [id, terms] : g_MarkTemplateMgr.shop()) {
        if (const MarkTemplate* mark = g_MarkTemplateMgr.GetMarkTpl(id))
            offers.push_back({terms, *mark});
        else
            log("找不到命格兑换 配置信息 id=%u", id);
    }
    return offers;
}

// Its picture has the mark's id as its tag.
Ref<Node> entryOf(const Offer& offer)
{
    auto entry = make<Form>(kEntry);
    entry->box({{}, kEntry}, "PropertyBk");
    entry->put({26, 24.5f}, markPicture(offer.mark.id))->setTag(int(offer.mark.id));
    entry->label({51, 37}, offer.mark.name, {.fontSize = 12, .widest = 76})->setColor(GetMarkColor(offer.mark.quality));
    auto* price = entry->label({51, 23}, offer.price());
    entry->keepFresh([=] { price->setColor(offer.means() >= offer.terms.price ? kWhite : kRed); });
    entry->label({51, 11}, text(kNeedsLevel, offer.terms.level))->setColor(hero().level >= offer.terms.level ? kWhite : kRed);
    entry
        ->button({160, 24.5f}, text(kExchangeCaption), [offer] { offer.take(); },
                 {.style = ButtonStyle::tip, .waitsFor = PlayerMarksManager::kExchange})
        ->setName(formatText("exchange%u", offer.mark.id));
    entry->refreshOn(kFragmentsChanged);
    entry->refreshOn(Purse::silver().changed);
    return entry;
}

Ref<Node> pageOf(const std::vector<Offer>& offers, size_t first)
{
    auto page = make<Node>();
    for (size_t i = 0; i < kOnPage && first + i < offers.size(); ++i)
        page->add(entryOf(offers[first + i]), {4 + 198 * float(i % 2), 158 - 51.5f * float(i / 2)});
    return page;
}

}  // namespace

void UIMarkExchange::open() { openOnce(); }

UIMarkExchange::UIMarkExchange() : LiveWindow({460, 280}, text(kTitle), {.panel = "Lvl3Bk", .offset = {0, -16}})
{
    closeButton({440, 260}, [this] { close(); });
    put({kArea.left(), 246}, make<MoneyBar>(std::vector{fragmentsPurse()}));
    box(kArea, "UIAreaBk");

    const std::vector<Offer> offers = allOffers();
    auto* strip = put(kArea.origin, make<PagedStrip>(kArea.size, PagedStrip::pagesFor(offers.size(), kOnPage),
                                                     [offers](int page) { return pageOf(offers, size_t(page) * kOnPage); }));
    put({panel_.width / 2, 17}, strip->dots());

    const auto markAt = [strip](Point at) -> std::optional<uint64_t> {
        const Node* picture =
            findNode(strip->made(strip->page()), [&](Node& node) { return node.tag() != kNoTag && node.holds(at); });
        return picture ? std::optional(uint64_t(picture->tag())) : std::nullopt;
    };
    const auto showTip = [this](const Press& press) {
        add(UIMarkTips::ofKind(uint32_t(press.thing), kYellow))->hangFrom(press.start + Point{10, -10});
    };
    add(make<PressRecogniser>(PressRules(), PressHandlers{.thingAt = markAt, .onTap = showTip}));
    observe(this, kMarkExchanged, [] { Alert::show(text(kExchanged), 3, kNewsIcon); });
}

}  // namespace zav
