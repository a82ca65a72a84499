#pragma once
// The operator's web services: server list, account login with its fallback hosts, binding, bill numbers, gift codes.
#include "login/servers/KWLoginServerDataProxy.h"
#include "login/servers/askInTurn.h"

#include <optional>

namespace zav {

inline constexpr std::string_view kBillNumberCame = " NOTE_PAY_HTTP_BACK";

class ServerInfoMgr : public engine::Owner {
public:
    void setHosts(std::string domain, std::string address);  // the address is asked first; the domain when it fails
    void useSettings();                                      // the hosts of the start-up settings

    // f gets the list. It is not called when no host answers, which the player is told, nor for an empty answer.
    void RequestServerList(std::function<void(const std::vector<ServerInfo>&)> f);
    // Logs the account of AccountInfoProxy in and writes what the service knows into its record, so a refusal empties the
    // account type too. `accepted`: the service gave the account a user id. `failed`: no host answered; the player was told.
    void RequestLoginAcc(std::function<void(bool accepted)> answered, std::function<void()> failed);
    void forgetLogin() { login_.reset(); }  // what is still answered changes nothing
    void HttpBindAccount(uint64_t userId, const std::string& account, const std::string& sessionKey);
    // A bill number arrives as kBillNumberCame with a std::string. `failed`: there is none, and the player was told.
    // When the owner is gone, neither comes.
    void PayForItem(engine::Owner* owner, const std::string& areaId, const std::string& characterId, const std::string& account,
                    uint64_t userId, int payType, uint32_t itemId, std::function<void()> failed);
    // `failed`: the service did not answer.
    void SendActiveCode(engine::Owner* owner, const std::string& playerId, const std::string& serverId, const std::string& card,
                        const std::string& signCode, std::function<void(const std::string& error)> answered,
                        std::function<void()> failed);
    void SendIAPTransactionReceipt(const std::string& bill, const std::string& userId, int gold, const std::string& receipt);
    int billResult() const { return billResult_; }  // of the last bill-number request; -1 before one

private:
    void askAddress(
        std::string tag, engine::HttpRequest request, std::function<void(const std::string&)> answered,
        std::function<void()> failed = [] {});

    std::string domain_, address_;
    std::optional<engine::Owner> login_;  // the account login that was asked for last
    int billResult_ = -1;
};

extern ServerInfoMgr g_serverMgr;

}  // namespace zav
