#include "sandbox/server/guild/guilds.h"

#include "sandbox/server/Visit.h"
#include "sandbox/server/mainui/players.h"

#include <algorithm>
#include <array>

namespace zav::sandbox {

namespace {

constexpr size_t kLongestLog = 100, kFoundedMates = 7, kFoundedApplicants = 7;
constexpr uint32_t kFoundedFunds = 180'000;
constexpr uint64_t kFirstStranger = 900'000;

constexpr std::array kPlaces{"听雨", "赤霞", "苍松", "流萤", "北斗", "寒江", "落樱", "孤峰", "长风", "白鹭", "映雪"};
constexpr std::array kHouses{"阁", "山庄", "同盟", "堂", "别院"};
constexpr std::array kMoods{"逍遥", "沉默的", "追风", "山间", "月下", "爱笑的", "独行", "无名", "早起的", "踏雪", "江南"};
constexpr std::array kCallings{"樵夫", "小刀", "琴客", "游侠", "茶童", "渔翁", "画师",
                               "药童", "棋手", "镖师", "书生", "酒客", "信使"};
constexpr std::array kDeclarations{"每晚八点一起打首领，欢迎常在线的朋友加入，有问必答，不让新人掉队。", "慢慢玩，开心就好。",
                                   "据点必争，寸土不让！", "白天各忙各的，晚上回来喝茶聊天，顺便祈个福。"};
constexpr std::array kDarkColours{0xB8322A, 0x24508F, 0x2F7D46, 0x6A3590, 0x1F7A80, 0x8A4B1E, 0x3A3F52};
constexpr std::array kLightColours{0xFFE27A, 0xFFFFFF, 0xA8E6FF, 0xFFC2CE};

struct Guilds {
    static constexpr const char* key = "guilds";
    std::deque<Guild> all;
    uint64_t lastId = kSampleGuilds;
    SAVED(all, lastId)
};

template <class Choices>
auto pick(const Choices& choices, uint64_t number)
{
    return choices[number % choices.size()];
}

uint32_t powerOf(uint64_t id, uint8_t level) { return level * 310u + uint32_t(id % 97); }

// Those whose equipment can be seen, and who may become friends. The number is a position among them.
GuildMember knownPlayer(size_t number)
{
    const SamplePlayer& one =
        number < kSamplePlayers.size() ? kSamplePlayers[number] : kGuildPlayers.at(number - kSamplePlayers.size());
    return {.id = one.id,
            .name = one.name,
            .templateId = one.templateId,
            .level = one.level,
            .power = powerOf(one.id, one.level),
            .prestige = one.prestige,
            .arenaRank = one.arenaRank,
            .givenToday = one.level * 5u,
            .given = one.prestige * 2,
            .secondsAway = one.secondsAway};
}

GuildMember stranger(uint64_t guildId, uint32_t seat)
{
    const auto number = uint32_t(guildId * 17 + seat);
    const auto level = uint8_t(48 - guildId / 2 - seat % 4);
    return {.id = kFirstStranger + guildId * 100 + seat,
            .name = std::string(pick(kMoods, number)) + pick(kCallings, number),
            .templateId = number % 6 + 1,
            .level = level,
            .power = powerOf(number, level),
            .prestige = level * 70u,
            .arenaRank = number,
            .givenToday = level * 2u,
            .given = uint32_t(9000 - guildId * 140 - seat * 35),
            .secondsAway = 300 * (seat + 1)};
}

// The first leads, the next two are elders.
void giveOffices(Guild& guild)
{
    guild.roster[0].office = Office::leader;
    guild.roster[1].office = guild.roster[2].office = Office::elder;
}

void writeHistory(Guild& guild, int64_t now)
{
    int64_t age = int64_t(guild.roster.size()) * 3 * kHour;
    for (const GuildMember& one : guild.roster) {
        guild.note({now - age, kJoined, {one.name}});
        if (one.office == Office::elder) guild.note({now - age + kHour, kAppointed, {one.name, "1"}});
        guild.note({now - age / 20, kGave, {one.name, std::to_string(one.level * 20)}});
        age -= 3 * kHour;
    }
    guild.note({now - 3 * kDay, kFought, {"0", "2", "0", "赤霞山庄", "3", "5"}});
    guild.note({now - kDay, kFought, {"1", "1", "1", "苍松同盟", "6", "2"}});
}

Guild sampleGuild(uint64_t id)
{
    const uint64_t number = id - 1;
    Guild guild{.id = id,
                .name = std::string(pick(kPlaces, number)) + pick(kHouses, number),
                .badge = std::to_string(number % 5 + 1) + "_" + std::to_string(pick(kDarkColours, number)) + "_" +
                         std::to_string(number * 3 % 8 + 1) + "_" + std::to_string(pick(kLightColours, number)),
                .declaration = pick(kDeclarations, number),
                .rules = "每天记得祈福；据点战听从长老的安排。",
                .level = uint8_t(id <= 6    ? 3
                                 : id <= 25 ? 2
                                            : 1),
                .funds = uint32_t(640'000 / id)};
    const auto seats = uint32_t(id <= 10 ? 10 - id / 3 : 3 + id % 3);
    for (uint32_t seat = 0; seat < seats; ++seat)
        guild.roster.push_back(id == kOpenGuild ? knownPlayer((seat + 2) % seats) : stranger(id, seat));
    if (id == kOpenGuild)
        guild.roster[0] = knownPlayer(kFoundedMates + kFoundedApplicants);  // who is in no guild that a role founds
    giveOffices(guild);
    return guild;
}

Guilds& guildsOf(Realm& realm)
{
    Guilds& guilds = realm.part<Guilds>();
    if (!guilds.all.empty()) return guilds;
    for (uint64_t id = 1; id <= kSampleGuilds; ++id) guilds.all.push_back(sampleGuild(id));
    guilds.all.front().leader().secondsAway = 10 * kDay;
    writeHistory(guilds.all.front(), realm.now());
    return guilds;
}

}  // namespace

GuildLog GuildLogLine::log() const
{
    if (message == kFought) return GuildLog::wars;
    return message == kGave ? GuildLog::gifts : GuildLog::members;
}

GuildMember* Guild::member(uint64_t roleId)
{
    const auto found = std::ranges::find(roster, roleId, &GuildMember::id);
    return found == roster.end() ? nullptr : &*found;
}

GuildMember& Guild::leader() { return *std::ranges::max_element(roster, {}, &GuildMember::office); }

void Guild::note(GuildLogLine line)
{
    lines.insert(lines.begin(), std::move(line));
    if (lines.size() > kLongestLog) lines.pop_back();
}

std::deque<Guild>& allGuilds(Realm& realm) { return guildsOf(realm).all; }

Guild* findGuild(Realm& realm, uint64_t id)
{
    auto& all = allGuilds(realm);
    const auto found = std::ranges::find(all, id, &Guild::id);
    return found == all.end() ? nullptr : &*found;
}

Guild* guildOf(Visit& visit) { return findGuild(visit.realm, visit.role().guildId); }

Office officeOf(Visit& visit)
{
    Guild* guild = guildOf(visit);
    const GuildMember* hero = guild ? guild->member(visit.role().id) : nullptr;
    return hero ? hero->office : Office::member;
}

Guild& foundGuild(Realm& realm, Role& founder, const std::string& name, const std::string& badge)
{
    Guilds& guilds = guildsOf(realm);
    Guild& guild = guilds.all.emplace_back(Guild{.id = ++guilds.lastId,
                                                 .name = name,
                                                 .badge = badge,
                                                 .declaration = "新家族刚刚成立，欢迎加入！",
                                                 .rules = "互相帮助，和气生财。",
                                                 .funds = kFoundedFunds,
                                                 .mayRename = true});
    joinGuild(guild, founder);
    for (size_t i = 0; i < kFoundedMates + kFoundedApplicants; ++i)
        (i < kFoundedMates ? guild.roster : guild.applicants).push_back(knownPlayer(i));
    giveOffices(guild);
    writeHistory(guild, realm.now());
    return guild;
}

void joinGuild(Guild& guild, Role& role)
{
    role.guildId = guild.id;
    role.guildName = guild.name;
    if (!guild.member(role.id)) guild.roster.push_back({.id = role.id, .arenaRank = 11});
    GuildMember& hero = *guild.member(role.id);
    hero.name = role.name;
    hero.templateId = role.templateId;
    hero.level = role.level;
    hero.power = role.power;
    hero.prestige = role.fame;
}

}  // namespace zav::sandbox
