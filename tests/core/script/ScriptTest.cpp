// The script bridge, with scripts of its own; at the end the practice world's page against the practice server.
#include "Net/BlowFish.h"
#include "Net/PacketIo.h"
#include "Net/Socket.h"
#include "core/script/ZavScript.h"
#include "core/script/binding.h"
#include "core/ui/PopUpManager.h"
#include "sandbox/server/PracticeServer.h"
#include "tests/TestClient.h"

namespace zav {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> notes;  // what the scripts and the game said, in turn

class Scripts : public testing::Test {
protected:
    Scripts()
    {
        notes.clear();
        engine::files().setSearchPaths({client_.folder()});
        useFeatures({&feature_});
    }
    ~Scripts() override
    {
        g_Socket.scripts = nullptr;
        g_Socket.Disconnect();
        useFeatures(before_);
        engine::files().setSearchPaths({});
    }
    void write(const std::string& module, const std::string& source)
    {
        engine::writeFile(client_.folder() + "scripts/" + module + ".dat", g_pXmlBlowFish().encipher(source));
        engine::files().forget();
    }
    void start(const std::string& source)
    {
        write("zavscript", source);
        EXPECT_TRUE(scripts_.loadScripts());
    }
    void receive(const PacketPtr& packet)
    {
        packet->MoveReadPosToStart();
        scripts_.callBackByScript(*packet);
    }

    TestClient client_;
    const std::vector<const Feature*> before_ = features();
    const Feature feature_{
        .name = "notes",
        .packets = {route({1251}, [](NetPacket& p) { notes.push_back("game " + std::to_string(p.ReadShort())); })},
        .scripts = {scriptFunction("note", [](std::string text) { notes.push_back(text); })},
    };
    ZavScript scripts_;
};

TEST_F(Scripts, SeeThePacketsTheyAskForAfterTheGame)
{
    start(R"(
        interestProtocols = {[1251] = true}
        function Initialize() note("ready") end
        function OnNetMsg(code, packet) note(code .. " " .. packet:luaReadShort() .. " " .. packet:luaReadInt64()) end)");
    EXPECT_TRUE(scripts_.loadScripts());  // once is enough
    g_Socket.scripts = [this](NetPacket& packet) { scripts_.callBackByScript(packet); };

    sandbox::PracticeServer server;
    g_Socket.Connect("127.0.0.1", server.port(), 3000);
    client_.waitUntil("the connection stands", [] { return g_Socket.IsConnect(); });
    server.push(*Request(1252, 0).packet());
    server.push(*Request(1251, 0).u16(0xFFFE).u64(~uint64_t(0)).packet());
    client_.waitUntil("the scripts saw it", [] { return notes.size() == 3; });
    EXPECT_THAT(notes, ElementsAre("ready", "game 65534", "1251 -2 18446744073709551615"));
}

TEST_F(Scripts, FailWithoutHarm)
{
    start(R"(
        interestProtocols = {[1] = true}
        function Initialize() error("not today") end
        function OnNetMsg(code, packet) packet:luaReadLong() note("never") end
        function getActivetyPage(a, b) return PopUI(a) end
        function onActivetyClick(id)
            if id == 1 then return "no node" end
            local page = buildLayout("UIStudio/chestsPage.json")
            if id == 2 and page:find("chest1") == page:find("chest1") then return page end
            if id == 4 then page:find("chest1"):add(page, 0, 0) end
            kept = kept or page
            kept:setText("x")
        end)");
    receive(Request(1, 0).u8(7).packet());
    EXPECT_TRUE(client_.logged("read past the end of packet 1"));
    EXPECT_FALSE(scripts_.getGameActivity(0, 1));
    EXPECT_TRUE(client_.logged("error in function 'PopUI'.\n     argument #1 is 'number'; 'Node' expected."));
    EXPECT_FALSE(scripts_.onActivetyClick(1));
    EXPECT_EQ(scripts_.onActivetyClick(2)->name(), "chestsPage");
    scripts_.onActivetyClick(3);
    client_.turn();
    client_.turn();
    scripts_.onActivetyClick(3);
    EXPECT_TRUE(client_.logged(":12: this Widget is gone"));
    scripts_.onActivetyClick(4);
    EXPECT_TRUE(client_.logged("a node cannot lie in itself"));
    EXPECT_THAT(notes, IsEmpty());

    EXPECT_FALSE(ZavScript().getGameActivity(0, 1));  // never started
}

TEST_F(Scripts, MayForbidUnknownNamesAndDefineNothing)
{
    start("setmetatable(_G, {__index = function(_, name) error('unknown: ' .. name) end})");
    EXPECT_THAT(scripts_.activities(), IsEmpty());
    EXPECT_FALSE(scripts_.getGameActivity(0, 1));
    EXPECT_FALSE(scripts_.onActivetyClick(1));
}

TEST_F(Scripts, LosePacketsThatAreNotTheirs)
{
    start(R"(
        interestProtocols = {[1] = true}
        function OnNetMsg(code, packet)
            note(tostring(pcall(SendPacket, packet)))      -- belongs to the game
            if before then note(tostring(pcall(before.luaReadByte, before))) end
            before = packet
            local mine = genPacket(9)
            mine:luaWriteString("风", 99)                  -- longer than the text is
            mine:luaWriteInt64("-2")
            SendPacket(mine)
            note(tostring(pcall(mine.luaWriteByte, mine, 1)))
            NetPacket:new_local():delete()
            collectgarbage()
        end)");
    receive(Request(1, 0).u8(7).packet());
    EXPECT_THAT(notes, ElementsAre("false", "false"));
    receive(Request(1, 0).u8(7).packet());
    EXPECT_THAT(notes, ElementsAre("false", "false", "false", "false", "false"));
}

TEST_F(Scripts, AreReadAgainAfterAnUpdate)
{
    write("act/main", "note('one')");
    start("require 'scripts.act.main' require 'scripts/act/main.lua'");
    write("act/main", "note('two')");
    write("act/other", "note('other')");
    scripts_.RefreshModule("scripts/act/main.dat");
    scripts_.RefreshModule("scripts/act/other.dat");                            // nobody uses it
    scripts_.RefreshModule("scripts/x\"] = nil note(\"from a name\") --.dat");  // a name is no code
    EXPECT_THAT(notes, ElementsAre("one", "one", "two", "two"));
    write("act/main", "this is no Lua");
    scripts_.RefreshModule("scripts/act/main.dat");
    EXPECT_TRUE(client_.logged("error loading module scripts.act.main from file scripts/act/main.dat"));
}

TEST_F(Scripts, RunOnceAnUpdateHasMendedThem)
{
    write("zavscript", "this is no Lua");
    EXPECT_FALSE(scripts_.loadScripts());
    write("act/main", "note('one')");
    start("require 'scripts.act.main' interestProtocols = {[1251] = true} function OnNetMsg() note('seen') end");
    for (const char* next : {"this is no Lua", "note('mended')"}) {
        write("act/main", next);
        scripts_.RefreshModule("scripts/act/main.dat");
    }
    receive(Request(1251, 0).packet());
    EXPECT_THAT(notes, ElementsAre("one", "mended", "seen"));
}

TEST_F(Scripts, NameTheTabsOfTheAttendanceWindow)
{
    const auto tabs = [this] {
        std::vector<std::string> all;
        for (const auto& [name, tab] : scripts_.activities()) all.push_back(name + tab.text + std::to_string(tab.id));
        return all;
    };
    EXPECT_THAT(tabs(), IsEmpty());  // not started yet
    start("activityTabs = {gifts = {text = '礼', id = 3}, firstCash = {}, {text = 'nameless'}, odd = 5}");
    EXPECT_THAT(tabs(), ElementsAre("firstCash0", "gifts礼3"));
    write("zavscript", "activityTabs = nil");
    scripts_.RefreshModule("scripts/zavscript.dat");
    EXPECT_THAT(tabs(), IsEmpty());
}

TEST_F(Scripts, MayBeByteCodeOfAnyLength)
{
    start(R"lua(
        function onActivetyClick(length)
            note(string.dump(loadstring("note('" .. string.rep("x", length) .. "')"), true))
        end
        function getActivetyPage(a) require("scripts.code" .. a) end)lua");
    for (int length = 1; length <= 8; ++length) {
        scripts_.onActivetyClick(length);
        write("code" + std::to_string(length), notes.back());
        scripts_.getGameActivity(length, 0);
        EXPECT_EQ(notes.back(), std::string(size_t(length), 'x'));
    }
}

TEST_F(Scripts, ThatAreMissingAreNoMatter)
{
    engine::files().setPlaces(client_.folder(), client_.folder());  // a package without scripts
    EXPECT_FALSE(scripts_.loadScripts());
    EXPECT_TRUE(client_.logged("can not get file data of scripts/zavscript.dat"));
    receive(Request(1, 0).packet());
    EXPECT_FALSE(scripts_.onActivetyClick(1));
}

TEST_F(Scripts, OfOtherAppsRunOnlyForAPackageWithout)
{
    const std::string shared = client_.folder() + "shared/", package = client_.folder() + "package/";
    const auto put = [](const std::string& folder, const std::string& module, const std::string& source) {
        engine::writeFile(folder + module + ".dat", g_pXmlBlowFish().encipher(source));
    };
    put(shared, "scripts/zavscript", "note('planted')");
    put(shared, "json", "note('planted too')");
    put(package, "scripts/zavscript", "note('shipped') require('json')");
    put(package, "json", "note('shipped too')");
    engine::files().setPlaces(package, client_.folder() + "own");
    engine::files().setSearchPaths({client_.folder() + "own", shared});
    EXPECT_TRUE(ZavScript().loadScripts());
    EXPECT_THAT(notes, ElementsAre("shipped", "shipped too"));

    std::filesystem::remove(package + "json.dat");
    EXPECT_FALSE(ZavScript().loadScripts());
    std::filesystem::remove(package + "scripts/zavscript.dat");
    engine::files().forget();
    EXPECT_TRUE(ZavScript().loadScripts());
    EXPECT_THAT(notes, ElementsAre("shipped", "shipped too", "shipped", "planted"));
}

TEST_F(Scripts, BringThePracticeWorldsPage)
{
    useFeatures(before_);  // the page calls their functions
    EXPECT_TRUE(scripts_.loadScripts());
    g_Socket.scripts = [this](NetPacket& packet) { scripts_.callBackByScript(packet); };
    sandbox::PracticeServer server;
    g_Socket.Connect("127.0.0.1", server.port(), 3000);
    client_.waitUntil("the connection stands", [] { return g_Socket.IsConnect(); });

    PopUpManager::initManager(client_.stage().add(engine::make<engine::ColorLayer>(engine::kBlack, 0)));
    for (const char* updated : {"scripts/chests.dat", "scripts/zavscript.dat"}) scripts_.RefreshModule(updated);
    PopUpManager::addPopUp(true, scripts_.getGameActivity(0, 0));
    client_.tap("chestsTab");
    client_.tap("chest2");
    server.push(*Request(200, 0).u16(0).u8(2).u32(300).packet());
    client_.waitFor("银匣里有300银币");
    EXPECT_TRUE(client_.sees("opened2"));
}

}  // namespace
}  // namespace zav
