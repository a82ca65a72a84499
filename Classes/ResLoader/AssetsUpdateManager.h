#pragma once
// The resource update: compares the version on the device with the server's manifest, fetches what changed and puts it in
// place as a whole (UpdateFolder). Between its notifications nothing of the game changes.
#include "ResLoader/UpdatePlan.h"
#include "core/resources/HttpDownloadManager.h"

#include <set>
#include <string_view>

namespace zav {

class NetPacket;

inline constexpr std::string_view kSettingsReplaced = "start-up settings replaced";  // an update brought a `GameConfig.plist`
// The server has new tables for a timed activity, or has ended it: its wares are no longer those that its shop shows.
inline constexpr std::string_view kActivityChanged = "timed activity changed", kActivityEnded = "timed activity ended";

class AssetsUpdateManager : public engine::Owner, public HttpDownloadDelegate {
public:
    static AssetsUpdateManager* getInstance();

    // Begins anew, also while an earlier check runs. Posts "assets_update_begin" with the number of files to fetch,
    // "assets_update_progress" with the number still missing, and always "assets_update_complete_hasnot_load". With `reload`
    // the changed tables and scripts are then read again, and "assets_update_complete" follows.
    void checkAutoUpdate(bool loadTablesAsync, bool reload);
    void checkAssetsVersion();                // the package may be newer than what is stored
    void protocolHandler(NetPacket& packet);  // codes 5010 to 5012

    static inline bool isThisDeviceJumpOpeningFight = false;  // new players skip the opening battle: in debug mode

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;

private:
    struct Run : engine::Owner {  // one check, from the manifest to the last file
        bool loadTablesAsync = false, reload = false;
        UpdatePlan plan;
        std::set<std::string> missing, torn;  // files on their way; sheets that lack one which has failed
    };

    AssetsUpdateManager();
    void onManifest(const engine::HttpResponse& answer);
    void settle(const std::string& name, bool isHere);
    void leaveOutTorn();
    void place();
    void complete();
    static void reloadChanged(const Run& run);

    std::shared_ptr<Run> run_ = std::make_shared<Run>();
};

}  // namespace zav
