#pragma once
// What one scene of a story shows: a map of its own with a camera, the actors, and effects in front of them.
#include "core/config/PlotTables.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/draw/Sprite.h"
#include "map/scene/grid.h"

#include <functional>
#include <set>

namespace zav {

class PlotRoleView;
class ScrollMapLayer;
struct MapVO;

class PlotStage : public engine::Node {
public:
    PlotStage(const ConfigScenePlayMovie& movie, const MapVO* background);  // without a background it is bare

    void changeMapPos(int column) { cameraGoal_ = -float(column) * cellWidth(); }  // pans until it is the leftmost

    // --- actors
    PlotRoleView* figure(int id) const;
    void addRoleView(int id, engine::Point foot, bool facesLeft);
    void moveRoleView(int id, engine::Point foot, bool removeOnArrival);
    void onArrival(int id);
    bool isAnybodyWalking() const;

    // --- effects
    void playEffect(const FrameList& frames, engine::Point foot, int times, std::function<void()> whenAllAreOver);
    void loopEffect(const FrameList& frames, engine::Point foot, int untilAction);
    void endEffectAt(int action);

    void onExit() override;

private:
    void update();
    void placeCamera(float x);
    engine::Sprite* addEffect(engine::Point foot);

    const ConfigScenePlayMovie& movie_;
    const MapVO* const background_;
    ScrollMapLayer *ground_, *figures_, *effects_;  // a figure's tag is its id, a loop's the action that ends it
    float camera_ = 0, cameraGoal_ = 0;
    std::set<int> leaving_;
    int playingOnce_ = 0;
};

}  // namespace zav
