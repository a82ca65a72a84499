#include "map/scene/MapBattles.h"

#include "Components/windows/LoaderManager.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextField.h"
#include "fight/fight.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/figures/BoxRoleView.h"
#include "map/figures/NPCView.h"
#include "map/figures/RoleView.h"
#include "map/scene/FlyingSouls.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapFigures.h"
#include "map/scene/MapScene.h"
#include "map/story/PlotController.h"

#include <cmath>
#include <cstdlib>

namespace zav {

using namespace engine;

namespace {

constexpr float kReach = 1.1f;  // cells, sideways
constexpr RoleWalkPoint kRetreat{2, 3};
constexpr uint32_t kBroughtNinjaSoul = 1;

}  // namespace

MapBattles::MapBattles(MapScene& scene) : scene_(scene)
{
    observe(this, kExitFight, [this](const Note& note) {
        const MObect* result = note.get<MObect>();
        exitFightHandler(result ? *result : MObect());
    });
    onMissedReply(this, PAttackNPC::code, [this] { onRefusal(); });
    observe(this, kShowRewardBox, [this] { showRewardBox(); });
    observe(this, kMapChanged, [this] {
        if (mapData().box.isWaiting) showRewardBox();  // it came while the map loaded
    });
    observe(this, kChestOpened, [] {
        if (mapData().box.isWaiting) showCopyBox(mapData().box.boxId, mapData().box.rewards);
    });
}

// --- getting into a battle

void MapBattles::update()
{
    if (!mapData().isInFight) attackOnContact();
    if (!mapData().isInFight) bossAutoNPCFight();
}

void MapBattles::attackOnContact()
{
    const BossState boss = MapScene::mode().boss();
    if (boss.opensLater || PlotController::isActive()) return;
    const NPCView* monster = monsterInReach();
    if (!monster) keepsAway_ = false;
    if (!monster || keepsAway_ || MapScene::isChanging()) return;
    if (!PAttackNPC::send(std::strtoull(monster->record().id.c_str(), nullptr, 10))) return;
    mapData().isInFight = true;
    boss.isAutomatic ? LoaderManager::removeLoader() : LoaderManager::createLoader(LOADER_MODE::entering);
    scene_.stopHeroBaseWalking();
    scene_.walk().hideArrow();
    if (!boss.isAutomatic) scene_.closeWindows();  // else no battle shows
}

const NPCView* MapBattles::monsterInReach() const
{
    const RoleView* hero = scene_.getHeroView();
    if (!hero) return nullptr;
    for (const auto& [id, view] : scene_.figures().npcs())
        if (view->record().roleType == kMonsterRole &&
            std::abs(view->position().x - hero->position().x) <= kReach * cellWidth())
            return view.get();
    return nullptr;
}

const NPCView* MapBattles::firstMonster() const
{
    const auto monsters = mapData().getNpcByType(kMonsterRole);
    return monsters.empty() ? nullptr : scene_.figures().npc(monsters.front()->id);
}

// The contact of the next frame starts it.
void MapBattles::autoNPCFight()
{
    const NPCView* monster = firstMonster();
    if (!monster) return;
    const RoleWalkPoint cell = cellAt(monster->position());
    PlayerDataProxy::changeDesPosition(cell.x, cell.y);
    scene_.walk().putOn(cell);
    keepsAway_ = false;
    post(kHeroMoves, cell);
}

void MapBattles::bossAutoNPCFight()
{
    const BossState boss = MapScene::mode().boss();
    if (!boss.isActive || !boss.isAutomatic || boss.opensLater || boss.isReviving) return;

    const NPCView* monster = firstMonster();
    const Point ahead = monster ? monster->position() + footPoint(1, 0) : scene_.getHeroView()->position() + footPoint(2, 0);
    scene_.walk().sendTo(ahead, false);
    MapScene::mode().autoFightBegins();
}

void MapBattles::onAttackReply(const PAttackNPC& reply)
{
    if (reply.result != 0) return onRefusal();
    if (MapScene::isChanging() || scene_.isLoading()) return void(endAttack());  // or it would play over the next map
    if (reply.report.result == kAttackerWon)
        ++mapData().battlesWon;
    else
        keepsAway_ = true;
    startFight(reply.report, false);
}

void MapBattles::onRefusal()
{
    if (endAttack()) stepBack();
}

void MapBattles::stepBack()
{
    scene_.walk().putOn(kRetreat);
    keepsAway_ = true;
}

bool MapBattles::endAttack()
{
    if (!mapData().isInFight || !scene_.getBattleLayer()->children().empty()) return false;
    mapData().isInFight = false;
    if (!scene_.isLoading()) LoaderManager::removeLoader();
    MapScene::mode().afterAttack();
    return true;
}

void MapBattles::startFight(const FightMsgVO& report, bool replay)
{
    if (scene_.isLeaving() || (replay && mapData().isInFight)) return;
    log("startFight");
    mapData().isInFight = true;
    closeKeyboardUnder(*scene_.getBattleLayer());
    scene_.getBattleLayer()->add(playBattle(report, replay));
}

// --- after it

void MapBattles::exitFightHandler(const MObect& result)
{
    mapData().isInFight = false;
    if (keepsAway_ && monsterInReach()) stepBack();
    const int type = MapScene::mapType();
    if (type != kCopyMap && type != kRebirthMap) return MapScene::mode().afterBattle();
    if (type == kCopyMap ? mapData().isScorePending : mapData().box.isWaiting) {
        releaseBattleModels();
        return PlotController::playExitCopyMovie(result);
    }
    scene_.changeMapGuide(true);
    if (type == kCopyMap) showFlyRenhun(result);
}

void MapBattles::showScorePanel(const MObect& result)
{
    releaseBattleModels();
    const ConfigCopyVO* copy = mapData().currentCopy.getConfigCopyInfo();
    if (copy && copy->copytype == openingCopy) {
        mapData().isScorePending = mapData().box.isWaiting = false;
        return showRewardBox();
    }
    if (mapData().isScorePending) {
        mapData().isScorePending = false;
        showCopyScore(mapData().score);
    } else if (mapData().box.isWaiting) {
        showRewardBox();
    }
    scene_.changeMapGuide(false);
    showFlyRenhun(result);
}

void MapBattles::showRewardBox()
{
    if (!mapData().box.isWaiting)
        PQuitMapCopy::send();
    else if (MapScene::mapType() == kTownMap)
        mapData().box.isWaiting = false;
    else
        scene_.figures().dropChest(cellAt({director().center().x - scene_.getMapPositionX(), 0}).x);
}

void MapBattles::showFlyRenhun(const MObect& result)
{
    if (result.second == kBroughtNinjaSoul && scene_.getHeroView())
        scene_.getMapUILayer()->add(make<FlyingSouls>(*scene_.getHeroView(), result.small));
}

}  // namespace zav
