#pragma once
// The view of one battle: ground, fighters and controls. It plays the report turn by turn and then shows the result. It covers
// the screen from its making on, and all its times are scaled seconds. FightController makes and loads it.
#include "Net/messages/BattleReport.h"
#include "core/ui/HeldSheet.h"
#include "engine/scene/Scene.h"

#include <functional>
#include <map>
#include <optional>

namespace zav {

class Soldier;
struct ConfigSkillDisplayVO;
struct FightParamVO;
struct MapVO;

inline constexpr std::string_view kFightLeft = "fight_onexit";    // the scene, for whatever reason
inline constexpr std::string_view kFightClosed = "fight_backto";  // after kExitFight; with an int when the player closed it

class Fight : public engine::ColorLayer {
public:
    Fight(FightMsgVO report, bool isReplay, int vipLevel);

    void hold(HeldSheet sheet) { sheets_.push_back(std::move(sheet)); }
    void initBaseView(const MapVO& background);
    void resetFightView();  // everybody stands as at the beginning, and it plays

    const FightMsgVO& getFightVO() const { return report_; }
    bool isPlaying() const { return isPlaying_; }
    Soldier* getSoldierByPos(int slot) const;  // null: empty, or he has fallen
    static int getFightSpeed();                // 1 or 2

    bool touchBegan(const engine::Touch& touch) override;
    void onExit() override;

private:
    struct Counter {
        AttackResult hit;                       // on the one who strikes back
        std::optional<AttackResult> back = {};  // on the attacker
    };

    void placeFighter(const Friends& fighter);

    void playRound();
    void playFight();
    void playFightRound(const ConfigSkillDisplayVO& skill);
    void shakeView();
    void jump(Soldier& attacker, const ConfigSkillDisplayVO& skill);
    void showHit(const AttackResult& hit, const ConfigSkillDisplayVO& skill);
    std::vector<Counter> counters() const;
    void strikeBack(const Counter& counter, const ConfigSkillDisplayVO& skill);
    bool showFightBuff(const std::vector<BufInfo>& buffs);  // true: it takes time to see
    void nextRound();
    const FightRound& round() const { return report_.rounds[turn_]; }
    void later(float seconds, std::function<void()> act);  // 0: at once

    void addAttackCountIcon(const FightParamVO& damage);
    void showSoldierInfoPanel(int slot);
    void removeSoldierByPos(int slot);

    void showFightResultPanel();
    void replay();
    void backTo(const int* code);

    const FightMsgVO report_;
    const int vipLevel_;
    bool isReplay_;
    bool isPlaying_ = false;
    size_t turn_ = 0;
    int64_t turnDamage_ = 0;  // not shown yet
    std::map<int, Soldier*> soldiers_;
    std::vector<HeldSheet> sheets_;
    engine::Node *stage_, *ground_, *fighters_, *totals_, *controls_;
    engine::ColorLayer* dimmer_;
};

}  // namespace zav
