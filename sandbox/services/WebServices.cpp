#include "sandbox/services/WebServices.h"

#include "core/resources/DeploymentSettings.h"
#include "sandbox/lag.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/activity/payments.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <optional>
#include <sstream>

namespace zav::sandbox {

using engine::Json;

namespace {

constexpr const char* kOwnChannel = "100";
constexpr const char* kGiftCodes[] = {"NINJA2026", "PRACTICE"};  // each player may use each once
constexpr int kKitsUser = 90001;                                 // whoever a channel's kit logs in

Json object(std::initializer_list<std::pair<const char*, Json>> members)
{
    Json made = Json::object();
    for (const auto& [name, value] : members) made.set(name, value);
    return made;
}

uint64_t numberIn(const std::string& text) { return std::strtoull(text.c_str(), nullptr, 10); }

std::optional<std::string> readFile(const std::filesystem::path& path)
{
    if (!std::filesystem::is_regular_file(path)) return std::nullopt;
    std::ifstream in(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(in), {});
}

WebAnswer spoilt(std::string answer, Fault fault)
{
    switch (fault) {
        case Fault::notFound:
            return WebServer::ok("not found", "", "404 Not Found");
        case Fault::empty:
            return WebServer::ok("");
        case Fault::silent:
            return "";
        case Fault::half:
            return answer.substr(0, (answer.find("\r\n\r\n") + 4 + answer.size()) / 2);
        case Fault::slow: {
            WebAnswer slow = std::move(answer);
            slow.piece = 16;
            return slow;
        }
        case Fault::wrongSign:
            if (const size_t sign = answer.find(R"("sign":")"); sign != answer.npos) {
                char& digit = answer[sign + 8];
                digit = digit == '0' ? '1' : '0';
            }
            return answer;
    }
    return answer;
}

}  // namespace

WebServices::WebServices(std::filesystem::path folder, PracticeServer& game, uint16_t port)
    : folder_(std::move(folder)),
      game_(game),
      accounts_(folder_ / "accounts.json"),
      server_([this](const std::string& raw) { return answer(WebRequest(raw)); }, port)
{
}

void WebServices::fail(const std::string& part, Fault fault, int times)
{
    std::lock_guard guard(lock_);
    failing_.push_back({part, fault, times});
}

void WebServices::recover()
{
    std::lock_guard guard(lock_);
    failing_.clear();
}

void WebServices::lag(unsigned seed)
{
    std::lock_guard guard(lock_);
    lag_ = seed;
    due_ = 0;
}

size_t WebServices::late()
{
    std::lock_guard guard(lock_);
    return engine::tickMilliseconds() < due_ ? late_ : 0;
}

void WebServices::waitForItsTime()
{
    std::unique_lock guard(lock_);
    const int64_t now = engine::tickMilliseconds();
    if (!lag_ || fileSentAt_ == now) return;
    if (due_ <= now) due_ = arrival(lag_);
    ++late_;
    while (engine::tickMilliseconds() < due_) {
        guard.unlock();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
        guard.lock();
    }
    --late_;
}

static bool isMeant(const WebRequest& request, const std::string& part)
{
    return (request.host + request.path).find(part) != std::string::npos;
}

std::vector<WebRequest> WebServices::requests(const std::string& part) const
{
    std::vector<WebRequest> meant;
    for (const std::string& raw : server_.requests())
        if (WebRequest request(raw); isMeant(request, part)) meant.push_back(std::move(request));
    return meant;
}

WebAnswer WebServices::answer(const WebRequest& request)
{
    std::string whole = find(request);
    waitForItsTime();
    std::lock_guard guard(lock_);
    for (Failing& failing : failing_)
        if (failing.times > 0 && isMeant(request, failing.part)) {
            --failing.times;
            return spoilt(std::move(whole), failing.fault);
        }
    return whole;
}

std::string WebServices::find(const WebRequest& request)
{
    static const std::map<std::string, std::string (WebServices::*)(const WebRequest&)> services = {
        {"/login/serverinfo.php", &WebServices::serverList},    {"/login/login.php", &WebServices::accountLogin},
        {"/login/bindaccount.php", &WebServices::bindAccount},  {"/pay/getbillno.php", &WebServices::billNumber},
        {"/pay/exchangegift.php", &WebServices::giftCode},      {"/pay/practice.php", &WebServices::payBill},
        {"/feedback/getquestion", &WebServices::listQuestions}, {"/feedback/question", &WebServices::takeQuestion},
    };
    if (request.path == "/vokz") return WebServer::ok(accounts_.answer(request));
    if (const auto service = services.find(request.path); service != services.end())
        return WebServer::ok((this->*service->second)(request));
    {
        std::lock_guard guard(lock_);
        due_ = fileSentAt_ = engine::tickMilliseconds();
    }
    return file(request.path);
}

std::string WebServices::serverList(const WebRequest&)
{
    struct Realm {
        const char* name;
        int status, recommended;
    };
    Json list = Json::array();
    for (int id = 1; const Realm& realm : {Realm{"枫林初晴", 2, 0}, Realm{"风林火山", 1, 0}, Realm{"月下飞樱", 3, 1}})
        list.add(object({{"realmid", id++},
                         {"realmname", realm.name},
                         {"ip", "127.0.0.1"},
                         {"port", game_.port()},
                         {"realmstatus", realm.status},
                         {"recommend", realm.recommended},
                         {"needversion", "1.0.0"}}));
    return list.write();
}

// Where the user played last, from the file in which the game server keeps its roles.
static Json lastRole(const std::filesystem::path& folder, const std::string& user)
{
    Json last;
    const Json saved = Json::parse(readFile(folder / "roles.json").value_or("")).value_or(Json());
    for (const auto& [_, role] : saved["roles"].members())
        if (role["user"].text() == user && role["played"].integer() > last["played"].integer()) last = role;
    return last;
}

// A channel's kit vouches for its own accounts; those of the account centre need their session.
std::string WebServices::accountLogin(const WebRequest& request)
{
    const auto source = request.headers.find("source");
    const bool isOwn = source == request.headers.end() || source->second == kOwnChannel;
    const std::string& account = request["account"];
    const int64_t user = isOwn ? accounts_.userId(account, request["sessionkey"]) : kKitsUser;
    if (!user) return object({{"err_no", "1"}}).write();
    const Json last = lastRole(folder_, std::to_string(user));
    return object({{"err_no", "0"},
                   {"accountInfo", object({{"acctype", isOwn ? (accounts_.isGuest(account) ? "1" : "0") : request["acctype"]},
                                           {"gmlevel", "0"},
                                           {"last_realmid", last["area"].text()},
                                           {"last_char_id", last["id"].text()},
                                           {"userid", std::to_string(user)}})}})
        .write();
}

std::string WebServices::bindAccount(const WebRequest& request)
{
    const int64_t user = accounts_.userId(request["account"], request["sessionkey"]);
    return object({{"userid", user}, {"account", request["account"]}, {"ret", user ? 0 : 1}}).write();
}

std::string WebServices::billNumber(const WebRequest& request)
{
    std::lock_guard guard(lock_);
    const std::string number = "P" + request["itemid"] + "-" + std::to_string(++bills_);
    unpaid_[number] = {numberIn(request["characterid"]), int(numberIn(request["itemid"]))};
    return object({{"ret", 0}, {"billNo", number}}).write();
}

// What a channel's kit would report. Each bill counts once.
std::string WebServices::payBill(const WebRequest& request)
{
    std::lock_guard guard(lock_);
    const auto bill = unpaid_.extract(request["billno"]);
    const bool isPaid =
        bill && game_.withRole(bill.mapped().role, [&](Visit& visit) { creditPayment(visit, bill.mapped().payLevel); });
    return isPaid ? "paid" : "no such bill";
}

std::string WebServices::giftCode(const WebRequest& request)
{
    if (request["signcode"] != deploymentSetting("gift_sign_code")) return object({{"error_no", "-1003"}}).write();
    const std::string& code = request["cardno"];
    bool isNew = false;
    const bool isGood =
        std::ranges::find(kGiftCodes, code) != std::end(kGiftCodes) &&
        game_.withRole(numberIn(request["playerid"]), [&](Visit& visit) { isNew = creditGiftCard(visit, code); });
    return object({{"error_no", !isGood ? "-1000" : isNew ? "0" : "-1001"}}).write();
}

// The support answers everybody's first question, and no other.
std::string WebServices::listQuestions(const WebRequest& request)
{
    constexpr const char* kAnswer = "感谢你的来信！问题已经记下，我们会尽快处理，请留意游戏内的邮件。";
    std::lock_guard guard(lock_);
    Json list = Json::array();
    for (int id = 0; const std::string& question : questions_[request["playerid"]]) {
        list.add(object({{"id", id + 1}, {"question", question}, {"answer", id == 0 ? kAnswer : "null"}}));
        ++id;
    }
    return object({{"data", list}, {"status", 0}, {"msg", "ok"}}).write();
}

std::string WebServices::takeQuestion(const WebRequest& request)
{
    std::lock_guard guard(lock_);
    auto& asked = questions_[request["playerid"]];
    const bool isNew = std::ranges::find(asked, request["question"]) == asked.end();
    if (isNew) asked.push_back(request["question"]);
    return object({{"data", Json::array()}, {"status", isNew ? 0 : -1}, {"msg", isNew ? "ok" : "asked before"}}).write();
}

std::string WebServices::file(const std::string& path) const
{
    const std::filesystem::path name = std::filesystem::path(path).relative_path();
    const bool staysInside = std::ranges::find(name, "..") == name.end();
    for (const auto& folder : {files(), std::filesystem::path(PROJECT_FOLDER) / "sandbox/services/files"})
        if (auto bytes = staysInside ? readFile(folder / name) : std::nullopt) return WebServer::ok(*bytes);
    return WebServer::ok("not found", "", "404 Not Found");
}

}  // namespace zav::sandbox
