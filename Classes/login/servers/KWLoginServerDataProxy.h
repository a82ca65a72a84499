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
    bool operator==(const ServerInfo&) const = default;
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

    const ConfigCreateRoleInfo* getLoginInfo(uint32_t templateId);  // null when there is none
    void activeCreateRoleData(bool reload);                         // reads the roles and the names, unless they are there
    std::string getRandomSurName() const { return randomName(surnames_); }
    std::string getRandomMaleName() const { return randomName(maleNames_); }
    std::string getRandomFemaleName() const { return randomName(femaleNames_); }
    std::string getLoadingMusic() const;

    // The tables, one file each; false when it is missing or damaged.
    bool loadRoles();
    bool loadNames();
    bool loadConfig();  // the loading music

private:
    using Names = Table<std::string>;  // by numbers from 1

    KWLoginServerDataProxy() { loadConfig(); }
    static std::string randomName(const Names& names);

    std::map<int, ServerInfo> servers_;
    Table<ConfigCreateRoleInfo> roles_;
    Names surnames_, maleNames_, femaleNames_;
    Table<std::string, std::string> loadingMusic_;  // by version text
};

}  // namespace zav
