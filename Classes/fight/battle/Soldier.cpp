#include "fight/battle/Soldier.h"

#include "Components/pictures/FillBar.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/config/MapModelLocator.h"
#include "core/resources/SoundController.h"
#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "fight/battle/lookups.h"
#include "fight/battle/numbers.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>

namespace zav {

using namespace engine;

namespace {

enum Depth { kShadow, kBody, kName, kAtFeet, kOverHead, kAtMiddle, kOneShots, kGlow, kMarkers, kNumbers };

constexpr float kFrameDelay = 0.0625f;
constexpr float kScale = 0.8f;       // at their size on the map, nine a side would hide one another
constexpr Point kFeet{0.5f, 0.05f};  // in every picture
constexpr float kOverHeadGap = 10 / kScale, kBarScale = 0.4f / kScale, kDodgeStep = 25;

struct Marker {
    const char *facingRight, *facingLeft;
};
const std::map<int, Marker> kMarkerOf = {
    {kCriticalHit, {"Cri", "Cri_r"}},  {kDodged, {"shanbi_l", "shanbi_r"}},
    {kBlocked, {"Block", "Block_r"}},  {kCounters, {"FightBack_l", "FightBack_r"}},
    {kThorns, {"thorn_l", "thorn_r"}}, {kAbsorbed, {"absorb", "absorb"}},
};

FrameList framesOf(const std::string& key) { return SpriteFrameManager::findFrames(getFrameName(key)); }
float sumOf(const std::vector<float>& seconds) { return std::accumulate(seconds.begin(), seconds.end(), 0.f); }

ColorStyle nameColor(const FightMsgVO& report, const Friends& fighter)
{
    if (isOnTheRight(fighter.slot)) return 7;
    return report.isAidFriend(fighter) ? 2 : isNamed(report, fighter) ? 11 : 0;
}

bool isReborn(const FightMsgVO& report, const Friends& fighter)
{
    const ConfigNpcPartnerVO* npc = report.isNpc(fighter) ? MapModelLocator::getNpcPartnerConfig(fighter.templateId) : nullptr;
    return npc && !npc->reborn_client.empty();
}

std::optional<int> valueOf(const BufInfo& buff, BuffProperty property)
{
    if (buff.property1 == property) return buff.value1;
    if (buff.property2 == property) return buff.value2;
    return std::nullopt;
}

}  // namespace

float barPercent(int64_t hitPoints, uint32_t most)
{
    const float percent = most > 0 ? 100 * float(hitPoints) / float(most) : 0;
    return percent < 1 ? 0 : percent;
}

Soldier::Soldier(const FightMsgVO& report, const Friends& fighter)
    : fighter_(fighter),
      leavesSoul_(fighter.side == 0 && yieldsNinjaSoul(report)),
      facesLeft_(isOnTheRight(fighter.slot)),
      hitPoints_(fighter.hitPoints),
      mana_(fighter.mana)
{
    const ConfigNpcModelVO* model = getConfigNpcModelVO(report, fighter);
    const std::string figure = model ? getFrameName(model->fightresource) : "";
    if (model) head_ = float(model->headcoord);
    standing_ = SpriteFrameManager::getFightFrames(figure + "_fightidle");
    reeling_ = SpriteFrameManager::findFrames(figure + "_hurt");

    setScale(kScale);
    auto* shadow = add(make<Sprite>(getUISpriteFrame("roleshadow")), {0, -7}, kShadow);
    shadow->setAnchor(kFeet);
    shadow->setScale(0.3f / kScale);
    shadow->setOpacity(191);
    body_ = add(make<HightlightSprite>(), kBody);
    body_->setAnchor(kFeet);
    body_->setHightlight(isReborn(report, fighter));
    addNameAndBar(report);
    standBy();
}

void Soldier::addNameAndBar(const FightMsgVO& report)
{
    nameAndBar_ = add(make<Node>(), kName);
    auto* track = nameAndBar_->add(make<Sprite>(getUISpriteFrame("fightTipBarBg")), Point{0, head_ + 1});
    track->setScale(kBarScale);
    bar_ = track->add(make<FillBar>(getUISpriteFrame("fighthp_tipBar")), track->size().center());
    bar_->setPercent(barPercent(hitPoints_, fighter_.maxHitPoints));
    auto name = make<ShaderLabelFX>(nameOf(report, fighter_), 10 / kScale, getLabelColorByType(nameColor(report, fighter_)));
    name->setOutline(0.9f, facesLeft_ ? Color{255, 240, 220} : kBlack);  // it lies over the fighters behind him
    nameAndBar_->add(name, Point{0, head_ + kOverHeadGap});
}

bool Soldier::isAt(Point world) const { return hitPoints_ > 0 && body_->isSeenAt(world); }

// --- his body

void Soldier::standBy()
{
    facesLeft_ = isOnTheRight(slot());
    body_->setFlipX(facesLeft_);
    playForever(body_, standing_, kFrameDelay);
    updateMpStatus();
}

void Soldier::playBody(const FrameList& frames)
{
    body_->setFlipX(facesLeft_);
    playOnce(body_, frames, kFrameDelay, [this] {
        if (hitPoints_ > 0) standBy();
    });
}

void Soldier::changeDirection() { facesLeft_ = !facesLeft_; }

void Soldier::jumpTo(Point place, int depth)
{
    stopActions();
    setZ(depth);
    run(engine::jumpTo(0.2f, place, 20, 1));
}

void Soldier::playAttackEffect(const std::string& resource, const std::string& effect)
{
    playBody(framesOf(resource));
    showOnce(effect, kMarkers, facesLeft_);
}

// --- effects and markers

Sprite* Soldier::showOnce(const std::string& name, int layer, bool flipped)
{
    auto* sprite = add(make<Sprite>(), layer);
    sprite->setName(name);
    sprite->setAnchor(kFeet);
    sprite->setFlipX(flipped);
    playOnce(sprite, framesOf(name), kFrameDelay, [sprite] { sprite->removeSelf(); });
    return sprite;
}

Sprite* Soldier::showLooping(const std::string& name, int layer, float height)
{
    const FrameList frames = framesOf(name);
    if (frames.empty()) return nullptr;
    auto* sprite = add(make<Sprite>(), Point{0, height}, layer);
    sprite->setName(name);
    playForever(sprite, frames, kFrameDelay);
    return sprite;
}

void Soldier::showAttackResultEffect(int code, float seconds)
{
    if (code != kHitBack && !kMarkerOf.contains(code)) return;
    if (seconds <= 0) return showMarker(code);
    after(this, seconds, "marker", [this, code] { showMarker(code); });
}

void Soldier::showMarker(int code)
{
    if (code == kHitBack) return showHitBack();
    if (code == kDodged) dodge();
    const Marker& names = kMarkerOf.at(code);
    Sprite* marker = showOnce(facesLeft_ ? names.facingLeft : names.facingRight, kMarkers);
    if (code == kDodged) marker->setPosition(facesLeft_ ? -kDodgeStep : kDodgeStep, 0);
    if (code != kBlocked) return;
    marker->setAnchor(kCentred);
    showOnce("Block_dun", kMarkers, facesLeft_);
}

// A decoy takes the blow.
void Soldier::dodge()
{
    Sprite* decoy = showOnce("muzhuang", kMarkers, facesLeft_);
    decoy->setPosition(facesLeft_ ? -kDodgeStep : kDodgeStep, 0);
    body_->setVisible(false);
    after(body_, kFrameDelay * float(framesOf("muzhuang").size()), "back", [this] { body_->setVisible(true); });
}

void Soldier::showHitBack()
{
    auto* words = add(make<ShaderLabelFX>("被反击", 18 / kScale), Point{0, head_ + 3 * kOverHeadGap}, kMarkers);
    words->run(sequence(scaleTo(0.5f, 1.2f), delay(0.5f), vanish()));
}

// --- blows

void Soldier::suffer(const ConfigSkillDisplayVO& skill, int loss)
{
    if (!skill.attackedeffect.empty()) playSectionTimeEffect(skill, 0);
    playSectionDamageEffect(skill.sectiondamage, loss);
}

void Soldier::playSectionTimeEffect(const ConfigSkillDisplayVO& skill, size_t index)
{
    if (index == skill.sectiontime.size()) return;
    after(this, skill.sectiontime[index], "effect", [this, &skill, index] {
        showOnce(skill.attackedeffect, kMarkers, !facesLeft_);
        if (!skill.hitsound.empty()) SoundController::getInstance()->playEffectSound(skill.hitsound, timeScale());
        playSectionTimeEffect(skill, index + 1);
    });
}

// Equal shares, rounded towards the greater loss; the last is what remains.
void Soldier::playSectionDamageEffect(const std::vector<float>& sections, int loss)
{
    landBlows();
    if (sumOf(sections) <= 0) return showBooldChangeNumber(loss);

    const int share = int(std::floor(double(loss) / double(sections.size())));
    sectionsTotal_ = sections.size() > 1 ? loss : 0;
    for (float seconds : sections) {
        sections_.push_back({seconds, std::max(share, loss)});
        loss -= sections_.back().loss;
    }
    awaitSection();
}

// What comes next finds the hit points that they leave.
void Soldier::landBlows()
{
    while (!sections_.empty()) showSection();
}

void Soldier::awaitSection()
{
    after(this, sections_.front().seconds, "section", [this] { showSection(); });
}

void Soldier::showSection()
{
    const int loss = sections_.front().loss;
    sections_.pop_front();
    if (!sections_.empty()) {
        awaitSection();
    } else {
        unschedule(this, "section");
        if (sectionsTotal_ != 0) post(kLastSectionShown, FightParamVO{sectionsTotal_, facesLeft_});
    }
    showBooldChangeNumber(loss);
}

void Soldier::playRedamageEffect(const std::vector<float>& sections, int loss)
{
    if (loss == 0) return;
    const float seconds = sumOf(sections);
    const auto prick = [this, loss] {
        showMarker(kThorns);
        showBooldChangeNumber(loss);
    };
    nameAndBar_->run(sequence(delay(seconds > 0 ? seconds : 0.1f), call(prick)));  // his jumps stop his own actions
}

// --- hit points and mana

// He is never healed beyond what he came with.
void Soldier::showBooldChangeNumber(int change)
{
    if (change > 0) landBlows();
    if (change == 0 || hitPoints_ == 0) return;
    hitPoints_ = std::clamp<int64_t>(hitPoints_ + change, 0, fighter_.hitPoints);
    bar_->setPercent(barPercent(hitPoints_, fighter_.maxHitPoints), 0.15f);
    post(kSoldierChanged, *this);
    if (change < 0) playBody(reeling_);

    const bool isFatal = hitPoints_ == 0;
    const auto landed = [this, isFatal] {
        if (isFatal) fadeAway();
    };
    add(flyingNumber(change, facesLeft_, landed), Point{0, head_ + kOverHeadGap}, kNumbers);
    if (isFatal) fall();
}

void Soldier::changeMP(int change)
{
    mana_ = std::max<int64_t>(mana_ + change, 0);
    post(kSoldierChanged, *this);
}

void Soldier::updateMpStatus()
{
    const bool glows = mana_ >= kFullMana && hitPoints_ > 0;
    if (glow_ && !glows) glow_->removeSelf();
    if (!glow_ && glows) glow_ = showLooping("effect001", kGlow);
}

// --- buffs

bool Soldier::showBuff(const BufInfo& buff)
{
    const BuffEffectVO* effect = MapModelLocator::getBuffEffectVO(buff.buffId);
    if (!effect) return false;
    switch (buff.action) {
        case kAddBuff:
            addRepeatEffect(*effect);
            showOnce(effect->singleeffectid, kOneShots);
            return false;
        case kApplyBuff:
            return applyBuff(buff, *effect);
        case kRemoveBuff:
            if (Node* shown = lasting_[buff.buffId].get()) shown->removeSelf();
            return false;
        default:
            return false;
    }
}

bool Soldier::applyBuff(const BufInfo& buff, const BuffEffectVO& effect)
{
    const std::optional<int> hitPoints = valueOf(buff, kBuffsHitPoints);
    if (hitPoints) showBooldChangeNumber(*hitPoints);
    if (const std::optional<int> mana = valueOf(buff, kBuffsMana)) {
        changeMP(*mana);
        updateMpStatus();
    }
    if (buff.property1 == kBuffsShield) {
        showMarker(kAbsorbed);
        return true;
    }
    showOnce(effect.singleeffectid, kOneShots);
    return hitPoints.has_value();
}

void Soldier::addRepeatEffect(const BuffEffectVO& effect)
{
    const std::pair<Depth, float> places[] = {{kOverHead, head_ + kOverHeadGap}, {kAtMiddle, head_ / 2}, {kAtFeet, 0}};
    if (effect.repeatposition < 1 || effect.repeatposition > std::size(places)) return;
    const auto [layer, height] = places[effect.repeatposition - 1];
    Weak<Node>& shown = lasting_[effect.effectid];
    if (shown) shown->removeSelf();
    shown = showLooping(effect.repeateffectid, layer, height);
}

// --- his end

// He keels over backwards and lies there until the last number has landed.
void Soldier::fall()
{
    unschedule(this);
    sections_.clear();
    updateMpStatus();
    for (const auto& [id, shown] : lasting_)
        if (shown) shown->removeSelf();
    const float back = facesLeft_ ? 1 : -1;
    body_->run(together(easeIn(rotateTo(0.35f, 80 * back), 2), jumpBy(0.35f, {-18 * back, 8}, 16, 1)));
    post(kSoldierFell, slot());
}

void Soldier::fadeAway()
{
    nameAndBar_->setVisible(false);
    body_->setHightlight(false);  // it would not fade
    body_->run(sequence(together(moveBy(1, {0, 20}), fadeOut(1)), call([this] { removeSoldier(); })));
}

void Soldier::removeSoldier()
{
    for (const Ref<Node>& child : children()) child->setVisible(false);
    if (Sprite* soul = leavesSoul_ ? showLooping("ninjiasoul", kBody) : nullptr) soul->setAnchor(kFeet);
}

}  // namespace zav
