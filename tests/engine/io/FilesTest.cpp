// Files by name: which copy wins, what the package keeps to itself, and how a file is written.
#include "engine/io/Files.h"

#include <gmock/gmock.h>
#include <filesystem>
#include <thread>

using namespace engine;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {
struct FilesTest : testing::Test {
    std::string root = testing::TempDir() + "files" + std::to_string(getpid()) + "/";
    std::string writable = root + "writable/";
    void SetUp() override
    {
        writeFile(root + "package/Config/item.dat", "shipped");
        writeFile(root + "package/UI/bag.plist", "bag");
        fs::create_directories(writable + "Config");
        files().setPlaces(root + "package", writable);
    }
    void TearDown() override { fs::remove_all(root); }
};
}  // namespace

TEST_F(FilesTest, AnUpdatedFileWinsOnceTheSearchPathsAreSet)
{
    ASSERT_TRUE(writeFile(writable + "Config/item.dat", "updated"));
    EXPECT_EQ(files().read("Config/item.dat"), "shipped");
    files().setSearchPaths({files().writablePath(), ""});
    EXPECT_EQ(files().read("Config/item.dat"), "updated");
    EXPECT_EQ(files().fullPath("Config/item.dat"), writable + "Config/item.dat");
    EXPECT_EQ(files().read("assets/Config/item.dat"), "shipped");
    EXPECT_EQ(files().fullPath("UI/bag.plist"), "assets/UI/bag.plist");
}

TEST_F(FilesTest, AFileWrittenLaterReplacesARememberedPath)
{
    files().setSearchPaths({writable});
    EXPECT_EQ(files().read("UI/bag.plist"), "bag");
    writeFile(writable + "UI/bag.plist", "new bag");  // its folder is created
    EXPECT_EQ(files().read("UI/bag.plist"), "new bag");
}

TEST_F(FilesTest, WhatIsMissingKeepsItsNameAndReadsAsNothing)
{
    for (const char* name : {"Config/none.dat", "Config", "", "assets/none", "/none"}) {
        EXPECT_EQ(files().fullPath(name), name);
        EXPECT_FALSE(files().exists(name)) << name;
        EXPECT_FALSE(files().read(name)) << name;
    }
    EXPECT_THAT(files().packageEntries(), ElementsAre("Config/item.dat", "UI/bag.plist"));
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldFileAndNothingElse)
{
    EXPECT_FALSE(writeFile("assets/Config/item.dat", "x"));
    fs::create_directories(writable + "taken/inside");
    EXPECT_FALSE(writeFile(writable + "taken", "x"));  // a folder has that name
    EXPECT_EQ(std::distance(fs::directory_iterator(writable), {}), 2);
}

TEST_F(FilesTest, ReadersOnOtherThreadsSeeOneOrTheOtherWholeFile)
{
    files().setSearchPaths({writable});
    std::string a(50000, 'a'), b(70000, 'b');
    writeFile(writable + "both", a);
    std::atomic<bool> done = false;
    std::vector<std::thread> readers;
    for (int i = 0; i < 3; ++i)
        readers.emplace_back([&] {
            while (!done) {
                auto bytes = files().read("both");
                if (bytes != a && bytes != b) ADD_FAILURE() << (bytes ? bytes->size() : 0);
            }
        });
    for (int i = 0; i < 200; ++i) writeFile(writable + "both", i % 2 ? a : b);
    done = true;
    for (std::thread& reader : readers) reader.join();
}
