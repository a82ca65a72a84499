#include "partner/skills/UIUniSkill.h"

#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/windows/PartnerTips.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "map/guide/GameGuideController.h"
#include "partner/WordTip.h"
#include "partner/skills/PlayerUniSkill.h"
#include "partner/skills/SubSkillRing.h"
#include "partner/skills/UniSkillTemplateMgr.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kHeroLevel = 2300, kNinjaSoul = 2329;
constexpr int kAboutSkills = 17;  // of the guide's texts
constexpr float kIconScale = 0.9f, kIconStep = 52;
constexpr Point kEmblem{240, 290};
constexpr int kTipDepth = 100;

const ConfigPartnerVO* heroConfig() { return ConfigData::GetPartnerTpl(g_PartnerSystem.mainRoleId()); }

}  // namespace

// --- what it shows

UIUniSkill::UIUniSkill() : LiveWindow(getUISource("UniSkillBkFull"), true)
{
    const std::vector<Purse> purses = {{"ninjiasoul", [] { return text(kNinjaSoul, hero().ninjaSoul); }, kNinjaSoulChanged},
                                       {"expIcon", [] { return text(kHeroLevel, hero().level); }, kLevelChanged}};
    put({10, 280}, make<MoneyBar>(purses, 85.f));
    addHero();
    row_ = put({240, background().center().y - 134}, make<Form>());
    choose(chosen_ != 0 ? chosen_ : g_PlayerUniSkill.newestSkill());
    observe<SubUniSkill>(this, kSubUniSkillActivated, &UIUniSkill::onActivated);
}

void UIUniSkill::forgetRole()
{
    chosen_ = 0;
    isShowGuide = false;
}

void UIUniSkill::addHero()
{
    const ConfigNpcModelVO* model = heroConfig() ? ConfigData::getNpcModeConfigByID(heroConfig()->modelid) : nullptr;
    if (!model) return;
    hero_ = put(background().center() - Point{0, 15}, make<UIAnimationImage>(model->modelresource));
    hero_->setName("hero");
    if (!std::exchange(isShowGuide, false)) return;
    GameGuideController::showMaskBgLayer(
        *put(hero_->position() + Point{40, 26}, make<Form>(Size{125, 84})));  // the first sub-skill
    GameGuideController::showHalfRoleView(getGuideDes(kAboutSkills), true);
}

const UniSkillTemplate* UIUniSkill::chosenConfig() { return g_UniSkillTemplateMgr.GetUniSkillTpl(chosen_); }

void UIUniSkill::choose(uint8_t skill)
{
    chosen_ = skill;
    showRow();
    showRing();
}

// Every complete skill, and in grey the first that is not.
void UIUniSkill::showRow()
{
    row_->removeAll();
    icons_.clear();
    bool hasGray = false;
    for (const auto& [id, skill] : g_PlayerUniSkill.skills()) {
        const UniSkillTemplate* config = g_UniSkillTemplateMgr.GetUniSkillTpl(id);
        if (!config || (!skill.isComplete() && std::exchange(hasGray, true))) continue;
        Node* icon = icons_[id] = row_->add(make<GraySprite>(getUISpriteFrame(config->icon + "Color"), !skill.isComplete()));
        icon->setName(config->name);
        icon->setScale(kIconScale);
        if (skill.isComplete() && id == chosen_)
            icon->add(make<Sprite>(getUISpriteFrame(config->icon + "Bright")), icon->size().center());
    }
    float x = -kIconStep * float(icons_.size() + 1) / 2;
    for (const auto& [id, icon] : icons_) icon->setPosition(x += kIconStep, 0);
}

void UIUniSkill::showRing()
{
    if (ring_) ring_->removeSelf();
    const UniSkillData* skill = g_PlayerUniSkill.GetUniSkillData(chosen_);
    const UniSkillTemplate* config = chosenConfig();
    if (!skill) return;
    if (!config) return log("找不到绝招配置信息 %d=", chosen_);
    ring_ = put({0, 0}, make<SubSkillRing>(*config, *skill, background()));
    emblem_ = ring_->picture(kEmblem, config->icon + "Bright");
    emblem_->setName("chosen skill");
    emblem_->setScale(kIconScale);
}

// A skill that is complete flies to its place in the row, and the next one follows.
void UIUniSkill::onActivated(const SubUniSkill& sub)
{
    const UniSkillTemplate* config = g_UniSkillTemplateMgr.GetUniSkillTpl(sub.skill);
    if (sub.number != UniSkillData::kSubSkills || !config || !icons_.contains(sub.skill)) return choose(chosen_);
    showRing();
    Sprite* flying = picture(kEmblem, config->icon + "Color");
    flying->run(sequence(moveTo(0.8f, row_->position() + icons_[sub.skill]->position()),
                         call([this] { choose(g_PlayerUniSkill.newestSkill()); }), vanish()));
}

// --- touches

bool UIUniSkill::touchBegan(const Touch& touch)
{
    GameGuideController::removeMaskBgLayer();
    const Point at = touch.position;
    if (tip_) tip_->removeSelf();
    const auto icon = std::ranges::find_if(icons_, [&](const auto& one) { return one.second->holds(at); });
    if (const uint8_t number = ring_ ? ring_->subSkillAt(at) : 0)
        onSubSkill(number, at);
    else if (hero_ && hero_->holds(at))
        activateNext();
    else if (icon != icons_.end())
        choose(icon->first);
    else if (emblem_ && emblem_->holds(at))
        showBattleSkill();
    return true;
}

void UIUniSkill::onSubSkill(uint8_t number, Point at)
{
    const UniSkillData* skill = g_PlayerUniSkill.GetUniSkillData(chosen_);
    if (skill && number == skill->GetToActivateSubUniSkillId()) return activateNext();
    if (const SubUniSkillTemplate* sub = chosenConfig() ? chosenConfig()->GetSubUniSkillTpl(number) : nullptr)
        WordTip::show(*this, sub->tips, at);
}

void UIUniSkill::activateNext()
{
    const UniSkillData* skill = g_PlayerUniSkill.GetUniSkillData(chosen_);
    if (!skill || !chosenConfig() || skill->isComplete()) return;  // no price is shown without a row
    log("激活子绝招");
    g_PlayerUniSkill.CmdSubUniSkillActivate(chosen_, skill->GetToActivateSubUniSkillId());
}

void UIUniSkill::showBattleSkill()
{
    const ConfigPartnerVO* hero = heroConfig();
    const uint32_t skill = hero && chosenConfig() ? chosenConfig()->battleSkill(hero->class_, hero->gender) : 0;
    if (!ConfigData::getSkillConfigByID(skill)) return log("找不到技能配置 id = %d", int(skill));
    tip_ = add(make<UISkillTips>(skill), kTipDepth);
}

}  // namespace zav
