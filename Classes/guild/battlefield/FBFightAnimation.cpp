#include "guild/battlefield/FBFightAnimation.h"

#include "Components/pictures/FillBar.h"
#include "Components/pictures/playFrames.h"
#include "engine/scene/Director.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

namespace {

// Each sheet holds the frames of its own name.
constexpr const char *kClash = "familyfortbattle_fight", *kWon = "familyfortbattle_win", *kLost = "familyfortbattle_lose";
constexpr float kFrameTime = 0.1f;
constexpr float kPercents[StrongHoldInfo::kArenas] = {25.2f, 50.4f, 75.6f, 100};
constexpr float kClashShares[StrongHoldInfo::kArenas] = {0.252f, 0.506f, 0.75f, 0.986f};  // of the road, from its right end

const StrongHoldInfo& battle() { return g_FamilyBattleData.battle(); }
float getProgressPercent() { return battle().fightArena < StrongHoldInfo::kArenas ? kPercents[battle().fightArena] : 0; }

}  // namespace

FBFightAnimation::FBFightAnimation(const Places& places) : Form(Size{}), places_(places), percent_(getProgressPercent())
{
    useSheet(kClash);
    bar_ = put(places.road.center(), make<FillBar>(getUISpriteFrame("fbFightBG2"), FillBar::fromRight));
    bar_->setPercent(percent_, 0.1f);
    clash_ = put(clashPlace(), make<Sprite>());
    playForever(clash_, SpriteFrameManager::getFightFrames(kClash), kFrameTime);
    seal_ = add(make<Sprite>());
    if (battle().isDecided()) playBattleFinish();
    observe(this, kAttackFought, [this] { play(); });
}

Point FBFightAnimation::clashPlace() const
{
    const Rect& road = places_.road;
    if (battle().fightArena >= StrongHoldInfo::kArenas) return road.center();
    return {road.right() - road.size.width * kClashShares[battle().fightArena] + 12, road.center().y};
}

void FBFightAnimation::play()
{
    if (g_FamilyBattleData.getMyView() == WarView::attackLeader) playWin();
    if (percent_ != getProgressPercent()) {
        percent_ = getProgressPercent();
        bar_->setPercent(percent_, 2);
    }
    clash_->setPosition(clashPlace());
    if (battle().isDecided()) playBattleFinish();
}

void FBFightAnimation::playWin()
{
    if (battle().lastAttackResult > 1) return;
    if (outcome_) outcome_->removeSelf();
    const char* sheet = battle().lastAttackResult == 1 ? kWon : kLost;
    outcomeSheet_ = holdSheet(sheet);
    Sprite* outcome = put(fromWorld(director().center()), make<Sprite>());
    playOnce(outcome, SpriteFrameManager::getFightFrames(sheet), kFrameTime, [outcome] { outcome->removeSelf(); });
    outcome_ = outcome;
}

void FBFightAnimation::playBattleFinish()
{
    clash_->stopActions();
    clash_->setVisible(false);
    seal_->setPosition((battle().fightResult == StrongHoldInfo::attackersWon ? places_.attackers : places_.defenders) -
                       Point{0, 38});
    playOnce(seal_, SpriteFrameManager::getFightFrames(kVictorySheet), kFrameTime, [] {});
}

}  // namespace zav
