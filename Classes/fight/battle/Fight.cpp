#include "fight/battle/Fight.h"

#include "Components/pictures/CustomActions.h"
#include "core/config/FightTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/SoundController.h"
#include "core/ui/MapBackground.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/TipsManager.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "fight/battle/FightBanners.h"
#include "fight/battle/FightControls.h"
#include "fight/battle/Soldier.h"
#include "fight/battle/SoldierInfoPanel.h"
#include "fight/battle/lookups.h"
#include "fight/battle/numbers.h"
#include "fight/result/FightResultPanel.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kPriority = -131;
constexpr float kStrikingDistance = 50;

// Seconds.
constexpr float kBeforeFirstTurn = 0.1f, kUntilAttackSound = 0.5f;
constexpr float kOfBuffsBefore = 1.1f, kOfBuffsAlone = 1;  // of those that take time: before an attack, in place of one
constexpr float kBeforeJumpingBack = 0.8f;                 // before a turn's end

constexpr Point kShake{15, 15};

// When the buffs of a turn of this length show.
float buffsTime(float turn) { return turn < 1 ? std::min(0.1f, turn) : turn - 0.6f; }

void playSound(const std::string& name)
{
    if (!name.empty()) SoundController::getInstance()->playEffectSound(name, float(Fight::getFightSpeed()));
}

bool isInOpeningCopy()
{
    if (MapScene::mapType() != kCopyMap) return false;
    const ConfigCopyVO* copy = MapDataProxy::getInstance()->currentCopy.getConfigCopyInfo();
    return copy && copy->copytype == openingCopy;
}

float firstHitTime(const ConfigSkillDisplayVO& skill)
{
    const float seconds = skill.sectiontime.empty() ? 0 : skill.sectiontime.front();
    return seconds > 0 ? seconds : 1;
}

}  // namespace

Fight::Fight(FightMsgVO report, bool isReplay, int vipLevel)
    : ColorLayer(kBlack, 0), report_(std::move(report)), vipLevel_(vipLevel), isReplay_(isReplay)
{
    setName("battle");
    takeTouches(kPriority);
    setCovers(Covers::screen);
    stage_ = add(make<Node>());
    ground_ = stage_->add(make<Node>());
    fighters_ = stage_->add(make<Node>());
    dimmer_ = stage_->add(make<ColorLayer>(kBlack, 0));
    totals_ = stage_->add(make<Node>());
    controls_ = add(make<Node>());

    observe(this, kReplayFight, [this] { replay(); });
    observe(this, kCloseFightResult, [this](const Note& note) { backTo(note.get<int>()); });
    observe<int>(this, kSoldierFell, &Fight::removeSoldierByPos);
    observe<FightParamVO>(this, kLastSectionShown, &Fight::addAttackCountIcon);
}

int Fight::getFightSpeed() { return hero().fightSpeed < 2 ? 1 : 2; }

Soldier* Fight::getSoldierByPos(int slot) const { return soldiers_.contains(slot) ? soldiers_.at(slot) : nullptr; }

// --- setting the stage

void Fight::initBaseView(const MapVO& background)
{
    hold(holdSheet("fightNum"));
    if (yieldsNinjaSoul(report_)) hold(holdSheet("ninjiasoul"));
    setOpacity(255);
    // Larger than the screen, so that no edge shows when it shakes.
    const Point middle = director().center();
    const float scale = 1 + kShake.y / middle.y;
    ground_->setScale(scale);
    ground_->setPosition(middle * (1 - scale));
    setOLMaplayer(background.olfiletype, ground_);
    setBgMaplayer(&background, ground_, 0);
    if (isBetweenPlayers(report_.header.type)) add(make<FightBanners>(report_, [this] { return isPlaying_; }));
}

void Fight::resetFightView()
{
    TipsManager::removeAllTips();
    for (Node* layer : std::initializer_list<Node*>{fighters_, dimmer_, totals_, controls_}) layer->removeAll();
    controls_->add(make<FightControls>(report_.header.type, vipLevel_, isReplay_, [this] { showFightResultPanel(); }));
    soldiers_.clear();
    for (const Friends& fighter : report_.fighters)
        if (isSlot(fighter.slot)) placeFighter(fighter);

    isPlaying_ = true;
    turn_ = 0;
    later(kBeforeFirstTurn, [this] { playRound(); });
}

void Fight::placeFighter(const Friends& fighter)
{
    auto* soldier = fighters_->add(make<Soldier>(report_, fighter), slotPoint(fighter.slot), slotDepth(fighter.slot));
    soldiers_[fighter.slot] = soldier;
    if (report_.header.type != kBlessedFight || !fighter.leads(report_.header.attacker) || isOnTheRight(fighter.slot)) return;
    if (const BuffEffectVO* blessing = FightTables::getBuffEffectVO(kBlessing)) soldier->addRepeatEffect(*blessing);
}

// --- a turn

void Fight::later(float seconds, std::function<void()> act)
{
    if (seconds <= 0) return act();
    run(sequence(delay(seconds), call(std::move(act))));
}

void Fight::playRound()
{
    setTimeScale(float(getFightSpeed()));
    totals_->removeAll();
    if (turn_ == report_.rounds.size()) return showFightResultPanel();
    later(showFightBuff(round().buffsBefore) ? kOfBuffsBefore : 0, [this] { playFight(); });
}

void Fight::nextRound()
{
    ++turn_;
    playRound();
}

void Fight::playFight()
{
    if (round().skillId == 0 || !FightTables::getSkillVO(round().skillId))
        return later(showFightBuff(round().buffsAfter) ? kOfBuffsAlone : 0, [this] { nextRound(); });
    const ConfigSkillDisplayVO* skill = getSkillDisplayBySkillId(round().skillId);
    if (!skill) {
        showMessage("Error:null", "Error");
        return nextRound();
    }
    playSound(skill->soundeffect);
    later(skill->animationboard.empty() ? 0 : std::strtof(skill->boardtime.c_str(), nullptr),
          [this, skill] { playFightRound(*skill); });
}

// What comes later in the turn takes its data along: a skill may be over before it.
void Fight::playFightRound(const ConfigSkillDisplayVO& skill)
{
    const FightRound& turn = round();
    later(kUntilAttackSound, [&skill] { playSound(skill.attacksound); });
    if (Soldier* attacker = getSoldierByPos(turn.attackerSlot)) {
        if (skill.moveenable == 1) jump(*attacker, skill);
        attacker->playAttackEffect(skill.resourceid, skill.attackeffect);
        attacker->changeMP(turn.manaChange);
    }

    turnDamage_ = 0;
    for (const AttackResult& hit : turn.results) showHit(hit, skill);
    if (std::ranges::count(turn.results, kCriticalHit, &AttackResult::code) > 0)
        later(firstHitTime(skill), [this] { shakeView(); });

    float seconds = skill.actiontime;
    for (const Counter& counter : counters()) {
        const ConfigSkillDisplayVO* answer = getSkillDisplayBySkillId(counter.hit.counterSkillId);
        if (!answer) continue;
        later(seconds, [this, counter, answer] { strikeBack(counter, *answer); });
        seconds += answer->actiontime;
    }
    later(buffsTime(seconds), [this, &turn] { showFightBuff(turn.buffsAfter); });
    later(seconds, [this] { nextRound(); });
}

void Fight::shakeView()
{
    stage_->stopActions();
    stage_->run(ShakeAction::createShake(0.2f, kShake));
}

void Fight::jump(Soldier& attacker, const ConfigSkillDisplayVO& skill)
{
    if (round().results.empty())
        return log("没有目标，无法跳跃攻击，请检查 skilldisplay 中跳跃的配置, display ID号：%d", int(skill.id));
    const Soldier* target = getSoldierByPos(round().results.front().slot);
    if (!target) return;
    const int home = attacker.slot(), there = target->slot();
    if (isOnTheRight(home) == isOnTheRight(there)) attacker.changeDirection();
    attacker.jumpTo(slotPoint(there) + Point{isOnTheRight(there) ? -kStrikingDistance : kStrikingDistance, 0}, target->z() + 1);
    later(skill.actiontime - kBeforeJumpingBack, [this, home] {
        if (Soldier* soldier = getSoldierByPos(home)) soldier->jumpTo(slotPoint(home), slotDepth(home));
    });
}

// A gain shows at once, a loss when the blows fall. What is hit back waits for the counter.
void Fight::showHit(const AttackResult& hit, const ConfigSkillDisplayVO& skill)
{
    Soldier* target = getSoldierByPos(hit.slot);
    if (!target) return;
    const int loss = std::min(hit.hitPointChange, 0);
    if (hit.hitPointChange > 0) target->showBooldChangeNumber(hit.hitPointChange);
    target->changeMP(hit.manaChange);
    if (hit.code == kHitBack) return;
    if (hit.code == kThorns) return target->playRedamageEffect(skill.sectiondamage, loss);

    if (loss < 0 || hit.code == kDodged || hit.code == kCounters) target->suffer(skill, loss);
    turnDamage_ += loss;
    if (hit.code != kCounters) target->showAttackResultEffect(hit.code, skill.attacktime);
}

// The first who strikes back deals the first of the attacker's losses, and so on.
std::vector<Fight::Counter> Fight::counters() const
{
    std::vector<Counter> all;
    for (const AttackResult& hit : round().results)
        if (hit.code == kCounters) all.push_back({hit});
    auto next = all.begin();
    for (const AttackResult& hit : round().results)
        if (hit.code == kHitBack && next != all.end()) next++->back = hit;
    return all;
}

void Fight::strikeBack(const Counter& counter, const ConfigSkillDisplayVO& skill)
{
    if (Soldier* attacker = counter.back ? getSoldierByPos(counter.back->slot) : nullptr)
        attacker->suffer(skill, std::min(counter.back->hitPointChange, 0));
    if (Soldier* defender = getSoldierByPos(counter.hit.slot)) {
        defender->showAttackResultEffect(kCounters, 0);
        defender->playAttackEffect(skill.resourceid, skill.attackeffect);
    }
}

bool Fight::showFightBuff(const std::vector<BufInfo>& buffs)
{
    bool takesTime = false;
    for (const BufInfo& buff : buffs) {
        Soldier* attacker = buff.critical == 1 ? getSoldierByPos(round().attackerSlot) : nullptr;
        if (attacker) attacker->showAttackResultEffect(kCriticalHit, 0);
        if (Soldier* target = getSoldierByPos(buff.slot)) takesTime |= target->showBuff(buff);
    }
    return takesTime;
}

// --- what the fighters say

void Fight::addAttackCountIcon(const FightParamVO& damage)
{
    if (isPlaying_ && damage.value != 0 && turnDamage_ != 0)
        totals_->add(totalDamage(std::exchange(turnDamage_, 0), damage.facesLeft));
}

void Fight::removeSoldierByPos(int slot)
{
    soldiers_.erase(slot);
    const auto* panel = dynamic_cast<SoldierInfoPanel*>(TipsManager::getCurrentShowNode());
    if (panel && panel->slot() == slot) TipsManager::removeAllTips();
}

// The controls are asked before this. Of fighters who overlap, the one in front is meant.
bool Fight::touchBegan(const Touch& touch)
{
    const Soldier* touched = nullptr;
    for (const auto& [slot, soldier] : soldiers_)
        if (soldier->isAt(touch.position) && (!touched || touched->liesUnder(*soldier))) touched = soldier;
    if (touched && isPlaying_) showSoldierInfoPanel(touched->slot());
    return true;
}

void Fight::showSoldierInfoPanel(int slot)
{
    TipsManager::addTipWithNoneBg(make<SoldierInfoPanel>(report_, *getSoldierByPos(slot)), slotPoint(slot) + Point{0, 20});
}

// --- the end

void Fight::showFightResultPanel()
{
    isPlaying_ = false;
    stopActions();
    controls_->removeAll();
    totals_->removeAll();
    setTimeScale(1);
    if (isInOpeningCopy()) return backTo(nullptr);

    TipsManager::removeAllTips();
    dimmer_->setOpacity(127);
    PopUpManager::addPopUp(make<FightResultPanel>(report_), false, dimmer_);
}

void Fight::replay()
{
    stopActions();
    dimmer_->setOpacity(0);
    isReplay_ = true;
    resetFightView();
}

void Fight::backTo(const int* code)
{
    MObect result;
    if (yieldsNinjaSoul(report_)) {
        result.second = 1;
        result.small = uint16_t(std::ranges::count(report_.fighters, 0, &Friends::side));
    }
    removeSelf();
    post(kExitFight, result);
    code ? post(kFightClosed, *code) : post(kFightClosed);
}

void Fight::onExit()
{
    ColorLayer::onExit();
    stopObserving(this);
    TipsManager::removeAllTips();
    post(kFightLeft);
}

}  // namespace zav
