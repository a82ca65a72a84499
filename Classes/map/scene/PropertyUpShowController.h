#pragma once
// Shows in the middle of the screen how the hero has grown: a new level, a change of his power, the rewards of a task. What
// comes together is played one after the other, and none hides another.
#include "engine/scene/Node.h"

#include <deque>

namespace zav {

enum class PropertyUpEnum { level, power };

class PropertyUpShowController : public engine::Owner {
public:
    explicit PropertyUpShowController(engine::Node& layer);

    void showEffect(PropertyUpEnum kind, int value);  // the new level, or the change of power

private:
    struct PropertyUpInfo {
        PropertyUpEnum kind;
        int value;
    };

    void playNext();
    void showPower(int change);
    void changeFightValue(int powerBefore);
    void rewardTaskHandler(int taskId);

    engine::Node& layer_;
    engine::Node& powerShelves_;  // one for each number that is rising, the oldest first
    std::deque<PropertyUpInfo> queue_;
};

}  // namespace zav
