#include "login/servers/ServerInfoMgr.h"

#include "Components/windows/LoaderManager.h"
#include "core/app/DeviceInfo.h"
#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "core/text/Language.h"
#include "core/text/WebQuery.h"
#include "core/text/commonTexts.h"
#include "core/text/showHint.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/io/Json.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"

using engine::HttpRequest;
using engine::Json;

namespace zav {

ServerInfoMgr g_serverMgr;

namespace {

constexpr int kNoBill = 2455;
constexpr const char* kForm = "Content-Type:application/x-www-form-urlencoded";

std::string source() { return "source:" + std::to_string(PlatformManager::gamePlatform); }

HttpRequest post(const WebQuery& query, std::vector<std::string> headers = {}, std::string body = "")
{
    return {.url = query.text(), .post = true, .body = std::move(body), .headers = std::move(headers)};
}

std::vector<ServerInfo> readServerList(const Json& list)
{
    std::vector<ServerInfo> servers;
    if (list.kind() != Json::Kind::array) return servers;
    for (const auto& [_, server] : list.members())
        servers.push_back({.realmId = int(server["realmid"].integer()),
                           .realmName = server["realmname"].text(),
                           .ip = server["ip"].text(),
                           .port = int(server["port"].integer()),
                           .realmStatus = int(server["realmstatus"].integer()),
                           .recommend = int(server["recommend"].integer()),
                           .needVersion = server["needversion"].text()});
    return servers;
}

Json parse(const std::string& body) { return Json::parse(body).value_or(Json()); }

// The first try of an account login carries more than the later ones.
HttpRequest accountLogin(const std::string& host, bool isFirst)
{
    const std::string &session = AccountInfoProxy::getPasswordOrSessionId(), &data = AccountInfoProxy::getrequestDate();
    const bool alwaysSession = PlatformManager::gamePlatform == 1 || PlatformManager::gamePlatform == 8;

    WebQuery query(webAddress(host) + "/login/login.php");
    query.addIssued("account", AccountInfoProxy::getAccountOrUIN()).addIssued("acctype", AccountInfoProxy::getAccountType());
    if (isFirst) query.add("appid", GameInfo::app_id);
    query.addIssued("sessionkey", isFirst || alwaysSession || data.empty() ? session : data)
        .add("devicetoken", "device_token")
        .add("mac", DeviceInfo::device_mac)
        .add("udid", "");  // this platform has none
    return isFirst ? post(query, {kForm, source()}, data) : post(query, {source()});
}

// Members count in their order: what comes after an error does not. False when the service refused.
bool readAccount(const Json& reply)
{
    Json account;
    bool refused = false;
    for (const auto& [name, value] : reply.members()) {
        if (name == "accountInfo") account = value;
        if (name == "err_no" && value.integer() != 0) refused = true;
        if (refused) break;
    }
    AccountInfoProxy::setAccountType(account["acctype"].text());
    AccountInfoProxy::setGMLevel(account["gmlevel"].text());
    AccountInfoProxy::setLastLoginAreaId(account["last_realmid"].text());
    AccountInfoProxy::setLastLoginCharacterId(account["last_char_id"].text());
    AccountInfoProxy::setUserId(account["userid"].text());
    return !refused && !AccountInfoProxy::getUserId().empty();
}

}  // namespace

void ServerInfoMgr::setHosts(std::string domain, std::string address)
{
    domain_ = std::move(domain);
    address_ = std::move(address);
}

void ServerInfoMgr::useSettings()
{
    const GameConfiguration& settings = *GameConfiguration::getInstance();
    setHosts(settings.getServerDomain(), settings.getServerIP());
}

void ServerInfoMgr::askAddress(std::string tag, HttpRequest request, std::function<void(const std::string&)> answered,
                               std::function<void()> failed)
{
    askInTurn(this, {{std::move(tag), std::move(request)}}, std::move(answered), std::move(failed));
}

void ServerInfoMgr::RequestServerList(std::function<void(const std::vector<ServerInfo>&)> f)
{
    const auto at = [](const std::string& host) {
        return post(WebQuery(webAddress(host) + "/login/serverinfo.php").add("version", GameInfo::app_Version),
                    {kForm, source()});
    };
    std::vector<HostTry> tries{{"ip_req", at(address_)}, {"domain_req", at(domain_)}};
    engine::log("发送获取服务器列表请求 %s 平台号 %d", tries[0].request.url.c_str(), PlatformManager::gamePlatform);
    askInTurn(
        this, std::move(tries),
        [f = std::move(f)](const std::string& body) {
            if (!body.empty()) f(readServerList(parse(body)));
        },
        [] { engine::showMessage(text(2453), text(2452)); });
}

void ServerInfoMgr::RequestLoginAcc(std::function<void(bool accepted)> answered, std::function<void()> failed)
{
    std::vector<HostTry> tries{{"ip_req", accountLogin(address_, true)}, {"domain_req", accountLogin(domain_, false)}};
    if (!domain_.empty() && domain_ == deploymentSetting("login_fallback_host")) {
        tries.push_back({"inner1_req", accountLogin(deploymentSetting("login_inner_address_1"), false)});
        tries.push_back({"inner2_req", accountLogin(deploymentSetting("login_inner_address_2"), false)});
    }
    const auto fail = [failed = std::move(failed)] {
        showHint(text(2454, PlatformManager::gamePlatform));
        failed();
    };
    login_.emplace();
    askInTurn(
        &*login_, std::move(tries),
        [fail, answered = std::move(answered)](const std::string& body) {
            const Json reply = parse(body);
            if (!reply.has("err_no") && !reply.has("accountInfo")) return fail();  // no refusal: his session may be good
            answered(readAccount(reply));
        },
        fail);
}

void ServerInfoMgr::HttpBindAccount(uint64_t userId, const std::string& account, const std::string& sessionKey)
{
    WebQuery query(webAddress(address_) + "/login/bindaccount.php");
    query.add("userid", std::to_string(userId)).addIssued("account", account).addIssued("sessionkey", sessionKey);
    askAddress(
        "BindAccount", post(query),
        [](const std::string& body) { PlatformManager::bindAccountHTTPCallback(int(parse(body)["ret"].integer(-1))); },
        [] { showHint(text(2456)); });
}

void ServerInfoMgr::PayForItem(engine::Owner* owner, const std::string& areaId, const std::string& characterId,
                               const std::string& account, uint64_t userId, int payType, uint32_t itemId,
                               std::function<void()> failed)
{
    const auto fail = [failed = std::move(failed)] {
        LoaderManager::removeLoader();
        engine::showMessage(text(kNoBill), text(kFailure));
        failed();
    };
    if (areaId.empty() || characterId.empty() || account.empty()) return fail();
    WebQuery query(webAddress(address_) + "/pay/getbillno.php");
    query.add("districtid", areaId).add("characterid", characterId).addIssued("account", account);
    query.add("userid", std::to_string(userId)).add("paytype", payType).add("itemid", itemId);
    engine::log("bill for pay level %d", int(itemId));  // the address names the account
    LoaderManager::createLoader(LOADER_MODE::entering);
    const auto answered = [this, fail](const std::string& body) {
        const Json reply = parse(body);
        const std::string bill = reply["billNo"].text();
        billResult_ = int(reply["ret"].integer(-1));
        if (billResult_ != 0 || bill.empty()) return fail();
        LoaderManager::removeLoader();
        engine::post(kBillNumberCame, bill);
    };
    askInTurn(owner, {{"pay", post(query, {source()})}}, answered, fail);
}

void ServerInfoMgr::SendActiveCode(engine::Owner* owner, const std::string& playerId, const std::string& serverId,
                                   const std::string& card, const std::string& signCode,
                                   std::function<void(const std::string& error)> answered, std::function<void()> failed)
{
    engine::log("gift code on server %s", serverId.c_str());  // the code and its sign word are worth something
    WebQuery query(webAddress(address_) + "/pay/exchangegift.php");
    query.add("playerid", playerId).add("serverid", serverId).add("cardno", card).add("signcode", signCode);
    askInTurn(
        owner, {{"activeCode", post(query)}},
        [answered = std::move(answered)](const std::string& body) { answered(parse(body)["error_no"].text()); },
        std::move(failed));
}

void ServerInfoMgr::SendIAPTransactionReceipt(const std::string& bill, const std::string& userId, int gold,
                                              const std::string& receipt)
{
    const WebQuery page(webAddress(address_) + "/pay/appstorepaynotification.php");
    WebQuery body("");
    body.addIssued("bill_id", bill).add("userid", userId).add("gold", gold).addIssued("receiptdata", receipt);
    engine::log("%s", page.text().c_str());
    askAddress("iap_check", post(page, {}, body.text()), [](const std::string&) {});
}

}  // namespace zav
