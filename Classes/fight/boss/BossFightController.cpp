#include "fight/boss/BossFightController.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "fight/boss/BossInspireTip.h"
#include "fight/boss/BossView.h"
#include "fight/boss/waitingViews.h"
#include "items/bag/ItemTemplateMgr.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

BossFightController g_bossFightController;

namespace {

constexpr int kDamageDealt = 2056, kAutoFightFailed = 4015, kRebirthFailed = 4016, kInspireFailed = 4017, kItemWon = 4018;
constexpr std::string_view kLeftTime = "boss_left_time", kRebornTime = "boss_reborn_time";
constexpr uint32_t kShortestBlock = 2;  // seconds: a shorter wait gets no line

void tellFailure(int textId) { Alert::show(text(textId), 3, kErrorIcon); }
// After the last blow he may have less than 0, which reads as a huge number.
uint32_t leftOf(uint32_t hitPoints, uint32_t most) { return hitPoints > std::max<uint32_t>(most, INT32_MAX) ? 0 : hitPoints; }
bool isOnBossMap() { return g_MapScene && isBossMap(MapScene::mapType()); }

}  // namespace

const BossVO* BossFightController::getBossVO() const { return BossTables::getBossVO(info_.bossId); }

const BossConfigVO* BossFightController::getBossConfigVO() const
{
    const BossVO* figure = getBossVO();
    return figure ? BossTables::getBossConfigVO(figure->id) : nullptr;
}

BossState BossFightController::boss() const
{
    const BossConfigVO* setting = getBossConfigVO();
    return {.isActive = isActive && info_.hp > 0,
            .isAutomatic = info_.autoFight,
            .opensLater = !info_.leftTime.isOver(),
            .isReviving = !info_.rebornTime.isOver(),
            .blockColumn = setting ? std::optional<int>(setting->offsetx) : std::nullopt};
}

// He fights by hand, and his battle plays or is about to.
bool BossFightController::isWatching() const { return !info_.autoFight && MapDataProxy::getInstance()->isInFight; }

// --- coming and going

void BossFightController::start(uint32_t bossSettingId)
{
    const BossConfigVO* setting = BossTables::getBossConfigVO(bossSettingId);
    if (!setting || !BossTables::getBossOtherConfigInfo(setting->type)) return;
    PSwitchMap::send(setting->mapid, setting->id);
    reset();
}

void BossFightController::exit()
{
    reset();
    PQuitMapCopy::send();
}

void BossFightController::reset()
{
    if (view_) view_->removeSelf();
    if (g_MapScene) g_MapScene->removeBlockLine();
    TimerManager::getInstance().removeDelegate(this);
    *this = {};
}

// A boss's state may come before his map does.
void BossFightController::reset(const MapVO& next)
{
    if (!isBossMap(int(next.maptype))) reset();
}

void BossFightController::setBossInfoHandler(const BossWorldInfo& info)
{
    if (!g_MapScene) return;
    reset();
    isActive = true;
    info_ = info;
    rankChangeHandler(info.ranks);
    damageGain_ = 0;
    const BossConfigVO* setting = getBossConfigVO();
    if (const BossConfigInfo* prices = setting ? BossTables::getBossOtherConfigInfo(setting->type) : nullptr)
        bossConfigInfo = *prices;
    else
        logFault("the tables lack the boss %u", info.bossId);

    view_ = g_MapScene->getModeLayer()->add(make<BossView>());
    view_->setVisible(false);
    if (!info.leftTime.isOver()) {
        TimerManager::getInstance().addDelegate(kLeftTime, this);
        view_->popUps().add(make<LeftTimeCountDownView>());
    } else {
        bossHPChangeHandler({info.hp, info.maxHp});  // he may be dead already
    }
    setRebornTime(info_.rebornTime);
    showRevivalWindow();
    if (isOnBossMap() && !g_MapScene->isLoading()) showBossView();
}

void BossFightController::showBossView()
{
    if (!view_) return;
    view_->setVisible(true);
    if (info_.leftTime.left() >= kShortestBlock) g_MapScene->showBlockLine();
}

void BossFightController::exitHandler()
{
    isActive = false;
    if (!isOnBossMap()) return;  // he has left by himself meanwhile
    exitPending_ = isWatching();
    if (!exitPending_) exit();
}

// --- messages

void BossFightController::protocolHandler(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case PSVRBossMapInfo::code:
            setBossInfoHandler(PSVRBossMapInfo::read(in));
            break;
        case PSVRBossPlayerNumChange::code:
            info_.playerCount = PSVRBossPlayerNumChange::read(in).players;
            break;
        case PSVRBossHPChange::code:
            bossHPChangeHandler(PSVRBossHPChange::read(in));
            break;
        case PSVRBossRankChange::code:
            rankChangeHandler(PSVRBossRankChange::read(in).ranks);
            break;
        case PBossAutoFight::code:
            autoFightChangeHandler(PBossAutoFight::read(in));
            break;
        case PBossCircleBorn::code:
            circleHandler(PBossCircleBorn::read(in));
            break;
        case PBossInspire::code:
            inspireHandler(PBossInspire::read(in));
            break;
        case PSVRBossFightTip::code:
            fightTipHandler(PSVRBossFightTip::read(in));
            break;
        case PSVRBossClose::code:
            PSVRBossClose::read(in);
            exitHandler();
            break;
    }
    post(kBossChanged);
}

void BossFightController::bossHPChangeHandler(const PSVRBossHPChange& message)
{
    info_.hp = leftOf(message.hitPoints, message.maxHitPoints);
    info_.maxHp = message.maxHitPoints;
    if (info_.hp > 0) return;
    info_.rebornTime = {};  // nobody is left to attack, and he must not pay for it
    if (std::exchange(isActive, false) && info_.autoFight) g_MapScene->stopHeroBaseWalking();
}

// Whom a ranking does not name keeps his place, unless somebody else has it now. The others' attacks bring rankings too, also
// while his battle plays: those leave his gain alone.
void BossFightController::rankChangeHandler(const std::vector<RankInfo>& ranks)
{
    for (const RankInfo& line : ranks) {
        if (line.playerId == heroId()) {
            if (line.damage > heroLine_.damage) damageGain_ = line.damage - heroLine_.damage;
            heroLine_ = line;
        }
        if (line.rank == 0) continue;  // his own line, also when he stands among the best
        std::erase_if(info_.ranks, [&](const RankInfo& old) { return old.playerId == line.playerId || old.rank == line.rank; });
        info_.ranks.push_back(line);
    }
}

void BossFightController::autoFightChangeHandler(const PBossAutoFight& reply)
{
    if (reply.result != 0) return tellFailure(kAutoFightFailed);
    if (view_) info_.autoFight = !info_.autoFight;
}

void BossFightController::circleHandler(const PBossCircleBorn& reply)
{
    if (reply.result != 0) return tellFailure(kRebirthFailed);
    log("revive success！");
    info_.circleCount = reply.revivesLeft;
    info_.rebornTime = {};
}

void BossFightController::inspireHandler(const PBossInspire& reply)
{
    if (reply.result != 0 || reply.level == info_.buffLevel) return tellFailure(kInspireFailed);
    info_.buffLevel = reply.level;
}

void BossFightController::fightTipHandler(const PSVRBossFightTip& message)
{
    if (!view_) return;
    const ItemTemplate* item = message.itemCount > 0 ? g_ItemTemplateMgr.getItem(message.itemId) : nullptr;
    view_->showRewardTip(message, item ? text(kItemWon, item->name, message.itemCount) : "");
}

// --- the waits

void BossFightController::tickCallBackHandler(std::string key, float)
{
    const Deadline& wait = key == kLeftTime ? info_.leftTime : info_.rebornTime;
    if (wait.isOver()) TimerManager::getInstance().removeDelegateByKey(key);
    if (info_.leftTime.isOver()) g_MapScene->removeBlockLine();
    post(kBossChanged);
}

void BossFightController::setRebornTime(Deadline end)
{
    info_.rebornTime = end;
    if (!end.isOver()) TimerManager::getInstance().addDelegate(kRebornTime, this);
}

// While he watches his battle the window waits for its end.
void BossFightController::revived()
{
    if (!isActive) return;
    setRebornTime(Deadline::in(bossConfigInfo.revivetime));
    if (FightResultTip* window = FightResultTip::live()) window->removeSelf();
    if (!isWatching()) showRevivalWindow();
}

void BossFightController::afterBattle()
{
    if (exitPending_) return exit();
    if (!view_) return;
    showRevivalWindow();
    if (!info_.autoFight) Alert::show(text(kDamageDealt, std::exchange(damageGain_, 0)), 3, kNewsIcon);
}

void BossFightController::afterAttack() { exitPending_ ? exit() : showRevivalWindow(); }

void BossFightController::clearRebornCD(int kind)
{
    if (kind != kBossRevivalCooldown) return;
    info_.rebornTime = {};
    post(kBossChanged);
}

// --- the small windows

void BossFightController::showRevivalWindow()
{
    if (view_ && !info_.rebornTime.isOver() && !FightResultTip::live()) view_->popUps().add(make<FightResultTip>());
}

void BossFightController::createBossInspireView()
{
    if (!view_ || !isActive) return;
    if (BossInspireTip* open = BossInspireTip::live()) open->removeSelf();
    view_->popUps().add(make<BossInspireTip>(), 1);  // also over a revival window that comes later
}

void BossFightController::createUpBuffCostGoldView()
{
    if (view_) view_->popUps().add(make<InspireTip>(), 255);
}

void BossFightController::autoFightBegins()
{
    if (view_) view_->popUps().removeAll();
}

}  // namespace zav
