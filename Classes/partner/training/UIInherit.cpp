#include "partner/training/UIInherit.h"

#include "Components/buttons/UICheckBox.h"
#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/figures.h"
#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/Host.h"
#include "engine/base/Notifications.h"
#include "items/bag/PlayerItemsManager.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/InheritCard.h"
#include "partner/training/InheritTemplateMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTooFewPills = 1174, kPillPrice = 1175, kPassesAll = 1176, kExperiencePrice = 1177, kQuestion = 1178,
              kPillKind = 1179, kPillsOwned = 1180, kCosts = 2287, kRules = 2295, kChoose = 2296, kGoldKind = 2297,
              kInherit = 8037;
constexpr uint64_t kSilverPerPoint = 1000;

const Rect kUpper{10, 168, 440, 107}, kLower{10, 20, 440, 127};
constexpr int kOnPage = 6;
constexpr float kTapWithin = 6;  // points; any longer move turns the page
constexpr float kHeadX = 50, kKindsY = 38;

const GoldInheritTemplate* fullPrice() { return g_InheritTemplateMgr.GetGoldInheritTpl(hero().level); }

uint32_t pillsOwned() { return g_ItemsManager.getItemNumByType(ITEM_TYPE::inheritancePill); }

std::vector<YesNoMsgUnit> refuse(int why)
{
    Alert::show(text(why), 3, kWarningIcon);
    return {};
}

}  // namespace

UIInherit::UIInherit(uint32_t sourceId) : LiveWindow(Size{460, 311}, "", FrameLook{.panel = "Lvl3Bk"}), sourceId_(sourceId)
{
    box({180, 278, 100, 28}, "PropertyBk")->setOpacity(127);
    put({230, 292}, createBMFontWith("传承", "Fonts/titleFnt.fnt"))->setScale(1.2f);
    closeButton({442, 293}, [this] { close(); });
    box(kUpper, "UIAreaBk");
    box(kLower, "UIAreaBk");
    if (const PlayerPartner* source = g_PartnerSystem.getPartner(sourceId); source && source->config())
        put({kHeadX, 232}, make<InheritCard>(*source, *source->config()));
    label({347, kUpper.center().y}, text(kRules), {.color = kSandText, .wrapsAt = 92});
    picture({kUpper.center().x, 157}, "InheritArrow");
    if (fullPrice()) label({355, kKindsY}, [] { return text(kPillsOwned, pillsOwned()); }, {.color = kGreenText});
    lower_ = put({0, 0}, make<Form>());
    addCandidates();

    refreshOn(kItemsChanged);
    observe<uint32_t>(this, kInherited, [this](auto giverId) {
        if (giverId == sourceId_) close();
    });
}

// --- choosing the target

void UIInherit::addCandidates()
{
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList())
        if (!partner->isMainRole() && partner->id != sourceId_) candidates_.push_back(partner->id);
    const int pages = PagedStrip::pagesFor(candidates_.size(), kOnPage);
    auto* strip = lower_->put(kLower.origin, make<PagedStrip>(
                                                 kLower.size, pages, [this](int page) { return makeCandidates(page); },
                                                 PageRules{.first = g_PlayerInherit.shownPage, .swipe = kTapWithin}));
    strip->onPage([](int page) { g_PlayerInherit.shownPage = page; });
    lower_->put({kLower.center().x, kKindsY}, strip->dots());
    lower_->label({kLower.center().x + 16, 157}, text(kChoose), {.color = kCreamText});

    const auto candidateAt = [this](Point at) -> std::optional<uint64_t> {
        for (const auto& [id, head] : heads_)
            if (isHit(*head, at)) return id;
        return {};
    };
    lower_->add(make<PressRecogniser>(
        PressRules{.tapWithin = kTapWithin},
        PressHandlers{.thingAt = candidateAt, .onTap = [this](const Press& press) { chooseTarget(uint32_t(press.thing)); }}));
}

Ref<Node> UIInherit::makeCandidates(int page)
{
    auto row = make<Node>();
    for (int i = 0; i < kOnPage && page * kOnPage + i < int(candidates_.size()); ++i) {
        const PlayerPartner* partner = g_PartnerSystem.getPartner(candidates_[size_t(page * kOnPage + i)]);
        if (!partner || !partner->config()) continue;
        const Point place{kLower.size.width / kOnPage * (float(i) + 0.5f), 88};
        heads_[partner->id] = row->add(make<InheritHead>(*partner, *partner->config()), place)->head;
    }
    return row;
}

void UIInherit::chooseTarget(uint32_t id)
{
    targetId_ = id;
    heads_.clear();
    addKinds();
    button({400, 118}, text(kInherit), [this] { ask(); }, {.waitsFor = PlayerInherit::kInherit})->setName("inherit");
    button({400, 84}, text(kBackCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    showTarget();
}

// --- the target

// At most one is ticked; none means the plain kind.
void UIInherit::addKinds()
{
    gold_ = put({120, kKindsY}, make<UICheckBox3>(""));
    pill_ = put({240, kKindsY}, make<UICheckBox3>(""));
    gold_->setName("gold");
    pill_->setName("pill");
    keepFresh([this] {
        const GoldInheritTemplate* price = fullPrice();
        for (CheckBox* box : {gold_, pill_}) box->setVisible(price && hero().vipLevel >= g_InheritTemplateMgr.vipLevel());
        if (!price) return;
        gold_->setLabel(text(kGoldKind, price->gold));
        pill_->setLabel(text(kPillKind, price->pills));
    });
    observe<CheckBox>(this, kCheckBoxChanged, [this](const auto& changed) {
        if (&changed != gold_ && &changed != pill_) return;
        (&changed == gold_ ? pill_ : gold_)->setSelected(false, false);
        showTarget();
    });
}

InheritKind UIInherit::kind() const
{
    if (gold_ && gold_->getSelected()) return InheritKind::gold;
    return pill_ && pill_->getSelected() ? InheritKind::pill : InheritKind::plain;
}

void UIInherit::showTarget()
{
    lower_->removeAll();
    const PlayerPartner *source = g_PartnerSystem.getPartner(sourceId_), *target = g_PartnerSystem.getPartner(targetId_);
    if (!source || !target || !target->config()) return;
    const InheritOutcome outcome(*source, *target, kind());
    lower_->put({kHeadX, 104}, make<InheritCard>(*target, *target->config(), &outcome));
}

void UIInherit::ask()
{
    const std::vector<YesNoMsgUnit> price = priceToConfirm();
    if (price.empty()) return;
    UIYesNoMsg::ask(this, {.text = text(kQuestion), .segments = price}, [this, level = hero().level](bool yes, bool) {
        if (!yes) return;
        if (hero().level != level) return ask();  // it may cost more than he was told
        g_PlayerInherit.CmdPartnerInherit(sourceId_, targetId_, kind());
    });
}

// The plain kind's price is only shown: the server looks whether it can be paid.
std::vector<YesNoMsgUnit> UIInherit::priceToConfirm() const
{
    const PlayerPartner *source = g_PartnerSystem.getPartner(sourceId_), *target = g_PartnerSystem.getPartner(targetId_);
    if (!source || !target) return {};
    if (kind() == InheritKind::plain) {
        const InheritOutcome outcome(*source, *target, InheritKind::plain);
        const int levels = outcome.level - target->level;
        const ExpInheritTemplate* price = g_InheritTemplateMgr.GetExpInheritTpl(levels);
        if (price)
            return {{text(kCosts)},
                    {std::to_string(outcome.totalGain * kSilverPerPoint) + text(kSilverName)},
                    {text(kExperiencePrice, price->experience)}};
        showMessage(formatText("找不到传承消耗阅历配置信息diff level = %d", levels), "警告");
        return {};
    }
    const GoldInheritTemplate* price = fullPrice();
    const bool inGold = kind() == InheritKind::gold;
    if (!price) return {};
    if (inGold && hero().gold < price->gold) return refuse(kLacksGold);
    if (!inGold && pillsOwned() < price->pills) return refuse(kTooFewPills);
    return {{text(kCosts)},
            {inGold ? text(kGoldAmount, price->gold) : text(kPillPrice, price->pills), kYellow},
            {text(kPassesAll)}};
}

}  // namespace zav
