#include "fight/battle/FightController.h"

#include "Components/windows/LoaderManager.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapModelLocator.h"
#include "core/data/NativeUserData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/SoundController.h"
#include "core/text/Util.h"
#include "core/ui/MapBackground.h"
#include "core/ui/MapResourceManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "fight/battle/Fight.h"
#include "fight/battle/lookups.h"
#include "map/scene/MapScene.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kLastLevelThatKeepsModels = 30;  // a beginner meets the same monsters again and again

bool hasOwnStage(int type)
{
    return type == kArenaFight || type == kRobberyFight || type == kStagedFight || type == kBlessedFight;
}

// A screen's width of a battle map, or of the map where the hero stands.
MapVO backgroundFor(int fightType)
{
    const BattleMapVO* stage = hasOwnStage(fightType) ? MapModelLocator::getBattleMapInfoByFightType(fightType) : nullptr;
    MapVO background{};
    if (const MapVO* map = stage ? MapModelLocator::getMapInfoByMapId(stage->mapid) : nullptr) {
        background = *map;
        background.fromx = float(stage->fromx);
    } else if (MapScene::currentMapData) {
        background = *MapScene::currentMapData;
        background.fromx -= g_MapScene->getMapPositionX();
    }
    background.width = director().size().width;
    return background;
}

}  // namespace

// The sheets of s_src and the sounds that a report uses.
struct FightController::Needs {
    std::set<std::string> sheets{"pic001", "effect001"}, sounds;

    explicit Needs(const FightMsgVO& report)
    {
        for (const Friends& fighter : report.fighters)
            if (const ConfigNpcModelVO* model = getConfigNpcModelVO(report, fighter)) addKey(model->fightresource);
        for (const FightRound& round : report.rounds) {
            addSkill(round.skillId);
            for (const AttackResult& hit : round.results) addSkill(hit.counterSkillId);
            for (const BufInfo& buff : round.buffsBefore) addBuff(buff.buffId);
            for (const BufInfo& buff : round.buffsAfter) addBuff(buff.buffId);
        }
        if (report.header.type == kBlessedFight) addBuff(kBlessing);
        sheets.erase("");
        sounds.erase("");
    }
    void addKey(const std::string& key)
    {
        for (const std::string& name : strSplit(key, ":")) sheets.insert(name);
    }
    void addSkill(uint32_t id)
    {
        const ConfigSkillDisplayVO* skill = getSkillDisplayBySkillId(id);
        if (!skill) return;
        for (const std::string* key : {&skill->resourceid, &skill->attackeffect, &skill->attackedeffect}) addKey(*key);
        sounds.insert({skill->soundeffect, skill->attacksound, skill->hitsound});
    }
    void addBuff(uint32_t id)
    {
        const BuffEffectVO* buff = MapModelLocator::getBuffEffectVO(id);
        if (!buff) return;
        addKey(buff->repeateffectid);
        addKey(buff->singleeffectid);
    }
};

FightController* FightController::getInstance()
{
    static FightController only;
    return &only;
}

FightController::FightController()
{
    observe(this, kFightLeft, [this] { fightViewOnExitCallback(); });
    observe(this, kFightClosed, [](const Note& note) {
        if (note.get<int>() && g_MapScene) g_MapScene->stopHeroBaseWalking();
    });
}

// --- before a battle

Ref<Fight> FightController::playFightMsg(const FightMsgVO& report, bool replay, int vipLevel)
{
    startTick_ = tickMilliseconds();
    log("*********************获得战报 开始战斗播放  *******************");
    if (fight_) fight_->removeSelf();

    const auto fight = make<Fight>(report, replay, vipLevel);
    fight_ = fight;
    background_ = backgroundFor(report.header.type);
    const Needs needs(report);
    planLoading(needs);
    download(needs);
    return fight;
}

void FightController::planLoading(const Needs& needs)
{
    steps_.clear();
    for (const std::string& name : needs.sheets) {
        const auto take = [this, name] { fight_->hold(models_[name] = holdFigureSheet(name)); };
        if (frames().hasSheet(getS_srcPlistPath(name)))
            take();
        else
            steps_.push_back(take);
    }
    for (const std::string& name : needs.sounds)
        if (sounds_.insert(name).second) steps_.push_back([name] { SoundController::getInstance()->preloadEffect(name); });

    steps_.push_back([this] {
        MapResourceManager::addRes(&background_);
        holdsBackground_ = true;
        fight_->initBaseView(background_);
        if (g_MapScene) g_MapScene->showUnderBattle(false);
        LoaderManager::removeLoader();
    });
    steps_.push_back([this] {
        unschedule(fight_.get(), "load");
        playMusic();
        fight_->resetFightView();
        log("*********************战斗加载过程共耗时-> %llu ms*******************", millisecondsSinceStart());
    });
}

void FightController::download(const Needs& needs)
{
    const std::vector<std::string> names(needs.sheets.begin(), needs.sheets.end());
    std::vector<std::string> absent = getS_srcPVRResArray(names);
    std::erase_if(absent, [](const std::string& file) { return ResourceManager::getFilePosInAppKit(file) != -1; });

    awaitedFiles_.clear();
    const auto ask = [this](FileType type, const std::vector<std::string>& files, bool forced) {
        for (const std::string& file : HttpDownloadManager::getInstance()->pushResQueue(type, files, this, forced))
            awaitedFiles_.insert(file);
    };
    ask(FileType::sheet, getS_srcPlistResArray(names), false);
    ask(FileType::texture, absent, true);
    ask(FileType::texture, getMapResArray(&background_), false);

    LoaderManager::createLoader(LOADER_MODE::entering);
    if (awaitedFiles_.empty()) return loadAssetsToFrameCache();
    log("………………………………………………………………开始下载资源文件 时间 %llu………………………………………………………………", millisecondsSinceStart());
    log("战斗需要下载 %d资源文件", int(awaitedFiles_.size()));
}

void FightController::dataLoadCompletedHandler(FileType type, const std::string& name)
{
    if (type == FileType::sound)
        startMusic();
    else if (awaitedFiles_.erase(name) > 0 && awaitedFiles_.empty())
        loadAssetsToFrameCache();
}

// The battle plays without it.
void FightController::dataLoadErrorHandler(FileType type, const std::string& name, int, const std::string&)
{
    dataLoadCompletedHandler(type, name);
}

void FightController::loadAssetsToFrameCache()
{
    log("*********************资源下载完毕,开始加载过程 -> %llu ms*******************", millisecondsSinceStart());
    everyFrame(fight_.get(), "load", [this](float) { loadNext(); });
}

void FightController::loadNext()
{
    const auto step = std::move(steps_.front());
    steps_.pop_front();
    step();
}

void FightController::playMusic()
{
    const bool isOn = NativeUserData::getNativeUserDefaultData(UserDefaultType::music) == 1;
    if (!isOn || fight_->getFightVO().header.type != kArenaFight) return;
    SoundController::getInstance()->pauseMusic();
    if (background_.music.empty()) return;
    if (!HttpDownloadManager::getInstance()->loadRes(FileType::sound, "Sound/" + background_.music + ".m4a", this))
        startMusic();
}

void FightController::startMusic() const
{
    if (!g_MapScene->isLeaving()) SoundController::getInstance()->playBackgroudSound(background_.music);
}

unsigned long long FightController::millisecondsSinceStart() const { return uint64_t(tickMilliseconds() - startTick_); }

// --- after it

void FightController::fightViewOnExitCallback()
{
    if (!fight_) return;
    const int type = std::exchange(fight_, nullptr)->getFightVO().header.type;
    HttpDownloadManager::getInstance()->removeDelegate(this);
    setTimeScale(1);
    if (g_MapScene) g_MapScene->showUnderBattle(true);
    if (!hero().id.empty()) PChangeFightSpeed::send(hero().fightSpeed);  // empty: the new connection has no role yet

    if (std::exchange(holdsBackground_, false)) MapResourceManager::removeRes(&background_);
    const bool wasElsewhere = hasOwnStage(type) || type == kStrongholdFight;
    if (wasElsewhere && g_MapScene) g_MapScene->sceneMusicHandler();
    if (wasElsewhere || hero().level > kLastLevelThatKeepsModels) disposeRes();
}

void FightController::disposeRes()
{
    models_.clear();
    if (fight_) return;  // its sounds go with the next call
    for (const std::string& name : std::exchange(sounds_, {})) SoundController::getInstance()->unloadEffect(name);
}

void FightController::dispose()
{
    disposeRes();
    weakest_ = {};
}

// --- the advice

void FightController::sendWeakSystemProtocolForData()
{
    log("FightController::sendWeakSystemProtocolForData");
    request(kWeakestSystem).send();
}

void FightController::protocolHandlerToGetData(NetPacket* packet)
{
    log("FightController::protocolHandlerToGetData");
    PacketReader in(*packet);
    weakest_ = WeakSystem::read(in);
    post(kWeakestSystemKnown);
}

}  // namespace zav
