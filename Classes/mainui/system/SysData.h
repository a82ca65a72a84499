#pragma once
// The hero's mails and his questions to the support. The game server keeps the one, a web server the other; this is what they
// last told. A reply changes it and posts; no window is known here. All texts are plain text wherever they are shown.
#include "core/data/RewardVO.h"
#include "engine/base/Object.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct HttpResponse;
}

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kMailListArrived = "mail list arrived";
inline constexpr std::string_view kMailAdded = "mail added";
inline constexpr std::string_view kMailOpened = "mail opened";           // the value is its id
inline constexpr std::string_view kMailGoodsTaken = "mail goods taken";  // the same
inline constexpr std::string_view kMailDeleted = "mail deleted";
inline constexpr std::string_view kQuestionsArrived = "questions arrived";
inline constexpr std::string_view kQuestionAccepted = "question accepted";  // the value is the question
inline constexpr std::string_view kFeedbackFailed = "feedback failed";      // the value is the id of the text that says why

struct Mail {
    uint32_t id = 0;
    uint32_t time = 0;  // seconds since the epoch
    bool isRead = false;
    bool isGet = false;  // nothing is left to take
    std::string mailTheme = {};
    std::string content = {};  // this and the goods come when it is opened
    std::vector<RewardVO> goods = {};
};

struct BUG_REPORT_INFO {
    std::string question;
    std::optional<std::string> answer;
};

class SysData {
public:
    enum Code : uint16_t { kNewMail = 1040, kMailList = 1042, kReadMail, kDeleteMail, kTakeGoods };

    // --- mail
    const std::vector<Mail>& mails() const { return mails_; }  // the newest first
    const Mail* findMail(uint32_t id) const;
    int newMailCount() const { return newMailCount_; }

    static void sendMailListProtocol();
    static void readMailProtocol(uint32_t id);
    static void sendDeleteMailProtocol(uint32_t id);
    static void sendGetGoodsProtocol(uint32_t id);
    void OnPacket(NetPacket* packet);

    // --- feedback
    const std::vector<BUG_REPORT_INFO>& questions() const { return questions_; }
    void sendBugReportInfo();
    void sendSubmitBugReport(const std::string& question);  // nothing while the last one waits for its reply

    void ClearDatas() { *this = {}; }  // replies of the web server that are still to come are dropped

private:
    Mail* storedMail(uint32_t id);
    void getSendingMail(PacketReader& in);
    void getMailListData(PacketReader& in);
    void getOneMail(PacketReader& in);
    void getDeleteMessage(PacketReader& in);
    void getGoodsMessage(PacketReader& in);
    void getBugReportInfo(const engine::HttpResponse& response);
    void getSubmitBugReport(const std::string& question, const engine::HttpResponse& response);

    std::vector<Mail> mails_;
    int newMailCount_ = 0;
    std::vector<BUG_REPORT_INFO> questions_;
    bool isSubmitting_ = false;
    std::unique_ptr<engine::Owner> asker_ = std::make_unique<engine::Owner>();
};

extern SysData g_SysData;

}  // namespace zav
