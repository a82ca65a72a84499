#include "sandbox/services/AccountCentre.h"

#include "core/resources/DeploymentSettings.h"
#include "core/text/Md5.h"
#include "engine/io/Files.h"

#include <openssl/evp.h>

#include <algorithm>
#include <random>

namespace zav::sandbox {

using engine::Json;

static constexpr int kFirstUserId = 10001;
static constexpr size_t kMostSessions = 10;

static std::string randomDigits()
{
    std::random_device random;
    return utils::md5(std::to_string(random()) + std::to_string(random()));
}

// Players type passwords that they use elsewhere too.
static std::string scrambled(const std::string& password, const std::string& account)
{
    if (password.empty()) return "";
    unsigned char key[16];
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const unsigned char*>(account.data()),
                      int(account.size()), 20'000, EVP_sha256(), sizeof key, key);
    return utils::md5({reinterpret_cast<char*>(key), sizeof key});
}

AccountCentre::AccountCentre(std::filesystem::path file)
    : file_(std::move(file)),
      prefix_(deploymentSetting("account_sign_prefix")),
      suffix_(deploymentSetting("account_sign_suffix"))
{
    const Json saved = readSaved(file_);
    for (const auto& [name, account] : saved.members()) fromJson(account, accounts_.emplace_back(Account{.name = name}));
}

void AccountCentre::save() const
{
    Json all = Json::object();
    for (const Account& account : accounts_) all.set(account.name, toJson(account));
    engine::writeFile(file_.string(), all.write(true));
}

std::string AccountCentre::sign(const std::string& values) const { return utils::md5(prefix_ + values + suffix_); }

AccountCentre::Account* AccountCentre::find(std::string Account::*field, const std::string& value)
{
    const auto found = std::ranges::find(accounts_, value, field);
    return value.empty() || found == accounts_.end() ? nullptr : &*found;
}

AccountCentre::Account& AccountCentre::add(Account account)
{
    account.name = "T" + std::to_string(kFirstUserId + int(accounts_.size()));
    account.password = scrambled(account.password, account.name);
    return accounts_.emplace_back(std::move(account));
}

std::string AccountCentre::openSession(Account& account)
{
    const std::string session = randomDigits();
    if (account.sessions.size() >= kMostSessions) account.sessions.erase(account.sessions.begin());
    account.sessions.push_back(utils::md5(session));
    return session;
}

AccountCentre::Account& AccountCentre::login(const WebRequest& request)
{
    if (request["user_type"] == "1") return loginGuest(request);
    Account* account = find(&Account::email, request["email"]);
    if (!account || account->password != scrambled(request["pwd"], account->name)) throw Refusal{"帐号或密码错误"};
    return *account;
}

AccountCentre::Account& AccountCentre::enroll(const WebRequest& request)
{
    if (request["email"].empty() || request["pwd"].empty()) throw Refusal{"请填写帐号和密码"};
    if (find(&Account::email, request["email"])) throw Refusal{"该帐号已被注册"};
    return add({.name = "", .email = request["email"], .password = request["pwd"], .udid = "", .type = "0"});
}

AccountCentre::Account& AccountCentre::loginGuest(const WebRequest& request)
{
    if (Account* known = find(&Account::udid, request["udid"])) return *known;
    return add({.name = "", .email = "", .password = "", .udid = request["udid"], .type = "1"});
}

AccountCentre::Account& AccountCentre::bind(const WebRequest& request)
{
    Account* guest = find(&Account::name, request["account"]);
    if (!guest || guest->type != "1") throw Refusal{"该帐号不能绑定"};
    if (find(&Account::email, request["email"])) throw Refusal{"该帐号已被注册"};
    *guest = {guest->name, request["email"], scrambled(request["pwd"], guest->name), "", "0", guest->sessions};
    return *guest;
}

AccountCentre::Account& AccountCentre::changePassword(const WebRequest& request)
{
    Account* account = find(&Account::name, request["account"]);
    if (!account || account->type == "1") throw Refusal{"没有这个帐号"};
    account->password = scrambled(request["pwd"], account->name);
    return *account;
}

AccountCentre::Account& AccountCentre::resetPassword(const WebRequest& request)
{
    Account* account = find(&Account::email, request["email"]);
    if (!account) throw Refusal{"没有这个帐号"};
    return *account;  // there is no mail in the practice world: the old one stays
}

std::string AccountCentre::answer(const WebRequest& request)
{
    struct Operation {
        std::vector<const char*> fields;  // signed, in this order
        Account& (AccountCentre::*run)(const WebRequest&);
        bool opensSession = false;
    };
    static const std::map<std::string, Operation> operations = {
        {"vokz.login", {{"email", "pwd", "user_type", "udid"}, &AccountCentre::login, true}},
        {"vokz.reg", {{"email", "pwd", "udid", "platform"}, &AccountCentre::enroll, true}},
        {"vokz.guestlogin", {{"udid", "platform"}, &AccountCentre::loginGuest, true}},
        {"vokz.bind", {{"account", "email", "pwd"}, &AccountCentre::bind}},
        {"vokz.modifypwd", {{"account", "pwd"}, &AccountCentre::changePassword}},
        {"vokz.forgot", {{"email"}, &AccountCentre::resetPassword}},
    };
    const std::string& method = request["requestMethod"];
    Json reply;
    reply.set("requestMethod", method);
    try {
        const auto operation = operations.find(method);
        if (operation == operations.end()) throw Refusal{"未知的请求"};
        std::string values = method;
        for (const char* field : operation->second.fields) values += request[field];
        if (request["sign"] != sign(values)) throw Refusal{"签名错误"};

        std::lock_guard guard(lock_);
        Account& account = (this->*operation->second.run)(request);
        const std::string session = operation->second.opensSession ? openSession(account) : "";
        save();
        Json data;
        data.set("account", account.name);
        data.set("session", session);
        data.set("user_type", account.type);
        reply.set("status", 0);
        reply.set("data", std::move(data));
        reply.set("sign", sign(method + account.name + session + account.type));
    } catch (const Refusal& refusal) {
        reply.set("status", 1);
        reply.set("msg", refusal.why);
    }
    return reply.write();
}

int64_t AccountCentre::userId(const std::string& account, const std::string& session) const
{
    std::lock_guard guard(lock_);
    const auto found = std::ranges::find(accounts_, account, &Account::name);
    const bool isOpen = found != accounts_.end() && std::ranges::count(found->sessions, utils::md5(session)) > 0;
    return isOpen ? std::atoll(&account[1]) : 0;
}

bool AccountCentre::isGuest(const std::string& account) const
{
    std::lock_guard guard(lock_);
    const auto found = std::ranges::find(accounts_, account, &Account::name);
    return found != accounts_.end() && found->type == "1";
}

}  // namespace zav::sandbox
