#include "map/figures/NPCView.h"

#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/pictures/UIImage2.h"
#include "Components/pictures/playFrames.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/config/FigureTables.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "map/tasks/TaskDataProxy.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr float kMarkFrameSeconds = 0.1875f;
}  // namespace

NPCView* NPCView::createNPCView(Node* parent) { return parent->add(make<NPCView>()); }

void NPCView::setNPCVO(const NpcVO& npc)
{
    npcId_ = npc.npcId;
    const ConfigNpcVO* config = npc.getConfigNPCVO();
    RoleBaseVO record = npc;
    if (config) record.name = config->name;
    record.actionState = record.roleType == kMonsterRole ? kStanding : kNpcIdle;
    log("****************************增加NPC，名称 %s", record.name.c_str());
    takeRecord(record);

    if (config && !config->reborn_client.empty()) sprite_->setHuitu(true);
    if (record.roleType != kExitRole) showShadow();
    if (record.roleType == kNpcRole) initNPCFunc();
    if (record.roleType != kMonsterRole) return;
    setDirection(true);
    createLabel();
}

void NPCView::onExit()
{
    IRoleBaseView::onExit();
    log("****************************删除NPC，名称 %s", record_.name.c_str());
}

// --- what stands over its head

void NPCView::initNPCFunc()
{
    const auto tasks = TaskDataProxy::getTasksByNpcTypeId(npcId_);
    tasks.empty() ? clearTaskState() : changeTaskState(tasks.front()->state);
}

void NPCView::changeTaskState(int state)
{
    if (state != taskOffered && state != taskReached) return clearTaskState();
    const std::string name = state == taskReached ? "taskIconA" : "taskIconB";
    SpriteFrameManager::addUISourceToCache("taskIcon");
    const FrameList blink = SpriteFrameManager::findFrames(name);
    if (blink.empty()) return clearTaskState();
    const auto mark = make<Sprite>();
    mark->setName(name);
    playForever(mark.get(), blink, kMarkFrameSeconds);
    showIcon(mark, 10);
}

void NPCView::clearTaskState()
{
    if (icon_) icon_->removeSelf();
    icon_ = nullptr;
    setUpNPCFuncIcon();
    if (!icon_) createLabel();
}

void NPCView::setUpNPCFuncIcon()
{
    const ConfigNpcVO* config = FigureTables::GetNpcCfgByID(npcId_);
    if (!config || config->headicon.empty()) return;
    const auto sign = make<UIImage2>(getIconSource(config->headicon));
    showIcon(sign, 5);
    if (config->headname.empty()) return;
    const auto caption = make<BitmapLabel>(config->headname, "Fonts/iconFnt.fnt");
    caption->setScale(0.8f);
    caption->setAnchor({0.5f, 0.1f});
    setIconFnt(sign.get(), caption);
}

void NPCView::showIcon(Ref<Node> icon, float aboveHead)
{
    if (icon_) icon_->removeSelf();
    hideName();
    icon->setAnchor({0.5f, 0});
    icon_ = add(std::move(icon), {0, headHeight() + aboveHead}, 200);
}

void NPCView::createLabel()
{
    if (record_.roleType != kExitRole) showName(record_.roleType == kMonsterRole ? kRedName : kYellowName);
}

void NPCView::changeShowName(const std::string& name)
{
    record_.name = name;
    createLabel();
}

bool NPCView::isSeenAt(Point world) const { return IRoleBaseView::isSeenAt(world) || (icon_ && icon_->holds(world)); }

float NPCView::touchHeight() const { return icon_ ? icon_->bounds().top() : IRoleBaseView::touchHeight(); }

}  // namespace zav
