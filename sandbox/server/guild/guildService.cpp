// Finding, founding, joining and running a guild, its vote on an absent leader, and the prayer.
#include "activity/helper/tiles.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/guild/guilds.h"

#include <algorithm>
#include <set>
#include <span>

namespace zav::sandbox {

namespace {

enum Result : uint16_t {
    kDone = 0,
    kFailed = 1,
    kNoGold = 2,
    kNoSilver = 3,
    kLevelTooLow = 4,
    kVipTooLow = 5,
    kNoPrayerLeft = 2021,
    kNameTaken = 2030,
    kGuildFull = 2031,
    kHasGuild = 2034,
    kNoSuchGuild = 2035,
    kNoSuchMember = 2036,
    kVoteRuns = 2047,
};
constexpr int kVoteSeconds = 120, kCriticalPrayer = 3;  // of the day
constexpr size_t kMatesWhoAgree = 3;                    // at once; one more is against it

struct GuildLife {
    static constexpr const char* key = "guild";
    std::set<uint64_t> applications;
    uint32_t contribution = 0;
    int prayed = 0;  // today
    SAVED(applications, contribution, prayed)
};

GuildLife& lifeOf(Visit& visit) { return visit.kept<GuildLife>(); }
XmlRow settings() { return worldTable("family").child(1); }
XmlRow levelRow(int level) { return rowWith(worldTable("family").child(2), "familylevel", level); }
size_t memberLimit(const Guild& guild) { return levelRow(guild.level)["familynumbers"]; }

bool isNameTaken(Visit& visit, const std::string& name)
{
    return std::ranges::count(allGuilds(visit.realm), name, &Guild::name) > 0;
}

// The hero's guild, when he holds this office or a higher one in it. Otherwise the request is refused.
Guild* guildFor(Visit& visit, uint16_t code, Office least = Office::member)
{
    Guild* guild = guildOf(visit);
    if (guild && officeOf(visit) >= least) return guild;
    visit.refuse(code, guild ? kOfficeTooLow : kNoGuild);
    return nullptr;
}

void note(Visit& visit, Guild& guild, GuildMessage message, std::vector<std::string> values)
{
    guild.note({visit.now(), message, std::move(values)});
}

void removeMember(Realm& realm, Guild& guild, uint64_t id)
{
    std::erase_if(guild.roster, [id](const GuildMember& one) { return one.id == id; });
    Role* role = realm.find(id);
    if (!role) return;
    role->guildId = 0;
    role->guildName.clear();
}

void makeLeader(Guild& guild, GuildMember& successor)
{
    guild.leader().office = Office::member;
    successor.office = Office::leader;
}

// --- records

void writeGuild(Request& out, Guild& guild, size_t rank)
{
    uint32_t given = 0;
    for (const GuildMember& one : guild.roster) given += one.given;
    out.u64(guild.id).text(guild.name).text(guild.badge).u64(guild.leader().id).text(guild.leader().name);
    out.u32(guild.funds).u32(given).u8(guild.level).u8(guild.roster.size()).u8(memberLimit(guild));
    out.u32(uint32_t(rank)).text(guild.declaration);
}

void writeMembers(Request& out, std::span<const GuildMember> members)
{
    out.u8(members.size());
    for (const GuildMember& one : members) {
        out.u64(one.id).text(one.name).u8(unsigned(one.office)).u32(one.templateId).u8(one.level);
        out.u32(one.prestige).u32(one.arenaRank).u32(one.givenToday).u32(one.given).u32(one.secondsAway);
    }
}

void sendOwnGuild(Visit& visit, uint16_t code, Guild& guild)
{
    joinGuild(guild, visit.role());  // he has grown since
    const auto& all = allGuilds(visit.realm);
    Request& reply = visit.send(code);
    reply.u16(kDone);
    writeGuild(reply, guild, size_t(std::ranges::find(all, guild.id, &Guild::id) - all.begin()) + 1);
    reply.u8(guild.mayRename).u8(0).u8(0);
    writeMembers(reply, guild.roster);
}

struct Page {  // the last one stands in for those after it; of nothing there is page 0
    size_t number, count, first, size;
    Page(size_t entries, size_t perPage, size_t asked)
    {
        perPage = std::max<size_t>(perPage, 1);
        count = (entries + perPage - 1) / perPage;
        number = std::min(std::max<size_t>(asked, 1), count);
        first = number == 0 ? 0 : (number - 1) * perPage;
        size = std::min(perPage, entries - first);
    }
};

// --- without a guild

void listGuilds(PacketReader& in, Visit& visit)
{
    auto& all = allGuilds(visit.realm);
    const Page page{all.size(), in.u8(), in.u8()};
    Request& reply = visit.send(602);
    reply.u16(kDone).u8(page.number).u8(page.count).u8(page.size);
    for (size_t i = page.first; i < page.first + page.size; ++i) {
        writeGuild(reply, all[i], i + 1);
        reply.u8(!lifeOf(visit).applications.contains(all[i].id));
    }
}

void apply(PacketReader& in, Visit& visit)
{
    Guild* guild = findGuild(visit.realm, in.u64());
    Role& hero = visit.role();
    if (!guild) return visit.refuse(603, kNoSuchGuild);
    if (hero.guildId != 0) return visit.refuse(603, kHasGuild);
    if (hero.level < int(settings()["joinfamilyneedlevel"])) return visit.refuse(603, kLevelTooLow);
    lifeOf(visit).applications.insert(guild->id);
    visit.send(603).u16(kDone).u64(guild->id);
    if (guild->id != kOpenGuild) return;

    lifeOf(visit).applications.clear();
    joinGuild(*guild, hero);
    note(visit, *guild, kJoined, {hero.name});
    visit.send(616).u64(hero.id).u8(0).u64(guild->id).text(guild->name);
}

void withdraw(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    if (!lifeOf(visit).applications.erase(id)) return visit.refuse(604, kFailed);
    visit.send(604).u16(kDone).u64(id);
}

void found(PacketReader& in, Visit& visit)
{
    const std::string name = in.text(), badge = in.text();
    const bool paysSilver = in.flag();
    if (visit.role().guildId != 0) return visit.refuse(601, kHasGuild);
    if (visit.role().level < int(settings()["createfamilyneedlevel"])) return visit.refuse(601, kLevelTooLow);
    if (isNameTaken(visit, name)) return visit.refuse(601, kNameTaken);
    if (paysSilver && !visit.pay(&Role::silver, settings()["createusemoney"])) return visit.refuse(601, kNoSilver);
    if (!paysSilver && !visit.pay(&Role::gold, settings()["createusegold"])) return visit.refuse(601, kNoGold);
    lifeOf(visit).applications.clear();
    sendOwnGuild(visit, 601, foundGuild(visit.realm, visit.role(), name, badge));
}

// --- as a member

void tellOwnGuild(PacketReader& in, Visit& visit)
{
    in.u8();
    if (Guild* guild = guildFor(visit, 600)) sendOwnGuild(visit, 600, *guild);
}

void tellTexts(PacketReader&, Visit& visit)
{
    if (const Guild* guild = guildFor(visit, 615)) visit.send(615).u16(kDone).text(guild->declaration).text(guild->rules);
}

void tellLog(PacketReader& in, Visit& visit)
{
    const auto log = GuildLog(in.u8());
    const Guild* guild = guildFor(visit, 611);
    if (!guild) return;
    std::vector<GuildLogLine> lines = guild->lines;
    std::erase_if(lines, [log](const GuildLogLine& line) { return line.log() != log; });
    visit.send(611).u16(kDone).u8(lines.size()).list(lines, [&](Request& out, const GuildLogLine& line) {
        out.u32(uint32_t(line.time)).u16(line.message).u8(line.values.size() + 1).text(std::to_string(visit.now() - line.time));
        for (const std::string& value : line.values) out.text(value);
    });
}

// A leader leaves last, and his guild ends with him.
void quit(PacketReader&, Visit& visit)
{
    Guild* guild = guildFor(visit, 610);
    if (!guild) return;
    if (officeOf(visit) == Office::leader && guild->roster.size() > 1) return visit.refuse(610, kFailed);
    removeMember(visit.realm, *guild, visit.role().id);
    note(visit, *guild, kLeft, {visit.role().name});
    std::erase_if(allGuilds(visit.realm), [](const Guild& one) { return one.roster.empty(); });
    visit.send(610).u16(kDone);
}

// --- in office

void changeTexts(PacketReader& in, Visit& visit)
{
    const std::string declaration = in.text(), rules = in.text();
    Guild* guild = guildFor(visit, 605, Office::elder);
    if (!guild) return;
    guild->declaration = declaration;
    guild->rules = rules;
    visit.send(605).u16(kDone);
}

void listApplicants(PacketReader& in, Visit& visit)
{
    const uint8_t kind = in.u8(), perPage = in.u8(), asked = in.u8();
    const Guild* guild = guildFor(visit, 607, Office::elder);
    if (!guild) return;
    const Page page(guild->applicants.size(), perPage, asked);
    Request& reply = visit.send(607);
    reply.u16(kDone).u8(kind).u8(page.number).u8(page.count);
    writeMembers(reply, std::span(guild->applicants).subspan(page.first, page.size));
}

void answerApplicant(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    const bool isRefused = in.flag();
    Guild* guild = guildFor(visit, 606, Office::elder);
    if (!guild) return;
    const auto applicant = std::ranges::find(guild->applicants, id, &GuildMember::id);
    if (applicant == guild->applicants.end()) return visit.refuse(606, kNoSuchMember);
    if (!isRefused) {
        if (guild->roster.size() >= memberLimit(*guild)) return visit.refuse(606, kGuildFull);
        guild->roster.push_back(*applicant);
        note(visit, *guild, kJoined, {applicant->name});
    }
    guild->applicants.erase(applicant);
    visit.send(606).u16(kDone).u64(id).u8(isRefused);
}

void dismiss(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    Guild* guild = guildFor(visit, 608, Office::elder);
    if (!guild) return;
    const GuildMember* member = guild->member(id);
    if (!member) return visit.refuse(608, kNoSuchMember);
    if (member->office != Office::member) return visit.refuse(608, kOfficeTooLow);
    note(visit, *guild, kDismissed, {member->name});
    removeMember(visit.realm, *guild, id);
    visit.send(608).u16(kDone).u64(id);
}

void appoint(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    const auto office = Office(in.u8());
    Guild* guild = guildFor(visit, 609, Office::leader);
    if (!guild) return;
    GuildMember* member = guild->member(id);
    if (!member || id == visit.role().id || office > Office::leader) return visit.refuse(609, kNoSuchMember);
    const bool isRemoved = office == Office::member;
    note(visit, *guild, isRemoved ? kRemoved : kAppointed,
         {member->name, std::to_string(int(isRemoved ? member->office : office))});
    if (office == Office::leader) makeLeader(*guild, *member);
    member->office = office;
    visit.send(609).u16(kDone).u64(id).u8(unsigned(office));
}

void levelUp(PacketReader&, Visit& visit)
{
    Guild* guild = guildFor(visit, 612, Office::leader);
    if (!guild) return;
    const uint32_t price = levelRow(guild->level)["needfamilymoney"];
    if (!levelRow(guild->level + 1)) return visit.refuse(612, kFailed);
    if (guild->funds < price) return visit.refuse(612, kTooLittleFunds);
    visit.send(612).u16(kDone).u8(++guild->level).u32(guild->funds -= price);
}

void renameGuild(PacketReader& in, Visit& visit)
{
    const std::string name = in.text();
    Guild* guild = guildFor(visit, 628, Office::leader);
    if (!guild) return;
    if (!guild->mayRename) return visit.refuse(628, kFailed);
    if (isNameTaken(visit, name)) return visit.refuse(628, kNameTaken);
    guild->name = visit.role().guildName = name;
    guild->mayRename = false;
    visit.send(628).u16(kDone);
}

// --- the vote. Who has started it takes the leader's place when more agree than not.

enum VoteState : uint8_t { kImpossible, kPossible, kRunning };

VoteState voteState(Guild& guild)
{
    if (guild.vote.endsAt != 0) return kRunning;
    return guild.leader().secondsAway >= uint32_t(settings()["offline_time"]) ? kPossible : kImpossible;
}

unsigned votes(const Guild& guild, bool agrees)
{
    return unsigned(std::ranges::count_if(guild.vote.agrees, [=](const auto& vote) { return vote.second == agrees; }));
}

void endVote(Visit& visit)
{
    Guild* guild = guildOf(visit);
    if (!guild || guild->vote.endsAt == 0 || visit.now() < guild->vote.endsAt) return;
    GuildMember* starter = guild->member(guild->vote.starter);
    if (starter && votes(*guild, true) > votes(*guild, false)) {
        makeLeader(*guild, *starter);
        note(visit, *guild, kAppointed, {starter->name, "2"});
    }
    guild->vote = {};
}

void tellVote(PacketReader&, Visit& visit)
{
    endVote(visit);
    Guild* guild = guildFor(visit, 629);
    if (!guild) return;
    const GuildVote& vote = guild->vote;
    const GuildMember* starter = guild->member(vote.starter);
    Request& reply = visit.send(629);
    reply.u16(kDone).u8(voteState(*guild)).u32(guild->leader().secondsAway);
    reply.u32(visit.secondsUntil(vote.endsAt)).u8(!vote.agrees.contains(visit.role().id));
    reply.u8(votes(*guild, true)).u8(votes(*guild, false)).u64(vote.starter).text(starter ? starter->name : "");
}

void startVote(PacketReader&, Visit& visit)
{
    Guild* guild = guildFor(visit, 630);
    if (!guild) return;
    if (voteState(*guild) != kPossible) return visit.refuse(630, voteState(*guild) == kRunning ? kVoteRuns : kFailed);
    const Role& hero = visit.role();
    GuildVote& vote = guild->vote = {.endsAt = visit.now() + kVoteSeconds, .starter = hero.id};
    for (const GuildMember& mate : guild->roster)
        if (const size_t cast = vote.agrees.size();
            cast <= kMatesWhoAgree && mate.id != hero.id && mate.office != Office::leader)
            vote.agrees[mate.id] = cast < kMatesWhoAgree;
    visit.send(630).u16(kDone).u8(kRunning).u32(kVoteSeconds).u64(hero.id).text(hero.name);
}

void castVote(PacketReader& in, Visit& visit)
{
    const bool agrees = in.flag();
    Guild* guild = guildFor(visit, 631);
    if (!guild) return;
    if (voteState(*guild) != kRunning || !guild->vote.agrees.emplace(visit.role().id, agrees).second)
        return visit.refuse(631, kFailed);
    visit.send(631).u16(kDone).u8(votes(*guild, true)).u8(votes(*guild, false));
}

// --- the prayer

XmlRow prayerTable(int section) { return worldTable("family_pray").child(section); }

// Of rows that rise by level, the last one that the hero has reached.
uint32_t insightFor(XmlRow rows, int level)
{
    uint32_t insight = 0;
    for (XmlRow row : rows)
        if (int(row["level"]) <= level) insight = row["esoteric"];
    return insight;
}

void tellPrayers(PacketReader&, Visit& visit)
{
    if (guildFor(visit, 613)) visit.send(613).u16(kDone).u8(unsigned(prayersLeft(visit)));
}

void pray(PacketReader& in, Visit& visit)
{
    const bool isFree = in.flag();
    Guild* guild = guildFor(visit, 614);
    if (!guild) return;
    const int number = lifeOf(visit).prayed + 1;
    if (prayersLeft(visit) == 0) return visit.refuse(614, kNoPrayerLeft);
    if (!isFree && visit.role().vipLevel < uint32_t(prayerTable(1)["goldneedviplevel"])) return visit.refuse(614, kVipTooLow);
    if (!isFree && !visit.pay(&Role::gold, rowWith(prayerTable(6), "time", number)["usegold"]))
        return visit.refuse(614, kNoGold);

    const bool isCritical = !isFree || number == kCriticalPrayer;
    const XmlRow income = rowWith(prayerTable(isCritical ? 4 : 2), "familylevel", guild->level);
    const uint32_t funds = income["familymoney"], contribution = income["contribution"],
                   insight = insightFor(prayerTable(isCritical ? 5 : 3), visit.role().level);
    lifeOf(visit).prayed = number;
    guild->funds += funds;
    note(visit, *guild, kGave, {visit.role().name, std::to_string(funds)});
    visit.send(614).u16(kDone).u8(isCritical).u8(unsigned(prayersLeft(visit))).u8(0).u32(funds).u32(contribution).u32(insight);
    visit.give(RewardType::guildContribution, contribution);
    visit.add(&Role::insight, insight);
    countDeed(visit, Deed::prayer);
}

HubTile prayerTile(Visit& visit) { return {.count = uint8_t(lifeOf(visit).prayed), .limit = prayerTable(1)["time"]}; }

// --- the role

GuildMember* heroAsMember(Visit& visit)
{
    Guild* guild = guildOf(visit);
    return guild ? guild->member(visit.role().id) : nullptr;
}

void contribute(Visit& visit, const RewardVO& reward)
{
    lifeOf(visit).contribution += reward.count;
    GuildMember* hero = heroAsMember(visit);
    if (!hero) return;
    hero->givenToday += reward.count;
    hero->given += reward.count;
}

void beginDay(Visit& visit)
{
    lifeOf(visit).prayed = 0;
    if (GuildMember* hero = heroAsMember(visit)) hero->givenToday = 0;
}

// Whoever has set Role::guildId by hand finds him among the members.
void enter(Visit& visit)
{
    if (Guild* guild = guildOf(visit)) joinGuild(*guild, visit.role());
}

void equipVeteran(Role& role, Realm& realm)
{
    constexpr uint32_t kContribution = 2600;
    Guild& guild = foundGuild(realm, role, "青溪会", "1_3112262_2_16769658");
    guild.level = 2;
    guild.funds = 460'000;
    guild.declaration = "青溪镇的老朋友都在这里，一起守住我们的据点。";
    guild.leader().given = 3 * kContribution;
    contributionOf(role) = kContribution;
}

}  // namespace

uint32_t& contributionOf(Role& role) { return role.part<GuildLife>().contribution; }
int prayersLeft(Visit& visit) { return std::max(int(prayerTable(1)["time"]) - lifeOf(visit).prayed, 0); }

const Service& guildService()
{
    static const Service service{
        .handlers = {{600, tellOwnGuild}, {601, found},           {602, listGuilds},     {603, apply},       {604, withdraw},
                     {605, changeTexts},  {606, answerApplicant}, {607, listApplicants}, {608, dismiss},     {609, appoint},
                     {610, quit},         {611, tellLog},         {612, levelUp},        {613, tellPrayers}, {614, pray},
                     {615, tellTexts},    {628, renameGuild},     {629, tellVote},       {630, startVote},   {631, castVote}},
        .veteran = equipVeteran,
        .entering = enter,
        .newDay = beginDay,
        .tick = endVote,
        .gifts = {{RewardType::guildContribution, contribute}},
        .tiles = {{int(GuildActivity::prayer), prayerTile}},
    };
    return service;
}

}  // namespace zav::sandbox
