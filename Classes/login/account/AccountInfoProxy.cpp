#include "login/account/AccountInfoProxy.h"

#include "core/text/Language.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

namespace {

constexpr size_t kMostRequestData = 32;  // bytes
constexpr int kGuestName = 2249, kNobodysName = 2250;

struct AccountInfo {
    std::string account, type = "1", session, userId, gmLevel, nickName;
    std::string areaId, ip, port;
    std::string characterId, lastAreaId, lastCharacterId;
    std::string requestData;
    std::vector<ProtocolRoleInfo> roles;
};

AccountInfo& info()
{
    static auto* record = new AccountInfo;  // never destroyed: global managers read it to the end
    return *record;
}

auto findRole(uint64_t id) { return std::ranges::find(info().roles, id, &ProtocolRoleInfo::id); }

}  // namespace

void AccountInfoProxy::setAccountOrUIN(const std::string& value)
{
    if (value.empty()) engine::log("注意：此处设为空值，请检查是否合法");
    info().account = value;
}

void AccountInfoProxy::setAreaId(const std::string& value)
{
    engine::log("当前选择的区服：%s", value.c_str());
    info().areaId = value;
}

std::string AccountInfoProxy::getNickName()
{
    if (info().account.empty()) return text(kNobodysName);
    return isGuest() ? text(kGuestName) : info().nickName;
}

const std::string& AccountInfoProxy::getAccountOrUIN() { return info().account; }
void AccountInfoProxy::setAccountType(const std::string& value) { info().type = value; }
const std::string& AccountInfoProxy::getAccountType() { return info().type; }
void AccountInfoProxy::setPasswordOrSessionId(const std::string& value) { info().session = value; }
const std::string& AccountInfoProxy::getPasswordOrSessionId() { return info().session; }
void AccountInfoProxy::setUserId(const std::string& value) { info().userId = value; }
const std::string& AccountInfoProxy::getUserId() { return info().userId; }
void AccountInfoProxy::setGMLevel(const std::string& value) { info().gmLevel = value; }
const std::string& AccountInfoProxy::getGMLevel() { return info().gmLevel; }
void AccountInfoProxy::setNickName(const std::string& value) { info().nickName = value; }

const std::string& AccountInfoProxy::getAreaId() { return info().areaId; }
void AccountInfoProxy::setIP(const std::string& value) { info().ip = value; }
const std::string& AccountInfoProxy::getIP() { return info().ip; }
void AccountInfoProxy::setPort(const std::string& value) { info().port = value; }
const std::string& AccountInfoProxy::getPort() { return info().port; }

void AccountInfoProxy::setCharacterId(const std::string& value) { info().characterId = value; }
const std::string& AccountInfoProxy::getCharacterId() { return info().characterId; }
void AccountInfoProxy::setLastLoginAreaId(const std::string& value) { info().lastAreaId = value; }
const std::string& AccountInfoProxy::getLastLoginAreaId() { return info().lastAreaId; }
void AccountInfoProxy::setLastLoginCharacterId(const std::string& value) { info().lastCharacterId = value; }
const std::string& AccountInfoProxy::getLastLoginCharacterId() { return info().lastCharacterId; }

void AccountInfoProxy::setrequestDate(std::string_view bytes) { info().requestData = bytes.substr(0, kMostRequestData); }
const std::string& AccountInfoProxy::getrequestDate() { return info().requestData; }

void AccountInfoProxy::setRolesList(std::vector<ProtocolRoleInfo> roles) { info().roles = std::move(roles); }
const std::vector<ProtocolRoleInfo>& AccountInfoProxy::getRolesList() { return info().roles; }
void AccountInfoProxy::addRole(ProtocolRoleInfo role) { info().roles.push_back(std::move(role)); }
void AccountInfoProxy::clearRolesInfo() { info().roles.clear(); }

void AccountInfoProxy::removeRole(uint64_t id)
{
    if (auto role = findRole(id); role != info().roles.end()) info().roles.erase(role);
}

ProtocolRoleInfo* AccountInfoProxy::getRoleById(uint64_t id)
{
    auto role = findRole(id);
    return role == info().roles.end() ? nullptr : &*role;
}

}  // namespace zav
