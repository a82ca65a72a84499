#include "login/account/TarnwickService.h"

#include "core/resources/DeploymentSettings.h"
#include "core/text/Language.h"
#include "core/text/Md5.h"
#include "core/text/WebQuery.h"
#include "engine/base/Log.h"
#include "engine/io/Json.h"

namespace zav {

namespace {

struct Field {
    const char* name;
    std::string AccountRequest::*value;
    bool isIssued = false;  // by the account centre itself
};

// What each operation sends and signs, in this order.
std::vector<Field> fieldsOf(TarnwickServiceType type)
{
    const Field email{"email", &AccountRequest::email}, pwd{"pwd", &AccountRequest::pwd}, udid{"udid", &AccountRequest::udid},
        platform{"platform", &AccountRequest::platform}, userType{"user_type", &AccountRequest::user_type},
        account{"account", &AccountRequest::account, true};
    switch (type) {
        case TarnwickServiceType::login:
            return {email, pwd, userType, udid};
        case TarnwickServiceType::reg:
            return {email, pwd, udid, platform};
        case TarnwickServiceType::forgot:
            return {email};
        case TarnwickServiceType::bind:
            return {account, email, pwd};
        case TarnwickServiceType::modifyPwd:
            return {account, pwd};
        case TarnwickServiceType::guestLogin:
            return {udid, platform};
    }
    return {};
}

std::string signature(const std::string& values)
{
    return utils::md5(deploymentSetting("account_sign_prefix") + values + deploymentSetting("account_sign_suffix"));
}

IKWServiceResponse read(const engine::Json& reply)
{
    const engine::Json& data = reply["data"];
    return {.status = int(reply["status"].integer()),
            .requestMethod = reply["requestMethod"].text(),
            .msg = reply["msg"].text(),
            .sign = reply["sign"].text(),
            .account = data["account"].text(),
            .session = data["session"].text(),
            .user_type = data["user_type"].text()};
}

bool logsIn(const IKWServiceResponse& response)
{
    using Type = TarnwickServiceType;
    const auto is = [&](Type type) { return response.requestMethod == TarnwickService::getServiceDes(type); };
    return response.status == 0 && (is(Type::login) || is(Type::reg) || is(Type::guestLogin));
}

// Over plain http anybody on the way could log the player in to an account of his own: there only answers that log nobody in
// may come without a signature.
bool canTrust(const IKWServiceResponse& response, bool cameProtected)
{
    if (response.sign.empty()) return cameProtected || !logsIn(response);
    return response.sign == signature(response.requestMethod + response.account + response.session + response.user_type);
}

}  // namespace

void TarnwickService::pullRequest(TarnwickServiceType type, AccountRequest request)
{
    const std::string method = getServiceDes(type);
    WebQuery query(deploymentSetting("account_centre"));
    query.add("requestMethod", method);
    std::string values = method;
    for (const Field& field : fieldsOf(type)) {
        const std::string& value = request.*field.value;
        field.isIssued ? query.addIssued(field.name, value) : query.add(field.name, value);
        values += value;
    }
    query.add("sign", signature(values));
    engine::http().get(this, query.text(), [=, this](const engine::HttpResponse& response) {
        engine::log("response status %d ;tag %s", response.status, method.c_str());
        onResponse(response, request);
    });
}

void TarnwickService::onResponse(const engine::HttpResponse& response, const AccountRequest& request)
{
    if (!response.ok) return answers_.failed(text(2212));
    if (response.body.empty()) return answers_.failed(text(2213));
    const IKWServiceResponse reply = read(engine::Json::parse(response.body).value_or(engine::Json()));
    if (!canTrust(reply, response.trusted)) return answers_.failed(text(2214));
    if (!reply.sign.empty()) engine::log("帐号登陆 ，md5校验成功");
    answers_.answered(reply, request);
}

}  // namespace zav
