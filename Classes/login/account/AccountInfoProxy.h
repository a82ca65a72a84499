#pragma once
// Who is logged in and where: one record for the whole process, in memory only. The empty text stands for "not set".
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

// One role of the account, as the game server lists it.
struct ProtocolRoleInfo {
    uint64_t id = 0;
    std::string name = {};
    uint32_t templateId = 0;  // the partner template of its hero
    uint8_t level = 0;
    uint8_t roleClass = 0;  // 1 to 3; 0 when "Config/login.dat" has no row for the template
    uint8_t mustRename = 0;
};

class AccountInfoProxy {
public:
    static void setAccountOrUIN(const std::string& value);  // the account name, or the channel's user id
    static const std::string& getAccountOrUIN();
    static void setAccountType(const std::string& value);  // "1" = guest
    static const std::string& getAccountType();
    static bool isGuest() { return getAccountType() == "1"; }
    static void setPasswordOrSessionId(const std::string& value);
    static const std::string& getPasswordOrSessionId();
    static void setUserId(const std::string& value);
    static const std::string& getUserId();
    static void setGMLevel(const std::string& value);
    static const std::string& getGMLevel();
    static void setNickName(const std::string& value);
    static std::string getNickName();  // a text of its own for guests and for nobody

    // The chosen game server
    static void setAreaId(const std::string& value);
    static const std::string& getAreaId();
    static void setIP(const std::string& value);
    static const std::string& getIP();
    static void setPort(const std::string& value);
    static const std::string& getPort();

    // The role that was entered in this process, and where the account played last
    static void setCharacterId(const std::string& value);
    static const std::string& getCharacterId();
    static void setLastLoginAreaId(const std::string& value);
    static const std::string& getLastLoginAreaId();
    static void setLastLoginCharacterId(const std::string& value);
    static const std::string& getLastLoginCharacterId();

    static void setrequestDate(std::string_view bytes);  // sent with the account login; at most 32 bytes are kept
    static const std::string& getrequestDate();
    static size_t getrequestDateLen() { return getrequestDate().size(); }

    static void setRolesList(std::vector<ProtocolRoleInfo> roles);
    static const std::vector<ProtocolRoleInfo>& getRolesList();
    static void addRole(ProtocolRoleInfo role);
    static void removeRole(uint64_t id);
    static ProtocolRoleInfo* getRoleById(uint64_t id);  // good until the list changes
    static void clearRolesInfo();
};

}  // namespace zav
