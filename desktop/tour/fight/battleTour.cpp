// Battles: against monsters and players, their controls and results, the advisor.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/base/Scheduler.h"
#include "fight/battle/Fight.h"
#include "fight/battle/FightController.h"
#include "fight/battle/SoldierInfoPanel.h"
#include "fight/battle/lookups.h"
#include "fight/result/FightingCapacityLayer.h"
#include "fight/result/SystemCell.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/team/UIRolePartnerList.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/map/maps.h"

#include <algorithm>

namespace desktop {

using namespace zav;
using engine::Point;
using sandbox::Battle;
using sandbox::Outcome;

namespace {

constexpr uint32_t kBandits = 2001, kTombLord = 2006;
constexpr uint64_t kRival = 10002;

RewardVO reward(RewardType type, uint32_t count, uint32_t id = 0)
{
    return {.type = uint8_t(type), .value = id, .count = count};
}

bool isBattleShown() { return FightController::getInstance()->currentFight() != nullptr; }

void walkInto(Tour& tour, const std::string& monster)
{
    tour.tap(monster);
    tour.waitUntil("the battle plays", [&] { return tour.find<Fight>() && tour.find<Fight>()->isPlaying(); });
    tour.expectSent(19);
}

// A moment after it has appeared.
void catchSight(Tour& tour, const std::string& effect, float seconds = 0.15f)
{
    tour.waitFor(effect, 90);
    tour.turn(seconds);
    tour.snapshot(effect);
}

void monster(Tour& tour)
{
    tour.enterAsVeteran();
    tour.command("monster 2003");
    walkInto(tour, "竹林剑客");
    tour.see("我");
    tour.see("跳过(1)");
    tour.seeNo("小秘书");  // nor anything else that lies under it
    tour.picture("before the first blow");
    catchSight(tour, "hitFist", 0.08f);

    tour.tap(slotPoint(2) + Point{5, 55});
    tour.see<SoldierInfoPanel>();
    tour.see(text(9002, "我", 50));
    tour.picture("a fighter's bars");
    tour.tap(Point{240, 250});
    tour.seeNo(text(9004));

    tour.tap("x 1");
    tour.see("x 2");
    tour.waitUntil("the next turn plays fast", [] { return engine::timeScale() == 2; });
    catchSight(tour, "ninjiasoul", 0.55f);
    tour.waitFor("winIcon", 60);
    tour.expect(engine::timeScale() == 1, "the result comes at normal speed");
    tour.see("经验: 5");
    tour.picture("won");

    tour.tap("replay");
    tour.seeNo("winIcon");
    tour.expect(tour.see<Fight>().getSoldierByPos(11) != nullptr, "the fallen stand again");
    tour.tap("跳过");
    tour.tap("leave battle");
    tour.expectSent(request(1012).u8(2));
    tour.expect(!isBattleShown() && engine::timeScale() == 1, "the map runs at normal speed");
    tour.see("小秘书");
    tour.turn(0.4f);  // he sees where he taps next
    const Point before = g_MapScene->getHeroView()->position();
    tour.tap(Point{400, 60});
    tour.turn(0.4f);
    tour.expect(g_MapScene->getHeroView()->position() != before, "the hero walks");
    tour.picture("back on the map");
}

// Every skill and buff, on a full stage.
void skills(Tour& tour)
{
    tour.enterAsVeteran();
    const auto fightWith = [&](std::vector<uint32_t> partners, uint32_t foes) {
        watchBattle(tour, [&](Battle& battle) {
            battle.type = kBlessedFight;
            battle.attacker.uniqueSkillId = 0;
            for (size_t i = 0; i < partners.size(); ++i) battle.attacker.fighters[i + 1].templateId = partners[i];
            battle.defender = sandbox::monsterSide(foes, 50);
            for (sandbox::Side* side : {&battle.attacker, &battle.defender})
                for (sandbox::Fighter& one : side->fighters) one.hitPoints = one.maxHitPoints = 50'000;
        });
    };
    const auto catchAll = [&](std::vector<std::pair<std::string, float>> effects) {
        while (!effects.empty()) {
            auto next = effects.end();
            tour.waitUntil(
                "it shows " + effects.front().first,
                [&] {
                    next = std::ranges::find_if(effects, [&](const auto& effect) { return tour.sees(effect.first); });
                    return next != effects.end();
                },
                120);
            catchSight(tour, next->first, next->second);
            effects.erase(next);
        }
        finishBattle(tour);
    };
    fightWith({11, 13, 17}, kTombLord);
    tour.see("blessing");
    catchAll({{"throwNeedles", 0.36f},
              {"hitBlade", 0.08f},
              {"hitFire", 0.3f},
              {"gatherGold", 0.4f},
              {"hitSmash", 0.14f},
              {"hitGale", 0.14f},
              {"hitQuake", 0.2f},
              {"healUp", 0.3f},
              {"hitStorm", 0.78f},
              {"hitNight", 0.35f},
              {"total damage", 0.35f},
              {"absorb", 0.2f},
              {"muzhuang", 0.3f},
              {"Cri_r", 0.2f}});
    fightWith({16, 4001, 18}, 2007);
    catchAll({{"hitKunai", 0.05f},
              {"hitClaws", 0.08f},
              {"hitCross", 0.14f},
              {"hitShadow", 0.14f},
              {"bleed", 0.7f},
              {"Block_dun", 0.2f}});
    fightWith({}, kBandits);
    catchAll({{"FightBack_r", 0.4f}, {"thorn_l", 0.2f}});
}

void defeat(Tour& tour)
{
    tour.enterAsNewRole([](sandbox::Role& role) { role.level = 14, role.mapId = 2; });
    walkInto(tour, "赤角鬼王");
    tour.seeNo("skip");
    tour.tap("locked speed");
    tour.see(text(12245));
    tour.picture("the speed is locked");
    tour.waitUntil(
        "the hero falls", [&] { return !tour.see<Fight>().getSoldierByPos(2); }, 60);
    tour.turn(0.45f);
    tour.snapshot("he falls");
    reachResult(tour);
    tour.expectSent(1207);
    tour.see("研习秘传");
    tour.picture("lost");

    tour.tap("replay");
    tour.see("locked speed");
    tour.picture("the controls of a replay");
    tour.tap("skip");
    tour.tap("研习秘传");
    tour.see<UIEsoteric>();
    tour.expect(!isBattleShown(), "the advice closes the battle");
    tour.expectNotSent(19);
}

void askAdvisor(Tour& tour)
{
    g_MapScene->setHeroDistination(footPoint(13, 3).x, footPoint(13, 3).y, false);
    tour.turn(3);
    tour.tap("铁匠老陈");
    tour.waitFor("评估战力");
    tour.tap("评估战力");
    tour.expectSent(1206);
    tour.see<FightingCapacityLayer>();
}

void advisor(Tour& tour)
{
    tour.enterAsNewRole([](sandbox::Role& role) { role.level = 17; });
    askAdvisor(tour);
    tour.see("rank D");
    tour.picture("a beginner");
    tour.tap("26级开启");
    tour.tap("btnCancel");
    tour.seeNo("强化装备");

    tour.enterAsVeteran();
    askAdvisor(tour);
    tour.picture("the veteran");
    tour.tap("强化装备");
    tour.see<UIRolePartnerList>();
    tour.seeNo("强化装备");
}

void players(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.vipLevel = 1; });
    watchBattle(tour, [](Battle& battle) {
        battle.type = kArenaFight;
        battle.attacker.pvpBuffId = 1;
        battle.attacker.fighters.back().lenderId = 77;
        battle.attacker.fighters.back().lenderName = "晚舟";
        battle.defender = sandbox::rivalSide(kRival, "竹影清风", 4, 48);
        battle.defender.pvpBuffId = 3;
        battle.outcome = Outcome::won;
        battle.rewardsIfWon = {reward(RewardType::silver, 2400), reward(RewardType::fame, 35)};
    });
    tour.see("晚舟");
    tour.see("Lv 48");
    tour.seeNo("skip");
    tour.tap("buff3");
    tour.see("背水一战");
    tour.picture("banners and a buff");
    tour.tap(Point{240, 200});
    reachResult(tour);
    tour.seePart("2400");
    tour.picture("a challenge won");
    tour.tap("leave battle");
}

void results(Tour& tour)
{
    struct Case {
        const char* picture;
        FightType type;
        Outcome outcome;
        bool heroDefends;
        std::string words;
    };
    tour.enterAsVeteran();
    const Case cases[] = {
        {"held", kArenaFight, Outcome::lost, true, text(12248, "竹影清风")},
        {"a lost defence", kArenaFight, Outcome::won, true, text(12249, "竹影清风")},
        {"robbed", kRobberyFight, Outcome::won, true, text(12250)},
        {"beaten by a boss", kBossFight, Outcome::lost, false, text(12252, "回春丹", 2)},
        {"a missed condition", kRebirthFight, Outcome::notPassed, false, "条件"},
        {"a stronghold", kStrongholdFight, Outcome::lost, false, "竹影清风"},
    };
    for (const Case& one : cases) {
        watchBattle(tour, [&](Battle& battle) {
            battle.type = one.type;
            battle.rebirthCopyId = 801;
            battle.defender =
                isBetweenPlayers(one.type) ? sandbox::rivalSide(kRival, "竹影清风", 4, 48) : sandbox::monsterSide(kBandits, 50);
            if (one.heroDefends) std::swap(battle.attacker, battle.defender);
            battle.outcome = one.outcome;
            battle.rewardsIfWon = battle.rewardsIfLost = {reward(RewardType::silver, 1800), reward(RewardType::fame, 12),
                                                          reward(RewardType::item, 2, 1001)};
        });
        reachResult(tour);
        tour.see(one.words);
        tour.picture(one.picture);
        tour.tap("leave battle");
    }

    watchBattle(tour, [](Battle& battle) {
        battle = {.type = kRebirthFight,
                  .attacker = sandbox::rivalSide(kRival, "竹影清风", 4, 60),
                  .defender = sandbox::monsterSide(kBandits, 50)};
    });
    reachResult(tour);
    tour.seeNoPart("经验");
    tour.picture("somebody else has won");
}

void lostConnection(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.fightSpeed = 2; });
    watchBattle(tour, [](Battle& battle) { battle.defender = sandbox::monsterSide(kBandits, 50); });
    tour.turn(1);
    tour.expect(engine::timeScale() == 2, "it plays at the speed that he had chosen");
    tour.loseConnection();
    tour.expect(engine::timeScale() == 1 && !isBattleShown(), "the battle is gone");
    tour.enterAsNewRole();
    tour.expect(!engine::frames().find("bandit_hurt_1.png") && !engine::frames().find("Cri_1.png"), "and so are its pictures");
}

}  // namespace

TourParts battleParts()
{
    return {{"fight-monster", monster},
            {"fight-skills", skills},
            {"fight-defeat", defeat},
            {"fight-advisor", advisor},
            {"fight-players", players},
            {"fight-results", results},
            {"fight-lost-connection", lostConnection}};
}

}  // namespace desktop
