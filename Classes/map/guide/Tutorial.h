#pragma once
// When the guide speaks of her own accord: on the first arrival in town, at a level, after some tasks and after a purchase of
// gold ("Config/guide.dat" says which), and when a module opens. What is due outside a town waits for the next one; of two
// such, the later. All of it ends with the map scene.
#include "engine/scene/Node.h"

#include <cstdint>
#include <optional>

namespace zav {

// The records of "Config/guide.dat".
enum class GuideKind : uint8_t { greeting = 1, newPartner = 3, recharge = 6, bag = 7, shop = 11, sweep = 13 };
bool isTriggerOf(GuideKind kind, uint32_t levelOrTask);

class Tutorial : public engine::Node {
public:
    Tutorial();

private:
    void playGuideHandler();
    void onTaskRewarded(const int& taskId);
    void showInTown(GuideKind kind);
    void showGuideTip(GuideKind kind);

    std::optional<GuideKind> delayed_;
};

}  // namespace zav
