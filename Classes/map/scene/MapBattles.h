#pragma once
// From walking into a monster to leaving the copy: the attack, the battle, and after the last one score and chest.
#include "engine/base/Object.h"

namespace zav {

class MapScene;
class NPCView;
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
    bool endAttack();  // without a battle; false when none was under way, or its battle plays
    void showScorePanel(const MObect& result);
    void showRewardBox();  // without one the copy is over, and is left

private:
    void attackOnContact();
    const NPCView* monsterInReach() const;
    const NPCView* firstMonster() const;
    void onRefusal();
    void stepBack();
    void bossAutoNPCFight();
    void exitFightHandler(const MObect& result);
    void showFlyRenhun(const MObect& result);

    MapScene& scene_;
    // After a refusal or a defeat, until the hero is clear of all monsters: the same one is not attacked for ever.
    bool keepsAway_ = false;
};

}  // namespace zav
