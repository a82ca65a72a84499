// Resource updates: what a manifest asks for, how it reaches a running game, and what a killed process leaves behind.
#include "Net/PacketIo.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/UpdateFolder.h"
#include "core/resources/keepDownload.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/io/UserDefaults.h"
#include "tests/ResLoader/ResourceWorld.h"

using namespace zav;
using sandbox::Fault;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// <file> elements by kind: {"update", "Config/a.dat"}.
using Files = std::vector<std::pair<std::string, std::string>>;

std::string manifest(const std::string& newest, const std::vector<std::pair<std::string, Files>>& versions)
{
    std::string text = "<assets><newest max_version='" + newest + "'/>";
    for (const auto& [version, files] : versions) {
        text += "<v version='" + version + "'>";
        for (const auto& [type, file] : files) text += "<f file='" + file + "' type='" + type + "'/>";
        text += "</v>";
    }
    return text + "</assets>";
}

std::string storedVersion() { return engine::userDefaults().text(UpdateFolder::kVersion); }

struct AssetsUpdate : ResourceWorld {
    AssetsUpdate()
    {
        for (const char* name :
             {"assets_update_begin", "assets_update_progress", "assets_update_complete_hasnot_load", "assets_update_complete"})
            observe(&listener, name, [this](const engine::Note& note) {
                const int* count = note.get<int>();
                heard.push_back(std::string(note.name.substr(14)) + (count ? " " + std::to_string(*count) : ""));
            });
        engine::userDefaults().set(UpdateFolder::kVersion, "1_5");
    }
    void publishManifest(const std::string& newest, const std::vector<std::pair<std::string, Files>>& versions) const
    {
        publish("manifest.xml", manifest(newest, versions));
    }
    void check()  // until the files are on their way, or nothing is to be done
    {
        heard.clear();
        manager.checkAutoUpdate(false, false);
        client.waitUntil("the manifest", [&] { return !heard.empty(); });
    }
    void receive(uint16_t code) { packetRoute(code)->handle(*Request(code, 0).packet()); }

    AssetsUpdateManager& manager = *AssetsUpdateManager::getInstance();
    engine::Owner listener;
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(AssetsUpdate, PlansWhatTheVersionsInBetweenBrought)
{
    engine::writeFile(client.folder() + "UI/here.png", "x");
    const Files all = {{"update", "a"}, {"update", "b"}, {"update", "UI/../../c"}, {"delete", ""}};
    struct Case {
        const char* present;
        std::string manifest;
        std::vector<std::string> changed, withdrawn;
        const char* version;
    };
    const Case cases[] = {
        {"1_5",
         manifest("1_7", {{"1_5", {{"update", "old"}}}, {"1_6", all}, {"1_7", {{"update", "d"}}}}),
         {"a", "b", "d"},
         {},
         "1_7"},
        {"1_5", manifest("1_7", {{"1_8", all}, {"next", all}}), {}, {}, "1_7"},
        {"1_5",
         manifest("1_7", {{"1_6", {{"delete", "a"}, {"update", "b"}}}, {"1_7", {{"update", "a"}, {"delete", "b"}}}}),
         {"a", "b"},
         {},
         "1_7"},
        {"1_5",
         manifest("1_7", {{"1_6", {{"new", "UI/here.png"}, {"new", "UI/none.png"}, {"delete", "UI/old.png"}}}}),
         {"UI/none.png"},
         {"UI/old.png"},
         "1_7"},
        {"17_1", manifest("17_2", {{"17_2", all}}), {"a", "b"}, {}, "17_2"},
        {"2_0", manifest("1_9", {{"1_9", all}}), {}, {}, ""},
        {"1_7", manifest("1_7", {{"1_7", all}}), {}, {}, ""},
        {"1", manifest("1_7", {{"1_7", all}}), {}, {}, ""},
        {"1_5", manifest("8", {{"1_7", all}}), {}, {}, ""},
        {"1_5", manifest("1_7", {{"1_7", all}}).substr(0, 90), {}, {}, ""},
        {"1_5", "<html><p>no such page</p></html>", {}, {}, ""},
        {"1_5", "", {}, {}, ""},
    };
    for (const Case& c : cases) {
        const UpdatePlan plan = UpdatePlan::read(c.manifest, c.present);
        EXPECT_EQ(plan.changed, c.changed) << c.manifest;
        EXPECT_EQ(plan.withdrawn, c.withdrawn) << c.manifest;
        EXPECT_EQ(plan.version, c.version) << c.manifest;
    }
}

constexpr int kEachTime = 2;  // a file whose link breaks is fetched once more

// From 1_5 to 1_7 during play: the first attempt lacks a file, the second one is whole.
TEST_F(AssetsUpdate, ReachesARunningGame)
{
    publishTable("Config/npc.dat", "<npc><a><n id='7' name='新来的'/></a><b/></npc>");
    publish("UI/new.png", "new");
    publish("GameConfig.plist", engine::files().read("GameConfig.plist").value());
    engine::writeFile(client.folder() + "UI/old.png", "old");
    engine::writeFile(client.folder() + "Map/town.png", "old");
    publishManifest("1_7", {{"1_6", {{"update", "UI/new.png"}, {"delete", "UI/old.png"}, {"update", "../outside"}}},
                            {"1_7", {{"update", "Config/npc.dat"}, {"update", "GameConfig.plist"}, {"delete", "Map"}}}});
    const std::string settings = here("GameConfig.plist");

    world.web.fail("UI/new.png", Fault::half, kEachTime);
    receive(5010);
    EXPECT_THAT(heard, IsEmpty()) << "the game goes on while the manifest is on its way";
    client.waitUntil("the end", [&] { return !heard.empty() && heard.back() == "complete"; });
    EXPECT_THAT(heard, ElementsAre("begin 3", "progress 2", "progress 1", "progress 0", "complete_hasnot_load 0", "complete"));
    EXPECT_EQ(storedVersion(), "1_5");
    EXPECT_EQ(here("UI/new.png"), "none");
    EXPECT_EQ(here("UI/old.png"), "none");
    EXPECT_EQ(here("Map/town.png"), "old");
    EXPECT_EQ(here("GameConfig.plist"), settings);
    EXPECT_EQ(MapModelLocator::GetNpcCfgByID(7)->name, "新来的");

    world.web.fail("UI/new.png", Fault::half, 1);
    check();
    EXPECT_THAT(heard, ElementsAre("begin 3"));
    wait();
    EXPECT_EQ(storedVersion(), "1_7");
    EXPECT_EQ(here("UI/new.png"), "new");
    EXPECT_FALSE(std::filesystem::exists(client.folder() + ".update"));
    check();
    EXPECT_THAT(heard, ElementsAre("complete_hasnot_load 0"));
}

TEST_F(AssetsUpdate, ReplacesEachLoadedSheetWhoseFilesHaveAllCome)
{
    const auto writeSheet = [](const std::string& folder, const std::string& name, int size) {
        const std::string side = std::to_string(size);
        engine::writeFile(folder + "UI/" + name + ".plist", "<plist><dict><key>frames</key><dict><key>" + name + "_" + side +
                                                                ".png</key><dict><key>frame</key><string>{{0,0},{" + side +
                                                                "," + side + "}}</string></dict></dict></dict></plist>");
        const std::string pixels(size_t(size * size * 3), '\x80');
        engine::Image{size, size, engine::PixelFormat::rgb888, pixels}.savePng(folder + "UI/" + name + ".png");
    };
    Files files;
    for (const std::string name : {"act", "bag"}) {
        writeSheet(client.folder(), name, 2);
        writeSheet(world.web.files().string() + "/resources/", name, 4);
        engine::frames().addSheet("UI/" + name + ".plist");
        engine::writeFile(client.folder() + "UI/" + name + ".pvr.ccz", "the picture's former format");
        files.emplace_back("delete", "UI/" + name + ".pvr.ccz");
        for (const char* ending : {".plist", ".png"}) files.emplace_back("update", "UI/" + name + ending);
    }
    publishManifest("1_6", {{"1_6", files}});
    const std::string oldList = here("UI/bag.plist");
    const auto update = [&] {
        manager.checkAutoUpdate(false, true);
        wait();
    };
    world.web.fail("UI/bag.png", Fault::half, kEachTime);
    update();
    EXPECT_EQ(engine::frames().find("act_4.png")->texture()->width(), 4);
    EXPECT_EQ(engine::frames().find("bag_2.png")->texture()->width(), 2);
    EXPECT_EQ(here("UI/bag.plist"), oldList) << "it would cut up the old picture at the next start";
    EXPECT_EQ(here("UI/act.pvr.ccz"), "none");
    EXPECT_NE(here("UI/bag.pvr.ccz"), "none") << "nothing has taken its place";

    update();
    EXPECT_FALSE(engine::frames().find("bag_2.png"));
    EXPECT_EQ(here("UI/bag.pvr.ccz"), "none");
    EXPECT_EQ(engine::frames().find("bag_4.png")->texture()->width(), 4);
}

TEST_F(AssetsUpdate, EndsWhereTheDiskIsFull)
{
    Files files;
    for (int i = 0; i < 30; ++i) {
        files.emplace_back("update", "UI/" + std::to_string(i) + ".png");
        publish(files.back().second, "x");
    }
    publishManifest("1_6", {{"1_6", files}});
    check();
    engine::writeFile(UpdateFolder::path() + "UI", "no folder");
    wait();
    EXPECT_EQ(heard.back(), "complete_hasnot_load 0");
    EXPECT_LT(world.web.requests("/resources/UI/").size(), 10);
    EXPECT_EQ(storedVersion(), "1_5");

    check();
    wait();
    EXPECT_EQ(storedVersion(), "1_6");
    EXPECT_EQ(here("UI/29.png"), "x");
}

TEST_F(AssetsUpdate, AnEarlierCheckDoesNotCountForALaterOne)
{
    publish("UI/a.png", std::string(300, 'a'));
    publishManifest("1_6", {{"1_6", {{"update", "UI/a.png"}}}});
    world.web.fail("UI/a.png", Fault::slow, 1);
    check();
    publish("UI/b.png", "b");
    publishManifest("1_7", {{"1_7", {{"update", "UI/a.png"}, {"update", "UI/b.png"}}}});
    world.web.fail("UI/b.png", Fault::slow, 1);
    check();
    wait();
    EXPECT_THAT(heard, ElementsAre("begin 2", "progress 1", "progress 0", "complete_hasnot_load 0"));
    EXPECT_EQ(storedVersion(), "1_7");
    EXPECT_EQ(here("UI/b.png"), "b");
}

TEST_F(AssetsUpdate, KeepsTheNewerVersionOfDeviceAndPackage)
{
    for (auto [stored, kept] : {std::pair("1_5", "1_5"), {"0_9", "1_0"}, {"", "1_0"}, {"5", "1_0"}}) {
        engine::userDefaults().set(UpdateFolder::kVersion, stored);
        manager.checkAssetsVersion();
        EXPECT_EQ(storedVersion(), kept);
    }
}

TEST_F(AssetsUpdate, ComesAgainAfterAPowerCutThatEmptiedItsFiles)
{
    const auto settings = [](const std::string& version) {
        return "<plist><dict><key>app_resource_version</key><string>" + version + "</string></dict></plist>";
    };
    for (auto [lost, version] : {std::pair("Map/town.png", "1_7"), {"UI/act/bag.png", "1_0"}, {"GameConfig.plist", "1_0"}}) {
        engine::userDefaults().set(UpdateFolder::kVersion, "1_7");
        engine::writeFile(client.folder() + "GameConfig.plist", settings("1_7"));
        engine::writeFile(client.folder() + "UI/here.png", "x");
        engine::writeFile(client.folder() + lost, "");
        GameConfiguration::dispose();
        UpdateFolder::recover();
        manager.checkAssetsVersion();
        EXPECT_EQ(storedVersion(), version) << lost;
        EXPECT_EQ(here(lost), "none");
        EXPECT_EQ(here("UI/here.png"), "x");
    }
}

TEST_F(AssetsUpdate, TakesNoScriptsFromStrangers)
{
    const std::string places = client.folder() + ".deployment.plist";
    for (bool isAllowed : {false, true}) {
        engine::writeFile(places, std::string("<plist><dict><key>scripts_over_http</key><string>") + (isAllowed ? "true" : "") +
                                      "</string></dict></plist>");
        useDeploymentSettings(places);
        const std::string sound = "<plist><dict><key>server</key><dict><key>100</key><array/></dict></dict></plist>";
        for (const char* name :
             {"scripts/act/main.dat", "Scripts/zavscript.DAT", "json.dat", "GameConfig.plist", "Config/item.dat"})
            for (bool isTrusted : {false, true}) {
                const bool isTaken = isTrusted || isAllowed || std::string(name) == "Config/item.dat";
                EXPECT_EQ(keepDownload(client.folder() + "new/", name, {.ok = true, .body = sound, .trusted = isTrusted}),
                          Kept::settled);
                EXPECT_EQ(here(std::string("new/") + name), isTaken ? sound : "none") << name;
                std::filesystem::remove_all(client.folder() + "new");
            }
    }
}

TEST_F(AssetsUpdate, TakesNoPageOfAPublicNetworkForAFile)
{
    for (const char* name : {"GameConfig.plist", "Config/item.dat", "UIStudio/KWIndex_1.json", "UI/bag.png", "UI/bag.plist"})
        for (const char* page : {"", "\r\n<!DOCTYPE HTML>Wi-Fi!!", "<html><body>Log in to this network first</body></html>"}) {
            EXPECT_EQ(keepDownload(client.folder() + "new/", name, {.ok = true, .body = page, .trusted = true}), Kept::broken)
                << name;
            EXPECT_EQ(here(std::string("new/") + name), "none");
        }
}

TEST_F(AssetsUpdate, AWordListWithoutAWordIsNoFailure)
{
    publish("Config/wordfilter.conf", "");
    engine::writeFile(client.folder() + "Config/wordfilter.conf", "old");
    publishManifest("1_6", {{"1_6", {{"update", "Config/wordfilter.conf"}}}});
    check();
    wait();
    EXPECT_EQ(storedVersion(), "1_6");
    EXPECT_EQ(here("Config/wordfilter.conf"), "old");
}
