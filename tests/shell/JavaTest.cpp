// The shared library in a real Java machine, under a small shell of our own (tests/shell/java).
#include "shell/Callbacks.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "login/account/AccountInfoProxy.h"
#include "sandbox/World.h"
#include "shell/jni/Java.h"

#include <gmock/gmock.h>

#include <array>
#include <cstdio>
#include <filesystem>

namespace zav {
namespace {

namespace fs = std::filesystem;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The Java machine itself is not sanitized, and handles some faults of its own.
#ifdef __SANITIZE_ADDRESS__
const std::string kSanitizer = "LD_PRELOAD=$(g++ -print-file-name=libasan.so) ASAN_OPTIONS=handle_segv=0:detect_leaks=0 ";
#else
const std::string kSanitizer;
#endif

// What the command wrote, errors too; at its end "exit" and its code. Java would take over the desktop's decimal comma.
std::string run(const std::string& command)
{
    std::string output;
    FILE* pipe = popen(("(export LC_ALL=C.UTF-8; " + command + ") 2>&1; echo exit $?").c_str(), "r");
    std::array<char, 4096> part;
    while (size_t count = fread(part.data(), 1, part.size(), pipe)) output.append(part.data(), count);
    pclose(pipe);
    return output;
}

// A world, and the game's package with the settings that lead there.
std::unique_ptr<sandbox::World> openWorld(const fs::path& original, const fs::path& package)
{
    fs::create_directories(package);
    for (const auto& entry : fs::directory_iterator(original))
        fs::create_symlink(entry.path(), package / entry.path().filename());
    engine::files().setPlaces(original, package);
    auto world = std::make_unique<sandbox::World>(package.parent_path() / "world");
    world->invite();
    fs::rename(package / ".deployment.plist", package / "deployment.plist");
    return world;
}

void writeSilence(const fs::path& file, uint32_t seconds)
{
    const uint32_t bytes = seconds * 44100 * 4;
    const auto u32 = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    engine::writeFile(file, "RIFF" + u32(36 + bytes) + "WAVEfmt " + u32(16) + u32(0x20001) + u32(44100) + u32(44100 * 4) +
                                u32(0x100004) + "data" + u32(bytes));
    fs::resize_file(file, 44 + bytes);
}

TEST(JavaShell, StartsTheGameAndTalksBothWays)
{
    const fs::path build = fs::read_symlink("/proc/self/exe").parent_path();
    const fs::path folder = fs::temp_directory_path() / ("zav-java-" + std::to_string(getpid()));
    const auto world = openWorld(build / "assets", folder / "package");
    writeSilence(folder / "home/Sound/login.m4a", 180);
    const std::string java = std::getenv("JAVA_HOME") ? std::getenv("JAVA_HOME") + std::string("/bin/") : "";

    const std::string compiled = run(java + "javac -encoding UTF-8 -d " + folder.string() +
                                     " $(find " PROJECT_FOLDER "/tests/shell/java -name '*.java')");
    ASSERT_EQ(compiled, "exit 0\n");
    const std::string said =
        run(kSanitizer + java + "java -Xcheck:jni -Xmx24m -cp " + folder.string() + " com.tarnwick.zav.ZaV " +
            (build / "libzav.so").string() + " " + (folder / "package").string() + " " + (folder / "home").string());
    fs::remove_all(folder);

    EXPECT_THAT(said, HasSubstr("设备分辨率 Width 480.000000 Height 320.000000"));
    EXPECT_THAT(said, HasSubstr("music of 15876000 samples"));  // more than its heap holds
    EXPECT_THAT(said, HasSubstr("Java saw 连接已断开：网络不通，或帐号在别处登录服务器维护中𠮷😀"));
    EXPECT_THAT(said, HasSubstr(" end, server 3\n"));  // an answer of the account centre may come before
    EXPECT_THAT(said, HasSubstr(" device_model ： 青竹😀 device_uuid  device_mac \n"));
    EXPECT_THAT(said, HasSubstr("jni:getMacAddress threw an exception"));
    EXPECT_THAT(said, HasSubstr("jni:getAppBuild 函数不存在"));
    EXPECT_THAT(said, HasSubstr("获取的android version ： 1.2.3  0"));
    EXPECT_THAT(said, HasSubstr("The shell has no class com/tarnwick/zav/FloatButton"));
    EXPECT_THAT(said, HasSubstr("The shell has no method getJNIWebViewController that returns Object"));
    EXPECT_THAT(said, HasSubstr("user: 风𠮷@zav"));
    EXPECT_THAT(said, HasSubstr("exit 0"));
    EXPECT_THAT(said, Not(HasSubstr("WARNING")));  // of the machine's own checks
    EXPECT_THAT(said, Not(HasSubstr("FATAL")));
}

TEST(JavaShell, SurvivesOneTurnThatThrowsButNotTwo)
{
    const auto fail = []() -> int { throw std::runtime_error("no memory for the map"); };
    java::beginTurn();
    EXPECT_EQ(java::guarded(fail), 0);
    EXPECT_THAT(engine::takeFaults(), Contains(HasSubstr("no memory for the map")));
    java::beginTurn();
    EXPECT_EQ(java::guarded([] { return 7; }), 7);
    java::beginTurn();
    EXPECT_EQ(java::guarded(fail), 0);
    java::beginTurn();
    EXPECT_THROW(java::guarded(fail), std::runtime_error);
}

// The publisher's kit answers as the account centre would.
TEST(Callbacks, TurnTheKitsAnswersIntoAccountAnswers)
{
    std::vector<std::string> answers;
    const auto usual = std::exchange(callbacks::accountAnswered, [&](const IKWServiceResponse& r, const AccountRequest& q) {
        answers.push_back(r.requestMethod + ": " + r.account + "," + r.session + "," + r.user_type + " | " + q.email + "," +
                          q.pwd + "," + q.user_type + "," + q.account + (q.secondGuest ? ",second" : ""));
    });
    callbacks::accountLoggedIn({"t1", "t2", "t3", "t4", "t5"});
    callbacks::accountRegistered({"t1", "t2", "t3", "t4", "t5"});
    callbacks::accountBound({"t1", "t2", "t3", "t4", "t5"});
    callbacks::passwordChanged("t1", "t2");
    callbacks::guestLoggedIn({"t1", "t2", "", "t3", "0"}, false);
    callbacks::guestLoggedIn({"t1", "t2", "", "t3", "1"}, true);
    EXPECT_THAT(answers, ElementsAre("vokz.login: t1,t4,t5 | t2,t3,t5,", "vokz.reg: t1,t4,t5 | t2,t3,,",
                                     "vokz.bind: t1,t4,t5 | t2,t3,t5,t1", "vokz.modifypwd: ,, | t1,t2,,",
                                     "vokz.login: t1,t3,0 | t2,,0,", "vokz.guestlogin: t1,t3,1 | t2,,1,,second"));
    callbacks::accountAnswered = usual;
}

}  // namespace
}  // namespace zav
