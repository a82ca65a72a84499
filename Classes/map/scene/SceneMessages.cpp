#include "map/scene/SceneMessages.h"

#include "Components/questions/Alert.h"
#include "Net/ProtocolNames.h"
#include "Net/messages/awaitedReplies.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/PlayerVO.h"
#include "core/text/Language.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "map/MapMode.h"
#include "map/figures/RoleView.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapBattles.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapFigures.h"
#include "map/scene/MapScene.h"
#include "map/scene/PraticeInfoPanel.h"

#include <optional>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kNoEntriesLeft = 2140, kCannotEnter = 2141, kVigourBought = 2142, kCannotPick = 2144, kTakenBefore = 2248;
constexpr uint16_t kOutOfEntries = 9;  // a result of 11
constexpr uint8_t kPractisingPose = 1;

}  // namespace

// One owner observes a name once, so messages that share one (the empty name) have to be listed together.
template <class... Messages>
void SceneMessages::listen()
{
    const auto take = [this](const Note& note) {
        if (scene_.isLeaving()) return;
        const auto handle = [this](const auto* message) {
            if (message) this->on(*message);
        };
        (handle(note.get<Messages>()), ...);
    };
    (observe(this, GetProtocolNameByCMD(Messages::code), take), ...);
}

SceneMessages::SceneMessages(MapScene& scene) : scene_(scene)
{
    listen<PSVRPropChange, PSwitchMap, PQuitMapCopy>();
    listen<PSVRMove, PSVRPlayerAppear, PSVRPlayerDisappear, PPlayerReborn, PSVRPoseChange>();
    listen<PSVRMonsterMove, PSVRMonsterAppear, PSVRMonsterDisappear>();
    listen<PAttackNPC, PSVRCopyScore, PSVRBoxAppear, PSVRBoxDisappear, PPickBoxItem>();
    listen<PBuyTili, PSVRSevenReward, PRewardSeven>();
    onMissedReply(this, PSwitchMap::code, [this] { scene_.walk().takeOver(); });
    onMissedReply(this, PPickBoxItem::code, [this] {
        if (scene_.figures().hasChest()) dropChestAgain();
    });
}

// --- another map

void SceneMessages::on(const PSwitchMap& reply)
{
    const std::optional<MapCopyVO> copy = std::exchange(mapData().nextCopy, std::nullopt);
    if (reply.result != 0) {
        scene_.walk().takeOver();
        return Alert::show(text(reply.result == kOutOfEntries ? kNoEntriesLeft : kCannotEnter), 3, kWarningIcon);
    }
    if (copy) mapData().currentCopy = *copy;
    goTo(reply.mapId, reply.x, reply.y);
    log("切换地图");
}

void SceneMessages::on(const PQuitMapCopy& reply)
{
    if (reply.result != 0) return;
    goTo(reply.mapId, reply.x, reply.y);
    log("退出副本");
    post(kCopyLeft);
}

void SceneMessages::goTo(uint32_t mapId, uint16_t x, uint16_t y)
{
    mapData().clearMapPlayer();
    mapData().clearMapMonster();
    PlayerDataProxy::changePosition(x, y);
    PlayerDataProxy::getPlayer().mapId = mapId;
    scene_.enterMap(mapId);
}

// --- figures

void SceneMessages::on(const PSVRPlayerAppear& message) { mapData().addPlayers(message.roles); }
void SceneMessages::on(const PSVRMove& message) { mapData().changePlayersPosition(message.roles); }
void SceneMessages::on(const PSVRPlayerDisappear& message) { mapData().removePlayers(message.ids); }
void SceneMessages::on(const PSVRMonsterAppear& message) { mapData().addMonsters(message.monsters); }
void SceneMessages::on(const PSVRMonsterMove& message) { mapData().changeMonstersPosition(message.monsters); }
void SceneMessages::on(const PSVRMonsterDisappear& message) { mapData().removeMonsters(message.ids); }

void SceneMessages::on(const PPlayerReborn& message)
{
    if (message.id != hero().id) {
        if (RoleView* view = scene_.getPlayerViewById(message.id)) view->changePos(message.x, message.y);
        return;
    }
    scene_.walk().hideArrow();
    scene_.walk().putOn({message.x, message.y});
    MapScene::mode().revived();
    if (isBossMap(MapScene::mapType())) scene_.battles().endAttack();  // the server fights alone for the automatic
}

// He has set out since he sat down, and his next cell ends the practice; or the rules of the map lead him.
bool SceneMessages::isOnHisWay() const
{
    const RoleView* view = scene_.getHeroView();
    return view && view->isWalking() &&
           (hero().actionState == kPractising || isUnanswered(PPlayerMove::code) || !MapScene::mode().mayWalk());
}

void SceneMessages::on(const PSVRPoseChange& message)
{
    const bool practises = message.pose == kPractisingPose, isHero = message.id == hero().id;
    if (isHero) endWaitsFor(PPlayerSetPratice::code);  // its own reply may never come
    if (isHero && practises && isOnHisWay()) return;
    RoleBaseVO* record = isHero ? &PlayerDataProxy::getPlayer() : mapData().getPlayerInfoById(message.id);
    if (record) record->actionState = practises ? kPractising : kStanding;
    if (RoleView* view = scene_.getPlayerViewById(message.id)) view->setPraticeState(practises);
    if (!isHero) return;
    if (!practises) return post(kPracticeEnds);
    onHeroPractises(message);
}

void SceneMessages::onHeroPractises(const PSVRPoseChange& message)
{
    if (!PraticeInfoPanel::live()) {
        scene_.getMapUILayer()->add(make<PraticeInfoPanel>());
        scene_.walk().takeOver();
        scene_.walk().hideArrow();
    }
    if (RoleView* view = scene_.getHeroView()) view->addExpEffect(int(message.second));
    post(kPracticeGains, MObect{.first = message.first, .second = message.second});
}

// --- battles, score and chest

void SceneMessages::on(const PAttackNPC& reply) { scene_.battles().onAttackReply(reply); }

void SceneMessages::on(const PSVRCopyScore& message)
{
    mapData().score = message;
    mapData().isScorePending = true;
}

void SceneMessages::on(const PSVRBoxAppear& message)
{
    mapData().box = {.isWaiting = true, .boxId = message.boxId, .value = message.value, .rewards = message.rewards};
    if (!mapData().isInFight) scene_.battles().showRewardBox();
}

void SceneMessages::on(const PSVRBoxDisappear& message)
{
    if (message.boxId != mapData().box.boxId) return;
    scene_.figures().removeChest();
    mapData().box.isWaiting = false;
}

void SceneMessages::on(const PPickBoxItem& reply)
{
    if (MapScene::mapType() == kTownMap) {
        mapData().box.isWaiting = false;
    } else if (reply.result == 0) {
        PQuitMapCopy::send();
    } else {
        Alert::show(text(kCannotPick), 3, kNewsIcon);
        dropChestAgain();
    }
}

void SceneMessages::dropChestAgain()
{
    mapData().box.isWaiting = true;
    scene_.battles().showRewardBox();
}

// --- the hero's record

void SceneMessages::on(const PSVRPropChange& message) { PlayerDataProxy::svrPropChange(message.changes); }

void SceneMessages::on(const PBuyTili& reply)
{
    if (reply.result != 0) return Alert::show(Util::errorCodeShow(reply.result), 3, kWarningIcon);
    PlayerDataProxy::changeBuyTiliNum(reply.boughtToday);
    Alert::show(text(kVigourBought), 3, kNewsIcon);
}

void SceneMessages::on(const PSVRSevenReward& message)
{
    PlayerDataProxy::getPlayer().setReward7Info({message.day, message.rewardDays});
}

void SceneMessages::on(const PRewardSeven& reply)
{
    if (reply.result != 0) {
        post(kSevenDaysRefused);
        Alert::show(Util::errorCodeShow(reply.result), 3, kWarningIcon);
    } else if (!PlayerDataProxy::getPlayer().changeReward7(reply.day)) {
        Alert::show(text(kTakenBefore), 3, kWarningIcon);
    }
}

}  // namespace zav
