// The rebirth copies. A group opens when the one before it has a star, and its difficulties give a star each, in their order.
// Above the common one the first battle of each visit misses the condition. Some made-up players have been there before.
#include "map/MapMode.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/map/maps.h"

#include <algorithm>
#include <array>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1, tooLittleMoney = 2 };
enum Currency : uint8_t { insight = 1, gold };
constexpr uint8_t kDifficulties = 3;
constexpr uint16_t kBonusStep = 500;  // hundredths of a percent
constexpr uint32_t kUsualMonster = 2005;
constexpr const char *kCaps[] = {"atkmax", "defmax", "hpmax"}, *kPrices[] = {"coinbuyatks", "coinbuydefs", "coinbuyhps"};

struct Bonus {
    uint8_t purchases = 0;
    uint16_t value = 0;
    SAVED(purchases, value)
};

struct Effort {  // of the hero, for one group at one difficulty
    std::array<Bonus, 3> bonuses = {};
    uint64_t reportId = 0;  // of his victory
    SAVED(bonuses, reportId)
};

struct Rebirth {
    static constexpr const char* key = "rebirth";
    std::map<uint32_t, uint8_t> stars;  // by group
    std::map<uint32_t, Effort> efforts;
    bool isRewardTaken = false;  // today
    SAVED(stars, efforts, isRewardTaken)
};

struct Group {  // a row of the table
    uint32_t chapter, id, monster;
    int number;  // among all, from 0
    std::vector<uint32_t> copies = {};
};

struct Stage {
    const Group* group = nullptr;
    uint8_t difficulty = 0;

    uint32_t key() const { return group->id * 10 + difficulty; }
    uint32_t copyId() const { return group->copies[difficulty - 1u]; }
};

struct Run {
    Stage stage;  // that he looked at last: the groups share their copies, so it tells which one he enters
    int battles = 0;
};

struct Rival {
    const char* name;
    uint8_t templateId, level;
    uint32_t power;
    int groups;  // that he has cleared; three fewer at each higher difficulty
};
constexpr Rival kRivals[] = {{"听雨楼主", 3, 58, 26'400, 21}, {"半盏清茶", 2, 55, 23'100, 19}, {"南山樵夫", 1, 52, 19'800, 17},
                             {"灯下客", 6, 47, 15'200, 13},   {"满地落叶", 4, 41, 9'650, 10},  {"小寒", 2, 36, 7'320, 8},
                             {"石桥卖酒人", 5, 30, 5'480, 6}, {"阿禾", 1, 24, 3'150, 2}};

struct RivalReports {
    std::map<std::pair<const Rival*, uint32_t>, uint64_t> ids;  // by the stage's key
};

struct Victory {
    const Group* group = nullptr;
    uint64_t reportId = 0;
    std::string name = {};
    uint8_t level = 0;
    uint32_t power = 0;
};

XmlRow section(const char* name) { return worldTable("reborn").child(name); }

const std::vector<Group>& allGroups()
{
    static const std::vector<Group> all = [] {
        std::vector<Group> groups;
        for (XmlRow chapter : section("gamecopys")) {
            for (XmlRow row : chapter) {
                const uint32_t picture = row["pictype"];
                groups.push_back({chapter["chapterid"], row["groupid"], picture ? picture : kUsualMonster, int(groups.size())});
                for (XmlRow copy : row) groups.back().copies.push_back(copy["subdungeon"]);
            }
        }
        return groups;
    }();
    return all;
}

uint8_t& starsOf(Visit& visit, const Group& group) { return visit.kept<Rebirth>().stars[group.id]; }
Effort& effortFor(Visit& visit, const Stage& stage) { return visit.kept<Rebirth>().efforts[stage.key()]; }
bool isOpen(Visit& visit, const Group& group)
{
    return group.number == 0 || starsOf(visit, allGroups()[group.number - 1u]) > 0;
}
bool isCleared(Visit& visit, const Stage& stage) { return stage.difficulty <= starsOf(visit, *stage.group); }
bool isNext(Visit& visit, const Stage& stage) { return stage.group && stage.difficulty == starsOf(visit, *stage.group) + 1; }

int allStars(Visit& visit)
{
    int stars = 0;
    for (const Group& group : allGroups()) stars += starsOf(visit, group);
    return stars;
}

// Without a group when there is no such stage, or it is not open.
Stage readStage(PacketReader& in, Visit& visit)
{
    const uint32_t chapter = in.u32(), id = in.u32();
    const uint8_t difficulty = in.u8();
    for (const Group& group : allGroups())
        if (group.chapter == chapter && group.id == id && isOpen(visit, group) && difficulty >= 1 &&
            difficulty <= group.copies.size())
            return {&group, difficulty};
    return {};
}

Battle battleFor(const Stage& stage, Side attacker, int level, Outcome outcome)
{
    return {.type = kRebirthFight,
            .rebirthCopyId = stage.copyId(),
            .attacker = std::move(attacker),
            .defender = monsterSide(stage.group->monster, level + 2 * stage.difficulty),
            .outcome = outcome};
}

// --- who has been there

int groupsClearedBy(const Rival& rival, uint8_t difficulty)
{
    return std::min(rival.groups - 3 * (difficulty - 1), int(allGroups().size()));
}

Victory victoryOf(Visit& visit, const Rival& rival, const Stage& stage)
{
    uint64_t& id = visit.passing<RivalReports>().ids[{&rival, stage.key()}];
    if (id == 0) {
        const Side side = rivalSide(700 + uint64_t(&rival - kRivals), rival.name, rival.templateId, rival.level);
        id = fight(visit.realm, battleFor(stage, side, rival.level / 2, Outcome::won)).reportId;
    }
    return {stage.group, id, rival.name, rival.level, rival.power};
}

Victory ownVictory(Visit& visit, const Stage& stage)
{
    const Role& hero = visit.role();
    uint64_t& id = effortFor(visit, stage).reportId;
    if (!keptReport(visit.realm, id))
        id = fight(visit.realm, battleFor(stage, sideOf(visit.role()), hero.level, Outcome::won)).reportId;
    return {stage.group, id, hero.name, hero.level, hero.power};
}

// The first and the latest; both empty when there was none.
std::array<Victory, 2> victoriesAt(Visit& visit, const Stage& stage)
{
    const auto passed = std::ranges::count_if(
        kRivals, [&](const Rival& rival) { return groupsClearedBy(rival, stage.difficulty) > stage.group->number; });
    const bool heroPassed = isCleared(visit, stage);
    if (passed == 0 && !heroPassed) return {};
    const Victory latest = heroPassed ? ownVictory(visit, stage) : victoryOf(visit, kRivals[passed - 1], stage);
    return {passed > 0 ? victoryOf(visit, kRivals[0], stage) : latest, latest};
}

void writeVictory(Request& out, const Victory& one) { out.u64(one.reportId).text(one.name).u8(one.level).u32(one.power); }

void sendRanking(PacketReader& in, Visit& visit)
{
    const uint8_t difficulty = in.u8();
    if (difficulty < 1 || difficulty > kDifficulties) return visit.refuse(1204, failed);
    std::vector<Victory> ranking;
    for (const Rival& rival : kRivals)
        if (const int cleared = groupsClearedBy(rival, difficulty); cleared > 0)
            ranking.push_back(victoryOf(visit, rival, {&allGroups()[cleared - 1u], difficulty}));
    const auto own = std::find_if(allGroups().rbegin(), allGroups().rend(), [&](const Group& group) {
        return isCleared(visit, {&group, difficulty});
    });
    if (own != allGroups().rend()) ranking.push_back(ownVictory(visit, {&*own, difficulty}));
    visit.send(1204).u16(done).u8(difficulty).u8(ranking.size()).list(ranking, [](Request& out, const Victory& one) {
        out.u32(one.group->chapter).u32(one.group->id);
        writeVictory(out, one);
    });
}

// --- the lists

void writeStars(Request& out, const std::map<uint32_t, uint8_t>& stars)
{
    out.u8(stars.size());
    for (const auto& [id, count] : stars) out.u32(id).u8(count);
}

// A chapter has the stars of its weakest group.
void sendChapters(PacketReader&, Visit& visit)
{
    std::map<uint32_t, uint8_t> chapters;
    for (const Group& group : allGroups()) {
        uint8_t& stars = chapters.try_emplace(group.chapter, kDifficulties).first->second;
        stars = std::min(stars, starsOf(visit, group));
    }
    Request& reply = visit.send(1200);
    reply.u32(0).u16(unsigned(allStars(visit))).u8(visit.kept<Rebirth>().isRewardTaken);
    writeStars(reply, chapters);
}

void sendGroups(PacketReader& in, Visit& visit)
{
    const uint32_t chapter = in.u32();
    std::map<uint32_t, uint8_t> groups;
    for (const Group& group : allGroups())
        if (group.chapter == chapter && isOpen(visit, group)) groups[group.id] = starsOf(visit, group);
    if (groups.empty()) return visit.refuse(1201, failed);
    Request& reply = visit.send(1201);
    reply.u16(done);
    writeStars(reply, groups);
}

void giveStarReward(PacketReader&, Visit& visit)
{
    const uint32_t pills = rowWith(section("starrewards"), "starnum", allStars(visit))["rewardnum"];
    if (pills == 0 || std::exchange(visit.kept<Rebirth>().isRewardTaken, true)) return visit.refuse(1205, failed);
    visit.give(RewardType::shadowPill, pills);
    visit.send(1205).u16(done);
}

// --- one stage

void sendStage(Visit& visit, uint16_t code, const Stage& stage)
{
    Request& reply = visit.send(code);
    reply.u16(done).u32(stage.group->id).u8(stage.difficulty);
    if (code == 1202) reply.list(victoriesAt(visit, stage), writeVictory);
    reply.u8(isCleared(visit, stage));
    for (const Bonus& bonus : effortFor(visit, stage).bonuses) reply.u8(bonus.purchases).u16(bonus.value);
}

void showStage(PacketReader& in, Visit& visit)
{
    const Stage stage = readStage(in, visit);
    if (!stage.group) return visit.refuse(1202, failed);
    visit.passing<Run>() = {stage};
    sendStage(visit, 1202, stage);
}

uint32_t goldPrice(size_t kind, const Bonus& bonus)
{
    uint32_t price = 0;
    for (XmlRow step : section("coinbuybuff").child(kPrices[kind]))
        if (int(step["times"]) <= bonus.purchases + 1) price = step["ccostnum"];
    return price;
}

void buyBonus(PacketReader& in, Visit& visit)
{
    const Stage stage = readStage(in, visit);
    const uint8_t currency = in.u8(), wanted = in.u8();
    if (!isNext(visit, stage)) return visit.refuse(1203, failed);
    auto& bonuses = effortFor(visit, stage).bonuses;
    std::vector<size_t> kinds;
    for (size_t kind = 0; kind < bonuses.size(); ++kind)
        if (bonuses[kind].value < int(section("configs").child(1)[kCaps[kind]]) && (currency == insight || kind + 1 == wanted))
            kinds.push_back(kind);
    if (kinds.empty()) return visit.refuse(1203, failed);

    const size_t kind = kinds[size_t(visit.realm.roll(int(kinds.size())))];
    const bool isPaid = currency == insight ? visit.pay(&Role::insight, section("randombuys").child(1)["ccostnum"])
                                            : visit.pay(&Role::gold, goldPrice(kind, bonuses[kind]));
    if (!isPaid) return visit.refuse(1203, tooLittleMoney);
    bonuses[kind].value += kBonusStep;
    if (currency != insight) ++bonuses[kind].purchases;
    sendStage(visit, 1203, stage);
}

// --- its map

uint16_t admit(Visit& visit, uint32_t, uint32_t copyId)
{
    const Stage& stage = visit.passing<Run>().stage;
    return isNext(visit, stage) && stage.copyId() == copyId ? done : failed;
}

void beginRun(Visit& visit)
{
    Run& run = visit.passing<Run>();
    run.battles = 0;
    if (run.stage.group) addMonster(visit, run.stage.group->monster, 13, 3);
}

// Defence has no number of its own in a battle: it counts as hit points.
Side sideWithBonuses(Visit& visit, const Stage& stage)
{
    const auto& bonuses = effortFor(visit, stage).bonuses;
    Side side = sideOf(visit.role());
    for (Fighter& fighter : side.fighters) {
        fighter.attack += fighter.attack * bonuses[0].value / 10000;
        fighter.hitPoints = fighter.maxHitPoints += fighter.maxHitPoints * (bonuses[1].value + bonuses[2].value) / 10000;
    }
    return side;
}

void attack(Visit& visit, uint64_t monsterId)
{
    Run& run = visit.passing<Run>();
    if (!isNext(visit, run.stage) || std::ranges::count(monstersOf(visit), monsterId, &Monster::id) == 0)
        return visit.refuse(19, failed);
    const bool passes = run.stage.difficulty == 1 || run.battles++ > 0;
    Battle battle =
        battleFor(run.stage, sideWithBonuses(visit, run.stage), visit.role().level, passes ? Outcome::won : Outcome::notPassed);
    battle.rewardsIfWon = {{.type = uint8_t(RewardType::silver), .count = 400u * run.stage.difficulty}};
    const FightMsgVO report = fight(visit.realm, battle);
    Request& reply = visit.send(19);
    reply.u16(done);
    writeReport(reply, report, visit.role());
    if (!passes) return reviveHero(visit);

    removeMonster(visit, monsterId);
    for (const RewardVO& reward : report.rewards) visit.give(reward);
    starsOf(visit, *run.stage.group) = run.stage.difficulty;
    effortFor(visit, run.stage).reportId = report.reportId;
    dropChest(visit, run.stage.copyId());
}

// He is through the first chapter and has begun the second.
void makeVeteran(Role& role, Realm&)
{
    constexpr uint8_t kStars[] = {3, 3, 3, 3, 3, 2, 3, 2, 2, 3, 2, 2, 3, 1};
    for (size_t i = 0; i < std::size(kStars) && i < allGroups().size(); ++i)
        role.part<Rebirth>().stars[allGroups()[i].id] = kStars[i];
}

}  // namespace

const Service& rebirthService()
{
    static const Service service{
        .handlers = {{1200, sendChapters},
                     {1201, sendGroups},
                     {1202, showStage},
                     {1203, buyBonus},
                     {1204, sendRanking},
                     {1205, giveStarReward}},
        .veteran = makeVeteran,
        .newDay = [](Visit& visit) { visit.kept<Rebirth>().isRewardTaken = false; },
        .maps = {{kRebirthMap, {.admit = admit, .entered = beginRun, .attack = attack}}},
    };
    return service;
}

}  // namespace zav::sandbox
