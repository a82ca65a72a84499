#include "holyweapon/gems/GamstoneBag.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "engine/base/Notifications.h"
#include "holyweapon/gems/GemSlot.h"
#include "holyweapon/gems/GemstoneTips.h"
#include "holyweapon/tutorial.h"

#include <limits>

namespace zav {

using namespace engine;

namespace {
constexpr Size kSize{231, 237}, kView{226, 212};
constexpr int kPages = 3, kColumns = 5, kCellsOfAPage = 20;
constexpr float kTipsHangLeftFrom = 149, kShopTipsHangLeftFrom = 120;  // an x of the bag
constexpr PageRules kPaging{.swipe = 9.99f, .within = std::numeric_limits<float>::infinity(), .slide = 0.1f};
constexpr PressRules kPressing{.tapWithin = 10, .liftsAfter = 8 * kFrameSeconds, .holdsWithin = 5, .ghostScale = 2.5f};
}  // namespace

GamstoneBag::GamstoneBag(ArticaftLayerType type, eGemBagParent parent, Drop onDrop)
    : Form(kSize), type_(type), parentKind_(parent)
{
    useSheet("gamstone");
    const auto makePage = [this](int page) { return CreateOnePage(page); };
    strip_ = put({2.5f, 22}, make<PagedStrip>(kView, kPages, makePage, kPaging));
    put({kSize.width / 2, 11}, strip_->dots());
    watchPresses(std::move(onDrop));

    followStacks();
    observe(this, kGemsListed, [this] { places_.clear(); });
    observe(this, kGemsChanged, [this] { followStacks(); });
}

void GamstoneBag::followStacks()
{
    const auto stacks = type_ == ArticaftLayerType::gems ? g_ArticaftData.gemsAscending() : g_ArticaftData.gemsDescending();
    std::vector<uint64_t> held;
    for (const ElementStone& stack : stacks) held.push_back(stack.uid);
    places_.follow(held);
    for (int page = 0; page < kPages; ++page)
        if (Form* made = strip_->made<Form>(page)) made->refresh();
}

Ref<Node> GamstoneBag::CreateOnePage(int page)
{
    auto cells = make<Form>(kView);
    for (int k = 0; k < kCellsOfAPage; ++k) {
        const int index = page * kCellsOfAPage + k;
        auto* slot = cells->put({22.5f + 45.25f * float(k % kColumns), kView.height - 22 - 52.5f * float(k / kColumns)},
                                make<GemSlot>());
        slot->setName(formatText("gemBag%d", index));
        slot->setTag(index);
        cells->keepFresh([this, slot, index] {
            const ElementStone* stack = g_ArticaftData.GetStone(places_.at(size_t(index)));
            slot->show(stack ? *stack : ElementStone());
        });
    }
    return cells;
}

// --- under the finger

void GamstoneBag::watchPresses(Drop onDrop)
{
    const auto ghost = [lifts = bool(onDrop)](const Press& press) -> Ref<Node> {
        const ElementStone* stack = g_ArticaftData.GetStone(press.thing);
        return stack && lifts ? gemPicture(stack->gemId) : nullptr;
    };
    const auto drop = [onDrop](const Press& press) {
        if (const ElementStone* stack = g_ArticaftData.GetStone(press.thing)) onDrop(*stack, press.at);
    };
    add(make<PressRecogniser>(kPressing, PressHandlers{.thingAt = [this](Point at) { return stackAt(at); },
                                                       .onDown = [this](Point) { strip_->setTouchEnabled(!isGuided()); },
                                                       .onTap = [this](const Press& press) { showTip(press.thing, press.at); },
                                                       .ghost = ghost,
                                                       .onDrop = drop}));
}

void GamstoneBag::showTip(uint64_t uid, Point inWorld)
{
    using Side = GemstoneTips::Side;
    const ElementStone* stack = g_ArticaftData.GetStone(uid);
    if (!stack || isGuided()) return;
    const float leftFrom = parentKind_ == eGemBagParent::shop ? kShopTipsHangLeftFrom : kTipsHangLeftFrom;
    GemstoneTips::show(*this, inWorld, stack->gemId, fromWorld(inWorld).x > leftFrom ? Side::left : Side::right);
}

std::optional<uint64_t> GamstoneBag::stackAt(Point at) const
{
    const Node* slot = findNode(strip_, [at](Node& node) { return dynamic_cast<GemSlot*>(&node) && isHit(node, at); });
    return slot ? std::optional(places_.at(size_t(slot->tag()))) : std::nullopt;
}

Node& GamstoneBag::firstCell() const
{
    strip_->showPage(0);
    return *strip_->made(0)->child(0);
}

}  // namespace zav
