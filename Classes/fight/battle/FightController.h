#pragma once
// Battles are worked out by the server; the game only plays their reports. This is the one way to show one: it fetches and
// loads all that the report needs, behind the loading overlay and a piece a frame, so that nothing is read while the battle
// plays. One battle is shown at a time, and nothing under it. However it ends, the map shows again and time runs at its normal
// speed.
//
// The modes do not call this, but g_MapScene->startFight(report, replay), and hear kExitFight when the battle has closed.
#include "core/config/MapTables.h"
#include "core/resources/HttpDownloadManager.h"
#include "core/ui/HeldSheet.h"
#include "fight/result/WeakSystem.h"

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <set>

namespace zav {

class Fight;
class NetPacket;
struct FightMsgVO;

inline constexpr std::string_view kWeakestSystemKnown = "CREATE_WEAKSYSTEM_LOWEST";

class FightController : public engine::Owner, public HttpDownloadDelegate {
public:
    static FightController* getInstance();

    engine::Ref<Fight> playFightMsg(const FightMsgVO& report, bool replay, int vipLevel);  // the caller adds it to the scene
    Fight* currentFight() const { return fight_.get(); }
    void disposeRes();  // lets go of what was kept for the next battle; one that plays keeps its own
    void dispose();

    // --- the advice after a defeat
    static constexpr uint16_t kWeakestSystem = 1207;
    static void sendWeakSystemProtocolForData();
    void protocolHandlerToGetData(NetPacket* packet);
    const WeakSystem& lowestWeakSystem() const { return weakest_; }

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;

private:
    struct Needs;
    FightController();

    void planLoading(const Needs& needs);
    void download(const Needs& needs);
    void loadAssetsToFrameCache();
    void loadNext();
    void playMusic();
    void startMusic() const;
    void fightViewOnExitCallback();
    unsigned long long millisecondsSinceStart() const;

    engine::Weak<Fight> fight_;
    MapVO background_{};
    bool holdsBackground_ = false;
    int64_t startTick_ = 0;
    std::set<std::string> awaitedFiles_;
    std::deque<std::function<void()>> steps_;  // of the loading, one a frame
    std::map<std::string, HeldSheet> models_;
    std::set<std::string> sounds_;
    WeakSystem weakest_;
};

}  // namespace zav
