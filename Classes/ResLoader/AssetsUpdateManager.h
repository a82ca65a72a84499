#pragma once
// The resource update: compares the version on the device with the server's manifest, fetches what changed and puts it in
// place as a whole. A process that is killed in between starts with the old files or with the new ones.
#include "ResLoader/HttpDownloadManager.h"

namespace zav {

class NetPacket;

class AssetsUpdateManager : public engine::Owner, public HttpDownloadDelegate {
public:
    static AssetsUpdateManager* getInstance();

    // The number of files on their way. "assets_update_complete_hasnot_load" ends every check; with `reload`, the changed
    // tables and scripts are then read again and "assets_update_complete" follows.
    int checkAutoUpdate(bool loadTablesLater, bool reload);
    void checkAssetsVersion();
    void protocolHandler(NetPacket& packet);  // codes 5010 to 5012

    static bool isThisDeviceJumpOpeningFight;  // debug mode

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;

private:
    AssetsUpdateManager();
};

}  // namespace zav
