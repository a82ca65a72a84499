#include "fight/battle/SoldierInfoPanel.h"

#include "Components/pictures/FillBar.h"
#include "fight/battle/Soldier.h"
#include "fight/battle/lookups.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNameAndLevel = 9002, kHitPoints = 9003, kMana = 9004, kSkill = 9005;
constexpr TextLook kLine{.anchor = {0, 0}};
}  // namespace

SoldierInfoPanel::SoldierInfoPanel(const FightMsgVO& report, Soldier& soldier)
    : Form({140, 75}), soldier_(&soldier), slot_(soldier.slot())
{
    const Friends& fighter = soldier.fighter();
    box({0, -72, 140, 72}, "Lvl3Bk")->setOpacity(220);
    label({6, -17}, text(kNameAndLevel, nameOf(report, fighter), fighter.level), kLine);
    label({6, -33}, text(kHitPoints), kLine);
    label({6, -50}, text(kMana), kLine);
    label({6, -65}, text(kSkill), kLine);
    label({33, -65}, getJuezhaoName(report, fighter), kLine);
    bar(-26, "fighthp_tipBar", &Soldier::hitPoints, fighter.maxHitPoints);
    bar(-43, "fightmp_tipBar", &Soldier::mana, kFullMana);
    refreshOn(kSoldierChanged);
}

void SoldierInfoPanel::bar(float y, std::string_view frame, std::function<int64_t(const Soldier&)> value, uint32_t most)
{
    const Point middle{86, y};
    picture(middle, "fightTipBarBg");
    auto* fill = put(middle, make<FillBar>(getUISpriteFrame(frame)));
    auto* numbers = label(middle, "", {.fontSize = 8, .anchor = kCentred});
    keepFresh([=, this] {
        fill->setPercent(barPercent(value(*soldier_), most));
        numbers->setText(formatText("%d / %d", value(*soldier_), most));
    });
}

}  // namespace zav
