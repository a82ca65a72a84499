#pragma once
// What a sweep has brought so far: money and insight, the experience of each fighter, and the items, the latest first.
#include "Components/windows/Form.h"
#include "core/data/RewardVO.h"

#include <map>

namespace zav {

class TouchScrollLayer;

class SweepShowLayer : public Form {
public:
    explicit SweepShowLayer(engine::Node& window);  // that it is part of, for the tips of items

    void resetAll(bool itemsAreSold);                           // those show grey
    void prepareForSweep();                                     // the same, but the fighters keep their experience
    void setRewardValue(const std::vector<RewardVO>& rewards);  // of one run

private:
    class ItemRenderer;
    void addTotals();
    void addFighters();
    void showSceneBuffs();  // those that help in battles
    void addItem(uint32_t itemId, uint32_t count);

    std::map<RewardType, uint64_t> totals_;
    TouchScrollLayer* strip_;
    std::vector<ItemRenderer*> items_;  // from the left
    bool itemsAreSold_ = false;
};

}  // namespace zav
