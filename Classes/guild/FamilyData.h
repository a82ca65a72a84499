#pragma once
// The hero's guild (the protocol says "family") and the list of all guilds. Nothing comes by itself: `info` and `members` are
// known once the guild window has shown its members. Whether the hero is in a guild at all is told by his own record,
// PlayerVO::familyId. A reply changes the records and posts; windows refresh themselves.
//
// Every reply may reorder the lists, so keep the id of a member or guild, never a pointer or a position. Names and declarations
// are what other players wrote: plain text.
#include "core/data/Deadline.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"

namespace zav {

class NetPacket;
class PacketReader;

enum class GuildPost : uint8_t { member, elder, leader };

struct FAMILY_INFO {
    uint64_t familyId = 0;
    std::string name = {};
    std::string badge = {};  // for a BadgeComponent
    uint64_t leaderId = 0;
    std::string leaderName = {};
    uint32_t funds = 0;
    uint32_t statA = 0;  // what its members have contributed
    uint8_t level = 0, memberCount = 0, memberLimit = 0;
    uint32_t statB = 0;  // its rank
    std::string declaration = {};
    std::string rules = {};  // this and the next: of the own guild only
    uint8_t renameFlag = 0;  // 1: the leader may rename it
};

struct MEMBER_INFO {  // or an applicant
    uint64_t roleId = 0;
    std::string name = {};
    GuildPost post = GuildPost::member;
    uint32_t templateId = 0;  // of a partner
    uint8_t level = 0;
    uint32_t statA = 0, statB = 0;  // prestige, rank in the arena
    uint32_t statC = 0, statD = 0;  // contributed today, and in all
    uint32_t offlineSeconds = 0;
};

struct ListedFamily {
    FAMILY_INFO info;
    bool canApply = true;  // false: the hero's application waits
};

struct FAMILY_LIST {
    uint8_t pageNo = 0, pageCount = 0;        // the last page received, from 1
    std::vector<ListedFamily> families = {};  // of all pages up to that one
};

struct ApplicantPage {
    uint8_t pageNo = 0, pageCount = 0;
    std::vector<MEMBER_INFO> applicants = {};
};

struct FAMILY_LOG_INFO {
    uint32_t time = 0;
    uint16_t type = 0;  // a row of "Config/messages.dat"
    std::vector<std::string> params = {};
};

struct Impeachment {
    enum class State : uint8_t { impossible, possible, running };
    State state = State::impossible;
    uint32_t leaderOfflineSeconds = 0;
    Deadline ends = {};
    uint8_t canVote = 0;  // 1: the hero may, 0: he has voted
    uint8_t agreeCount = 0, disagreeCount = 0;
    uint64_t starterId = 0;
    std::string starterName = {};
    bool isFinal = false;  // the server tells no more of it
};

struct PrayerOutcome {
    uint16_t result = 0;  // when it is not 0 the rest says nothing
    bool isCritical = false;
    uint8_t prayersLeft = 0;
    uint8_t unused = 0;
    uint32_t funds = 0, contribution = 0, insight = 0;  // gained
};

inline constexpr std::string_view kGuildChanged = "guild changed";                       // `info` or `members`
inline constexpr std::string_view kGuildLeft = "guild left";                             // by his own wish; before the next one
inline constexpr std::string_view kGuildMembershipChanged = "guild membership changed";  // the hero's guild id
inline constexpr std::string_view kOwnGuildArrived = "own guild arrived";                // whole, after SendFamilyBaseInfo()
inline constexpr std::string_view kGuildListChanged = "guild list changed";              // a page, or an application
inline constexpr std::string_view kGuildListArrived = "guild list arrived";              // after that, for a page
inline constexpr std::string_view kGuildMemberChanged = "guild member changed";          // `members` is out of date
inline constexpr std::string_view kGuildHandedOver = "guild handed over";
inline constexpr std::string_view kApplicantsArrived = "guild applicants arrived";
inline constexpr std::string_view kApplicantAnswered = "guild applicant answered";
inline constexpr std::string_view kGuildLogArrived = "guild log arrived";
inline constexpr std::string_view kImpeachmentChanged = "impeachment changed";
// Somebody else has started it first. The value is a bool: whoever shows that sets it, or else the player gets the error text.
inline constexpr std::string_view kImpeachmentRunsAlready = "impeachment runs already";
inline constexpr std::string_view kPrayersLeftTold = "guild prayers left told";  // `prayState`
inline constexpr std::string_view kPrayerAnswered = "guild prayer answered";     // the value is a PrayerOutcome

class FamilyData {
public:
    enum Code : uint16_t {
        kBaseInfo = 600,
        kCreate,
        kList,
        kJoin,
        kCancel,
        kModify,  // 605
        kApplyJoiner,
        kMemberList,
        kFireMember,
        kAppointment,
        kQuit,  // 610
        kLog,
        kLevelUp,
        kBlessInfo,
        kBless,
        kAnnouncement,  // 615
        kBroadCast,
        kChangeName = 628,
        kEmpeachInfo,
        kEmpeach,
        kEmpeachVote,
    };
    enum class Payment : uint8_t { gold, silver };
    enum class Prayer : uint8_t { gold, normal };
    static constexpr uint8_t kGuildsAPage = 50, kApplicantsAPage = 6;

    FAMILY_INFO info;
    std::vector<MEMBER_INFO> members;  // the leader, the elders, then the others; who has contributed more comes first
    FAMILY_LIST familyList;
    ApplicantPage applicantPage;
    std::vector<FAMILY_LOG_INFO> logs;
    Impeachment impeachment;
    bool prayInfoReceived = false;  // since it was last asked for, and the prayer has not opened since
    uint8_t prayState = 0;          // prayers left

    static bool isHeroInGuild();
    const MEMBER_INFO* findMember(uint64_t roleId) const;     // null when there is none
    const ListedFamily* findListed(uint64_t familyId) const;  // the same
    GuildPost getPostInFamily(uint64_t roleId) const;         // of a stranger: member
    GuildPost heroPost() const { return getPostInFamily(heroId()); }
    std::vector<MEMBER_INFO> elders() const;

    // --- the guild list
    static void SendFamilyList(uint8_t pageSize, uint8_t page);
    static void LookAtFamilyList(uint8_t pageSize);  // its first page; the reply opens the guild window
    static void SendFamilyJoin(uint64_t familyId);
    static void SendFamilyCancel(uint64_t familyId);
    static void SendFamilyCreate(const std::string& name, const std::string& badge, Payment payment);

    // --- the own guild
    static void SendFamilyBaseInfo();
    static void SendFamilyAnnouncement();
    static void SendFamilyBroadCast();
    static void SendFamilyMemberList(uint8_t page);  // of the applicants
    static void SendFamilyApplyJoiner(uint64_t roleId, bool accepts);
    static void SendFamilyFireMember(uint64_t roleId);
    static void SendFamilyAppointment(uint64_t roleId, GuildPost post);  // as leader: in place of the hero
    static void SendFamilyQuit();
    static void SendFamilyLog(int kind);
    static void SendFamilyLevelUp();
    void SendFamilyModify(const std::string& declaration, const std::string& rules);
    void SendFamilyChangeName(const std::string& name);
    static void SendFamilyEmpeachInfo();
    static void SendFamilyEmpeach();
    static void SendFamilyEmpeachVote(bool agrees);

    // --- the prayer
    void SendFamilyBlessInfo(bool open);  // with its reply; otherwise when the hero next comes to the guild's map
    static void AskForPrayersLeft();      // wishes for nothing
    static void SendFamilyBless(Prayer kind);
    void onGuildMap();                              // the hero has arrived there
    void onMapRefused() { isSentToPray_ = false; }  // he stays where he is

    void GetPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    void GetFamilyBaseInfo(PacketReader& in);
    void GetFamilyCreate(PacketReader& in);
    void GetFamilyList(PacketReader& in);
    void GetFamilyApplication(uint16_t code, PacketReader& in);
    void GetFamilyModify(PacketReader& in);
    void GetFamilyApplyJoiner(PacketReader& in);
    void GetFamilyMemberList(PacketReader& in);
    static void GetFamilyFireMember(PacketReader& in);
    static void GetFamilyAppointment(PacketReader& in);
    void GetFamilyQuit(PacketReader& in);
    void GetFamilyLog(PacketReader& in);
    void GetFamilyLevelUp(PacketReader& in);
    void GetFamilyBlessInfo(PacketReader& in);
    static void GetFamilyBless(PacketReader& in);
    void GetFamilyAnnouncement(PacketReader& in);
    void GetFamilyBroadCast(PacketReader& in);
    void GetFamilyChangeName(PacketReader& in);
    void GetFamilyEmpeachInfo(PacketReader& in);
    void GetFamilyEmpeach(PacketReader& in);
    void GetFamilyEmpeachVote(PacketReader& in);
    void setHeroGuild(uint64_t familyId, const std::string& name);

    bool isSentToPray_ = false;                                    // at his next visit to the guild's map
    std::string pendingName_, pendingDeclaration_, pendingRules_;  // sent, and not repeated by the reply
};

extern FamilyData g_FamilyData;

}  // namespace zav
