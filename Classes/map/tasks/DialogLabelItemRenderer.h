#pragma once
// One entry of an NPC's dialogue. Its place is its lower left corner.
#include "Components/windows/Form.h"

#include <optional>

namespace zav {

struct NPCFuncVO;
struct TaskVO;

class DialogLabelItemRenderer : public Form {
public:
    explicit DialogLabelItemRenderer(std::function<void()> onTap);

    void setTaskData(const TaskVO& task);
    void setFuncData(const NPCFuncVO& function);

private:
    void showWhenTold(uint16_t question, std::string_view answer, std::function<void(int)> show);
    void showScore(int score, std::optional<uint32_t> nextStage);
};

}  // namespace zav
