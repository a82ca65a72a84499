#pragma once
// The player's gem stacks on three pages, 231 x 237, placed by its lower left corner. It follows every change by itself. A tap
// shows a gem's tip; where its window takes drops, a held gem lifts.
//
//     put({220, 38}, make<GamstoneBag>(ArticaftLayerType::gems, eGemBagParent::shop));
#include "Components/windows/Form.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/BagPlaces.h"

namespace zav {

class PagedStrip;

enum class eGemBagParent : uint8_t { weaponWindows, shop };

class GamstoneBag : public Form {
public:
    using Drop = std::function<void(const ElementStone& stack, engine::Point inWorld)>;
    // For `gems` the lowest come first, for any other type the highest.
    GamstoneBag(ArticaftLayerType type, eGemBagParent parent, Drop onDrop = {});

    engine::Node& firstCell() const;  // for the tutorial; turns to its page

private:
    void followStacks();
    engine::Ref<engine::Node> CreateOnePage(int page);
    void watchPresses(Drop onDrop);
    void showTip(uint64_t uid, engine::Point inWorld);
    std::optional<uint64_t> stackAt(engine::Point at) const;

    const ArticaftLayerType type_;
    const eGemBagParent parentKind_;
    BagPlaces places_;
    PagedStrip* strip_ = nullptr;
};

}  // namespace zav
