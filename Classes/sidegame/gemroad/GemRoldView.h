#pragma once
// What lies over the gem road's map: three buttons, the moves left, the cards in hand and the gems that rise.
#include "Components/windows/Form.h"
#include "core/data/RewardVO.h"

namespace zav {

class GemRoldView : public Form {
public:
    GemRoldView();
    void showRewards(const std::vector<RewardVO>& rewards);  // the gems among them, one after the other

private:
    void addButton(engine::Point at, const char* frame, const char* pressed, const char* caption, std::function<void()> act);
    void onPaidSteps();
    void onFreeSteps();
    void showCards();
    void addIcon(int place, engine::Ref<engine::Node> icon);

    engine::Node* selector_ = nullptr;
};

}  // namespace zav
