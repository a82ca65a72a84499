#include "map/scene/MapFigures.h"

#include "core/data/NativeUserData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/MapResourceManager.h"
#include "engine/base/Log.h"
#include "map/figures/BoxRoleView.h"
#include "map/figures/NPCView.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapDataProxy.h"
#include "map/tasks/TaskDataProxy.h"

#include <vector>

namespace zav {

using namespace engine;

namespace {

constexpr int kChestRow = 2;

template <class View>
View* viewOf(const std::map<std::string, Ref<View>>& views, const std::string& id)
{
    const auto at = views.find(id);
    return at == views.end() ? nullptr : at->second.get();
}

template <class View>
void removeView(std::map<std::string, Ref<View>>& views, const std::string& id)
{
    if (const auto gone = views.extract(id)) gone.mapped()->removeSelf();
}

void sendOn(IRoleBaseView* view, const RoleBaseVO* record)
{
    if (!view || !record) return;
    const Point to = footPoint(record->desX, record->desY);
    view->setDestination(to.x, to.y);
}

}  // namespace

MapFigures::MapFigures(Node& layer) : layer_(layer)
{
    observe<MObect>(this, kPlayersAdded, &MapFigures::addPlayers);
    observe<MObect>(this, kPlayersMoved, &MapFigures::changePlayersPos);
    observe<MObect>(this, kPlayersRemoved, &MapFigures::removePlayers);
    observe<MObect>(this, kMonstersAdded, &MapFigures::addMonsters);
    observe<MObect>(this, kMonstersMoved, &MapFigures::changeMonstersPos);
    observe<MObect>(this, kMonstersRemoved, &MapFigures::removeMonsters);
    observe(this, kShownPlayersChanged, [this] { fillPlaces(); });
    observe(this, kTasksChanged, [this] { showTaskMarks(); });
    observe(this, kTaskTaken, [this] { playTaskEffect(RoleEffectType::takeTask); });
    observe(this, kTaskRewarded, [this] { playTaskEffect(RoleEffectType::finishTask); });
}

MapFigures::~MapFigures() = default;

void MapFigures::clear()
{
    layer_.removeAll();
    hero_ = nullptr;
    players_.clear();
    followers_.clear();
    npcs_.clear();
    MapResourceManager::removeAllModelUIResource();
    MapResourceManager::removeAllModelActionResource();
}

void MapFigures::restore()
{
    if (hero_) return;
    log("还原所有NPC");
    PlayerVO& hero = PlayerDataProxy::getPlayer();
    if (hero.actionState == kRunning) hero.actionState = kStanding;  // his walk ended with his view
    hero_ = RoleView::createRoleView(&layer_);
    hero_->isHero = true;
    hero_->setPlayerVO(hero);
    fillPlaces();
    int index = 0;
    for (const NpcVO* npc : mapData().getMonsters()) addNpc(*npc, index++);
    log("npc create completed!");
}

void MapFigures::walk()
{
    // An arrival may add or remove figures.
    std::vector<Ref<IRoleBaseView>> walkers;
    const auto gather = [&](const auto& views) {
        for (const auto& [id, view] : views)
            if (view->isWalking()) walkers.push_back(view);
    };
    gather(players_);
    gather(followers_);
    gather(npcs_);
    if (hero_) walkers.push_back(hero_);
    for (const Ref<IRoleBaseView>& view : walkers)
        if (view->parent()) view->walking();
}

RoleView* MapFigures::player(const std::string& id) const
{
    if (id == PlayerDataProxy::getPlayer().id) return hero();
    RoleView* view = viewOf(players_, id);
    return view ? view : viewOf(followers_, id);
}

NPCView* MapFigures::npc(const std::string& id) const { return viewOf(npcs_, id); }

IRoleBaseView* MapFigures::role(const std::string& id) const
{
    if (id != PlayerDataProxy::getPlayer().id && npc(id)) return npc(id);
    return player(id);
}

// --- other players: as many as the settings allow

void MapFigures::addPlayer(const RoleBaseVO& player, int index)
{
    RoleView* view = RoleView::createRoleView(&layer_);
    view->index = index;
    view->setPlayerVO(player);
    players_[player.id] = view;
}

int MapFigures::freePlaces() const
{
    return NativeUserData::getNativeUserDefaultData(UserDefaultType::otherPlayers) - int(players_.size());
}

void MapFigures::fillPlaces()
{
    if (!hero_) return;
    int free = freePlaces(), index = 0;
    for (; free < 0 && !players_.empty(); ++free) removeView(players_, players_.begin()->first);
    for (const RoleBaseVO* player : mapData().getPlayers())
        if (index < free && !players_.contains(player->id)) addPlayer(*player, index++);
}

void MapFigures::addPlayers(const MObect& list)
{
    if (!hero_) return;
    const int free = freePlaces();
    int index = 0;
    for (const std::string& id : list.texts)
        if (const RoleBaseVO* player = mapData().getPlayerInfoById(id); player && index < free && !players_.contains(id))
            addPlayer(*player, index++);
}

void MapFigures::changePlayersPos(const MObect& list)
{
    for (const std::string& id : list.texts) sendOn(viewOf(players_, id), mapData().getPlayerInfoById(id));
}

void MapFigures::removePlayers(const MObect& list)
{
    for (const std::string& id : list.texts) removeView(players_, id);
    fillPlaces();
}

void MapFigures::addFollower(const std::string& id, RoleView* view) { followers_[id] = view; }
void MapFigures::removeFollower(const std::string& id) { removeView(followers_, id); }

// --- monsters, NPCs and exits

void MapFigures::addNpc(const NpcVO& npc, int index)
{
    NPCView* view = NPCView::createNPCView(&layer_);
    view->index = index;
    view->setNPCVO(npc);
    npcs_[npc.id] = view;
}

void MapFigures::addMonsters(const MObect& list)
{
    if (!hero_) return;
    int index = 0;
    for (const std::string& id : list.texts)
        if (const NpcVO* npc = mapData().getMonsterInfoById(id); npc && !npcs_.contains(id)) addNpc(*npc, index++);
}

void MapFigures::changeMonstersPos(const MObect& list)
{
    for (const std::string& id : list.texts) sendOn(npc(id), mapData().getMonsterInfoById(id));
}

void MapFigures::removeMonsters(const MObect& list)
{
    for (const std::string& id : list.texts) removeView(npcs_, id);
}

// --- the chest

void MapFigures::dropChest(int column)
{
    removeChest();
    chest_ = layer_.add(make<BoxRoleView>(column, kChestRow));
}

void MapFigures::removeChest()
{
    if (chest_) chest_->removeSelf();
}

// --- tasks

void MapFigures::showTaskMarks()
{
    for (const auto& [id, view] : npcs_)
        if (view->record().roleType == kNpcRole) view->initNPCFunc();
}

void MapFigures::playTaskEffect(RoleEffectType effect)
{
    if (hero_) hero_->playEffect(effect);
}

}  // namespace zav
