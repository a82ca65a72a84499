#pragma once
// The client of the account centre: one signed request for each account operation, and its checked answer.
#include "engine/io/Http.h"

namespace zav {

enum class TarnwickServiceType { login, reg, forgot, bind, modifyPwd, guestLogin };

// The parameters of one account operation; they come back with its answer.
struct AccountRequest {
    std::string email = {}, pwd = {}, udid = {}, platform = {};
    std::string user_type = {};  // "1" = guest
    std::string account = {};
    bool secondGuest = false;  // a guest login that must not go on to the game
};

struct IKWServiceResponse {
    int status = 0;  // 0 = success
    std::string requestMethod = {}, msg = {}, sign = {}, account = {}, session = {}, user_type = {};
};

class TarnwickService : public engine::Owner {
public:
    struct Answers {
        std::function<void(const IKWServiceResponse&, const AccountRequest&)>
            answered;                                            // also with a status that is no success
        std::function<void(const std::string& message)> failed;  // nobody answered, or the answer cannot be trusted
    };
    explicit TarnwickService(Answers answers) : answers_(std::move(answers)) {}

    static std::string getServiceDes(TarnwickServiceType type)
    {
        static constexpr const char* kNames[] = {"login", "reg", "forgot", "bind", "modifypwd", "guestlogin"};
        return std::string("vokz.") + kNames[int(type)];
    }
    void pullRequest(TarnwickServiceType type, AccountRequest request);

private:
    void onResponse(const engine::HttpResponse& response, const AccountRequest& request);
    Answers answers_;
};

}  // namespace zav
