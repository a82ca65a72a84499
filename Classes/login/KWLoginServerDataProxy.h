#pragma once
// What the login road knows of game servers and of the roles that can be created.
#include "core/config/Table.h"

#include <string>
#include <vector>

namespace zav {

struct ServerInfo {
    int realmId = 0;
    std::string realmName = {};
    std::string ip = {};
    int port = 0;
    int realmStatus = 0;
    int recommend = 0;  // 1 = recommended
    std::string needVersion = {};
};

// A row of "Config/login.dat": one for each role template.
struct ConfigCreateRoleInfo {
    int32_t id = 0, roleClass = 0, gender = 0, partnerId = 0;
    std::string classDescription = {}, traitDescription = {};
    std::string resourceId = {}, focusResourceId = {};  // head picture, large figure
    static ConfigCreateRoleInfo read(const XmlRow& row);
};

class KWLoginServerDataProxy {
public:
    static KWLoginServerDataProxy* getInstance();

    void setServerList(const std::vector<ServerInfo>& list);
    std::vector<ServerInfo> getServerList() const;  // ascending ids
    const ServerInfo* getServerInfoById(int id) const;
    const ServerInfo* getLatestServerInfo() const;  // the highest id
    const ServerInfo* getRecommandServerInfo() const;

    // The last two servers of an account, oldest first
    void saveServerIdIntoAccount(const std::string& account, int id);
    std::vector<int> getRecentlyServerListByAccount(const std::string& account) const;

    const ConfigCreateRoleInfo* getLoginInfo(uint32_t templateId);
    void activeCreateRoleData(bool reload);
    std::string getRandomSurName() const;
    std::string getRandomMaleName() const;
    std::string getRandomFemaleName() const;

    void loadConfig();
    std::string getLoadingMusic() const;

private:
    struct NameEntry {
        int32_t id = 0;
        std::string name = {};
        static NameEntry read(const XmlRow& row) { return {.id = row["id"], .name = row["name"]}; }
    };
    KWLoginServerDataProxy() { loadConfig(); }
    static std::string randomName(const Table<NameEntry>& names);

    std::map<int, ServerInfo> servers_;
    Table<ConfigCreateRoleInfo> roles_;
    Table<NameEntry> surnames_, maleNames_, femaleNames_;
    std::map<std::string, std::string> loadingMusic_;  // by version text
};

}  // namespace zav
