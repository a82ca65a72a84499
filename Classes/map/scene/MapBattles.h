#pragma once
// From walking into a monster to leaving the copy: the attack, the battle, and after the last one score and chest.
#include "engine/base/Object.h"

namespace zav {

class MapScene;
struct FightMsgVO;
struct MObect;
struct PAttackNPC;

class MapBattles : public engine::Owner {
public:
    explicit MapBattles(MapScene& scene);

    void update();  // in every frame in which there is a hero
    void autoNPCFight();
    void onAttackReply(const PAttackNPC& reply);
    void startFight(const FightMsgVO& report, bool replay);
    void showScorePanel(const MObect& result);
    void showRewardBox();  // without one the copy is over, and is left

private:
    void attackOnContact();
    void stepBack();
    void bossAutoNPCFight();
    void exitFightHandler(const MObect& result);
    void showFlyRenhun(const MObect& result);

    MapScene& scene_;
    bool isRefused_ =
        false;  // until the hero is clear of all monsters: one beside the place of retreat is not attacked for ever
};

}  // namespace zav
