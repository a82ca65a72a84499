#pragma once
// Where the hero goes and what happens when he gets there. Every cell that he enters is told to the server.
#include "engine/draw/Sprite.h"
#include "map/scene/grid.h"

#include <string>

namespace zav {

class MapScene;
struct NpcVO;
struct RoleBaseVO;

class HeroWalk : public engine::Owner {
public:
    explicit HeroWalk(MapScene& scene);

    void sendTo(engine::Point target, bool showArrow);  // if he is there already, he arrives at once
    void follow(engine::Point finger);                  // the same again and again, so one who stands does not arrive again
    void stop();                                        // without arriving
    void takeOver();                                    // the player steers: the hero's errand is over
    void forgetTouchedRole() { touchedRole_.clear(); }
    void hideArrow() { arrow_->setVisible(false); }
    void putOn(RoleWalkPoint cell);  // with the camera; the server is not told

private:
    bool aim(engine::Point target, bool showArrow);
    float furthestX() const;
    void standStill();
    void halt();

    void onRolePressed(const RoleBaseVO& role);
    void onRoleReleased(const RoleBaseVO& role);
    void onNewCell(const RoleWalkPoint& cell);
    void onArrival();
    void meet(const NpcVO& npc);
    void useExit();

    MapScene& scene_;
    engine::Sprite* const arrow_;  // over his destination
    std::string touchedRole_;
};

}  // namespace zav
