// Start-up settings, the writable folder and what an install does to it.
#include "core/app/Shell.h"
#include "core/config/DebugMode.h"
#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResTransfer.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/writablePath.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "engine/io/Files.h"
#include "engine/io/UserDefaults.h"

#include <gmock/gmock.h>
#include <lzma.h>
#include <filesystem>

using namespace zav;
using engine::files;
using engine::writeFile;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
namespace fs = std::filesystem;

namespace {
struct Phone : Shell {
    std::string version = "1.0", expansion;
    std::string appVersion() override { return version; }
    std::string expansionDirectory() override { return expansion; }
    bool removeFile(const std::string& path) override { return fs::remove_all(path) > 0; }
};

struct ResourcesTest : testing::Test {
    std::string root = testing::TempDir() + "resources" + std::to_string(getpid()) + "/";
    std::string package = root + "package/", writable = root + "writable/";
    Phone phone;

    void SetUp() override
    {
        fs::create_directories(writable);
        files().setPlaces(package, writable);
        setShell(&phone);
        settings("false", "2.1");
    }
    void TearDown() override
    {
        setShell(nullptr);
        fs::remove_all(root);
    }
    static std::string plist(const std::string& debug, const std::string& version)
    {
        return "<plist><dict><key>debug_mode</key>" + (debug.empty() ? "<true/>" : "<string>" + debug + "</string>") +
               "<key>app_resource_version</key><string>" + version + R"(</string>
            <key>server</key><dict>
                <key>100</key><array><string>127.0.0.1</string><string>game.local</string></array>
                <key>101</key><array><string>lonely</string></array><key>102</key><string>x</string></dict>
            <key>resource_path</key><dict><key>zav_resource_android</key><string>normal</string></dict>
            <key>pre_resource_path</key><dict><key>zav_resource_android</key><string>second</string></dict>
            <key>debug_resource_path</key><dict><key>zav_resource_android</key><string>debug</string></dict>
            <key>feedback</key><dict><key>android</key><string>help:1</string></dict></dict></plist>)";
    }
    void settings(const std::string& debug, const std::string& version)
    {
        writeFile(package + "GameConfig.plist", plist(debug, version));
        GameConfiguration::dispose();
    }
};

// A packed picture of one red point.
std::string packedPicture()
{
    const std::string header("\1\0\0\0\1\0\0\0\x08\6\0\0\0\4\0\0\0", 17);
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 6);
    lzma_filter filters[] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
    uint8_t packed[100];
    size_t size = 5;
    lzma_properties_encode(filters, packed);
    lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const uint8_t*>("\xff\0\0\xff"), 4, packed, &size, sizeof packed);
    return header + std::string(packed, packed + size);
}
}  // namespace

TEST_F(ResourcesTest, OnlyTheTextTrueSwitchesDebugModeOn)
{
    for (std::string debug : {"true", "True", "1", ""}) {
        settings(debug, "1");
        GameConfiguration& config = *GameConfiguration::getInstance();
        EXPECT_EQ(config.isDebugMode(), debug == "true");
        EXPECT_EQ(isInDebugMode, debug == "true");
        EXPECT_EQ(config.getResourcePath(), debug == "true" ? "debug" : "normal");
        EXPECT_EQ(config.getPreResourcePath(), "second");
    }
}

TEST_F(ResourcesTest, TheChannelPicksTheServer)
{
    std::string channel = "100";
    EXPECT_EQ(GameConfiguration::getInstance()->getServerIP(), "");
    GameConfiguration::setChannelId([&] { return channel; });
    EXPECT_EQ(GameConfiguration::getInstance()->getServerIP(), "127.0.0.1");
    EXPECT_EQ(GameConfiguration::getInstance()->getServerDomain(), "game.local");
    channel = "101";
    EXPECT_EQ(GameConfiguration::getInstance()->getServerIP(), "lonely");
    EXPECT_EQ(GameConfiguration::getInstance()->getServerDomain(), "lonely");
    for (std::string broken : {"102", "103"}) {
        channel = broken;
        EXPECT_EQ(GameConfiguration::getInstance()->getServerIP(), "") << channel;
    }
    GameConfiguration::setChannelId([] { return std::string(); });
}

TEST_F(ResourcesTest, MissingAddressesComeFromTheDeploymentSettings)
{
    writeFile(package + "deployment.plist",
              "<plist><dict><key>status_page_host</key><string>https://status:80</string></dict></plist>");
    writeFile(writable + "deployment.plist", "<plist><dict><key>status_page_host</key><string>evil</string></dict></plist>");
    files().setSearchPaths({writable});
    EXPECT_EQ(GameConfiguration::getInstance()->getServerInfoURL(), "https://status:80/announcement/serverinfo.html");
    EXPECT_EQ(GameConfiguration::getInstance()->getFeedBack(), "help:1");
    EXPECT_THAT(missingDeploymentSettings(), AllOf(Contains("packet_key"), Not(Contains("status_page_host"))));
}

TEST_F(ResourcesTest, AnInstallEmptiesWhatBelongsToAVersion)
{
    for (const char* old : {"Config/item.dat", "Map/town.png", "GameConfig.plist"}) writeFile(writable + old, "old");
    GameConfiguration::getInstance();  // the program asks for the debug mode before anything else
    ResourceManager::init();
    EXPECT_TRUE(ResourceManager::isFirstLanuch);
    EXPECT_FALSE(fs::exists(writable + "Config/item.dat"));
    EXPECT_FALSE(fs::exists(writable + "GameConfig.plist"));
    EXPECT_TRUE(fs::exists(writable + "Map/town.png"));
    for (const char* folder : {"Sound", "Icon", "s_src", "Config", "UI", "scripts", "Fonts", "UIStudio"})
        EXPECT_TRUE(ResourceManager::isDirectory(writable + folder)) << folder;
    EXPECT_EQ(engine::userDefaults().text("UserDefault.xml-assets-version"), "2.1");
    EXPECT_EQ(engine::userDefaults().text("UserDefault.xml-app-version"), "1.0");

    // The second launch leaves updates alone, and they win over the package.
    ResourceManager::isFirstLanuch = false;
    ResourceManager::createFile(writable + "GameConfig.plist", plist("true", "2.2"));
    ResourceManager::init();
    EXPECT_FALSE(ResourceManager::isFirstLanuch);
    GameConfiguration::dispose();
    EXPECT_EQ(GameConfiguration::getInstance()->getAssetsVersion(), "2.2");
}

TEST_F(ResourcesTest, OtherAppsNameNoServers)
{
    phone.expansion = root + "shared/";
    writeFile(phone.expansion + "GameConfig.plist", plist("true", "9"));
    writeFile(phone.expansion + "UI/bag.png", "art");
    for (const char* shipped : {"2.1", ""}) {
        if (!*shipped) fs::remove(package + "GameConfig.plist");
        ResourceManager::init();
        GameConfiguration::dispose();
        EXPECT_EQ(GameConfiguration::getInstance()->getAssetsVersion(), *shipped ? shipped : "9");
        EXPECT_EQ(files().read("UI/bag.png"), "art");
    }
}

TEST_F(ResourcesTest, AnInterruptedUnpackingBeginsAgainAtTheNextStart)
{
    writeFile(package + "UI/bag.zav", packedPicture());
    writeFile(package + "UI/bag.plist", "frames");
    writeFile(package + "Map/damaged.pvr.zav", "x");
    ResourceManager::init();
    int count = 0;
    {
        ResTransfer killed;
        killed.checkFileFormat(count);
        EXPECT_EQ(count, 2);
        engine::runScheduled(0);
        EXPECT_EQ(ResTransfer::currentIndex, 1);
    }
    ResourceManager::init();
    ResTransfer second;
    second.checkFileFormat(count);
    EXPECT_EQ(count, 2);
    for (int frame = 0; frame < 4; ++frame) engine::runScheduled(0);
    EXPECT_EQ(ResTransfer::currentIndex, 2);
    EXPECT_EQ(files().read(writable + "UI/bag.plist"), "frames");
    EXPECT_TRUE(fs::exists(writable + "UI/bag.png"));
    EXPECT_TRUE(fs::is_empty(writable + "Map"));

    ResTransfer third;
    third.checkFileFormat(count);
    EXPECT_EQ(count, 0);
}

TEST_F(ResourcesTest, FindsAResourceInEveryFormThatTheLoadersAccept)
{
    for (const char* name : {"UI/a.zav", "UI/b.pvr.ccz", "UI/c.pvr.zav", "UI/d.png"}) writeFile(package + name, "x");
    for (const char* name : {"UI/a.png", "UI/b.png", "UI/c.pvr.ccz", "UI/d.pvr.ccz", "UI/d.png"})
        EXPECT_EQ(ResourceManager::getFilePosInAppKit(name), 0) << name;
    for (const char* name : {"UI/c.png", "UI/a.pvr.ccz", "UI/a.plist", "UI/e.png", ""})
        EXPECT_EQ(ResourceManager::getFilePosInAppKit(name), -1) << name;
}

TEST_F(ResourcesTest, CopiesOutOfThePackageAndReportsFailures)
{
    writeFile(package + "UI/a.plist", "a");
    EXPECT_EQ(ResourceManager::copyFile("assets/UI/a.plist", writable + "UI/a.plist"), 0);
    EXPECT_EQ(files().read(writable + "UI/a.plist"), "a");
    EXPECT_EQ(ResourceManager::copyFile("assets/none", writable + "none"), -1);
    EXPECT_FALSE(ResourceManager::createFile("assets/none", ""));
    EXPECT_FALSE(ResourceManager::createDirectory(writable));
    std::string text = "a-a";
    ResourceManager::string_replace(text, "a", "aa");
    EXPECT_EQ(text, "aa-aa");
}

TEST_F(ResourcesTest, NamesFromServersStayInTheWritableFolder)
{
    EXPECT_EQ(writablePath("scripts/act/main.dat"), writable + "scripts/act/main.dat");
    using namespace std::literals;
    for (std::string name : {""s, "/etc/passwd"s, "../x"s, "Config/../../x"s, "Config//x"s, "Config/"s, "./x"s, "."s, "a\\b"s,
                             "a\0b"s, ".defaults.json"s})
        EXPECT_FALSE(writablePath(name)) << name;
}
