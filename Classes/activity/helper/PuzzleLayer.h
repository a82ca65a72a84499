#pragma once
// The daily quiz: one question, two answers, and a box to tick for a paid answer.
#include "Components/windows/WindowFrame.h"
#include "activity/helper/HelperData.h"
#include "core/data/RewardVO.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class UICheckBox2;

class PuzzleLayer : public LiveWindow<PuzzleLayer, WindowFrame> {
public:
    explicit PuzzleLayer(Question question);
    static void showPuzzleReward(const std::vector<RewardVO>& rewards);  // the first two, in a box of their own

private:
    void addAnswer(engine::Point at, const std::string& words, uint32_t id);
    void addPaidAnswer(int price);
    void qSent();

    engine::Node* highlight_;
    UICheckBox2* paid_ = nullptr;  // null: not on offer
    uint32_t answer_ = 0;
};

}  // namespace zav
