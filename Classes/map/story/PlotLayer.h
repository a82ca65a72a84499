#pragma once
// Plays a scene of "Config/scenario.dat" and those that follow it: fetches what it shows, then runs its actions one after the
// other. An action that waits goes on at the next end of anything: a walk, a dialogue, an effect, a caption.
#include "core/config/PlotTables.h"
#include "core/resources/HttpDownloadManager.h"
#include "core/ui/LiveWindow.h"
#include "core/ui/MapResourceManager.h"

#include <functional>
#include <list>

namespace zav {

class PlotDialogLayer;
class PlotStage;

enum PlotTrigger { kOnEntering, kOnLeaving };  // a scene's `triggertype`

class PlotLayer : public LiveWindow<PlotLayer>, public HttpDownloadDelegate {
public:
    explicit PlotLayer(std::function<void()> whenOver);

    void enterPlotScene(uint32_t id);  // 0 ends the story

    bool touchBegan(const engine::Touch&) override { return true; }
    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;

private:
    using Action = ConfigScenePlayMovie::Action;

    void fetchFiles();
    void loadNextSheet();
    void createView();

    void playAction();
    bool playWithMembers(const Action& action);  // true: it has to be waited for
    bool actionPlay(const Action& action);
    bool playDialogue(const Action& action);
    bool playEffectHandler(const Action& action);
    void goOnSoon();
    void onArrival(int figureId);

    const std::function<void()> whenOver_;
    const ConfigScenePlayMovie* movie_ = nullptr;
    std::vector<std::string> pendingFiles_;
    std::set<std::string> sheetsToLoad_;
    std::list<FigureSheets> sheets_;
    engine::Weak<PlotStage> stage_;  // none while a scene loads
    PlotDialogLayer* dialog_;
    uint32_t nextAction_ = 0;
};

}  // namespace zav
