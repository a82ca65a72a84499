#pragma once
// The level-up awards: all of them on the left, the chosen one with its rewards and the button that fetches it on the right.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

#include <optional>

namespace zav {

class RowList;
struct StageRewardTemplate;
enum class AwardState : uint8_t;

class StageRewardMainLayer : public LiveWindow<StageRewardMainLayer, WindowFrame> {
public:
    StageRewardMainLayer();

private:
    void addRow(size_t index);
    void select(size_t index);
    void scrollTo(size_t index);
    void onReceived(uint32_t id);
    void floatGains(const StageRewardTemplate& award);
    std::optional<size_t> first(AwardState state) const;
    const StageRewardTemplate* shown() const;  // null when the table is empty

    const std::vector<const StageRewardTemplate*> awards_;
    size_t selected_ = 0;
    RowList* list_;
    engine::Node* icons_;
};

}  // namespace zav
