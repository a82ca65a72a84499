#include "partner/team/InvitePartnerCtrl.h"

#include "Components/pictures/SpritePlayAnimate.h"
#include "Components/pictures/UIHeadImage.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/guidedTasks.h"
#include "map/tasks/CopyTaskMenu.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kLevel = 2300, kOwned = 2301, kSkill = 2302, kHp = 2303, kNinjitsu = 2304, kMagic = 2305, kLeixlaeg = 2306,
              kConditions = 2307, kRecruited = 2308, kReturned = 2309, kRecruit = 8042, kReturn = 8043, kTask = 100000;
constexpr float kLeft = 10, kLine = 13, kMiddle = InvitePartnerCtrl::kSize.width / 2;
constexpr Point kButton{kMiddle, 20};

}  // namespace

Node* flashOver(UIButton3& button, const std::string& caption)
{
    auto* copy = button.add(make<UIButton3>(caption), button.size().center(), 2);
    copy->setName("flash");
    copy->ignoreTouches();
    keepPopping(copy);
    return copy;
}

InvitePartnerCtrl::InvitePartnerCtrl(const ConfigPartnerVO& row, std::function<void(uint32_t)> explainSkill)
    : Form(kSize), row_(row)
{
    setName("recruit " + std::to_string(row.id));
    box({{0, 0}, kSize}, "UIAreaBk");
    addHead();
    const ConfigPartnerBattleVO* base = ConfigData::GetPartnerBattleTpl(row.id);
    if (!base) {
        log("找不到伙伴战斗属性配置信息 id=%d", int(row.id));
        return;
    }
    addValues(*base);
    const ConfigSkillVO* skill = ConfigData::getSkillConfigByID(row.activeskill);
    if (!skill) {
        log("技能配置表错误，找不到技能配置信息 id = %d", int(row.activeskill));
        return;
    }
    const Node* skillName = label({kLeft, 156}, text(kSkill) + skill->name);
    helpButton({skillName->bounds().right() + 12, 156}, [explainSkill, id = row.activeskill] { explainSkill(id); });
    addConditions();
    hasLeft() ? addReturnButton() : addRecruitButton();

    refreshOn(kTeamChanged);
    refreshOn(kSilverChanged);
    refreshOn(kPrestigeChanged);
    refreshOn(kAwaitedChanged);  // once one has been asked for, no button flashes
}

// --- who he is

void InvitePartnerCtrl::addHead()
{
    if (const ConfigNpcModelVO* model = ConfigData::getNpcModeConfigByID(row_.modelid))
        put({kLeft, 180}, make<UIHeadImage>(getIconSource(model->modelhead), int(row_.class_)));
    else
        log("警告：找不到NpcModel -- modelID=%d", int(row_.modelid));
    box({65, 208, 64, 22}, "PropertyBk");
    label({97, 219}, row_.name, kCentredText);
    label({35, 171}, GetJobName(int(row_.class_)), kCentredText);
    showIf(label({97, 180}, text(kOwned), {.color = kRedText, .fontSize = 13, .anchor = kCentred}),
           [this] { return owned() != nullptr; });
    if (row_.recommend != 1) return;
    put(picture({19, 229}, "RecommendFlag")->position(), createBMFontWith("推荐", "Fonts/contentFnt.fnt"))->setScale(0.7f);
}

// One who has left comes back as he went.
void InvitePartnerCtrl::addValues(const ConfigPartnerBattleVO& base)
{
    const PlayerPartner* own = hasLeft() ? owned() : nullptr;
    label({97, 198}, text(kLevel, own ? own->level : base.level), kCentredText);
    float y = 155;
    const auto addValue = [&](int words, PlayerPartner::Property property, int32_t atFirst) {
        label({kLeft, y -= kLine}, text(words, own ? own->properties[property] : atFirst));
    };
    addValue(kHp, PlayerPartner::hp, base.hp);
    addValue(kNinjitsu, PlayerPartner::ninjitsu, base.ninjitsu);
    addValue(kMagic, PlayerPartner::magic, base.magic);
    addValue(kLeixlaeg, PlayerPartner::leixlaeg, base.leixlaeg);
}

// --- what he asks for

void InvitePartnerCtrl::addConditions()
{
    box({1, 89, kSize.width - 2, 6}, "dividingLine2");
    label({kLeft, 82}, text(kConditions), {.color = kYellowText});
    if (const ConfigPrestigeVO* level = ConfigData::GetPrestigeTpl(int(row_.prestige)))
        addCondition(82 - kLine, text(kFameIs, level->fame), [this] { return hasPrestige(); });
    addCondition(82 - 2 * kLine, formatText("%s:%d", text(kSilverName), row_.coin),
                 [this] { return hero().silver >= row_.coin; });
    if (const TaskConfigVO* task = row_.needtask ? MapModelLocator::getTaskConfigById(row_.needtask) : nullptr)
        addCondition(82 - 3 * kLine, text(kTask, task->cond_level), [this] { return hasDoneTask(); });
}

void InvitePartnerCtrl::addCondition(float y, const std::string& words, std::function<bool()> isMet)
{
    keepFresh([line = label({kLeft, y}, words), isMet = std::move(isMet)] { line->setColor(isMet() ? kGreen : kRed); });
}

const PlayerPartner* InvitePartnerCtrl::owned() const { return g_PartnerSystem.getPartner(row_.id); }

bool InvitePartnerCtrl::hasLeft() const { return owned() && owned()->leftTeam; }

// Of a level that the table lacks nobody knows the points.
bool InvitePartnerCtrl::hasPrestige() const
{
    const ConfigPrestigeVO* level = ConfigData::GetPrestigeTpl(int(row_.prestige));
    return level ? hero().shengwan >= level->fame : int(row_.prestige) <= ConfigData::GetPrestigeLvlByValue(hero().shengwan);
}

bool InvitePartnerCtrl::hasDoneTask() const
{
    if (row_.needtask == 0 || !MapModelLocator::getTaskConfigById(row_.needtask)) return true;
    const auto state = g_PartnerSystem.needTaskStates.find(row_.needtask);
    return state != g_PartnerSystem.needTaskStates.end() && state->second != 0;
}

// --- the button

// Too little silver leaves it on: the server says so.
void InvitePartnerCtrl::addRecruitButton()
{
    const auto recruit = [this] {
        GameGuideController::removeMaskBgLayer();
        g_PartnerSystem.recruitGuide = false;
        g_PartnerSystem.CmdInvitePartner(row_.id);
    };
    const auto canRecruit = [this] { return !owned() && hasPrestige() && hasDoneTask(); };
    UIButton3* action =
        button(kButton, text(kRecruit), recruit, {.enabledIf = canRecruit, .waitsFor = PlayerPartnerSystem::invite});
    keepFresh([=, this] { action->setLabel(text(owned() ? kRecruited : kRecruit)); });
    if (hasPrestige()) g_PartnerSystem.canShow.insert(row_.id);
    if (canRecruit() && hero().silver >= row_.coin && CopyTaskMenu::isLeadingThrough(kSecondRecruitTask))
        after(this, 0.4f, "guide", [action] { GameGuideController::showMaskBgLayer({*action, {68, 30}}); });
    if (g_PartnerSystem.recruitGuide && canRecruit())
        showIf(flashOver(*action, text(kRecruit)), [] { return g_PartnerSystem.recruitGuide; });
}

void InvitePartnerCtrl::addReturnButton()
{
    UIButton3* action = button(kButton, text(kReturn), [this] { g_PartnerSystem.CmdReturnPartnerTeam(row_.id); },
                               {.enabledIf = [this] { return hasLeft(); }, .waitsFor = PlayerPartnerSystem::returnToTeam});
    keepFresh([=, this] { action->setLabel(text(hasLeft() ? kReturn : kReturned)); });
}

}  // namespace zav
