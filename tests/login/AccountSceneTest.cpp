// From the launch to the start page.
#include "login/AccountScene.h"

#include "Components/windows/LoaderLayer.h"
#include "Components/windows/LoaderManager.h"
#include "core/Feature.h"
#include "core/text/formatText.h"
#include "desktop/DesktopShell.h"
#include "login/account/PlatformManager.h"
#include "login/startpage/splash.h"
#include "sandbox/World.h"
#include "tests/LoopbackServer.h"
#include "tests/TestClient.h"

#include <thread>

namespace zav {
namespace {

using namespace engine;
using testing::ElementsAre;

class Launch : public testing::Test {
protected:
    Launch()
    {
        observe(&listener_, "LoaderManager_create", [this](const Note& note) {
            stages_.push_back(*note.get<int>() == int(LOADER_MODE::unpacking) ? "unpacking" : "updating");
        });
        observe(&listener_, "assets_update_complete_hasnot_load", [this] { stages_.push_back("tables"); });
        useFeatures({&slow_});
        gbFrameInited = false;
    }
    ~Launch() override
    {
        goOn();
        while (Errand::isAnyUnderWay()) client_.turn();  // the loading thread reads slow_
        useFeatures(usual_);
    }
    void start()
    {
        world_.invite();
        client_.start();
        world_.invite();  // the first launch has thrown the settings away
    }
    void untilTheTables()
    {
        client_.waitUntil(
            "a table is read", [this] { return isReading_.load(); }, 60);
    }
    void goOn()
    {
        mayGoOn_ = true;
        mayGoOn_.notify_all();
    }

    TestClient client_;
    sandbox::World world_{client_.folder() + "world"};
    Owner listener_;
    std::vector<std::string> stages_;
    std::atomic<bool> isReading_ = false, mayGoOn_ = false;
    const std::vector<const Feature*> usual_ = features();
    const Feature slow_{.tables = {{LoadStep::item, "Config/item.dat", [this](const std::string&) {
                                        isReading_ = true;
                                        mayGoOn_.wait(false);
                                        return true;
                                    }}}};
};

TEST_F(Launch, GoesThroughEveryStageOnce)
{
    start();
    untilTheTables();
    client_.turn(1);
    EXPECT_FALSE(gbFrameInited);
    EXPECT_FALSE(client_.sees("enterBtn"));

    goOn();
    client_.waitFor("enterBtn", 60);
    EXPECT_TRUE(gbFrameInited);
    EXPECT_THAT(stages_, ElementsAre("unpacking", "updating", "tables"));
    EXPECT_FALSE(LoaderManager::getLoader());

    AccountScene::enterToStage();  // as when the player leaves the game
    client_.turn(3);
    EXPECT_EQ(stages_.size(), 3);
}

TEST_F(Launch, KeepsItsPageWhenTheChannelsKitLogsInByItself)
{
    start();
    untilTheTables();
    PlatformManager::loginPlatformSuccess(nullptr);
    client_.turn();
    EXPECT_TRUE(client_.find<LoaderLayer>());
    goOn();
    client_.waitFor("enterBtn", 60);
    EXPECT_FALSE(client_.find<LoaderLayer>());
}

TEST_F(Launch, GoesOnWithoutATable)
{
    goOn();
    start();
    for (const char* table : {"map", "npc", "partner"}) writeFile(client_.folder() + "Config/" + table + ".dat", "no table");
    client_.waitFor("enterBtn", 60);
}

// Another operator's sheets may share names.
TEST_F(Launch, AFrameOfTwoSheetsIsThatOfTheFirst)
{
    goOn();
    start();
    const std::vector<std::string> sheets{"commonUI", "mainUI",     "UIAssets_1", "UIAssets_2", "UIAssets_3",
                                          "fightNum", "KWUIAssets", "UIAssets_4", "resLanguage"};
    const std::string head = "<key>frames</key>\n<dict>\n";
    for (size_t i = 0; i < sheets.size(); ++i) {
        const std::string file = "UI/" + sheets[i] + ".plist";
        std::string sheet = files().read(file).value_or("");
        const size_t first = sheet.find(head);
        ASSERT_NE(first, sheet.npos);
        for (const size_t pair : {i, i + 1})
            sheet.insert(first + head.size(), formatText("<key>pair%d.png</key><dict><key>frame</key>"
                                                         "<string>{{0,0},{2,2}}</string></dict>",
                                                         pair));
        writeFile(client_.folder() + file, sheet);
        frames().removeSheet(file);
    }
    client_.waitFor("enterBtn", 60);
    for (size_t i = 0; i < sheets.size(); ++i)
        EXPECT_EQ(frames().find(formatText("pair%d.png", i + 1))->texture()->file(), "UI/" + sheets[i] + ".png");
}

TEST_F(Launch, MayBeLeftWhileItReadsTables)
{
    start();
    untilTheTables();
    director().run(make<Scene>());
    client_.turn(1);
    EXPECT_FALSE(g_AccountScene);
    goOn();
    client_.turn(1);
    EXPECT_FALSE(gbFrameInited);
}

// On a phone: the main thread ends with the activity, and the process lives on.
TEST_F(Launch, GoesOnInTheNextActivity)
{
    std::thread([this] {
        start();
        untilTheTables();
        goOn();
    }).join();
    client_.waitFor("enterBtn", 60);
}

// One channel's package comes without the resources.
TEST_F(Launch, GoesOnOnlyWhenTheExpansionFileHasCome)
{
    struct Phone : desktop::DesktopShell {
        explicit Phone(std::string file) : file(std::move(file)) {}
        int platformId() override { return 120; }
        std::string expansionName() override { return "main.obb"; }
        std::string expansionPath() override { return file; }
        const std::string file;
    } phone(client_.folder() + "obb/main.obb");
    std::atomic<bool> isOpen = false;
    const LoopbackServer web([&](const std::string&) {
        return isOpen ? LoopbackServer::ok("the resources") : LoopbackServer::ok("", "", "503 Service Unavailable");
    });
    writeFile(client_.folder() + "package/GameConfig.plist",
              "<plist><dict><key>resource_path</key><dict><key>zav_resource_android</key><string>" + web.url() +
                  "</string></dict></dict></plist>");
    files().setPlaces(client_.folder() + "package", client_.folder());
    client_.start();
    client_.waitFor("资源下载中断。请检查网络和存储空间。", 60);
    client_.turn(20);
    EXPECT_THAT(stages_, ElementsAre("updating"));
    isOpen = true;
    untilTheTables();
}

TEST_F(Launch, EndsInTheMiddleOfATable)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto leave = [this] {
        start();
        untilTheTables();
        std::thread([this] {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            goOn();
        }).detach();
        std::exit(7);  // waits for the tables
    };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(7), "");
}

// What is seen in the middle of each picture, by its name; then the way is free.
TEST(Splash, ShowsTheChannelsOwnPictureToo)
{
    struct Case {
        int channel;
        std::vector<std::string> pictures;
        float seconds;
    };
    for (const Case& c : {Case{100, {"tarnwick.png"}, 2}, Case{101, {"splash101.png", "tarnwick.png"}, 4},
                          Case{110, {"tarnwick.png", "splash110.png"}, 4}}) {
        SCOPED_TRACE(c.channel);
        TestClient client;
        std::vector<std::string> seen;
        bool isOver = false;
        auto* layer = client.stage().add(make<Node>());
        playSplash(*layer, c.channel, [&] { isOver = true; });
        float passed = 0;
        for (; !isOver && passed < 9; passed += 0.1f) {
            client.turn(0.1f);
            const auto* sprite = client.find<Sprite>();
            const std::string file = sprite ? sprite->frame()->texture()->file() : "";
            if (!file.empty() && (seen.empty() || seen.back() != file)) seen.push_back(file);
        }
        EXPECT_EQ(seen, c.pictures);
        EXPECT_NEAR(passed, c.seconds, 0.25f);
        EXPECT_TRUE(layer->children().empty());
    }
}

}  // namespace
}  // namespace zav
