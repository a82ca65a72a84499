#pragma once
// The operator's web services: server list, account login with its fallback hosts, binding, bill numbers, gift codes.
#include "engine/io/Http.h"
#include "login/KWLoginServerDataProxy.h"

#include <functional>

namespace zav {

class ServerInfoMgr : public engine::Owner {
public:
    void setHosts(std::string domain, std::string address);  // from the start-up settings

    // f gets the list; it is not called when no host answers.
    void RequestServerList(std::function<void(const std::vector<ServerInfo>&)> f);
    // Logs the account of AccountInfoProxy in and completes its record. `accepted`: the service knows the account.
    void RequestLoginAcc(std::function<void(bool accepted)> answered, std::function<void()> failed);
    void HttpBindAccount(uint64_t userId, const std::string& account, const std::string& sessionKey);
    void PayForItem(const std::string& areaId, const std::string& characterId, const std::string& account, uint64_t userId,
                    int payType, uint32_t itemId);
    void SendActiveCode(const std::string& playerId, const std::string& serverId, const std::string& card,
                        const std::string& signCode, std::function<void(const std::string& error)> f);
    void SendIAPTransactionReceipt(const std::string& bill, const std::string& userId, int gold, const std::string& receipt);
    int billResult() const { return billResult_; }  // of the last bill-number request; -1 before one

private:
    std::string domain_, address_;
    int billResult_ = -1;
};

extern ServerInfoMgr g_serverMgr;

}  // namespace zav
