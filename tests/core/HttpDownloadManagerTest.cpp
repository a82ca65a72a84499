// Files fetched when they are needed, from two resource servers that do not have everything.
#include "core/resources/GameConfiguration.h"
#include "core/resources/HttpDownloadManager.h"
#include "core/resources/LateArt.h"
#include "tests/ResLoader/ResourceWorld.h"

using namespace zav;
using sandbox::Fault;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Writes down what it hears: "1 UI/a.png" and, of an error, its code.
struct Waiter : engine::Owner, HttpDownloadDelegate {
    std::vector<std::string> heard;
    std::function<void()> then = [] {};
    void dataLoadCompletedHandler(FileType type, const std::string& name) override { hear(type, name); }
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string&) override
    {
        hear(type, name + " error " + std::to_string(code));
    }
    void hear(FileType type, const std::string& what)
    {
        heard.push_back(std::to_string(int(type)) + " " + what);
        then();
    }
};

struct Downloads : ResourceWorld {
    Downloads()
    {
        observe(&listener, "HttpDownloadManager_loadOver", [this] { ++ends; });
        for (const char* name : {"UI/a.png", "GUI/a.png", "UI/b.pvr.ccz"}) publish(name);
    }
    void publish(const std::string& name) { ResourceWorld::publish(name, "bytes of " + name); }

    HttpDownloadManager& manager = *HttpDownloadManager::getInstance();
    engine::Owner listener;
    int ends = 0;
    Waiter first, second;
};

}  // namespace

TEST_F(Downloads, CallersOfOneFileShareARequestAndKeepTheirOwnType)
{
    EXPECT_THAT(manager.pushResQueue(FileType::texture, {"GUI/a.png", "UI/a.png"}, &first),
                ElementsAre("GUI/a.png", "UI/a.png"));
    EXPECT_TRUE(manager.loadRes(FileType::sheet, "UI/a.png", &second));
    EXPECT_TRUE(manager.loadRes(FileType::update, "UI/a.png", &second, true)) << "an update gets its own";
    wait();
    EXPECT_THAT(first.heard, testing::UnorderedElementsAre("1 GUI/a.png", "1 UI/a.png"));
    EXPECT_THAT(second.heard, testing::UnorderedElementsAre("2 UI/a.png", "10 UI/a.png"));
    EXPECT_EQ(world.web.requests("/resources/UI/a.png").size(), 2);
    EXPECT_EQ(here("UI/a.png"), "bytes of UI/a.png");
    EXPECT_EQ(here(".update/files/UI/a.png"), "bytes of UI/a.png");
    EXPECT_EQ(ends, 1);

    EXPECT_FALSE(manager.loadRes(FileType::texture, "UI/a.png", &first));
    EXPECT_TRUE(manager.loadRes(FileType::texture, "UI/a.png", &first, true));
    EXPECT_FALSE(manager.loadRes(FileType::texture, "../outside.png", &first, true));
    wait();
    EXPECT_EQ(ends, 2);
}

TEST_F(Downloads, LooksForAMissingTextureAsPngThenOnTheSecondServer)
{
    struct Case {
        std::string missing;
        const char *heard, *bytes;
        size_t requests;
    };
    const std::string main = "127.0.0.1:" + std::to_string(world.web.port()) + "/resources/UI/b.";
    publish("UI/b.png");
    for (const Case& c : {Case{"/resources/", "1 UI/b.pvr.ccz error 404", "none", 3},
                          Case{main + "pvr", "1 UI/b.pvr.ccz", "bytes of UI/b.png", 2},
                          Case{main, "1 UI/b.pvr.ccz", "bytes of UI/b.pvr.ccz", 3}}) {
        world.web.fail(c.missing, Fault::notFound);
        const size_t before = world.web.requests("/UI/b.").size();
        first.heard.clear();
        manager.loadRes(FileType::texture, "UI/b.pvr.ccz", &first, true);
        wait();
        EXPECT_THAT(first.heard, ElementsAre(c.heard));
        EXPECT_EQ(world.web.requests("/UI/b.").size() - before, c.requests) << c.missing;
        EXPECT_EQ(here("UI/b.pvr.ccz"), c.bytes);
        world.web.recover();
    }
}

TEST_F(Downloads, AnyOtherFailureIsFinal)
{
    world.web.fail("UI/a.png", Fault::half, 1);
    engine::writeFile(client.folder() + "Art", "no folder");
    publish("Art/x.png");
    manager.pushResQueue(FileType::texture, {"UI/a.png", "Art/x.png"}, &first);
    wait();
    EXPECT_THAT(first.heard, testing::UnorderedElementsAre("1 UI/a.png error 200", "1 Art/x.png error -1"));
    EXPECT_EQ(here("UI/a.png"), "none");
}

TEST_F(Downloads, LateArtIsAskedForAgainOnlyWhereThatMayHelp)
{
    constexpr int kNoAnswer = 0, kHalfOfIt = 200, kOverloaded = 503, kForbidden = 403;
    for (const auto& [code, asksAgain] : {std::pair(kNoAnswer, true),
                                          {kHalfOfIt, true},
                                          {kOverloaded, true},
                                          {kForbidden, false},
                                          {engine::kPartOfAFile, false},
                                          {HttpDownloadDelegate::kNoRoom, false}}) {
        const size_t before = world.web.requests("UI/none.png").size();
        const LateArt late(FileType::texture, "UI/none.png", code, [] {});
        client.turn(2.1f);
        wait();
        EXPECT_EQ(world.web.requests("UI/none.png").size() > before, asksAgain) << code;
    }
}

TEST_F(Downloads, ALinkThatWasCutInAnAbsenceOrAnUpdateIsMadeAgain)
{
    const auto answerAndTurn = [&](float seconds) {
        client.waitUntil(
            "the answer", [] { return engine::http().running() == 0; }, 0);
        client.turn(seconds);
    };
    for (const bool isUpdate : {false, true}) {
        world.web.fail("UI/a.png", isUpdate ? Fault::silent : Fault::half, 3);
        first.heard.clear();
        manager.loadRes(isUpdate ? FileType::update : FileType::texture, "UI/a.png", &first, true);
        if (!isUpdate) engine::post("APP_WILL_ENTER_FOREGROUND");
        answerAndTurn(2);
        answerAndTurn(2);
        EXPECT_THAT(first.heard, ElementsAre());
        answerAndTurn(20);
        answerAndTurn(0);
        EXPECT_THAT(first.heard, ElementsAre(isUpdate ? "10 UI/a.png" : "1 UI/a.png"));
    }
    EXPECT_EQ(ends, 2);
}

TEST_F(Downloads, EachUpdateWaitsAWhileForTheNetwork)
{
    std::string settings = here("GameConfig.plist");
    ResourceManager::string_replace(settings, ":" + std::to_string(world.web.port()), ":1");  // where nobody listens
    engine::writeFile(client.folder() + "GameConfig.plist", settings);
    GameConfiguration::dispose();
    for (const int update : {1, 2}) {
        first.heard.clear();
        manager.loadRes(FileType::update, "UI/a.png", &first, true);
        wait();
        EXPECT_THAT(first.heard, ElementsAre()) << update;
        client.turn(20);
        wait();
        EXPECT_THAT(first.heard, ElementsAre("10 UI/a.png error 0")) << update;
    }
}

TEST_F(Downloads, WhoLeavesDuringAnAnswerIsNotCalledAgain)
{
    auto third = std::make_unique<Waiter>();
    first.then = [&] {
        third = nullptr;  // without a word
        manager.removeDelegate(&second);
        manager.removeDelegate(&first);
        EXPECT_EQ(ends, 1);
    };
    manager.loadRes(FileType::texture, "UI/a.png", &first);
    manager.loadRes(FileType::texture, "UI/a.png", &second);
    manager.loadRes(FileType::texture, "UI/a.png", third.get());
    manager.loadRes(FileType::texture, "GUI/a.png", &first);
    wait();
    EXPECT_EQ(first.heard.size(), 1);
    EXPECT_THAT(second.heard, ElementsAre());
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(here("GUI/a.png"), "bytes of GUI/a.png") << "it is here for the next one";
}

TEST_F(Downloads, AskingAgainInsideAFailureStartsANewRequest)
{
    world.web.fail("UI/a.png", Fault::half, 1);
    first.then = [&] {
        if (first.heard.size() == 1) manager.loadRes(FileType::texture, "UI/a.png", &first);
    };
    manager.loadRes(FileType::texture, "UI/a.png", &first);
    wait();
    EXPECT_THAT(first.heard, ElementsAre("1 UI/a.png error 200", "1 UI/a.png"));
    EXPECT_EQ(ends, 1);
}
