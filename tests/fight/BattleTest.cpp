// What the journeys of the battles do not show: sums, odd reports, what stays loaded.
#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow.h"
#include "Components/windows/LoaderManager.h"
#include "core/config/FigureTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/MapResourceManager.h"
#include "core/ui/PopUpManager.h"
#include "desktop/tour/fight/battles.h"
#include "engine/scene/Director.h"
#include "fight/battle/Fight.h"
#include "fight/battle/FightConfig.h"
#include "fight/battle/FightController.h"
#include "fight/battle/Soldier.h"
#include "fight/battle/lookups.h"
#include "fight/result/FCapacityController.h"
#include "login/account/PlatformManager.h"
#include "login/roles/GameSelectRole.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/fight/battles.h"
#include "tests/InWorld.h"

#include <set>

using namespace zav;
using namespace engine;
using sandbox::Outcome;

namespace {

constexpr uint32_t kBlow = 101, kHealing = 204, kThreeCuts = 205;  // healing has no sections

sandbox::Battle randomBattle(uint32_t seed)
{
    const bool againstMonsters = seed % 2;
    return {
        .type = againstMonsters ? kMonsterFight : kArenaFight,
        .attacker = sandbox::rivalSide(seed + 1, "甲", 1 + seed % 6, 10 + int(seed * 7 % 55)),
        .defender = againstMonsters ? sandbox::monsterSide(2001 + seed % 11, 35) : sandbox::rivalSide(5000 + seed, "乙", 5, 45),
        .outcome = Outcome(seed % 3),
        .seed = seed};
}

// One hero on slot 2 and one bandit on slot 11, each with 500 of 1000 hit points.
FightMsgVO duel(std::vector<FightRound> rounds)
{
    return {.result = kAttackerWon,
            .fighters = {{.side = 1, .templateId = 1, .ownerId = 7, .slot = 2, .hitPoints = 500, .maxHitPoints = 1000},
                         {.templateId = 2001, .ownerId = 8, .slot = 11, .hitPoints = 500, .maxHitPoints = 1000}},
            .rounds = std::move(rounds)};
}

FightRound attack(uint32_t skill, std::vector<AttackResult> results)
{
    return {.attackerSlot = 2, .skillId = skill, .results = std::move(results)};
}

struct Battles : InWorld {
    static Fight& fight() { return *FightController::getInstance()->currentFight(); }
    static int64_t hitPointsOn(int slot)
    {
        return fight().getSoldierByPos(slot) ? fight().getSoldierByPos(slot)->hitPoints() : 0;
    }
    static bool isLoaded(const std::string& figure) { return bool(frames().find(figure + "_hurt_1.png")); }

    void playToTheEnd(const FightMsgVO& report, float frameSeconds = kFrameSeconds)
    {
        watchReport(*this, report);
        while (fight().isPlaying()) director().step(frameSeconds, false);
        for (int i = 0; i < 4; ++i) director().step(0.5f, false);
    }
};

}  // namespace

TEST_F(Battles, EveryFighterEndsAsTheReportAddsUp)
{
    std::set<int> codes;
    for (uint32_t seed = 0; seed < 24; ++seed) {
        PlayerDataProxy::getPlayer().fightSpeed = uint8_t(1 + seed / 2 % 2);
        const FightMsgVO report = sandbox::playOut(randomBattle(seed));
        playToTheEnd(report, seed < 16 ? 0.03f : 0.4f);  // the last ones on a phone that stutters
        for (const Friends& fighter : report.fighters)
            EXPECT_EQ(hitPointsOn(fighter.slot), sandbox::hitPointsLeft(report, fighter.slot)) << "battle " << seed;
        for (const FightRound& round : report.rounds)
            for (const AttackResult& hit : round.results) codes.insert(hit.code);
    }
    EXPECT_EQ(codes.size(), 8u);
}

TEST_F(Battles, TheServerKeepsToAnOrderedOutcomeAndToWhatItHasKept)
{
    for (uint32_t seed = 0; seed < 150; ++seed) {
        sandbox::Battle battle = randomBattle(seed);
        if (battle.outcome == Outcome::open) continue;
        sandbox::Side& loser = battle.outcome == Outcome::won ? battle.defender : battle.attacker;
        for (sandbox::Fighter& one : loser.fighters) one.hitPoints = one.attack = 1'000'000;
        EXPECT_EQ(sandbox::playOut(battle).result, battle.outcome == Outcome::won) << "battle " << seed;
    }
    onServer([](sandbox::Visit& visit) {
        const FightMsgVO first = sandbox::fight(visit.realm, randomBattle(0));
        const auto again = sandbox::keptReport(visit.realm, first.reportId);
        ASSERT_TRUE(again);
        EXPECT_EQ(again->rounds.size(), first.rounds.size());
        EXPECT_EQ(sandbox::damageDealt(*again), sandbox::damageDealt(first));
        EXPECT_FALSE(sandbox::keptReport(visit.realm, first.reportId + 1));
    });
}

TEST_F(Battles, CountsEachChangeOnce)
{
    struct Case {
        const char* what;
        std::vector<FightRound> rounds;
        int hero, bandit;
    };
    const AttackResult counter{.slot = 11, .code = kCounters, .counterSkillId = kBlow, .hitPointChange = -300};
    const AttackResult back{.slot = 2, .code = kHitBack, .hitPointChange = -40};
    const Case cases[] = {
        {"no turns", {}, 500, 500},
        {"a counter to a skill without sections", {attack(kHealing, {counter, back})}, 460, 200},
        {"a later counter that misses",
         {attack(kBlow, {counter, back}), attack(kBlow, {{11, kCounters, kBlow, -1}})},
         460,
         199},
        {"two counters", {attack(kBlow, {{11, kCounters, kBlow, -1}, back, {11, kCounters, kBlow, -1}, back})}, 420, 498},
        {"a heal beyond what he came with", {attack(kBlow, {{11, 0, 0, -100}}), attack(kHealing, {{11, 0, 0, 250}})}, 500, 500},
        {"a dodge that heals", {attack(kBlow, {{11, 0, 0, -100}}), attack(kBlow, {{11, kDodged, 0, 30}})}, 500, 430},
        {"a scratch in three cuts", {attack(kBlow, {{11, 0, 0, -498}}), attack(kThreeCuts, {{11, 0, 0, -1}})}, 500, 1},
        {"empty slots and unknown skills", {attack(kBlow, {{17, 0, 0, -9}}), attack(4444, {}), attack(kBlow, {})}, 500, 500},
    };
    for (const Case& one : cases) {
        playToTheEnd(duel(one.rounds));
        EXPECT_EQ(hitPointsOn(2), one.hero) << one.what;
        EXPECT_EQ(hitPointsOn(11), one.bandit) << one.what;
    }
}

TEST_F(Battles, SharesADamageOutAndFinishesItBeforeTheNext)
{
    watchReport(*this, duel({attack(kThreeCuts, {{11, 0, 0, -100}})}));
    see("-34");
    EXPECT_FALSE(sees("total damage"));
    see("-32");
    see("-100");
    FightMsgVO giants = duel({attack(kThreeCuts, {{2, 0, 0, -2'000'000'000}, {11, 0, 0, -2'000'000'000}})});
    for (Friends& giant : giants.fighters) giant.hitPoints = giant.maxHitPoints = 4'200'000'000;
    watchReport(*this, giants);
    see("-4000000000");
    EXPECT_EQ(hitPointsOn(11), 2'200'000'000);

    watchReport(*this, duel({attack(kThreeCuts, {{11, 0, 0, -300}, {11, 0, 0, -200}})}));
    waitUntil("he falls", [] { return !fight().getSoldierByPos(11); });

    watchReport(*this, duel({attack(kBlow, {})}));
    Soldier& bandit = *fight().getSoldierByPos(11);
    bandit.suffer(*getSkillDisplayBySkillId(kThreeCuts), -450);
    bandit.showBuff({.buffId = 34, .action = kApplyBuff, .property1 = kBuffsHitPoints, .value1 = 100});
    EXPECT_EQ(bandit.hitPoints(), 150);
}

TEST_F(Battles, SaysInWordsThatABlowWasHitBack)
{
    watchReport(*this, duel({attack(kBlow, {})}));
    fight().getSoldierByPos(11)->showAttackResultEffect(kHitBack, 0);
    see("被反击");
    turn(1.1f);
    EXPECT_FALSE(sees("被反击"));
}

TEST_F(Battles, WhoLeavesForAnotherRoleTellsTheNewConnectionNoSpeed)
{
    watchReport(*this, duel({attack(kBlow, {})}));
    PlatformManager::loginGameAccount();  // the card was tapped just before
    see<GameSelectRole>();
    turn(1);
    EXPECT_FALSE(FightController::getInstance()->currentFight());
    expectNotSent(1012);
}

TEST_F(Battles, OffersTheControlsOfTheVipLevel)
{
    struct Case {
        int vip;
        bool isReplay;
        std::string shown;
    };
    const Case cases[] = {{0, false, "locked speed;"},
                          {1, false, "x 1;"},
                          {3, false, "跳过(5);x 1;"},
                          {0, true, "跳过;locked speed;"},
                          {1, true, "跳过;x 1;"}};
    FightMsgVO report = duel({attack(kBlow, {})});
    report.header.type = kBossFight;
    for (const Case& one : cases) {
        PlayerDataProxy::getPlayer().vipLevel = uint8_t(one.vip);
        mapData().isInFight = false;
        g_MapScene->startFight(report, one.isReplay);
        waitUntil("it plays", [] { return fight().isPlaying(); });
        std::string shown;
        for (const std::string control : {"跳过", "跳过(5)", "x 1", "locked speed"})
            shown += sees(control) ? control + ";" : "";
        EXPECT_EQ(shown, one.shown) << "VIP " << one.vip;
    }
    EXPECT_EQ(g_FightConfig.getJumpSec(kRobberyFight), 2);
}

TEST_F(Battles, AQuestionLeftOpenTakesNoTouchThroughABattle)
{
    Alert::show0({220, 110}, "?", "exitCopyMap");
    const Point yes = at("确定");
    watchReport(*this, duel({attack(kBlow, {})}));
    tap(yes);
    finishBattle(*this);
    expectNotSent(21);
    see<SubmitTipWindow2>();
}

TEST_F(Battles, KeepsItsSheetsWhileItPlaysAndTakesNoneFromTheMap)
{
    const auto backgrounds = MapResourceManager::mapResHash;
    g_MapScene->startFight(duel({}), false);  // replaced before it has loaded
    watchReport(*this, duel({attack(kBlow, {})}));
    EXPECT_EQ(g_MapScene->getBattleLayer()->children().size(), 1u);
    g_MapScene->prepareForCache();
    FightController::getInstance()->disposeRes();
    EXPECT_TRUE(isLoaded("bandit"));
    g_MapScene->reductionCache();
    finishBattle(*this);
    EXPECT_TRUE(isLoaded("hero1"));
    EXPECT_FALSE(isLoaded("bandit"));
    EXPECT_EQ(MapResourceManager::mapResHash, backgrounds);

    PlayerDataProxy::getPlayer().level = 30;
    watchReport(*this, duel({}));
    finishBattle(*this);
    EXPECT_TRUE(isLoaded("bandit")) << "a beginner keeps them for the next battle";
    g_MapScene->enterMap(2);
    EXPECT_FALSE(isLoaded("bandit"));
}

TEST_F(Battles, PlaysWithoutAFigureThatCannotBeFetched)
{
    auto& model = const_cast<ConfigNpcModelVO&>(*FigureTables::getNpcModeConfigByID(2001));
    model.fightresource = "nowhere";
    tolerate("nowhere");
    watchReport(*this, duel({attack(kBlow, {{11, 0, 0, -500}})}));
    model.fightresource = "bandit";
    EXPECT_TRUE(logged("战斗需要下载 2资源文件"));
    EXPECT_FALSE(LoaderManager::getLoader());
    finishBattle(*this);
}

TEST_F(Battles, TheAdviceLeadsOnWhateverTheLastAnalysisSaid)
{
    wishFor(1206);
    onServer([](sandbox::Visit& visit) { visit.send(1206).u32(0).u8(1).u8(0).u16(7999); });
    EXPECT_EQ(FCapacityController::getInstance()->rankOf(7999), "A");
    EXPECT_EQ(FCapacityController::getInstance()->rankOf(8000), "S");
    see("rank C");  // the closed system counts
    tap("btnCancel");

    const std::pair<int, const char*> cells[] = {
        {2, "服用秘药"}, {3, "装备神器"}, {4, "培养伙伴"}, {5, "猎取咒印"}, {6, "为伙伴聚魂"}};
    for (const auto& cell : cells) {
        PopUpManager::removeAllPopUp();
        watchReport(*this, FightMsgVO{.rounds = {attack(kBlow, {})}});
        reachResult(*this);
        onServer([&](sandbox::Visit& visit) { visit.send(1207).u8(cell.first).u16(100); });
        tap(cell.second);
        EXPECT_FALSE(FightController::getInstance()->currentFight()) << cell.second;
        EXPECT_EQ(PopUpManager::popsCount(), 1) << cell.second;
    }
}
