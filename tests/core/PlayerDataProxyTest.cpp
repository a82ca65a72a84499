// The hero's record and who hears of its changes.
#include "core/data/PlayerDataProxy.h"

#include "Net/PacketIo.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "engine/base/Notifications.h"
#include "login/LoginController.h"
#include "login/account/AccountInfoProxy.h"
#include "tests/TestClient.h"

#include <gmock/gmock.h>

using namespace zav;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Hero : public testing::Test {
protected:
    Hero()
    {
        for (std::string name : {"GOLD_CHANGED", "VIPLEVEL_CHANGED", "BUY_TILI_CHANGED", "POWER_CHANGED", "LEVEL_CHANGED"})
            engine::observe(&listener, "NOTE_PLAYERPROP_" + name, [this, name](const engine::Note& note) {
                heard.push_back(name);
                if (const int* number = note.get<int>()) heard.back() += " " + std::to_string(*number);
            });
        engine::observe(&listener, kModuleOpened, [this](const engine::Note& note) { opened.push_back(*note.get<int>()); });
    }
    // A 770 as the server sends it, read through the game's own register.
    void openModules(uint8_t mode, std::initializer_list<uint8_t> modules)
    {
        Request bytes = Request(770, 0).u8(mode).u8(unsigned(modules.size()));
        for (uint8_t module : modules) bytes = std::move(bytes).u8(module);
        const PacketPtr sent = std::move(bytes).packet();
        NetPacket packet;
        packet.CreateReadPacket(uint32_t(sent->length()), 770, 0, sent->bytes().data());
        opened.clear();
        PlayerDataProxy::OnModuleOpen(packet);
    }
    PlayerVO& hero = PlayerDataProxy::getPlayer();
    engine::Owner listener;
    std::vector<std::string> heard;
    std::vector<int> opened;
};

}  // namespace

TEST_F(Hero, TakesThePropertiesThatTheServerChanges)
{
    hero.power = 900;
    const auto record = [](uint32_t property, uint32_t value) { return MObect{.first = value, .second = property}; };
    PlayerDataProxy::svrPropChange({record(0, 70'000), record(6, 1), record(12, 1), record(18, 1), record(11, 261),
                                    record(13, 65'539), record(8, 1000), record(15, 5), record(16, 6)});
    EXPECT_THAT(heard, ElementsAre("GOLD_CHANGED", "VIPLEVEL_CHANGED", "BUY_TILI_CHANGED", "POWER_CHANGED 900"));
    EXPECT_EQ(hero.gold, 70'000u);
    EXPECT_EQ(hero.vipLevel, 5);
    EXPECT_EQ(hero.buyTiliNum, 3);
    EXPECT_EQ(hero.power, 1000u);
    EXPECT_EQ(hero.tailMonsterPower, 5u);
    EXPECT_EQ(hero.accumulateRecharge, 6u);
}

TEST_F(Hero, OpensModulesOneAfterAnother)
{
    openModules(0, {5});
    openModules(1, {4, 7, 12});
    EXPECT_THAT(hero.newModules, ElementsAre(12));
    openModules(0, {9, 15});
    EXPECT_FALSE(PlayerDataProxy::isModuleOpen(9));
    openModules(0, {9, 22, 16});
    EXPECT_THAT(hero.newModules, ElementsAre(12, 15, 9, 16));
    for (const int module : {4, 7, 12, 15, 9, 22, 16}) {
        EXPECT_TRUE(PlayerDataProxy::isModuleOpen(module));
        EXPECT_FALSE(PlayerDataProxy::isModuleOpenEffectPlay(module));
    }

    PlayerDataProxy::openNextModule();
    EXPECT_THAT(opened, ElementsAre(12));
    EXPECT_TRUE(PlayerDataProxy::isModuleOpenEffectPlay(12));
    PlayerDataProxy::postponeModule(12);
    EXPECT_THAT(hero.newModules, ElementsAre(12, 15, 9, 16));
    EXPECT_FALSE(PlayerDataProxy::isModuleOpenEffectPlay(12));
}

TEST_F(Hero, HisNewModulesWaitForTheActivityPage)
{
    openModules(2, {21});
    EXPECT_FALSE(hero.newModulesWait);  // none is open
    EXPECT_THAT(hero.newModules, ElementsAre(21));
}

TEST_F(Hero, SetsOffTheGuideOfHisLevel)
{
    const TestClient client;  // for the sample tables
    ASSERT_TRUE(ConfigData::loadGuideConfig());
    const ConfigGuide* guide = ConfigData::getGuideData(7);
    ASSERT_TRUE(guide);
    PlayerDataProxy::changeLevel(uint8_t(guide->triggerparam - 1));
    EXPECT_FALSE(PlayerDataProxy::isModuleOpen(100));
    PlayerDataProxy::changeLevel(uint8_t(guide->triggerparam));
    EXPECT_TRUE(PlayerDataProxy::isModuleOpenEffectPlay(100));
    EXPECT_THAT(heard, ElementsAre("LEVEL_CHANGED", "LEVEL_CHANGED"));
}

TEST_F(Hero, ShowsHisNewLevelInTheRoleList)
{
    const LoginController keepsTheList;
    AccountInfoProxy::setRolesList({{.id = 6, .level = 1}, {.id = 7, .level = 1}});
    PlayerDataProxy::getPlayer().id = "7";
    PlayerDataProxy::changeLevel(2);
    EXPECT_EQ(AccountInfoProxy::getRoleById(6)->level, 1);
    EXPECT_EQ(AccountInfoProxy::getRoleById(7)->level, 2);
}

TEST_F(Hero, KnowsWhichOfTheSevenRewardsIsNext)
{
    const struct {
        int day;
        std::set<int> taken;
        int next;
    } cases[] = {{3, {1, 2, 3}, 4}, {3, {3}, 2}, {7, {1, 2, 3, 4, 5, 6, 7}, 7}, {0, {}, 1}};
    for (const auto& c : cases) {
        hero.setReward7Info({c.day, c.taken});
        EXPECT_EQ(hero.getCanRewardDay(), c.next) << c.day;
    }

    std::vector<std::string> notes;
    for (std::string name : {"NOTE_OPEN_SEVEN_REWARD", "NOTE_REWARD_7_REWARD_INFO", "NOTE_CLOSE_SEVEN_REWARD"})
        engine::observe(&listener, name, [&, name] { notes.push_back(name); });
    hero.setReward7Info({9, {1, 2, 3, 4, 5, 6, 7}});
    EXPECT_EQ(hero.getRewardInfo().day, 9);
    EXPECT_THAT(notes, IsEmpty());
    hero.setReward7Info({9, {1, 2, 3, 4, 5, 6}});
    EXPECT_EQ(hero.getRewardInfo().day, 7);
    hero.changeReward7(7);
    hero.changeReward7(7);
    EXPECT_THAT(notes, ElementsAre("NOTE_OPEN_SEVEN_REWARD", "NOTE_REWARD_7_REWARD_INFO", "NOTE_CLOSE_SEVEN_REWARD"));
}

TEST_F(Hero, StartsAfreshWhenThePlayerLeavesTheWorld)
{
    GameData::sharedGameData().areaId = 12;
    hero.gold = 5;
    leaveWorld();
    EXPECT_EQ(GameData::sharedGameData().areaId, 0u);
    EXPECT_EQ(hero.gold, 0u);
    EXPECT_EQ(hero.roleType, 99);
}
