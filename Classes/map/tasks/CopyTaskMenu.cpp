#include "map/tasks/CopyTaskMenu.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/pictures/Portrait.h"
#include "Components/windows/UIWindow2.h"
#include "core/config/MapModelLocator.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/guidedTasks.h"
#include "map/scene/MapScene.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"

namespace zav {

using namespace engine;

namespace {
Ref<Sprite> sprite(std::string_view frame) { return make<Sprite>(getUISpriteFrame(frame)); }
}  // namespace

CopyTaskMenu::CopyTaskMenu()
{
    const Size screen = director().size();
    setPosition(screen.width - 35, screen.height - 35);
    setTaskVO(TaskDataProxy::getFirstTask());
    observe(this, kMapChanged, [this] {
        if ((task_.taskId == kFirstTask || task_.taskId == kFirstCopyTask) && task_.state == taskReached) showGuide();
    });
}

void CopyTaskMenu::setTaskVO(const TaskVO* task)
{
    const TaskVO before = std::exchange(task_, task ? *task : TaskVO());
    if (!task) return removeAll();
    if (task->taskId == before.taskId && task->state == before.state) return;

    const TaskClientConfigVO& places = *task->getTaskClientVO();
    if (task->state == taskUnderWay && task->getTaskConfigVO()->tasktype == countsNothing) return;
    if (task->state != taskUnderWay)
        showNpc(task->state == taskReached ? places.delivernpcid : places.acceptnpcid);
    else if (places.goaltype == goalIsCopy)
        showCopy(places.goalid);
    else
        showNpc(places.goalid);
    if (MapScene::mapType() == kTownMap) guideToNewStep();
}

void CopyTaskMenu::guideToNewStep() const
{
    constexpr int kAboutFirstPartner = 5, kAboutSecondPartner = 24;  // of the guide's texts
    const uint32_t id = task_.taskId;
    if ((id == kFirstRecruitTask || id == kSecondRecruitTask) && task_.state == taskUnderWay) {
        PopUpManager::removeAllPopUp();
        showGuide();
        GameGuideController::showHalfRoleView(getGuideDes(id == kFirstRecruitTask ? kAboutFirstPartner : kAboutSecondPartner),
                                              true);
    } else if ((id == kFirstTask && task_.state != taskOffered) || id == kFirstCopyTask ||
               (id == kLastLedTask && task_.state == taskReached)) {
        showGuide();
    }
}

bool CopyTaskMenu::isLeadingThrough(uint32_t taskId)
{
    return live() && live()->task_.taskId == taskId && live()->task_.state == taskUnderWay;
}

void CopyTaskMenu::showGuide()
{
    const Size screen = director().size();
    GameGuideController::showMaskBgLayer(Rect(screen.width - 65, screen.height - 66, 60, 62));
}

void CopyTaskMenu::showNpc(uint32_t npcId)
{
    auto normal = sprite("copyChatNPCBg");
    normal->setColor({220, 220, 255});
    showButton(normal, sprite("copyChatNPCBg"));
    if (const ConfigNpcVO* npc = MapModelLocator::GetNpcCfgByID(npcId)) showFace(npc->modelid);
}

void CopyTaskMenu::showCopy(uint32_t copyId)
{
    showButton(sprite("copyitembg"), sprite("copyitembg_touched"))->setScale(0.7f);
    const ConfigCopyVO* copy = MapModelLocator::getCopyInfoById(copyId);
    if (!copy) return;
    const bool hasFace = copy->specialpicture >= kFirstCopyFace;
    if (hasFace) showFace(copy->specialpicture);
    auto* name = add(make<ShaderLabelFX>(copy->copyname), {0, hasFace ? -22.f : 0});
    name->setOutline(1);
    shrinkToWidth(*name, 66);  // the screen ends beside it
}

Node* CopyTaskMenu::showButton(Ref<Node> normal, Ref<Node> pressed)
{
    removeAll();
    auto item = make<MenuItem>(normal, pressed, nullptr, [this] { onTap(); });
    item->setName("task icon");
    add(make<CCMyNormalMenu>(item));
    return item.get();
}

void CopyTaskMenu::showFace(uint32_t modelId)
{
    auto mask = sprite("copyChatNPCBgMask");
    auto face = make<Portrait>(modelId, mask->size());
    face->setPosition(mask->size().center());
    add(Util::maskSpriteWithSprite(face, mask));
}

void CopyTaskMenu::onTap()
{
    GameGuideController::removeMaskBgLayer();
    if (UIWindow2::refrenceIndex < 1) TaskController::initTaskPathFind(task_.taskId);
}

}  // namespace zav
