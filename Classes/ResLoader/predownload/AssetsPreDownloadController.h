#pragma once
// Fetches the art of later levels before it is needed: one file at a time, slowly, and never while the game waits for files of
// its own. It begins by itself on Wi-Fi; a mobile network is the player's choice.
#include "engine/io/Http.h"

#include <optional>
#include <string>

namespace zav {

inline constexpr std::string_view kPreDownloadSwitched = "pre_download_state_change";  // a bool: it is wanted
inline constexpr std::string_view kAllLevelsAreHere = "all_level_res_download_complete";
inline constexpr std::string_view kLevelBegins = "begin_level_res_download";  // a PreInfo
inline constexpr std::string_view kLevelFileCame = "file_res_download_complete";
inline constexpr std::string_view kLevelIsHere = "level_res_download_complete";  // the group's id, an int
inline constexpr std::string_view kMobileLevelsAreHere = "3g_level_res_download_complete";

struct PreFileGroupConfigVO;

struct PreInfo {  // how far a group is
    int groupId, done, total;
};

class AssetsPreDownloadController : public engine::Owner {
public:
    static inline bool openLevelDownloadFunction = true;  // off: nothing of this happens
    static AssetsPreDownloadController* getInstance();

    void start();  // asks first on a mobile network
    void stop() { setDownloadState(false); }
    void wifiAutoDownload();  // when the player has entered the game
    void loadResData();       // continues with what the player needs next

    bool isLevelResourceAllLoaded(int level);
    std::optional<PreInfo> getCurrentDownloadInfo();  // nothing when all is here

    void setDownloadState(bool isOn);  // whether it is wanted
    bool getDownloadState() const { return isOn_; }
    bool isEnableDownload() const { return isOn_ && !isGameLoading_; }

private:
    AssetsPreDownloadController();
    PreFileGroupConfigVO* groupFor(int level);
    void fetchNext(PreFileGroupConfigVO& group);
    void fetch(const std::string& path);
    void onAnswer(const std::string& path, const engine::HttpResponse& answer);
    void settle(PreFileGroupConfigVO& group, const std::string& path);
    void complete(const PreFileGroupConfigVO& group);

    bool isOn_ = false, isGameLoading_ = false, isFetching_ = false, wasAnnounced_ = false, mayUseMobile_ = false;
    bool hasNoRoom_ = false;    // the disk did not take the last file
    std::optional<int> group_;  // the one being fetched
};

}  // namespace zav
