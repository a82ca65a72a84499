// Creating and choosing a role by touches, with a game server that only listens.
#include "Net/Socket.h"
#include "login/account/KWAccountServerManager.h"
#include "login/roles/GameSelectRole.h"
#include "login/roles/SelectRoleItemRenderer.h"
#include "tests/login/AccountWorld.h"

using namespace zav;

namespace {

struct RoleViews : testing::Test, AccountWorld {
    RoleViews()
    {
        for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2", "UIAssets_3", "KWUIAssets"})
            engine::frames().addSheet("UI/" + std::string(sheet) + ".plist");
        world.game.beSilent();
        g_Socket.Connect("127.0.0.1", world.game.port(), 3000);
        client.waitUntil("the connection", [] { return g_Socket.IsConnect(); });
        LoginController::isSendProtocol = false;
        AccountInfoProxy::setLastLoginCharacterId("");
        GameSelectRole::selectedRoleId = 0;
    }
    ~RoleViews() override
    {
        KWAccountServerManager::getInstance()->leaveGameServer();
        AccountInfoProxy::clearRolesInfo();
    }

    // What the server heard next.
    PacketPtr request()
    {
        std::vector<PacketPtr> heard;
        client.waitUntil("a request", [&] { return !(heard = world.game.takeRequests()).empty(); });
        EXPECT_EQ(heard.size(), 1);
        return std::move(heard[0]);
    }
    // Below the cards the plates, from the left to the right.
    static constexpr engine::Point kLeft{70, 50}, kRight{170, 50}, kMiddle{120, 50};
    void tapPlate(engine::Point plate)
    {
        client.tap(plate);
        client.turn(0.6f);
    }

    LoginController& road = *KWAccountServerManager::getInstance()->getLoginController();
};

}  // namespace

TEST_F(RoleViews, TheCardsTurnOneStepAtATime)
{
    road.showCreateRoleView();
    client.turn(0.5f);
    const auto shown = [this] {
        for (uint32_t man : {1, 3, 5})
            if (client.sees(KWLoginServerDataProxy::getInstance()->getLoginInfo(man)->classDescription)) return man;
        return 0u;
    };
    const auto swipe = [this](float from, float to) {
        client.drag({from, 200}, {to, 180});
        client.turn(0.6f);
    };
    EXPECT_EQ(shown(), 1);
    struct Step {
        std::function<void()> act;
        uint32_t chosen;
    };
    const Step steps[] = {
        {[&] { tapPlate(kRight); }, 3}, {[&] { tapPlate(kMiddle); }, 3}, {[&] { tapPlate(kRight); }, 5},
        {[&] { tapPlate(kRight); }, 1}, {[&] { tapPlate(kLeft); }, 5},   {[&] { swipe(60, 120); }, 3},
        {[&] { swipe(200, 260); }, 1},  {[&] { swipe(120, 80); }, 3},    {[&] { swipe(300, 200); }, 3},
    };
    for (const Step& step : steps) {
        step.act();
        EXPECT_EQ(shown(), step.chosen) << "step " << &step - steps;
    }
    client.tap(kRight);
    client.tap(kRight);  // it turns already
    client.drag({60, 200}, {120, 200}, 0.1f);
    client.turn(0.6f);
    EXPECT_EQ(shown(), 5);
}

TEST_F(RoleViews, CreatesTheRoleThatThePlayerPutTogether)
{
    road.showCreateRoleView();
    client.turn(0.5f);
    client.tap("name");
    client.type("一二三四五六七");
    AccountInfoProxy::addRole({.id = 7});
    world.game.push(*Request(5, 0).u16(0).u64(7).packet());  // he has deleted another one just before
    client.waitUntil("the reply", [] { return AccountInfoProxy::getRolesList().empty(); });
    client.tap(text(2184));
    client.turn(0.4f);
    EXPECT_TRUE(shows(1127));
    client.turn(4);

    client.tap("female");
    client.tap("random name");
    tapPlate(kLeft);
    const std::string name = client.find<engine::EditBox>("name")->text();
    client.tap(text(2184));
    client.tap(text(2184));
    const PacketPtr sent = request();
    PacketReader in(*sent);
    EXPECT_EQ(sent->opcode(), 2);
    EXPECT_EQ(in.text(), name);
    EXPECT_EQ(in.u32(), 6);

    AccountInfoProxy::addRole({.id = 7});
    client.tap(text(8038));
    EXPECT_TRUE(client.sees("进入游戏"));
}

TEST_F(RoleViews, ACardThatLeavesTakesNoTap)
{
    int taps = 0;
    auto* card = client.stage().add(engine::make<SelectRoleItemRenderer>(nullptr, [&](auto&) { ++taps; }), {100, 160});
    client.tap(text(2184));
    card->removeSelf({100, 200});
    client.turn(0.1f);
    client.tap(text(2184));
    EXPECT_EQ(taps, 1);
    client.turn(0.4f);
    EXPECT_FALSE(shows(2184));
}

TEST_F(RoleViews, OneOfTheCardsEntersTheGame)
{
    struct Case {
        std::vector<uint64_t> roles;
        const char* last;  // played
        uint64_t created, chosen;
    };
    for (const Case& c : std::vector<Case>{
             {{}, "", 0, 0}, {{7}, "", 0, 7}, {{7, 8}, "8", 0, 8}, {{7, 8, 9}, "8", 9, 9}, {{7, 8, 9}, "5", 0, 7}}) {
        SCOPED_TRACE(c.roles.size());
        std::vector<ProtocolRoleInfo> roles;
        for (uint64_t id : c.roles) roles.push_back({.id = id, .name = std::to_string(id), .templateId = 3, .level = 12});
        AccountInfoProxy::setRolesList(roles);
        AccountInfoProxy::setLastLoginCharacterId(c.last);
        GameSelectRole::selectedRoleId = c.created;
        road.showSelectRoleView();
        client.turn(2.5f);  // the enter button rests for two seconds
        EXPECT_EQ(std::ranges::count(client.texts(), text(2184)), 3 - c.roles.size());
        EXPECT_EQ(GameSelectRole::selectedRoleId, 0);

        client.tap("进入游戏");
        if (c.chosen) client.tap("进入游戏");  // else it would close the message
        client.turn(0.4f);
        EXPECT_EQ(shows(2183), c.roles.empty());
        if (c.chosen) {
            const PacketPtr sent = request();
            EXPECT_EQ(sent->opcode(), 3);
            EXPECT_EQ(PacketReader(*sent).u64(), c.chosen);
            LoginController::isSendProtocol = false;
        }
        client.turn(4);
        if (c.roles.size() == 3) {
            client.tap("Lv12  8");
            client.tap("进入游戏");
            EXPECT_EQ(PacketReader(*request()).u64(), 8);
            LoginController::isSendProtocol = false;
        } else {
            client.tap(text(2184));
            EXPECT_TRUE(client.sees("random name"));
        }
    }
}

TEST_F(RoleViews, ALateReplyLeavesHimTheRoleThatHeHasChosen)
{
    std::vector<ProtocolRoleInfo> roles;
    for (uint64_t id : {7, 8, 9}) roles.push_back({.id = id, .name = std::to_string(id), .templateId = 3, .level = 12});
    AccountInfoProxy::setRolesList(roles);
    AccountInfoProxy::setLastLoginCharacterId("7");
    road.showSelectRoleView();
    client.turn(1);
    client.tap("Lv12  9");
    world.game.push(*Request(5, 0).u16(0).u64(8).packet());  // he has deleted another one just before
    client.waitUntil("the reply", [] { return AccountInfoProxy::getRolesList().size() == 2; });
    client.turn(1);
    client.tap("进入游戏");
    EXPECT_EQ(PacketReader(*request()).u64(), 9);
}

TEST_F(RoleViews, ANameStaysInItsBoxUntilItCanBeSent)
{
    AccountInfoProxy::setRolesList({{.id = 7, .name = "7", .templateId = 3, .level = 12, .mustRename = 1}});
    road.showSelectRoleView();
    client.turn(1);
    LoginController::cmdDeleteRole(8);
    EXPECT_EQ(request()->opcode(), 5);
    client.tap(text(2188));
    client.turn(0.4f);
    client.tap(text(2190));
    client.type("竹下朔");
    client.tap(text(1020));
    client.turn(0.4f);
    world.game.push(*Request(5, 0).u16(0).u64(8).packet());
    client.waitUntil("the reply", [] { return !LoginController::isSendProtocol; });
    client.tap(text(1020));
    EXPECT_EQ(request()->opcode(), 7);
}
