// Lookups in small tables written by the test.
#include "TableFiles.h"
#include "core/Feature.h"
#include "core/app/MapConfig.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/config/TableFiles.h"
#include "core/data/PlayerDataProxy.h"

using namespace zav;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Tables : testing::Test {
    TableFiles files;
    PlayerVO& hero = PlayerDataProxy::getPlayer();
};

TEST_F(Tables, PartnersAndLevels)
{
    files.write("Config/partner.dat", R"(<c>
        <s><p id="1" name="甲" prestige="2"/><p id="2" name="乙" prestige="2" partnertype="1"/><p id="1" name="丙"/></s>
        <s><l prestige="1" fame="10"/><l prestige="2" fame="100"/><l prestige="3" fame="300"/></s>
        <s><m maxpartner="20"/></s>
        <s><j class="1" classname="武忍"/></s></c>)");
    files.write("Config/exp.dat", R"(<c><e level="1" exp="100"/><e level="2" exp="-1"/></c>)");
    ASSERT_TRUE(ConfigData::loadPartner() && ConfigData::loadExpConfig());

    EXPECT_EQ(ConfigData::GetPartnerTpl(1)->name, "甲");
    EXPECT_EQ(ConfigData::getPartnerNameByID(2, 0), "乙");
    EXPECT_EQ(ConfigData::getPartnerNameByID(9, 1), "");
    EXPECT_EQ(ConfigData::GetCanInvitePartnerNum(), 1);
    EXPECT_THAT(ConfigData::GetPartnerNameByPrestige(2), ElementsAre("甲", "乙"));
    EXPECT_EQ(ConfigData::maxPartner, 20u);
    EXPECT_EQ(ConfigData::getJobNameById(1), "武忍");
    EXPECT_EQ(ConfigData::getJobNameById(9), "");
    EXPECT_EQ(ConfigData::GetExpTpl(2)->exp, -1);
    EXPECT_EQ(ConfigData::GetExpTpl(258), nullptr);
    for (auto [points, level] : {std::pair(5u, 1), {250u, 2}, {300u, 3}})
        EXPECT_EQ(ConfigData::GetPrestigeLvlByValue(points), level);
    hero.shengwan = 100;
    EXPECT_EQ(ConfigData::GetPrestigeTplByFame(0)->prestige, 3);
    hero.shengwan = 300;
    EXPECT_EQ(ConfigData::GetPrestigeTplByFame(0), nullptr);
}

TEST_F(Tables, ArenaRanksAndPrices)
{
    files.write("Config/arena.dat", R"(<c><s/>
        <s><r level="1" lowlevel="1" highlevel="11" rewardcoin="500" addcoin="10"/><r level="2" lowlevel="11" rewardcoin="100"/></s>
        <s><r level="1" lowlevel="1" highlevel="11" rewardfame="50"/><r level="2" lowlevel="11" rewardfame="20"/></s>
        <s/><s><b buytime="1" needgold="5"/></s>
        <s><p cdtime="5" needgold="2"/><p cdtime="10" needgold="4"/></s></c>)");
    EXPECT_EQ(ConfigData::getArenaClearCD(60), 0u);  // nothing read yet
    ASSERT_TRUE(ConfigData::loadArenaConfig());

    struct Case {
        int rank;
        uint32_t coins, fame, nextFame;
        int nextRank;
    };
    for (const Case& c : {Case{1, 600, 50, 0, 0}, {10, 510, 50, 0, 0}, {11, 100, 20, 50, 10}, {5000, 100, 20, 50, 10}}) {
        EXPECT_EQ(ConfigData::getArenaRewardCoin(c.rank), c.coins) << c.rank;
        EXPECT_EQ(ConfigData::getArenaRewardFame(c.rank), c.fame) << c.rank;
        EXPECT_EQ(ConfigData::getArenaRewardNextFame(c.rank), c.nextFame) << c.rank;
        EXPECT_EQ(ConfigData::getArenaRewardNextLevel(c.rank), c.nextRank) << c.rank;
    }
    for (auto [seconds, gold] : {std::pair(200, 2u), {400, 4u}, {700, 10u}})
        EXPECT_EQ(ConfigData::getArenaClearCD(seconds), gold);
    EXPECT_EQ(ConfigData::getArenaChallengeTime(1), 5u);
    EXPECT_EQ(ConfigData::getArenaChallengeTime(2), 0u);
}

TEST_F(Tables, QuizAndWelfare)
{
    files.write("Config/answer_config.dat", R"(<c><g>
        <q><q id="1" question="问" answer1="对" answer1reward="1" answer2="错"/></q><u/><p><p number="5" cdtime="2"/></p>
        <p><p cdtime="2" needgold="1"/><p cdtime="10" needgold="4"/></p></g></c>)");
    files.write("Config/welfare.dat", R"(<c><s><l level="3" coin="30"/></s><s>
        <s><l level="3" coin="300"/></s><s><p lowtime="1" hightime="4" usegold="5"/></s>
        <s><v viplevel="1" usetime="10"/><v viplevel="1" usetime="99"/></s>
        <s><f floorcoin="1000" level="10"/><f floorcoin="5000" level="20"/><f floorcoin="9000" level="30"/></s></s></c>)");
    ASSERT_TRUE(ConfigData::loadAnswerConfig() && ConfigData::loadWelfareConfig());

    EXPECT_EQ(ConfigData::getQuestion(1), "问");
    EXPECT_EQ(ConfigData::getQuestion(2), "");
    EXPECT_EQ(ConfigData::getAnswerID("对"), 1u);
    EXPECT_EQ(ConfigData::getAnswerID("没有"), 0u);
    for (auto [seconds, gold] : {std::pair(120, 1u), {121, 4u}, {601, 0u}})
        EXPECT_EQ(ConfigData::getAnswerClearCDPrice(uint16_t(seconds)), gold);

    EXPECT_EQ(ConfigData::getWelfareCoin(3), 30u);
    EXPECT_EQ(ConfigData::getCoin(3), 300u);
    EXPECT_EQ(ConfigData::getTouchViConfigInfo(1)->usetime, 10u);
    EXPECT_EQ(ConfigData::getTouchViConfigInfo(2), nullptr);
    EXPECT_THAT(ConfigData::getFloorCoin(9), IsEmpty());
    EXPECT_THAT(ConfigData::getFloorCoin(25), ElementsAre(1000, 5000));
    EXPECT_THAT(ConfigData::getFloorCoin(30), ElementsAre(1000, 5000, 9000));
}

TEST_F(Tables, ForbiddenArts)
{
    files.write("Config/forbiddance.dat", R"(<c><b des="规则" bloodrecovertime="30"/>
        <s><s siteid="1" quality1op="5" quality2op="20" quality2effect="250" quality1cd="10"/></s>
        <s><m type="1" oplevel="20" level3iconid="印"/></s>
        <s><i level="9" coin1="1000" exp5="200"/></s>
        <s><p lowcdtime="0" highcdtime="1" needgold="1"/><p lowcdtime="1" highcdtime="10" needgold="3"/></s>
        <s><v viplevel="2" boughtnumlimit="6"/></s><s><p boughtnum="1" usegold="5"/></s></c>)");
    ASSERT_TRUE(ConfigData::loadForbiddanceConfig());

    EXPECT_EQ(ConfigData::fceBaseConfig.bloodrecovertime, 1800);
    EXPECT_EQ(ConfigData::getMudra(1)->iconids[2], "印");
    EXPECT_EQ(ConfigData::getBuyGroundPirce(1, 2), 20u);
    EXPECT_EQ(ConfigData::getBuyGroundPirce(1, 4), 0u);
    EXPECT_EQ(ConfigData::getFceRewardAdd(1, 2), 2u);
    EXPECT_EQ(ConfigData::getFceMoneyReward(9, 1, 15), 1150u);
    EXPECT_EQ(ConfigData::getFceMoneyReward(9, 6, 0), 0u);
    EXPECT_EQ(ConfigData::getFceExpReward(9, 5, 0), 200u);
    EXPECT_EQ(ConfigData::getFceExpReward(8, 5, 0), 0u);
    EXPECT_EQ(ConfigData::getFceClearCDPrice(0), nullptr);
    EXPECT_EQ(ConfigData::getFceClearCDPrice(60)->needgold, 1);
    EXPECT_EQ(ConfigData::getFceClearCDPrice(61)->needgold, 3);
    EXPECT_EQ(ConfigData::getBuyBloodNum(2), 6u);
    EXPECT_EQ(ConfigData::getBuyBloodPirce(2), 0u);
}

TEST_F(Tables, Rules)
{
    files.write("Config/zazendes.dat", R"(<c><t level="10"/><t level="20"/><t level="20"/><t level="30"/></c>)");
    files.write("Config/functionunlock.dat", R"(<c><m functionname="8" unlockcondition="4" conditioncoe="12"/>
        <m functionname="9" unlockcondition="3" conditioncoe="12"/></c>)");
    files.write("Config/alarmclock.dat", R"(<c><r id="5" content="早"/><r id="5" content="晚"/></c>)");
    files.write("Config/messages.dat", R"(<c><m id="5" content="早"/><m id="5" content="晚"/></c>)");
    files.write("Config/guide.dat",
                R"(<c><s><g type="7" triggerparam="3"/></s><guide_des><d id="1" des="点击"/></guide_des></c>)");
    ASSERT_TRUE(ConfigData::loadZazendesConfig() && ConfigData::loadModuleOpenConfig() &&
                ConfigData::loadLocalNotificationConfig());
    ASSERT_TRUE(ConfigData::loadMessageConfig() && ConfigData::loadGuideConfig());

    for (auto& [level, places] : std::map<uint16_t, std::vector<int>>{{15, {1, 2}}, {25, {3}}, {30, {}}}) {
        hero.level = level;
        EXPECT_EQ(ConfigData::getZazendesConfig(), places) << level;
    }
    EXPECT_EQ(ConfigData::getConditionLevel(8), 12);
    EXPECT_EQ(ConfigData::getConditionLevel(9), 0);
    EXPECT_EQ(ConfigData::getLocalNotifications()[0].content, "晚");
    EXPECT_EQ(ConfigData::GetMessageById(5)->content, "早");
    EXPECT_EQ(ConfigData::getGuideData(7)->triggerparam, 3u);
    EXPECT_EQ(ConfigData::getGuideDes(1), "点击");
    EXPECT_EQ(ConfigData::getGuideDes(2), "");
}

TEST_F(Tables, MapsAndCopies)
{
    MapConfig::MAP_WIDTH_SCALE = 0.5;
    files.write("Config/map.dat",
                R"(<c><m id="1" mapwidth="2000" maptype="1"/><m id="2" name="旧"/><m id="2" name="新" maptype="1"/></c>)");
    files.write("Config/world.dat", R"(<c><s><t id="3" destinationmapid="1" x="0.5" y="0.25"/></s>
        <bessels><b startxpos="0.5" startypos="0.5" anchorxpos="1"/><b/></bessels></c>)");
    files.write("Config/game_copy.dat",
                R"(<c><s><c copyid="7" citymap="1" needvigour="5"><r><r groupno="2" itemid="1001"/></r></c></s>
        <s><g><r refreshnumber="1" usegold="20"/><r refreshnumber="2" usegold="40" needviplevel="3"/></g></s></c>)");
    ASSERT_TRUE(MapModelLocator::loadMapConfig() && MapModelLocator::loadMapCopyConfig());

    EXPECT_EQ(MapModelLocator::getMapInfoByMapId(1)->width, 1000);
    EXPECT_EQ(MapModelLocator::getMapInfoByMapId(2)->name, "新");
    EXPECT_EQ(MapModelLocator::getMapByType(1).size(), 2u);
    const TeleporterVO* town = MapModelLocator::getTeleporterByCityId(1);  // reads the file itself
    EXPECT_THAT((std::vector{town->x, town->y}), ElementsAre(284, 96));
    EXPECT_EQ(MapModelLocator::getTeleInfoById(9), nullptr);
    EXPECT_EQ(MapModelLocator::getPosArray(5).size(), 2u);
    EXPECT_EQ(MapModelLocator::getPosArray(1)[0].anchorxpos, int(engine::director().size().width));

    EXPECT_EQ(MapModelLocator::getCopyInfoById(7)->rewards.at(2).itemid, 1001u);
    EXPECT_EQ(MapModelLocator::getCopys(1, 0).size(), 1u);
    EXPECT_THAT(MapModelLocator::getCopys(1, 1), IsEmpty());
    hero.vipLevel = 3;
    EXPECT_EQ(MapModelLocator::getRefreshs()[0]->usegold, 40);
    EXPECT_EQ(MapModelLocator::getCopyRefreshVO(3), nullptr);
}

TEST_F(Tables, LoadingTipsGoByTheClock)
{
    files.write("Config/loadingtips.dat",
                R"(<c><x message="?"/><loadingtips message="a"/><y message="b"/><y message="c"/></c>)");
    EXPECT_EQ(MapModelLocator::getRandomLoadingTips(), "loading...");
    EXPECT_EQ(MapModelLocator::getLoadingTipsByIndex(2), "c");
    EXPECT_EQ(MapModelLocator::getLoadingTipsByIndex(3), "loading...");

    files.write("Config/loadingtips.dat", R"(<c><loadingtips/><y/><y/><y message="d"/><y message="e"/></c>)");
    reloadTables({"Config/loadingtips.dat"});
    engine::useManualClock(0);
    EXPECT_EQ(MapModelLocator::getRandomLoadingTips(), "d");
    engine::advanceClock(59);
    EXPECT_EQ(MapModelLocator::getRandomLoadingTips(), "e");
}

TEST_F(Tables, Battles)
{
    EXPECT_EQ(MapModelLocator::getBattleMapInfoByFightType(1), nullptr);
    files.write("Config/battlemap.dat",
                R"(<c><s><m fighttype="1" mapid="10"/><m fighttype="4" mapid="40"/><m fighttype="4" mapid="41"/></s>
        <s><v needviplevel="3" speed="2"/><v needviplevel="6" speed="3"/></s></c>)");
    files.write("Config/jumpconfig.dat", R"(<c><jump battletype="3" jumpsec="2.5"/></c>)");
    files.write("Config/skilldisplay.dat",
                R"(<c><s><d id="1" sectiontime="0.3:0.6" attacksound="a"/><d id="2" boardtime="1" attacksound="a"/></s></c>)");
    ASSERT_TRUE(MapModelLocator::loadSkillDisplayConfig());

    EXPECT_EQ(MapModelLocator::getFightSpeedByVIPLevel(2), nullptr);
    EXPECT_EQ(MapModelLocator::getFightSpeedByVIPLevel(4)->speed, 2);
    EXPECT_EQ(MapModelLocator::getFightSpeedByVIPLevel(10)->speed, 3);
    EXPECT_EQ(MapModelLocator::getBattleMapInfoByFightType(9)->mapid, 10u);
    std::set<uint32_t> drawn;
    for (int i = 0; i < 50; ++i) drawn.insert(MapModelLocator::getBattleMapInfoByFightType(4)->mapid);
    EXPECT_THAT(drawn, ElementsAre(40, 41));
    EXPECT_EQ(MapModelLocator::getJumpDelayTimer(3), 2.5);
    EXPECT_EQ(MapModelLocator::getJumpDelayTimer(4), 1);
    EXPECT_THAT(MapModelLocator::getSkillDisplayVO(1)->sectiontime, ElementsAre(0.3f, 0.6f));
    EXPECT_EQ(MapModelLocator::getSkillDisplayVO(1)->attacksound, "");
    EXPECT_EQ(MapModelLocator::getSkillDisplayVO(2)->attacksound, "a");
}

TEST_F(Tables, NpcsAndTheWayToThem)
{
    files.write("Config/npc.dat", R"(<c><s><n id="12" name="旧"><f functionid="2" partnerid="5" partnername="狼"/><x/></n></s>
        <s><p npcid="12" mapid="9" centerx="4"/><p npcid="13" mapid="5"/></s></c>)");
    files.write("Config/world.dat", R"(<c><s><t id="1" needlevel="30" destinationmapid="9"/></s></c>)");
    ASSERT_TRUE(MapModelLocator::loadNpcConfig() && MapModelLocator::loadWorldConfig());

    EXPECT_EQ(MapModelLocator::GetNpcCfgByID(12)->functions.size(), 1u);
    EXPECT_EQ(MapModelLocator::GetNpcCfgByID(12)->partners[0].partnername, "狼");
    EXPECT_EQ(MapModelLocator::getTaskFindVO(12, 9)->centerx, 4);
    hero.mapId = 5;
    hero.level = 20;
    EXPECT_EQ(MapModelLocator::getTaskFindVOById(13)->mapid, 5u);
    EXPECT_EQ(MapModelLocator::getTaskFindVOById(12), nullptr);
    hero.level = 30;
    EXPECT_EQ(MapModelLocator::getTaskFindVOById(12)->mapid, 9u);

    MapModelLocator::AppendDynNpcCfg({{.id = 12, .name = "新"}, {.id = 14}}, {{.npcid = 14, .mapid = 5}});
    EXPECT_EQ(MapModelLocator::GetNpcCfgByID(12)->name, "新");
    EXPECT_THAT(MapModelLocator::GetNpcCfgByID(12)->functions, IsEmpty());
    EXPECT_EQ(MapModelLocator::getTaskFindsByMapId(5).size(), 2u);
}

TEST_F(Tables, Bosses)
{
    const std::string guild = R"(<c><s><b id="1" name="重"/><b id="2" name="家族"/></s><bosses><f npcid="8" id="2"/></bosses>
        <fight esofightused="9"/><revive revivetime="30"/></c>)";
    files.write("Config/familyboss.dat", guild);
    EXPECT_EQ(MapModelLocator::getBossConfigVO(2), nullptr);  // without the world boss the guild's is not read either

    files.write("Config/boss.dat", R"(<c><s><b id="1" name="世界"/><b name="无"/></s><fight><f esofightused="5"/></fight>
        <revive cycleusegold="10:20:40"/><description><d name="时间" desc="晚上"/></description></c>)");
    EXPECT_EQ(MapModelLocator::getBossConfigVO(1)->name, "世界");
    EXPECT_EQ(MapModelLocator::getBossConfigVO(2)->type, BossType::guild);
    EXPECT_EQ(MapModelLocator::getBossVO(8)->id, 2u);
    EXPECT_THAT(engine::takeLog(), testing::Contains("Config/familyboss.dat 重复"));
    EXPECT_EQ(MapModelLocator::getBossOtherConfigInfo(BossType::world)->esofightused, 5u);
    EXPECT_EQ(MapModelLocator::getBossOtherConfigInfo(BossType::guild)->esofightused, 9u);
    EXPECT_EQ(MapModelLocator::getBossOtherConfigInfo(BossType::world)->cycleusegold.at(3), 40);
    EXPECT_THAT(MapModelLocator::getDescriptionDes(), ElementsAre("晚上"));
}

TEST_F(Tables, RebirthAndStories)
{
    files.write("Config/reborn.dat",
                R"(<c><configs><c atkmax="100"/></configs><starrewards><s starnum="6" rewardnum="2"/></starrewards>
        <gamecopys><c chapterid="1"><g groupid="4" groupname="组"><c subdungeon="70" describe="难"/></g></c></gamecopys>
        <coinbuybuff><coinbuyatks><b times="1" ccostnum="10"/></coinbuyatks></coinbuybuff><randombuys><b ccostnum="5"/></randombuys></c>)");
    files.write("Config/scenario.dat", R"(<c>
        <m scenario_id="2" copyid="7" triggertype="1"><SCEMATRIX/><a><a npcid="0" ismine="1"/></a>
            <s><s id="1"><l npcid="0" content="你好"/></s></s><a><a id="300" camerapos="4"/><a id="2"/></a></m>
        <m scenario_id="5" copyid="7" triggertype="1"/></c>)");
    ASSERT_TRUE(MapModelLocator::loadReborthChapterConfig());

    EXPECT_EQ(MapModelLocator::rebornLimits.atkmax, 100u);
    EXPECT_EQ(MapModelLocator::getRebornStarRewardbystar(6), 2u);
    EXPECT_EQ(MapModelLocator::getRebornStarRewardbystar(5), 0u);
    EXPECT_EQ(MapModelLocator::getRebornGroupInfoByGroup(4)->groupname, "组");
    EXPECT_EQ(MapModelLocator::getRebornCharpterDes(70), "难");
    EXPECT_EQ(MapModelLocator::getRebornBuffBytype(4)[0].ccostnum, 5u);

    const ConfigScenePlayMovie* movie = MapModelLocator::getConfigMovieByCopyIdAndTriggerType(7, 1);
    ASSERT_EQ(movie->scenario_id, 2u);
    EXPECT_EQ(movie->actors.at(0).ismine, 1);
    EXPECT_EQ(movie->segments.at(1)[0].content, "你好");
    EXPECT_EQ(movie->firstAction, 300);
    EXPECT_EQ(movie->camerapos, 4);
    EXPECT_EQ(movie->actions.at(44).id, 300);
    EXPECT_EQ(MapModelLocator::getPlayMovieById(5)->firstAction, -1);
    EXPECT_EQ(MapModelLocator::getPlayMovieById(9), nullptr);

    files.write("Config/scenario.dat", R"(<c><all><m scenario_id="6" copyid="8"/></all></c>)");
    ASSERT_TRUE(MapModelLocator::loadScenePlayConfig());
    EXPECT_EQ(MapModelLocator::getConfigMovieByCopyIdAndTriggerType(8, 0)->scenario_id, 6u);
}

TEST_F(Tables, AnUpdateReadsWhatItReplacedAndLeavesOldRowsReadable)
{
    std::vector<std::string> read;
    auto load = [&](const std::string& file) { return read.push_back(file), true; };
    const Feature feature{.name = "test",
                          .tables = {{LoadStep::rebornboss, "Config/rebornboss.dat", load},
                                     {LoadStep::onFirstUse, "Config/vip.dat", load},
                                     {LoadStep::item, "Config/item.dat", load},
                                     {LoadStep::activityShop, "Config/activity_shop.dat", load}}};
    useFeatures({&feature});
    ConfigData::loadConfigStep();
    EXPECT_THAT(read, ElementsAre("Config/item.dat", "Config/activity_shop.dat", "Config/rebornboss.dat"));

    files.write("Config/map.dat", R"(<c><m id="1" name="旧"/></c>)");
    MapModelLocator::loadAllMapConfig();
    const MapVO* old = MapModelLocator::getMapInfoByMapId(1);
    files.write("Config/map.dat", R"(<c><m id="1" name="新"/></c>)");
    read.clear();
    engine::takeLog();
    reloadTables({"Config/map.dat", "Config/rebornboss.dat", "Config/vip.dat", "Config/activity_shop.dat", "Config/arena.dat",
                  "Config/boss.dat", "Config/familyboss.dat", "UI/boss.plist"});
    EXPECT_THAT(read, ElementsAre("Config/rebornboss.dat", "Config/vip.dat"));
    EXPECT_THAT(engine::takeLog(), ElementsAre("CONFIG_MAP parse complete", "没有找到Boss资源： Config/boss.dat"));
    EXPECT_EQ(old->name, "旧");
    EXPECT_EQ(MapModelLocator::getMapInfoByMapId(1)->name, "新");

    files.remove("Config/map.dat");
    reloadTables({"Config/map.dat"});
    EXPECT_EQ(MapModelLocator::getMapInfoByMapId(1)->name, "新");
}

}  // namespace
