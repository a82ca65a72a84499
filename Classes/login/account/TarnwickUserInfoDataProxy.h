#pragma once
// The accounts saved on this device, three at most. Passwords are stored protected only.
#include <map>
#include <string>
#include <vector>

namespace zav {

struct TarnwickUserInfo {
    std::string email = {}, pwd = {};
    std::string user_type = {};  // "1" = guest
    std::string account = {};
};

class TarnwickUserInfoDataProxy {
public:
    static TarnwickUserInfoDataProxy* getInstance();

    void init();  // reads the store again
    void saveLocalStorageUserInfoData();
    const TarnwickUserInfo* getKWAccountInfo(const std::string& account) const;
    const TarnwickUserInfo* getRecetlyKWAccountInfo() const;
    std::vector<TarnwickUserInfo> getKWUserList() const;  // by account name
    // A new one may push out the saved one whose name comes first; of a known one the fields that are not empty change.
    void addKWAccount(const TarnwickUserInfo& info);
    void setRecetlyKWAccount(TarnwickUserInfo info);  // and saves; nothing for an account without a name
    void forgetRecent();  // nobody is logged in by himself at the next start, and a guest can play; the account stays saved
    // One field of a saved account; saved with the next one that is used.
    void modifyAccountPwd(const std::string& account, const std::string& pwd) { modify(account, &TarnwickUserInfo::pwd, pwd); }
    void modifyAccountEmail(const std::string& account, const std::string& email)
    {
        modify(account, &TarnwickUserInfo::email, email);
    }
    void modifyAccountUserType(const std::string& account, const std::string& userType)
    {
        modify(account, &TarnwickUserInfo::user_type, userType);
    }
    void clearLocalUserInfo();

private:
    TarnwickUserInfoDataProxy() { init(); }
    void modify(const std::string& account, std::string TarnwickUserInfo::*field, const std::string& value);
    void removeFirst(std::string TarnwickUserInfo::*field, const std::string& value);

    std::string last_;
    std::map<std::string, TarnwickUserInfo> accounts_;
};

}  // namespace zav
