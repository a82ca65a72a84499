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
constexpr PageRules kPaging{.swipe = 9.99f, .within = std::numeric_limits<float>::infinity(), .slide = 0.1f};
constexpr PressRules kPressing{.tapWithin = 10, .liftsAfter = 8 * kFrameSeconds, .holdsWithin = 5, .ghostScale = 2.5f};
}  // namespace

GamstoneBag::GamstoneBag(ArticaftLayerType type, eGemBagParent parent, Drop onDrop) : Form(kSize), type_(type)
{
    useSheet("gamstone");
    strip_ = put({2.5f, 22}, make<PagedStrip>(
                                 kView, kPages, [this](int page) { return CreateOnePage(page); }, kPaging));
    put({kSize.width / 2, 11}, strip_->dots());
    followStacks();
    observe(this, kGemsListed, [this] { places_.clear(); });
    observe(this, kGemsChanged, [this] { followStacks(); });

    const auto showTip = [this, opensLeftFrom = parent == eGemBagParent::shop ? 120.f : 149.f](const Press& press) {
        const ElementStone* stack = g_ArticaftData.GetStone(press.thing);
        if (stack && !isGuided()) GemstoneTips::show(*this, press.at, stack->gemId, opensLeftFrom);
    };
    const auto ghost = [lifts = bool(onDrop)](const Press& press) -> Ref<Node> {
        const ElementStone* stack = g_ArticaftData.GetStone(press.thing);
        return stack && lifts ? gemPicture(stack->gemId) : nullptr;
    };
    const auto drop = [onDrop](const Press& press) {
        if (const ElementStone* stack = g_ArticaftData.GetStone(press.thing)) onDrop(*stack, press.at);
    };
    add(make<PressRecogniser>(kPressing, PressHandlers{.thingAt = [this](Point at) { return stackAt(at); },
                                                       .onDown = [this](Point) { strip_->setTouchEnabled(!isGuided()); },
                                                       .onTap = showTip,
                                                       .ghost = ghost,
                                                       .onDrop = drop}));
}

void GamstoneBag::followStacks()
{
    std::vector<uint64_t> held;
    for (const auto& stack :
         type_ == ArticaftLayerType::gems ? g_ArticaftData.gemsAscending() : g_ArticaftData.gemsDescending())
        held.push_back(stack.uid);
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
