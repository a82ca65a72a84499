#include "mainui/system/SysData.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/GameConfiguration.h"
#include "core/text/WebQuery.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/io/Http.h"
#include "engine/io/Json.h"
#include "mainui/oneLine.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

SysData g_SysData;

namespace {

constexpr int kMostMails = 100;
constexpr int kNotReached = 2471, kQuestionRefused = 2472, kListRefused = 2473;

constexpr ResultToast kRefusals[] = {
    {kAnyCode, 2090, 12589},
    {SysData::kDeleteMail, 2091, 12590},
    {kAnyCode, 2092, 12591},
    {SysData::kTakeGoods, 2093, 12593},
};

Mail readHeader(PacketReader& in)
{
    return {.id = in.u32(), .time = in.u32(), .isRead = in.flag(), .isGet = in.flag(), .mailTheme = oneLine(in.text())};
}

RewardVO readGoods(PacketReader& in)
{
    RewardVO goods{.value = in.u32(), .count = in.u32()};
    goods.type = in.u8();
    return goods;
}

WebQuery feedbackQuery(const std::string& page)
{
    WebQuery query(webAddress(GameConfiguration::getInstance()->getFeedBack()) + "/feedback/" + page);
    return query.add("playerid", hero().id);
}

bool hasFailed(const HttpResponse& response)
{
    log("response code: %d", response.status);
    if (!response.ok) post(kFeedbackFailed, kNotReached);
    return !response.ok;
}

bool isRefusal(const Json& reply)
{
    const int status = int(reply["status"].integer());
    log("getBugReportInfo state = %d", status);
    return status == -1;
}

std::vector<BUG_REPORT_INFO> questionsIn(const Json& reply)
{
    std::vector<BUG_REPORT_INFO> all;
    if (reply["data"].kind() != Json::Kind::array) return all;
    for (const auto& [_, one] : reply["data"].members()) {
        const std::string answer = one["answer"].text("null");
        all.push_back({one["question"].text(), answer == "null" ? std::nullopt : std::optional(answer)});
    }
    return all;
}

}  // namespace

// --- mail

const Mail* SysData::findMail(uint32_t id) const
{
    const auto found = std::ranges::find(mails_, id, &Mail::id);
    return found == mails_.end() ? nullptr : &*found;
}

Mail* SysData::storedMail(uint32_t id) { return const_cast<Mail*>(findMail(id)); }

void SysData::sendMailListProtocol()
{
    log("sendMailListProtocol");
    request(kMailList).send();
}

void SysData::readMailProtocol(uint32_t id)
{
    log("readMailProtocol");
    request(kReadMail).u32(id).send();
}

void SysData::sendDeleteMailProtocol(uint32_t id)
{
    log("sendDeleteMailProtocol");
    request(kDeleteMail).u32(id).sendOnce();
}

void SysData::sendGetGoodsProtocol(uint32_t id)
{
    log("sendGetGoodsProtocol");
    request(kTakeGoods).u32(id).sendOnce();
}

void SysData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kNewMail:
            return getSendingMail(in);
        case kMailList:
            return getMailListData(in);
        case kReadMail:
            return getOneMail(in);
        case kDeleteMail:
            return getDeleteMessage(in);
        case kTakeGoods:
            return getGoodsMessage(in);
    }
}

void SysData::getSendingMail(PacketReader& in)
{
    const Mail mail = readHeader(in);
    if (newMailCount_ < kMostMails) ++newMailCount_;
    if (mails_.size() >= kMostMails) mails_.pop_back();
    mails_.insert(mails_.begin(), mail);
    post(kMailAdded);
}

void SysData::getMailListData(PacketReader& in)
{
    const int unread = in.u8();
    mails_ = in.list(in.u8(), [&] { return readHeader(in); });
    newMailCount_ = unread;
    post(kMailListArrived);
}

void SysData::getOneMail(PacketReader& in)
{
    if (in.result() != 0) return;
    Mail mail = readHeader(in);
    mail.content = in.text();
    mail.goods = in.list(in.u8(), [&] { return readGoods(in); });

    Mail* stored = storedMail(mail.id);
    if (!stored) return;
    if (!stored->isRead && newMailCount_ > 0) --newMailCount_;
    mail.isRead = true;
    *stored = mail;
    post(kMailOpened, mail.id);
}

void SysData::getDeleteMessage(PacketReader& in)
{
    if (toastResult(kRefusals, kDeleteMail, in.result())) return;
    std::erase_if(mails_, [id = in.u32()](const Mail& mail) { return mail.id == id; });
    post(kMailDeleted);
}

void SysData::getGoodsMessage(PacketReader& in)
{
    if (toastResult(kRefusals, kTakeGoods, in.result())) return;
    const uint32_t id = in.u32();
    if (Mail* stored = storedMail(id)) stored->isRead = stored->isGet = true;
    post(kMailGoodsTaken, id);
}

// --- feedback

void SysData::sendBugReportInfo()
{
    http().post(asker_.get(), feedbackQuery("getquestion").text(), "", [this](const HttpResponse& r) { getBugReportInfo(r); });
}

void SysData::sendSubmitBugReport(const std::string& question)
{
    if (std::exchange(isSubmitting_, true)) return;
    const std::string address = feedbackQuery("question").addAsForm("question", question).text();
    http().post(asker_.get(), address, "", [=, this](const HttpResponse& r) { getSubmitBugReport(question, r); });
}

// What is no JSON counts as an empty list.
void SysData::getBugReportInfo(const HttpResponse& response)
{
    if (hasFailed(response)) return;
    const Json reply = Json::parse(response.body).value_or(Json());
    if (isRefusal(reply)) return post(kFeedbackFailed, kListRefused);
    questions_ = questionsIn(reply);
    post(kQuestionsArrived);
}

void SysData::getSubmitBugReport(const std::string& question, const HttpResponse& response)
{
    isSubmitting_ = false;
    if (hasFailed(response)) return;
    const std::optional<Json> reply = Json::parse(response.body);
    if (reply && !isRefusal(*reply))
        post(kQuestionAccepted, question);
    else
        post(kFeedbackFailed, kQuestionRefused);
    sendBugReportInfo();
}

}  // namespace zav
