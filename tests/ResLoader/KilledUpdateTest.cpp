// A process that dies at any step of placing an update, or a phone whose power goes: the next start has the old files or the
// new ones, never some of each.
#include "core/resources/ResourceManager.h"
#include "core/resources/UpdateFolder.h"
#include "engine/io/Files.h"
#include "engine/io/UserDefaults.h"

#include <dlfcn.h>
#include <sys/stat.h>
#include <unistd.h>

#include <gmock/gmock.h>
#include <array>
#include <csignal>
#include <filesystem>
#include <functional>
#include <set>

using namespace zav;

// --- whatever changes a folder or flushes a file goes through here, for the whole test program

static int changesLeft = -1;  // before this process dies; -1: it lives on
static bool losesPower = false;

static std::pair<ino_t, int64_t> identity(const struct stat& file)  // a number alone is soon given to another file
{
    return {file.st_ino, int64_t{file.st_mtim.tv_sec} * 1'000'000'000 + file.st_mtim.tv_nsec};
}
static std::set<std::pair<ino_t, int64_t>> onTheDisk;

template <class Use>
static void eachFile(Use use)
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(std::getenv("KILLED_UPDATE"))) {
        struct stat file;
        if (stat(entry.path().c_str(), &file) == 0 && S_ISREG(file.st_mode)) use(entry.path(), identity(file));
    }
}

static void die()
{
    if (losesPower)
        eachFile([](const std::filesystem::path& path, const auto& file) {
            if (!onTheDisk.contains(file)) std::filesystem::resize_file(path, 0);
        });
    raise(SIGKILL);
}

template <class Function>
static Function* orDie(const char* name)
{
    if (changesLeft == 0) die();
    if (changesLeft > 0) --changesLeft;
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

#define VISIBLE extern "C" [[gnu::visibility("default")]]
VISIBLE int rename(const char* from, const char* to) noexcept
{
    return orDie<int(const char*, const char*)>("rename")(from, to);
}
VISIBLE int remove(const char* path) noexcept { return orDie<int(const char*)>("remove")(path); }
VISIBLE int mkdir(const char* path, mode_t mode) noexcept { return orDie<int(const char*, mode_t)>("mkdir")(path, mode); }
VISIBLE int unlinkat(int folder, const char* path, int flags) noexcept
{
    return orDie<int(int, const char*, int)>("unlinkat")(folder, path, flags);
}

// Nothing that a test writes has to outlive this machine.
VISIBLE void sync() noexcept
{
    if (losesPower) eachFile([](const auto&, const auto& file) { onTheDisk.insert(file); });
}
VISIBLE int fsync(int descriptor)
{
    struct stat file;
    if (losesPower && fstat(descriptor, &file) == 0) onTheDisk.insert(identity(file));
    return 0;
}

// --- the two processes

namespace {

enum State { kOld, kNew, kMixed };

const std::string kVersion = UpdateFolder::kVersion;

void start()
{
    const std::string folder = std::getenv("KILLED_UPDATE");
    std::filesystem::create_directories(folder);
    engine::files().setPlaces(folder + "package", folder);
    ResourceManager::writeablePath = engine::files().writablePath();
    UpdateFolder::recover();
}

void updateAndDie(int changes, bool alsoPower)
{
    std::filesystem::remove_all(std::getenv("KILLED_UPDATE"));
    start();
    const std::string home = ResourceManager::writeablePath;
    for (const char* name : {"Config/a.dat", "Config/b.dat", "UI/gone.png"}) engine::writeFile(home + name, "old");
    engine::userDefaults().set(kVersion, "1_5");
    engine::userDefaults().flush();
    losesPower = alsoPower;
    sync();

    for (const char* name : {"Config/a.dat", "Config/b.dat", "scripts/act/c.dat"})
        engine::writeFile(UpdateFolder::path() + name, "new");
    changesLeft = changes;
    UpdateFolder::place("1_7", {"UI/gone.png"});
    _exit(0);
}

int stateAfterStart()
{
    start();
    std::string all = engine::userDefaults().text(kVersion);
    for (const char* name : {"Config/a.dat", "Config/b.dat", "scripts/act/c.dat", "UI/gone.png"})
        all += " " + engine::files().read(ResourceManager::writeablePath + name).value_or("-");
    const bool isClean = !std::filesystem::exists(ResourceManager::writeablePath + ".update");
    return !isClean ? kMixed : all == "1_5 old old - old" ? kOld : all == "1_7 new new new -" ? kNew : kMixed;
}

// An earlier power cut has emptied files of the version.
void recoverAndDie(int changes)
{
    std::filesystem::remove_all(std::getenv("KILLED_UPDATE"));
    start();
    const std::string home = ResourceManager::writeablePath;
    engine::writeFile(home + "GameConfig.plist", "that of 1_7");
    for (const char* name : {"Config/a.dat", "Icon/b.png", "Map/c.png"}) engine::writeFile(home + name, "");
    engine::userDefaults().set(kVersion, "1_7");
    engine::userDefaults().flush();
    changesLeft = changes;
    UpdateFolder::recover();
    _exit(0);
}

int isReadyToBeginAnew()
{
    start();
    const std::string home = ResourceManager::writeablePath;
    const auto isGone = [&](const char* name) { return !std::filesystem::exists(home + name); };
    const bool areFilesGone =
        std::ranges::all_of(std::array{"GameConfig.plist", "Config/a.dat", "Icon/b.png", "Map/c.png"}, isGone);
    return engine::userDefaults().text(kVersion).empty() && areFilesGone;
}

// Dies at one change of the folder after the other, until there are no more. What each next start finds.
std::vector<int> statesAfter(const std::function<void(int changes)>& dieAt, int (*stateAfterStart)())
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // each process starts afresh
    const std::string folder = testing::TempDir() + "killed-update" + std::to_string(getpid()) + "/";
    setenv("KILLED_UPDATE", folder.c_str(), false);

    std::vector<int> states;
    bool wasKilled = true;
    const auto noteDeath = [&](int status) {
        return (wasKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) || status == 0;
    };
    const auto noteState = [&](int status) {
        states.push_back(WEXITSTATUS(status));
        return WIFEXITED(status);
    };
    for (int changes = 0; wasKilled; ++changes) {
        EXPECT_EXIT(dieAt(changes), noteDeath, "");
        EXPECT_EXIT(_exit(stateAfterStart()), noteState, "");
    }
    std::filesystem::remove_all(folder);
    return states;
}

void expectOldFilesOrNewOnes(bool alsoPower)
{
    const std::vector<int> states = statesAfter([=](int changes) { updateAndDie(changes, alsoPower); }, stateAfterStart);
    EXPECT_GT(states.size(), 8);
    EXPECT_EQ(states.front(), kOld);
    EXPECT_EQ(states.back(), kNew);
    EXPECT_TRUE(std::ranges::is_sorted(states));  // so none is mixed
}

}  // namespace

TEST(KilledUpdateDeathTest, LeavesTheOldFilesOrTheNewOnes) { expectOldFilesOrNewOnes(false); }
TEST(KilledUpdateDeathTest, SoDoesAPowerCut) { expectOldFilesOrNewOnes(true); }

TEST(KilledUpdateDeathTest, NoticesALossUntilTheUpdateCanComeAgain)
{
    const std::vector<int> states = statesAfter(recoverAndDie, isReadyToBeginAnew);
    EXPECT_GT(states.size(), 5);
    EXPECT_THAT(states, testing::Each(true));
}
