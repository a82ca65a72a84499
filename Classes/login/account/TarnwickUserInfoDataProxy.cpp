#include "login/account/TarnwickUserInfoDataProxy.h"

#include "core/data/StartLogin.h"
#include "engine/io/Json.h"
#include "engine/io/UserDefaults.h"
#include "login/account/SavedPassword.h"

#include <algorithm>
#include <utility>

using engine::Json;
using engine::userDefaults;

namespace zav {

static constexpr const char* kAccounts = "localstorage-tarnwick-user-account-info";
static constexpr const char* kLast = "localstorage-tarnwick-last-user-account-info";
static constexpr size_t kMost = 3;

TarnwickUserInfoDataProxy* TarnwickUserInfoDataProxy::getInstance()
{
    static TarnwickUserInfoDataProxy store;
    return &store;
}

void TarnwickUserInfoDataProxy::init()
{
    accounts_.clear();
    last_ = userDefaults().text(kLast);
    const Json saved = Json::parse(userDefaults().text(kAccounts)).value_or(Json());
    if (saved.kind() != Json::Kind::array) return;
    for (const auto& [_, one] : saved.members())
        accounts_[one["user_account"].text()] = {.email = one["user_email"].text(),
                                                 .pwd = revealPassword(one["user_psd"].text()),
                                                 .user_type = one["user_type"].text(),
                                                 .account = one["user_account"].text()};
}

void TarnwickUserInfoDataProxy::saveLocalStorageUserInfoData()
{
    Json all = Json::array();
    for (const auto& [_, info] : accounts_) {
        Json one = Json::object();
        one.set("user_email", info.email);
        one.set("user_psd", protectPassword(info.pwd));
        one.set("user_type", info.user_type);
        one.set("user_account", info.account);
        all.add(std::move(one));
    }
    userDefaults().set(kAccounts, all.write(true));
    userDefaults().set(kLast, last_);
    userDefaults().flush();
}

const TarnwickUserInfo* TarnwickUserInfoDataProxy::getKWAccountInfo(const std::string& account) const
{
    const auto found = accounts_.find(account);
    return found == accounts_.end() ? nullptr : &found->second;
}

const TarnwickUserInfo* TarnwickUserInfoDataProxy::getRecetlyKWAccountInfo() const { return getKWAccountInfo(last_); }

std::vector<TarnwickUserInfo> TarnwickUserInfoDataProxy::getKWUserList() const
{
    std::vector<TarnwickUserInfo> list;
    for (const auto& [_, info] : accounts_) list.push_back(info);
    return list;
}

void TarnwickUserInfoDataProxy::addKWAccount(const TarnwickUserInfo& info)
{
    const auto known = accounts_.find(info.account);
    if (known == accounts_.end()) {
        if (accounts_.size() >= kMost) accounts_.erase(accounts_.begin());
        accounts_[info.account] = info;
        return;
    }
    for (auto field : {&TarnwickUserInfo::email, &TarnwickUserInfo::pwd, &TarnwickUserInfo::user_type})
        if (!(info.*field).empty()) known->second.*field = info.*field;
}

void TarnwickUserInfoDataProxy::removeFirst(std::string TarnwickUserInfo::*field, const std::string& value)
{
    const auto found = std::ranges::find_if(accounts_, [&](const auto& entry) { return entry.second.*field == value; });
    if (found != accounts_.end()) accounts_.erase(found);
}

void TarnwickUserInfoDataProxy::setRecetlyKWAccount(TarnwickUserInfo info)
{
    if (info.account.empty()) return;  // it would push out the account that has the same address
    if (std::exchange(last_, info.account) != info.account) StartLogin::askAgain();
    if (info.user_type != "1") removeFirst(&TarnwickUserInfo::user_type, "1");
    if (!info.email.empty()) removeFirst(&TarnwickUserInfo::email, info.email);
    addKWAccount(info);
    saveLocalStorageUserInfoData();
}

void TarnwickUserInfoDataProxy::forgetRecent()
{
    last_.clear();
    saveLocalStorageUserInfoData();
}

void TarnwickUserInfoDataProxy::modify(const std::string& account, std::string TarnwickUserInfo::*field,
                                       const std::string& value)
{
    if (const auto known = accounts_.find(account); known != accounts_.end()) known->second.*field = value;
}

void TarnwickUserInfoDataProxy::clearLocalUserInfo()
{
    accounts_.clear();
    saveLocalStorageUserInfoData();
}

}  // namespace zav
