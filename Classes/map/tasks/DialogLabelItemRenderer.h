#pragma once
// One entry of an NPC's dialogue, for a menu.
#include "Components/windows/Form.h"

#include <optional>

namespace zav {

struct NPCFuncVO;
struct TaskVO;

class DialogLabelItemRenderer : public engine::MenuItem {
public:
    explicit DialogLabelItemRenderer(std::function<void()> onTap);

    void setTaskData(const TaskVO& task);
    void setFuncData(const NPCFuncVO& function);

private:
    void showWhenTold(uint16_t question, std::string_view answer, std::function<void(int)> show);
    void showScore(int score, std::optional<uint32_t> nextStage);

    Form& words_;
};

}  // namespace zav
