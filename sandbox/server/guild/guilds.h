#pragma once
// The guilds of the practice server, for other services. There are 55 made-up ones, with the ids 1 to 55: the first takes
// everybody in at once, and its leader has been away for ten days. A guild that a role founds comes with made-up members and
// applicants; the veteran leads one. Role::guildId says whose member a role is.
//
//     Guild* guild = guildOf(visit);
//     if (!guild) return visit.refuse(930, kNoGuild);
//     visit.give(RewardType::guildContribution, 50);  // to spend, and for his line in the member list
#include "sandbox/server/saved.h"

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

namespace zav::sandbox {

class Realm;
class Visit;
struct Role;

inline constexpr uint64_t kOpenGuild = 1, kSampleGuilds = 55;
inline constexpr uint16_t kNoGuild = 2082, kOfficeTooLow = 2032, kTooLittleFunds = 2033;  // results that have a text

enum class Office : uint8_t { member, elder, leader };

struct GuildMember {
    uint64_t id = 0;
    std::string name = {};
    Office office = Office::member;
    uint32_t templateId = 0;
    uint8_t level = 0;
    uint32_t power = 0, prestige = 0, arenaRank = 0;
    uint32_t givenToday = 0, given = 0;  // contribution
    uint32_t secondsAway = 0;
    SAVED(id, name, office, templateId, level, power, prestige, arenaRank, givenToday, given, secondsAway)
};

enum class GuildLog : uint8_t { members, gifts, wars };

enum GuildMessage : uint16_t {
    kGave = 19,
    kJoined,
    kLeft,
    kAppointed,
    kRemoved,
    kDismissed = 42,
    kFought
};  // Config/messages.xml

struct GuildLogLine {
    int64_t time = 0;
    GuildMessage message = kJoined;
    std::vector<std::string> values = {};  // from "[v2]" on: the first is the line's age
    SAVED(time, message, values)

    GuildLog log() const;  // in which it stands
};

struct GuildVote {       // on deposing the leader
    int64_t endsAt = 0;  // 0: there is none
    uint64_t starter = 0;
    std::map<uint64_t, bool> agrees = {};  // by member
    SAVED(endsAt, starter, agrees)
};

struct Guild {
    uint64_t id = 0;
    std::string name = {}, badge = {}, declaration = {}, rules = {};
    uint8_t level = 1;
    uint32_t funds = 0;
    bool mayRename = false;
    std::vector<GuildMember> roster = {}, applicants = {};
    std::vector<GuildLogLine> lines = {};  // the newest first
    GuildVote vote = {};
    SAVED(id, name, badge, declaration, rules, level, funds, mayRename, roster, applicants, lines, vote)

    GuildMember* member(uint64_t roleId);  // null when there is none
    GuildMember& leader();
    void note(GuildLogLine line);
};

std::deque<Guild>& allGuilds(Realm& realm);   // by rank
Guild* findGuild(Realm& realm, uint64_t id);  // null when there is none
Guild* guildOf(Visit& visit);                 // the same
Office officeOf(Visit& visit);                // without a guild: member
uint32_t& contributionOf(Role& role);         // what he has left to spend
int prayersLeft(Visit& visit);                // today

// None of these tells the client.
Guild& foundGuild(Realm& realm, Role& founder, const std::string& name, const std::string& badge);
void joinGuild(Guild& guild, Role& role);

}  // namespace zav::sandbox
