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
inline constexpr std::string_view kUpdateBegins = "assets_update_begin";             // how many files are to be fetched, an int
inline constexpr std::string_view kUpdateProgresses = "assets_update_progress";      // how many are still missing, an int
inline constexpr std::string_view kUpdateFetched = "assets_update_complete_hasnot_load";
inline constexpr std::string_view kUpdateLoaded = "assets_update_complete";
// The server has new tables for a timed activity, or has ended it: its wares are no longer those that its shop shows.
inline constexpr std::string_view kActivityChanged = "timed activity changed", kActivityEnded = "timed activity ended";

class AssetsUpdateManager : public engine::Owner, public HttpDownloadDelegate {
public:
    static AssetsUpdateManager* getInstance();

    // Begins anew, also while an earlier check runs, and always ends with kUpdateFetched. With `reload` the changed tables and
    // scripts are then read again, and kUpdateLoaded follows.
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
        std::set<std::string> again;          // whose link broke: fetched once more, but few, as the network may be gone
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
