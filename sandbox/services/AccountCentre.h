#pragma once
// The practice world's account centre: who is registered, and the answers to signed account requests. Remembers the accounts in
// a file, with their passwords and sessions scrambled.
#include "sandbox/server/saved.h"
#include "sandbox/services/WebServer.h"

#include <filesystem>

namespace zav::sandbox {

class AccountCentre {
public:
    explicit AccountCentre(std::filesystem::path file);

    std::string answer(const WebRequest& request);  // of "/vokz": JSON
    // The number behind an account; 0 when it is unknown or has no such session.
    int64_t userId(const std::string& account, const std::string& session) const;
    bool isGuest(const std::string& account) const;

private:
    struct Account {
        std::string name, email, password, udid, type;  // type "1" = guest
        std::vector<std::string> sessions = {};         // scrambled; several, since two games on one machine are one guest
        SAVED(email, password, udid, type, sessions)
    };
    struct Refusal {
        std::string why;
    };

    static std::string openSession(Account& account);
    Account& login(const WebRequest& request);
    Account& enroll(const WebRequest& request);
    Account& loginGuest(const WebRequest& request);
    Account& bind(const WebRequest& request);
    Account& changePassword(const WebRequest& request);
    Account& resetPassword(const WebRequest& request);

    Account* find(std::string Account::*field, const std::string& value);
    Account& add(Account account);
    std::string sign(const std::string& values) const;
    void save() const;

    const std::filesystem::path file_;
    const std::string prefix_, suffix_;
    mutable std::mutex lock_;  // guards accounts_
    std::list<Account> accounts_;
};

}  // namespace zav::sandbox
