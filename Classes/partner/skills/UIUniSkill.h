#pragma once
// The window of the unique skills: the hero in the ring of the chosen skill's sub-skills, that skill above him, and below him
// the row of those he has. A touch on the glowing sub-skill, or on the hero, activates it.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

#include <map>

namespace zav {

class SubSkillRing;
struct SubUniSkill;
struct UniSkillTemplate;

class UIUniSkill : public LiveWindow<UIUniSkill, UIWindow2> {
public:
    inline static bool isShowGuide = false;  // the skills are new to the player: the next window explains them

    UIUniSkill();
    static void forgetRole();  // his choice, and a guide that he has not seen

    bool touchBegan(const engine::Touch&) override;

private:
    void addHero();
    void choose(uint8_t skill);
    void showRow();
    void showRing();
    void onActivated(const SubUniSkill& sub);
    void onSubSkill(uint8_t number, engine::Point at);
    void activateNext();
    void showBattleSkill();
    static const UniSkillTemplate* chosenConfig();

    inline static uint8_t chosen_ = 0;  // 0: none yet
    engine::Node* hero_ = nullptr;
    Form* row_ = nullptr;
    std::map<uint8_t, engine::Node*> icons_;  // of the row
    engine::Weak<SubSkillRing> ring_;
    engine::Weak<engine::Node> emblem_, tip_;
};

}  // namespace zav
