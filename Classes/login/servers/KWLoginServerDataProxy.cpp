#include "login/servers/KWLoginServerDataProxy.h"

#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/io/UserDefaults.h"

#include <ranges>

namespace zav {

using namespace engine;

ConfigCreateRoleInfo ConfigCreateRoleInfo::read(const XmlRow& row)
{
    return {.id = row["id"],
            .roleClass = row["class"],
            .gender = row["gender"],
            .partnerId = row["partnerid"],
            .classDescription = row["classdes"],
            .traitDescription = row["traitdes"],
            .resourceId = row["resourceid"],
            .focusResourceId = row["focusresourceid"]};
}

KWLoginServerDataProxy* KWLoginServerDataProxy::getInstance()
{
    static KWLoginServerDataProxy proxy;
    return &proxy;
}

// --- game servers

void KWLoginServerDataProxy::setServerList(const std::vector<ServerInfo>& list)
{
    servers_.clear();
    for (const ServerInfo& server : list) servers_.insert_or_assign(server.realmId, server);
    log("KWLoginServerDataProxy 存储服务器列表 %d", int(servers_.size()));
}

std::vector<ServerInfo> KWLoginServerDataProxy::getServerList() const
{
    const auto all = servers_ | std::views::values;
    return {all.begin(), all.end()};
}

const ServerInfo* KWLoginServerDataProxy::getServerInfoById(int id) const
{
    const auto at = servers_.find(id);
    return at == servers_.end() ? nullptr : &at->second;
}

const ServerInfo* KWLoginServerDataProxy::getLatestServerInfo() const
{
    return servers_.empty() ? nullptr : &servers_.rbegin()->second;
}

const ServerInfo* KWLoginServerDataProxy::getRecommandServerInfo() const
{
    for (const auto& [id, server] : servers_)
        if (server.recommend == 1) return &server;
    return nullptr;
}

// --- an account's last servers: "&3&12" in the user defaults, under the account's own name

void KWLoginServerDataProxy::saveServerIdIntoAccount(const std::string& account, int id)
{
    std::vector<int> ids = getRecentlyServerListByAccount(account);
    if (std::erase(ids, id) == 0 && ids.size() >= 2) ids.erase(ids.begin());
    ids.push_back(id);
    std::string text;
    for (int each : ids) text += "&" + std::to_string(each);
    userDefaults().set(account, text);
    userDefaults().flush();
}

std::vector<int> KWLoginServerDataProxy::getRecentlyServerListByAccount(const std::string& account) const
{
    std::vector<int> ids;
    for (const std::string& id : strSplit(userDefaults().text(account), "&")) ids.push_back(toInterger(id));
    return ids;
}

// --- roles and names

const ConfigCreateRoleInfo* KWLoginServerDataProxy::getLoginInfo(uint32_t templateId)
{
    activeCreateRoleData(false);
    for (const auto& [id, row] : roles_)
        if (uint32_t(row.partnerId) == templateId) return &row;
    return nullptr;
}

void KWLoginServerDataProxy::activeCreateRoleData(bool reload)
{
    // Each by itself: an update may have brought one of them before the first use.
    if (roles_.empty() || reload) loadRoles();
    if (surnames_.empty() || reload) loadNames();
}

bool KWLoginServerDataProxy::loadRoles()
{
    return readTable(
        "Config/login.dat", [this](XmlRow root) { roles_.read(root.child(3), Repeated::keepsLast, &ConfigCreateRoleInfo::id); },
        "read CONFIG_LOGIN completed...!");
}

bool KWLoginServerDataProxy::loadNames()
{
    log("开始解析资源： %s", "Config/name.dat");
    return readTable(
        "Config/name.dat",
        [this](XmlRow root) {
            surnames_.readPairs(root.child(1), Repeated::keepsLast, "id", "name");
            maleNames_.readPairs(root.child(2), Repeated::keepsLast, "id", "name");
            femaleNames_.readPairs(root.child(3), Repeated::keepsLast, "id", "name");
        },
        "read CONFIG_NAME completed...!");
}

// The last name of a table is never drawn, and the first one twice as often as the others.
std::string KWLoginServerDataProxy::randomName(const Names& names)
{
    const std::string* name = names.find(uint32_t(std::max(1, randomBelow(int(names.size())))));
    return name ? *name : "";
}

// --- loading music

bool KWLoginServerDataProxy::loadConfig()
{
    return readTable("Config/loading_config.dat",
                     [this](XmlRow root) { loadingMusic_.readPairs(root, Repeated::keepsLast, "version", "loading_music"); });
}

std::string KWLoginServerDataProxy::getLoadingMusic() const
{
    const std::string* music = loadingMusic_.find("android");
    return music ? *music : "";
}

}  // namespace zav
