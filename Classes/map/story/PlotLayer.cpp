#include "map/story/PlotLayer.h"

#include "Components/windows/LoaderManager.h"
#include "core/config/MapModelLocator.h"
#include "core/text/Util.h"
#include "core/ui/MapBackground.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "map/figures/PlotRoleView.h"
#include "map/scene/MapScene.h"
#include "map/story/AsidePage.h"
#include "map/story/PlotDialogLayer.h"
#include "map/story/PlotStage.h"
#include "map/story/plotActor.h"

namespace zav {

using namespace engine;

namespace {

enum ActionType : uint8_t { group, place, walk, dialogue, caption, battle, effect, figureEffect, walkAndLeave, wait };
constexpr int kPriority = -128;

// Actors may come from beyond the left edge, and leave there: a column may be negative.
Point footOf(const std::string& column, const std::string& row)
{
    return footPoint(float(toInterger(column)), float(toInterger(row)));
}

// The sheets that it shows, with colons between them.
std::string sheetsOf(const ConfigScenePlayMovie::Action& action)
{
    if (action.type == effect) return action.actorid;
    if (action.type == figureEffect) return action.param1;
    if (action.type != place && action.type != walk && action.type != walkAndLeave) return "";
    const ConfigNpcModelVO* model = plotActor(toInterger(action.actorid)).getModelVO();
    return model ? model->modelresource : "";
}

const MapVO* backgroundOf(const ConfigScenePlayMovie& movie)
{
    return movie.bkimg == 0 ? nullptr : MapModelLocator::getMapInfoByMapId(movie.bkimg);
}

}  // namespace

PlotLayer::PlotLayer(std::function<void()> whenOver) : whenOver_(std::move(whenOver))
{
    takeTouches(kPriority);
    setCovers(Covers::screen);
    add(make<ColorLayer>(kBlack));
    dialog_ = add(make<PlotDialogLayer>(), 1);
    for (const std::string_view end : {kDialogueOver, kPlotRoleActionOver, kCaptionOver})
        observe(this, end, [this] { playAction(); });
    observe<int>(this, kPlotWalkOver, &PlotLayer::onArrival);
}

// --- from scene to scene

void PlotLayer::enterPlotScene(uint32_t id)
{
    if (stage_) stage_->removeSelf();
    stage_ = nullptr;
    sheets_.clear();
    movie_ = id == 0 ? nullptr : PlotTables::getPlayMovieById(id);
    if (movie_) return fetchFiles();
    LoaderManager::removeLoader();
    removeSelf();
    whenOver_();
}

void PlotLayer::fetchFiles()
{
    LoaderManager::createLoader(LOADER_MODE::entering);
    for (const auto& [id, action] : movie_->actions)
        if (const std::string key = sheetsOf(action); !key.empty()) sheetsToLoad_.insert(key);

    const auto fetch = [this](FileType type, const std::vector<std::string>& files) {
        for (const std::string& file : HttpDownloadManager::getInstance()->pushResQueue(type, files, this))
            pendingFiles_.push_back(file);
    };
    if (const MapVO* map = backgroundOf(*movie_)) fetch(FileType::texture, getMapResArray(map));
    for (const std::string& key : sheetsToLoad_) {
        fetch(FileType::texture, getS_srcPVRResArray(strSplit(key, ":")));
        fetch(FileType::sheet, getS_srcPlistResArray(strSplit(key, ":")));
    }
    everyFrame(this, "load", [this](float) { loadNextSheet(); });
}

void PlotLayer::dataLoadCompletedHandler(FileType, const std::string& name) { std::erase(pendingFiles_, name); }

// The scene plays without it.
void PlotLayer::dataLoadErrorHandler(FileType, const std::string& name, int, const std::string&)
{
    log("加载出错 ……%s", name.c_str());
    std::erase(pendingFiles_, name);
}

void PlotLayer::loadNextSheet()
{
    if (!pendingFiles_.empty()) return;
    if (sheetsToLoad_.empty()) return createView();
    sheets_.emplace_back(sheetsToLoad_.extract(sheetsToLoad_.begin()).value());
}

void PlotLayer::createView()
{
    unschedule(this, "load");
    LoaderManager::removeLoader();
    stage_ = add(make<PlotStage>(*movie_, backgroundOf(*movie_)));
    nextAction_ = uint32_t(movie_->firstAction);
    if (movie_->triggertype == kOnEntering) g_MapScene->sceneMusicHandler();
    goOnSoon();
}

// --- the actions

void PlotLayer::playAction()
{
    if (!stage_) return;
    // More of them in a row than the scene has would be a circle in which none waits.
    for (size_t played = 0; played < movie_->actions.size(); ++played) {
        const auto found = movie_->actions.find(uint8_t(nextAction_));
        if (found == movie_->actions.end()) break;
        const Action& action = found->second;
        nextAction_ = action.nextaction;
        stage_->endEffectAt(action.id);
        stage_->changeMapPos(action.camerapos);
        if (playWithMembers(action)) return;
    }
    enterPlotScene(movie_->next_scenario);
}

bool PlotLayer::playWithMembers(const Action& action)
{
    if (action.type != group) return actionPlay(action);
    bool waits = false;
    for (const auto& [id, member] : movie_->actions)
        if (member.parentid == action.id) waits |= actionPlay(member);
    return waits;
}

bool PlotLayer::actionPlay(const Action& action)
{
    const int id = toInterger(action.actorid);
    PlotRoleView* figure = stage_->figure(id);
    const Point foot = footOf(action.param1, action.param2);
    switch (action.type) {
        case place:
            figure ? stage_->moveRoleView(id, foot, false) : stage_->addRoleView(id, foot, action.param3 == "1");
            return false;
        case walk:
        case walkAndLeave:
            if (!figure) stage_->addRoleView(id, foot, false);
            stage_->moveRoleView(id, footOf(action.param3, action.param4), action.type == walkAndLeave);
            return true;
        case dialogue:
            return playDialogue(action);
        case caption:
            add(make<AsidePage>(action.param1), 2);
            return true;
        case battle:
            g_MapScene->autoNPCFight();
            return false;
        case effect:
            return playEffectHandler(action);
        case figureEffect:
            if (figure) figure->playEffect(action.param1);
            return figure != nullptr;
        default:
            return action.type == wait;
    }
}

bool PlotLayer::playDialogue(const Action& action)
{
    const auto lines = movie_->segments.find(uint8_t(toInterger(action.param1)));
    if (lines == movie_->segments.end() || lines->second.empty())
        goOnSoon();
    else
        dialog_->setContent(lines->second);
    return true;
}

bool PlotLayer::playEffectHandler(const Action& action)
{
    const bool isOneShot = action.param3 == "1";
    const FrameList frames = SpriteFrameManager::findFrames(getFrameName(action.actorid));
    const Point foot = footOf(action.param1, action.param2);
    if (frames.empty()) {
        logFault("the story's effect %s has no frames", action.actorid.c_str());
        if (isOneShot) goOnSoon();
    } else if (isOneShot) {
        stage_->playEffect(frames, foot, toInterger(action.param4), [this] { playAction(); });
    } else if (action.param3 == "2") {
        stage_->loopEffect(frames, foot, toInterger(action.param4));
    }
    return isOneShot;
}

void PlotLayer::goOnSoon()
{
    after(this, 0, "go on", [this] { playAction(); });
}

void PlotLayer::onArrival(int figureId)
{
    if (!stage_) return;
    stage_->onArrival(figureId);
    if (!stage_->isAnybodyWalking()) playAction();
}

}  // namespace zav
