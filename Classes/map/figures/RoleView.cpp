#include "map/figures/RoleView.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "map/figures/effects.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kExperienceGained = 2122, kPointsGained = 2123;
constexpr int kInFront = 10;
constexpr int kPriority = 2;  // after the NPCs, in front of whom others stand and talk
}  // namespace

RoleView::RoleView() { takeTouches(kPriority); }
RoleView* RoleView::createRoleView(Node* parent) { return parent->add(make<RoleView>()); }

void RoleView::setPlayerVO(const RoleBaseVO& player)
{
    log("增加玩家，名称 %s", player.name.c_str());
    takeRecord(player);
    showShadow();
    showName(isHero ? kGreenName : kWhiteName);
    changeFamilyName(true, player.familyName);
}

void RoleView::onExit()
{
    IRoleBaseView::onExit();
    log("删除玩家，名称 %s", record_.name.c_str());
}

void RoleView::changeFamilyName(bool show, const std::string& name)
{
    if (family_) family_->removeSelf();
    record_.familyName = show ? name : "";
    const bool hasFamily = !record_.familyName.empty();
    if (hasFamily) family_ = addLabel("<" + name + ">", 8, kBlueName);
    if (name_) name_->setPosition(0, headHeight() + (hasFamily ? 20 : 10));
}

// --- walking

void RoleView::changePos(int x, int y)
{
    IRoleBaseView::setPosXY(footPoint(float(x), float(y)));
    halt(kStanding);
}

void RoleView::setPosXY(Point point)
{
    const RoleWalkPoint before{record_.posX, record_.posY}, cell = cellAt(point);
    IRoleBaseView::setPosXY(point);
    if (isHero && cell != before) post(kHeroMoves, cell);
}

void RoleView::headFor(RoleWalkPoint cell)
{
    IRoleBaseView::headFor(cell);
    if (isHero) PlayerDataProxy::changeDesPosition(cell.x, cell.y);
}

void RoleView::stopWalking()
{
    IRoleBaseView::stopWalking();
    if (isHero && !hasPath()) post(kHeroArrives);
}

void RoleView::setPraticeState(bool practises)
{
    if (practises)
        halt(kPractising);
    else if (!isWalking())
        runAction(kStanding);
}

// --- effects

void RoleView::playEffect(RoleEffectType type)
{
    const char* name = type == RoleEffectType::takeTask ? "taketaskeffect" : "finishtaskeffect";
    add(passingEffect(name), kInFront)->setAnchor({0.5f, 0.05f});
}

// What comes within half a second is shown as one.
void RoleView::addExpEffect(int experience)
{
    if (experience <= 0) return;
    if (pendingExperience_ == 0)
        after(this, 0.5f, "experience", [this] { showGain(text(kExperienceGained, std::exchange(pendingExperience_, 0))); });
    pendingExperience_ += experience;
}

void RoleView::addNinjiaroadPointEffect(int points) { showGain(text(kPointsGained, points)); }

void RoleView::showGain(const std::string& text)
{
    const float height = getFrameRect().size.height;
    ShaderLabelFX* label = addLabel(text, 10, kBlueName);
    label->setPosition(0, height / 2);
    label->setZ(kInFront);
    label->run(sequence(moveTo(2, {0, height}), vanish()));
}

void RoleView::addIconNode(Ref<Node> icon) { add(std::move(icon), kInFront); }

}  // namespace zav
