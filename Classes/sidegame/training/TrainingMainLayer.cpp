#include "sidegame/training/TrainingMainLayer.h"

#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/windows/PartnerTips.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/scene/Director.h"
#include "map/guide/GameGuideController.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/team/UIRolePartnerList.h"
#include "sidegame/training/GodMountain.h"
#include "sidegame/training/GodMountainTemplateMgr.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kGuardianLevel = 2252, kAllCleared = 2253, kGuideText = 22;
constexpr char kPicture[] = "goldMountainBg";
constexpr Point kGuardians[GodMountain::kStages] = {
    {339, 124}, {141, 167}, {399, 141}, {21, 165}, {191, 144}};  // lower left, on it

std::string headFrame(bool isOiled)
{
    constexpr int kHeads[][2] = {{2001, 2002}, {2005, 2006}, {2003, 2004}};  // by class: gender 1, the other
    const ConfigPartnerVO* row = ConfigData::GetPartnerTpl(g_PartnerSystem.mainRoleId());
    const bool isListed = row && row->class_ >= 1 && row->class_ <= std::size(kHeads);
    return formatText("npc%d_h%d", isListed ? kHeads[row->class_ - 1][row->gender == 1 ? 0 : 1] : 2004, isOiled ? 2 : 1);
}

std::string guardianFrame(int stage, bool isMarked)
{
    return formatText("frog_%s%d", std::string(1, char('A' + stage - 1)), isMarked ? 2 : 1);
}

void addOpponent(Form& scenery, int stage)
{
    const auto fight = [stage] { GodMountain::CmdFightMonster(uint8_t(stage)); };
    const Point corner = kGuardians[stage - 1];
    MenuItem* opponent = scenery.pictureButton(corner, guardianFrame(stage, true), "", fight);
    opponent->setName("guardian");
    opponent->setAnchor({0, 0});
    opponent->parent()->setZ(1);
    Sprite* dart = scenery.put(corner + Point{opponent->size().width / 2, opponent->size().height + 20}, make<Sprite>());
    dart->setZ(1);
    playForever(dart, SpriteFrameManager::findFrames("feibiao"), 0.1875f);
}

}  // namespace

TrainingMainLayer::TrainingMainLayer() : LiveWindow(getUISource(kPicture))
{
    useSheet("goldMountain");
    useSheet("feibiao");
    addTopBar();
    addShortcuts();
    observe(this, kTrainingGroundChanged, [this] { SetDisplay(); });
    observe(this, kNewDay, GodMountain::CmdAskData);
    GodMountain::CmdAskData();
    if (std::exchange(isNeedGuide, false)) GameGuideController::showHalfRoleView(getGuideDes(kGuideText), true);
}

void TrainingMainLayer::addTopBar()
{
    const float left = -origin().x;
    box({left - 5, 288, director().size().width + 10, 34}, "PropertyBk")->setOpacity(150);
    const Node* title = bitmapLabel({left + 44, 303}, Language::layoutText("修炼场"), "titleFnt");
    put({title->bounds().right() + 20, 293}, make<MoneyBar>(std::vector{Purse::exactGold(), Purse::silver()}));
}

void TrainingMainLayer::addShortcuts()
{
    const float right = director().size().width - origin().x;
    setIconFnt(pictureButton({right - 78, 32}, "role", "roleDown", [] { UIRolePartnerList::open(); }),
               createBMFontWith("人物", "Fonts/iconFnt.fnt"));
    setIconFnt(pictureButton({right - 28, 32}, "phalanx", "phalanxDown", [] { UIPhalanx::open(); }),
               createBMFontWith("队形", "Fonts/iconFnt.fnt"));
}

void TrainingMainLayer::SetDisplay()
{
    if (ground_) ground_->removeSelf();
    ground_ = put({0, 0}, make<Form>());
    addGuardians();
    addBottomBar();
    if (g_GodMountain.isCleared) ground_->picture({240, 210}, "passGate")->setName("cleared");
}

// They stand on the picture, which a wide screen enlarges. A high one does too, but they keep their places: at the sides there
// is no more room.
void TrainingMainLayer::addGuardians()
{
    const Size picture = make<Sprite>(getUISource(kPicture))->size();
    const float scale = std::max(1.f, director().size().width / std::max(1.f, picture.width));
    const Point corner{background().center().x - picture.width * scale / 2, background().top() - picture.height * scale};
    Form& scenery = *ground_->put(corner, make<Form>(Size{}));
    scenery.setScale(scale);
    for (int stage = 1; stage <= GodMountain::kStages; ++stage) {
        const bool isBeaten = g_GodMountain.isCleared || stage < g_GodMountain.stage;
        if (isBeaten || stage != g_GodMountain.stage)
            scenery.put(kGuardians[stage - 1], make<GraySprite>(getUISpriteFrame(guardianFrame(stage, false)), isBeaten))
                ->setAnchor({0, 0});
        else
            addOpponent(scenery, stage);
    }
}

void TrainingMainLayer::addBottomBar()
{
    Sprite* plate = ground_->picture({5 - origin().x, 5}, "immortalBg");
    plate->setAnchor({0, 0});
    const Rect place = plate->bounds();
    ground_->picture(place.center(), headFrame(g_GodMountain.isOiled));

    if (const auto* guardian = g_GodMountainTemplateMgr.GetGodMountainMonster(g_GodMountain.levelBand, g_GodMountain.stage)) {
        ground_->box({place.left() - 3, place.top() + 1, 100, 18}, "PropertyBk");
        const Rect words =
            ground_->label({place.left() + 2, place.top() + 10}, text(kGuardianLevel, guardian->monsterlevel))->bounds();
        ground_->helpButton({words.right() + 12, words.center().y}, [this, help = guardian->text] {
            if (!help.empty()) UIMountainTips::show(this, help);
        });
    }
    if (g_GodMountain.isOiled) return;
    const Point at{place.right() + 32, 40};
    ground_->pictureButton(at, "withOil_A", "withOil_B", [this] { buyOil(); }, {.waitsFor = GodMountain::kOil});
    ground_->bitmapLabel(at - Point{0, 26}, Language::layoutText("涂灵油"), "contentFnt");
}

void TrainingMainLayer::buyOil()
{
    if (g_GodMountain.isCleared) return Alert::show(text(kAllCleared));
    spendGold(AlertGoldType::speedUpTraining, {g_GodMountainTemplateMgr.oilPrice(), hero().name}, this);
}

}  // namespace zav
