#include "guild/FamilyData.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/messages/awaitedReplies.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "guild/FamilyConfigData.h"
#include "guild/guildToast.h"
#include "guild/members/FamilyLayer.h"
#include "guild/prayer/PrayPopWindow.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <utility>

namespace zav {

using engine::post;

FamilyData g_FamilyData;

namespace {

constexpr uint16_t kNoPrayerLeft = 2021, kImpeachmentRuns = 2047;  // results
constexpr int kApplied = 12002, kWithdrawn = 12004, kTextsChanged = 12006, kApplicantDone = 12008, kDismissed = 12011,
              kRemovedFromOffice = 12013, kAppointed = 12014, kLeft = 12016, kPrayedEnough = 12019, kPrayerFailed = 12020,
              kRenamed = 12024;
constexpr uint8_t kBaseInfoByte = 244;  // always this
constexpr uint8_t kMostLogEntries = 100;

constexpr ResultToast kToasts[] = {
    {FamilyData::kJoin, 0, kApplied, kWarningIcon},
    {FamilyData::kCancel, 0, kWithdrawn, kWarningIcon},
    {FamilyData::kModify, 0, kTextsChanged, kWarningIcon},
    {FamilyData::kApplyJoiner, 0, kApplicantDone, kWarningIcon},
    {FamilyData::kFireMember, 0, kDismissed, kWarningIcon},
    {FamilyData::kQuit, 0, kLeft, kWarningIcon},
    {FamilyData::kChangeName, 0, kRenamed, kNewsIcon},
    {FamilyData::kBless, kNoPrayerLeft, kPrayedEnough},
    {FamilyData::kBless, kAnyRefusal, kPrayerFailed, kErrorIcon},
    {kAnyCode, kAnyRefusal, kErrorCode, kWarningIcon},
};

bool isRefused(uint16_t code, uint16_t result) { return toastResult(kToasts, code, result); }

bool isRefusedSilently(uint16_t result, const char* complaint)
{
    if (result != 0) engine::log("%s", complaint);
    return result != 0;
}

// Up to 616 a request carries no area id.
Request guildRequest(uint16_t code) { return code <= FamilyData::kBroadCast ? Request(code, 0) : request(code); }

// The name under a role on the map; "" takes it away.
void tagOnMap(uint64_t roleId, const std::string& familyName)
{
    if (g_MapScene) g_MapScene->addRoleToFamily(roleId, familyName);
}

FAMILY_INFO readFamily(PacketReader& in)
{
    return {.familyId = in.u64(),
            .name = in.text(),
            .badge = in.text(),
            .leaderId = in.u64(),
            .leaderName = in.text(),
            .funds = in.u32(),
            .statA = in.u32(),
            .level = in.u8(),
            .memberCount = in.u8(),
            .memberLimit = in.u8(),
            .statB = in.u32(),
            .declaration = in.text()};
}

std::vector<MEMBER_INFO> readMembers(PacketReader& in)
{
    return in.list(in.u8(), [&] {
        return MEMBER_INFO{.roleId = in.u64(),
                           .name = in.text(),
                           .post = GuildPost(in.u8()),
                           .templateId = in.u32(),
                           .level = in.u8(),
                           .statA = in.u32(),
                           .statB = in.u32(),
                           .statC = in.u32(),
                           .statD = in.u32(),
                           .offlineSeconds = in.u32()};
    });
}

struct OwnGuild {  // 600 and 601
    uint16_t result;
    FAMILY_INFO info;
    std::vector<MEMBER_INFO> members = {};
    static OwnGuild read(PacketReader& in)
    {
        OwnGuild guild{in.result(), readFamily(in)};
        guild.info.renameFlag = in.u8();
        in.u16();  // two bytes without a meaning
        guild.members = readMembers(in);
        return guild;
    }
};

std::vector<MEMBER_INFO> byOffice(std::vector<MEMBER_INFO> members)
{
    std::erase_if(members, [](const MEMBER_INFO& one) { return one.post > GuildPost::leader; });
    std::ranges::stable_sort(members, std::greater(), [](const MEMBER_INFO& one) { return std::pair(one.post, one.statD); });
    return members;
}

}  // namespace

// --- questions

bool FamilyData::isHeroInGuild() { return hero().familyId != 0; }

const MEMBER_INFO* FamilyData::findMember(uint64_t roleId) const
{
    const auto found = std::ranges::find(members, roleId, &MEMBER_INFO::roleId);
    return found == members.end() ? nullptr : &*found;
}

const ListedFamily* FamilyData::findListed(uint64_t familyId) const
{
    const auto& all = familyList.families;
    const auto found = std::ranges::find_if(all, [=](const ListedFamily& one) { return one.info.familyId == familyId; });
    return found == all.end() ? nullptr : &*found;
}

GuildPost FamilyData::getPostInFamily(uint64_t roleId) const
{
    const MEMBER_INFO* member = findMember(roleId);
    return member ? member->post : GuildPost::member;
}

std::vector<MEMBER_INFO> FamilyData::elders() const
{
    std::vector<MEMBER_INFO> found;
    std::ranges::copy_if(members, std::back_inserter(found), [](const auto& one) { return one.post == GuildPost::elder; });
    return found;
}

// --- requests

void FamilyData::SendFamilyList(uint8_t pageSize, uint8_t page) { guildRequest(kList).u8(pageSize).u8(page).send(); }
void FamilyData::LookAtFamilyList(uint8_t pageSize) { guildRequest(kList).u8(pageSize).u8(1).look(); }
void FamilyData::SendFamilyJoin(uint64_t familyId) { guildRequest(kJoin).u64(familyId).sendOnce(); }
void FamilyData::SendFamilyCancel(uint64_t familyId) { guildRequest(kCancel).u64(familyId).sendOnce(); }

void FamilyData::SendFamilyCreate(const std::string& name, const std::string& badge, Payment payment)
{
    guildRequest(kCreate).text(name).text(badge).u8(uint8_t(payment)).sendOnce();
}

void FamilyData::SendFamilyBaseInfo() { guildRequest(kBaseInfo).u8(kBaseInfoByte).send(); }
void FamilyData::SendFamilyAnnouncement() { guildRequest(kAnnouncement).send(); }
void FamilyData::SendFamilyBroadCast() { guildRequest(kBroadCast).send(); }
void FamilyData::SendFamilyMemberList(uint8_t page) { guildRequest(kMemberList).u8(1).u8(kApplicantsAPage).u8(page).send(); }

void FamilyData::SendFamilyApplyJoiner(uint64_t roleId, bool accepts)
{
    guildRequest(kApplyJoiner).u64(roleId).u8(accepts ? 0 : 1).sendOnce();
}

void FamilyData::SendFamilyFireMember(uint64_t roleId) { guildRequest(kFireMember).u64(roleId).sendOnce(); }

void FamilyData::SendFamilyAppointment(uint64_t roleId, GuildPost post)
{
    guildRequest(kAppointment).u64(roleId).u8(uint8_t(post)).sendOnce();
}

void FamilyData::SendFamilyQuit() { guildRequest(kQuit).sendOnce(); }
void FamilyData::SendFamilyLog(int kind) { guildRequest(kLog).u8(unsigned(kind)).send(); }
void FamilyData::SendFamilyLevelUp() { guildRequest(kLevelUp).sendCalmly(); }

void FamilyData::SendFamilyModify(const std::string& declaration, const std::string& rules)
{
    if (!guildRequest(kModify).text(declaration).text(rules).sendOnce()) return;
    pendingDeclaration_ = declaration;
    pendingRules_ = rules;
}

void FamilyData::SendFamilyChangeName(const std::string& name)
{
    if (guildRequest(kChangeName).text(name).sendOnce()) pendingName_ = name;
}

void FamilyData::SendFamilyEmpeachInfo() { guildRequest(kEmpeachInfo).send(); }
void FamilyData::SendFamilyEmpeach() { guildRequest(kEmpeach).sendOnce(); }
void FamilyData::SendFamilyEmpeachVote(bool agrees) { guildRequest(kEmpeachVote).u8(agrees).sendOnce(); }

void FamilyData::SendFamilyBlessInfo(bool open)
{
    prayInfoReceived = false;
    isSentToPray_ = !open;
    open ? guildRequest(kBlessInfo).look() : guildRequest(kBlessInfo).send();
}

void FamilyData::AskForPrayersLeft() { guildRequest(kBlessInfo).send(); }

void FamilyData::SendFamilyBless(Prayer kind) { guildRequest(kBless).u8(uint8_t(kind)).sendCalmly(); }

// The map may be there before the reply, which has to queue behind all that the server tells about that map.
void FamilyData::onGuildMap()
{
    if (!std::exchange(isSentToPray_, false)) return;
    if (isAwaited(kBlessInfo))
        wishFor(kBlessInfo);
    else if (prayInfoReceived)
        PrayPopWindow::show();
}

// --- replies

void FamilyData::GetPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        // clang-format off
        case kBaseInfo: return GetFamilyBaseInfo(in);
        case kCreate: return GetFamilyCreate(in);
        case kList: return GetFamilyList(in);
        case kJoin:
        case kCancel: return GetFamilyApplication(packet->opcode(), in);
        case kModify: return GetFamilyModify(in);
        case kApplyJoiner: return GetFamilyApplyJoiner(in);
        case kMemberList: return GetFamilyMemberList(in);
        case kFireMember: return GetFamilyFireMember(in);
        case kAppointment: return GetFamilyAppointment(in);
        case kQuit: return GetFamilyQuit(in);
        case kLog: return GetFamilyLog(in);
        case kLevelUp: return GetFamilyLevelUp(in);
        case kBlessInfo: return GetFamilyBlessInfo(in);
        case kBless: return GetFamilyBless(in);
        case kAnnouncement: return GetFamilyAnnouncement(in);
        case kBroadCast: return GetFamilyBroadCast(in);
        case kChangeName: return GetFamilyChangeName(in);
        case kEmpeachInfo: return GetFamilyEmpeachInfo(in);
        case kEmpeach: return GetFamilyEmpeach(in);
        case kEmpeachVote: return GetFamilyEmpeachVote(in);
            // clang-format on
    }
}

// His record and the name under his figure always change together. What was known of a former guild goes.
void FamilyData::setHeroGuild(uint64_t familyId, const std::string& name)
{
    PlayerVO& hero = PlayerDataProxy::getPlayer();
    hero.familyName = name;
    tagOnMap(heroId(), name);
    if (std::exchange(hero.familyId, familyId) == familyId) return;
    if (info.familyId != familyId) {
        info = {};
        members.clear();
    }
    prayInfoReceived = false;
    post(kGuildMembershipChanged);
}

void FamilyData::GetFamilyBaseInfo(PacketReader& in)
{
    OwnGuild guild = OwnGuild::read(in);
    if (isRefusedSilently(guild.result, "家族基本信息 协议异常")) return;
    guild.info.rules = info.rules;
    info = std::move(guild.info);
    members = byOffice(std::move(guild.members));
    post(kGuildChanged);
    SendFamilyAnnouncement();
}

void FamilyData::GetFamilyAnnouncement(PacketReader& in)
{
    const uint16_t result = in.result();
    const std::string declaration = in.text(), rules = in.text();
    if (isRefused(kAnnouncement, result)) return;
    info.declaration = declaration;
    info.rules = rules;
    post(kGuildChanged);
    post(kOwnGuildArrived);
}

void FamilyData::GetFamilyCreate(PacketReader& in)
{
    OwnGuild guild = OwnGuild::read(in);
    if (isRefused(kCreate, guild.result)) return engine::log("%s", Util::errorCodeShow(guild.result).c_str());
    info = std::move(guild.info);
    members = std::move(guild.members);
    setHeroGuild(info.familyId, info.name);
}

// The first page begins the list anew; of the others only the next one counts.
void FamilyData::GetFamilyList(PacketReader& in)
{
    const uint16_t result = in.result();
    FAMILY_LIST page{in.u8(), in.u8(), in.list(in.u8(), [&] { return ListedFamily{readFamily(in), in.flag()}; })};
    if (isRefusedSilently(result, "家族列表 协议异常")) return;
    const bool isFirst = page.pageNo <= 1;
    if (!isFirst) {
        if (page.pageNo != familyList.pageNo + 1) return;
        page.families.insert(page.families.begin(), familyList.families.begin(), familyList.families.end());
    }
    familyList = std::move(page);
    post(kGuildListChanged);
    if (FamilyLayer::live())
        post(kGuildListArrived);
    else if (isFirst && isWished(kList))
        FamilyLayer::enter(familyList.families.empty() ? FAMILY_LAYER_TYPE::founding : FAMILY_LAYER_TYPE::list);
}

void FamilyData::GetFamilyApplication(uint16_t code, PacketReader& in)
{
    const uint16_t result = in.result();
    const uint64_t familyId = in.u64();
    if (isRefused(code, result)) return;
    for (ListedFamily& one : familyList.families)
        if (one.info.familyId == familyId) one.canApply = code == kCancel;
    post(kGuildListChanged);
}

void FamilyData::GetFamilyModify(PacketReader& in)
{
    if (isRefused(kModify, in.result())) return;
    info.declaration = pendingDeclaration_;
    info.rules = pendingRules_;
    post(kGuildChanged);
}

void FamilyData::GetFamilyApplyJoiner(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint64_t roleId = in.u64();
    const bool isAccepted = in.u8() == 0;
    post(kApplicantAnswered);  // also when refused: another officer may have answered him
    if (isRefused(kApplyJoiner, result)) return;
    if (isAccepted) tagOnMap(roleId, hero().familyName);  // `info` may still have the old name
}

void FamilyData::GetFamilyMemberList(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u8();  // the kind of list, as asked
    ApplicantPage page{in.u8(), in.u8(), readMembers(in)};
    if (isRefused(kMemberList, result)) return;
    if (page.pageNo == 0) page.pageCount = 0;
    applicantPage = std::move(page);
    post(kApplicantsArrived);
}

void FamilyData::GetFamilyFireMember(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint64_t roleId = in.u64();
    post(kGuildMemberChanged);  // also when refused: he may have left
    if (!isRefused(kFireMember, result)) tagOnMap(roleId, "");
}

void FamilyData::GetFamilyAppointment(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u64();  // the member
    const auto office = GuildPost(in.u8());
    if (isRefused(kAppointment, result)) return post(kGuildMemberChanged);
    guildToast(text(office == GuildPost::member ? kRemovedFromOffice : kAppointed));
    if (office != GuildPost::leader) return post(kGuildMemberChanged);
    post(kGuildHandedOver);
    SendFamilyBaseInfo();
}

void FamilyData::GetFamilyQuit(PacketReader& in)
{
    if (isRefused(kQuit, in.result())) return;
    post(kGuildLeft);
    setHeroGuild(0, "");
}

void FamilyData::GetFamilyLog(PacketReader& in)
{
    const uint16_t result = in.result();
    auto entries = in.list(std::min(in.u8(), kMostLogEntries), [&] {
        return FAMILY_LOG_INFO{.time = in.u32(), .type = in.u16(), .params = in.list(in.u8(), [&] { return in.text(); })};
    });
    if (isRefusedSilently(result, "家族日志 协议异常")) return;
    logs = std::move(entries);
    post(kGuildLogArrived);
}

void FamilyData::GetFamilyLevelUp(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint8_t level = in.u8();
    const uint32_t funds = in.u32();
    if (isRefused(kLevelUp, result)) return;
    info.level = level;
    info.funds = funds;
    if (const auto* row = FamilyConfigData::getInstance().getFamilyLevelInfo(level))
        info.memberLimit = uint8_t(row->familyNumbers);
    post(kGuildChanged);
}

void FamilyData::GetFamilyBlessInfo(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint8_t prayersLeft = in.u8();
    if (isRefused(kBlessInfo, result)) return;
    prayState = prayersLeft;
    prayInfoReceived = true;
    post(kPrayersLeftTold);
    if (isWished(kBlessInfo)) PrayPopWindow::show();
}

void FamilyData::GetFamilyBless(PacketReader& in)
{
    const PrayerOutcome outcome{in.result(), in.flag(), in.u8(), in.u8(), in.u32(), in.u32(), in.u32()};
    isRefused(kBless, outcome.result);
    post(kPrayerAnswered, outcome);
}

void FamilyData::GetFamilyBroadCast(PacketReader& in)
{
    enum Kind : uint8_t { accepted, dismissed };
    const uint64_t roleId = in.u64();
    const uint8_t kind = in.u8();
    const uint64_t familyId = in.u64();
    const std::string name = in.text();
    if (kind > dismissed) return;
    const std::string tag = kind == accepted ? name : "";
    if (roleId != heroId()) return tagOnMap(roleId, tag);
    setHeroGuild(kind == accepted ? familyId : 0, tag);
}

// `info` keeps the old name until it is next asked for.
void FamilyData::GetFamilyChangeName(PacketReader& in)
{
    if (isRefused(kChangeName, in.result())) return;
    info.renameFlag = 0;
    setHeroGuild(hero().familyId, std::exchange(pendingName_, ""));
    post(kGuildChanged);
}

void FamilyData::GetFamilyEmpeachInfo(PacketReader& in)
{
    const uint16_t result = in.result();
    const Impeachment told{.state = Impeachment::State(in.u8()),
                           .leaderOfflineSeconds = in.u32(),
                           .ends = Deadline::in(in.u32()),
                           .canVote = in.u8(),
                           .agreeCount = in.u8(),
                           .disagreeCount = in.u8(),
                           .starterId = in.u64(),
                           .starterName = in.text()};
    impeachment.isFinal = isRefused(kEmpeachInfo, result);
    if (impeachment.isFinal) return;
    const bool wasRunning = std::exchange(impeachment, told).state == Impeachment::State::running;
    if (wasRunning && told.state != Impeachment::State::running) SendFamilyBaseInfo();  // who leads now
    post(kImpeachmentChanged);
}

void FamilyData::GetFamilyEmpeach(PacketReader& in)
{
    const uint16_t result = in.result();
    const Impeachment started{.state = Impeachment::State(in.u8()),
                              .leaderOfflineSeconds = impeachment.leaderOfflineSeconds,
                              .ends = Deadline::in(in.u32()),
                              .canVote = 1,
                              .starterId = in.u64(),
                              .starterName = in.text()};
    bool isShown = false;
    if (result == kImpeachmentRuns) post(kImpeachmentRunsAlready, isShown);
    if (isShown || isRefused(kEmpeach, result)) return;
    impeachment = started;
    post(kImpeachmentChanged);
}

void FamilyData::GetFamilyEmpeachVote(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint8_t agreeCount = in.u8(), disagreeCount = in.u8();
    if (isRefused(kEmpeachVote, result)) return;
    impeachment.agreeCount = agreeCount;
    impeachment.disagreeCount = disagreeCount;
    impeachment.canVote = 0;
    post(kImpeachmentChanged);
}

}  // namespace zav
