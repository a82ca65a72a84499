// The art of later levels: which band comes next, and when it may be fetched.
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreDownloadConfigProxy.h"
#include "core/app/Shell.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/HttpDownloadManager.h"
#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "tests/ResLoader/ResourceWorld.h"

using namespace zav;
using testing::ElementsAre;

namespace {

struct Phone : Shell {
    bool onWifi = true;
    bool isWifiEnabled() override { return onWifi; }
    bool is3GEnabled() override { return !onWifi; }
};

struct PreDownload : ResourceWorld {
    PreDownload()
    {
        for (const char* name : {"a1", "a2", "b1", "c1"}) publish(name, "new");
        setShell(&phone);
        read(10, 20, 30);
        setLevel(15);
        for (const char* name : {"begin_level_res_download", "file_res_download_complete", "level_res_download_complete",
                                 "3g_level_res_download_complete", "all_level_res_download_complete"})
            observe(&listener, name, [this](const engine::Note& note) {
                const int* id = note.get<int>();
                const PreInfo* info = note.get<PreInfo>();
                heard.push_back(std::string(note.name.substr(0, note.name.find('_'))) + (id ? " " + std::to_string(*id)
                                                                                         : info
                                                                                             ? " " + std::to_string(info->total)
                                                                                             : ""));
            });
    }
    ~PreDownload() override
    {
        downloads.stop();
        setShell(nullptr);
    }
    // Three bands of ten levels, the first with two files.
    void read(int a, int b, int c)
    {
        const auto band = [](int id, int from, const std::string& files) {
            return "<g id='" + std::to_string(id) + "' startLevel='" + std::to_string(from) + "' finishLevel='" +
                   std::to_string(from + 10) + "' des='band'>" + files + "</g>";
        };
        const std::string text = "<t><setting minspd='20' maxspd='100'/>" + band(1, a, "<f file='a1'/><f file='a2'/>") +
                                 band(2, b, "<f file='b1'/><f file='../x'/>") + band(3, c, "<f file='c1'/>") + "</t>";
        engine::writeFile(client.folder() + "Config/preDownloadConfig.dat", g_pXmlBlowFish().encipher(text));
        table.loadConfig();
    }
    static void setLevel(int level) { PlayerDataProxy::getPlayer().level = uint16_t(level); }
    int nearest(int level) { return table.getNearestData(level)->id; }

    Phone phone;
    PreDownloadConfigProxy& table = *PreDownloadConfigProxy::getInstance();
    AssetsPreDownloadController& downloads = *AssetsPreDownloadController::getInstance();
    engine::Owner listener;
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(PreDownload, ChoosesTheBandOfTheLevelThenTheOthers)
{
    EXPECT_EQ(table.getPreGroupByLevel(20)->id, 2);
    EXPECT_EQ(nearest(5), 1);
    EXPECT_EQ(nearest(50), 2) << "the last band only when nothing else is left";
    table.removeById(1);
    table.removeById(2);
    EXPECT_EQ(nearest(50), 3);
    read(10, 20, 30);

    EXPECT_FALSE(downloads.isLevelResourceAllLoaded(15));
    EXPECT_TRUE(downloads.isLevelResourceAllLoaded(45));
    for (const char* name : {"a1", "a2", "b1"}) engine::writeFile(client.folder() + name, "by another way");
    EXPECT_TRUE(downloads.isLevelResourceAllLoaded(15));
    EXPECT_EQ(downloads.getCurrentDownloadInfo()->groupId, 3);
}

TEST_F(PreDownload, FetchesOneFileAfterTheOtherAndBandAfterBand)
{
    world.web.fail("/c1", sandbox::Fault::notFound);
    downloads.wifiAutoDownload();
    EXPECT_EQ(engine::http().running(), 1);
    client.waitUntil("the end", [&] { return !downloads.getDownloadState(); });
    EXPECT_THAT(heard, ElementsAre("begin 2", "file", "level 1", "begin 1", "level 2", "begin 1", "level 3", "all"));
    EXPECT_EQ(here("a2"), "new");
    EXPECT_EQ(here("c1"), "none");
    EXPECT_FALSE(downloads.getCurrentDownloadInfo());
}

TEST_F(PreDownload, StopsOnAFullDiskUntilItIsWantedAgain)
{
    const std::string blocked = client.folder() + "a1";
    std::filesystem::create_directory(blocked);
    for (int asked = 1; asked <= 2; ++asked) {
        downloads.wifiAutoDownload();
        wait();
        EXPECT_FALSE(downloads.getDownloadState());
        EXPECT_EQ(world.web.requests("/resources/").size(), asked);
    }
    EXPECT_TRUE(downloads.isLevelResourceAllLoaded(15)) << "or its town would stay closed to him";
    std::filesystem::remove(blocked);
    downloads.start();
    client.waitUntil("the end", [&] { return !downloads.getDownloadState(); });
    EXPECT_EQ(here("a1") + here("c1"), "newnew");
}

TEST_F(PreDownload, WaitsWhileTheGameNeedsFilesOfItsOwn)
{
    struct : engine::Owner, HttpDownloadDelegate {
        void dataLoadCompletedHandler(FileType, const std::string&) override {}
        void dataLoadErrorHandler(FileType, const std::string&, int, const std::string&) override {}
    } game;
    publish("UI/large.png", std::string(300, 'x'));
    world.web.fail("/UI/large.png", sandbox::Fault::slow);
    downloads.start();
    HttpDownloadManager::getInstance()->pushResQueue(FileType::texture, {"UI/large.png"}, &game);
    client.waitUntil("the running file", [&] { return here("a1") == "new"; });
    EXPECT_THAT(heard, ElementsAre("begin 2", "file"));
    EXPECT_EQ(engine::http().running(), 1);
    EXPECT_FALSE(downloads.isEnableDownload());
    client.waitUntil("the end", [&] { return !downloads.getDownloadState(); });
    EXPECT_EQ(here("a2") + here("c1"), "newnew");
}

TEST_F(PreDownload, AsksOnAMobileNetworkAndStopsAfterTheBand)
{
    Language::loadConfig();
    PopUpManager::initManager(client.stage().add(engine::make<engine::ColorLayer>(engine::kBlack, 0)));
    downloads.wifiAutoDownload();
    phone.onWifi = false;  // he leaves the house
    wait();
    downloads.wifiAutoDownload();
    for (const char* answer : {"取消", "确定"}) {
        EXPECT_FALSE(downloads.getDownloadState());
        downloads.start();
        client.turn(0.5f);
        client.tap(answer);
    }
    EXPECT_TRUE(downloads.getDownloadState());
    wait();
    EXPECT_THAT(heard, ElementsAre("begin 2", "file", "begin 1", "level 1", "3g"));
    EXPECT_FALSE(downloads.getDownloadState());
    PopUpManager::dispose();
}

TEST_F(PreDownload, AYesForTheMobileNetworkEndsWithItsBand)
{
    phone.onWifi = false;
    downloads.setDownloadState(true);
    int bands = 0;
    engine::Owner way;
    observe(&way, kLevelBegins, [&] { phone.onWifi = ++bands == 1; });  // he comes home, and goes out again
    downloads.loadResData();
    wait();
    EXPECT_THAT(heard, ElementsAre("begin 2", "file", "level 1", "begin 1"));
    EXPECT_FALSE(downloads.getDownloadState());
}

TEST_F(PreDownload, KeepsToTheChosenSpeed)
{
    EXPECT_EQ(table.getDownloadSpeed(), 20 * 1024);
    table.isFast = true;
    EXPECT_EQ(table.getDownloadSpeed(), 100 * 1024);
    read(10, 20, 30);
    EXPECT_FALSE(table.isFast);
}
