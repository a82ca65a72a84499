// Figures whose sheets are not in the package: what the player sees while they come, when they do not, and when he changes his
// mind or leaves.
#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/pictures/LoaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/UiHelpers.h"
#include "sandbox/World.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using sandbox::Fault;
using testing::ElementsAre;
using testing::Pair;

namespace {

struct Figures : testing::Test {
    Figures()
    {
        frames().addSheet("UI/commonUI.plist");
        ResourceManager::init();
        world.invite();
        for (const std::string name : {"fox", "owl"}) {  // they look like a hero of the package
            std::string sheet = *files().read("s_src/hero1.plist");
            ResourceManager::string_replace(sheet, "hero1", name);
            publish(name + ".plist", sheet);
            publish(name + ".pvr.ccz", *files().read("s_src/hero1.pvr.ccz"));
        }
    }
    void publish(const std::string& name, const std::string& bytes)
    {
        writeFile(world.web.files() / "resources/s_src" / name, bytes);
    }
    void wait()
    {
        client.waitUntil("the downloads and the worker", [] { return http().running() == 0 && !Errand::isAnyUnderWay(); });
        client.turn();
    }
    std::string shown()  // the figure, or "placeholder"
    {
        const auto& picture = figure->frame();
        if (picture == getUISpriteFrame("figure")) return "placeholder";
        for (const std::string name : {"hero1", "fox", "owl"})
            for (const auto& frame : SpriteFrameManager::getActionFramesByFrameName(name, 0))
                if (frame == picture) return name;
        return "nothing";
    }
    size_t requests() { return world.web.requests("/s_src/").size(); }

    TestClient client;
    sandbox::World world{client.folder() + "world"};
    Ref<AnimateLoaderSprite> figure = make<AnimateLoaderSprite>();
    std::map<std::string, int>& users = MapResourceManager::modelActionResHash;
};

}  // namespace

TEST_F(Figures, AWorkerUnpacksOneOfThePackage)
{
    client.stage().addChild(figure.get());
    figure->setModelSoure("hero1", 0);
    EXPECT_TRUE(figure->getLoadState());
    EXPECT_EQ(shown(), "placeholder");
    wait();
    EXPECT_FALSE(figure->getLoadState());
    EXPECT_EQ(shown(), "hero1");
    const auto first = figure->frame();
    client.turn(0.07f);
    EXPECT_NE(figure->frame(), first) << "it moves";
    EXPECT_EQ(requests(), 0);

    figure = make<AnimateLoaderSprite>();
    figure->setModelSoure("hero1", 0);
    EXPECT_EQ(shown(), "hero1") << "in memory already";
}

TEST_F(Figures, AMissingOneIsFetchedSheetFirst)
{
    client.stage().addChild(figure.get());
    figure->setModelSoure("fox:owl", 0);
    EXPECT_TRUE(figure->getLoadState());
    EXPECT_EQ(shown(), "placeholder");
    client.waitUntil("the sheets", [&] { return requests() > 2; });
    EXPECT_TRUE(files().exists("s_src/fox.plist") && files().exists("s_src/owl.plist"));
    wait();
    EXPECT_FALSE(figure->getLoadState());
    EXPECT_EQ(shown(), "fox");
    EXPECT_EQ(requests(), 4);
    EXPECT_THAT(users, ElementsAre(Pair("fox:owl", 1)));
}

TEST_F(Figures, TheLastSourceWins)
{
    client.stage().addChild(figure.get());
    figure->setModelSoure("fox", 0);
    figure->setModelSoure("hero1", 0);
    figure->setModelSoure("owl", 0);
    EXPECT_EQ(requests(), 0) << "the first load is finished first";
    client.waitUntil("the figure", [&] { return !figure->getLoadState(); });
    EXPECT_EQ(shown(), "owl");
    figure->setModelSoure("hero1", 0);
    EXPECT_EQ(shown(), "owl") << "until the next is there";
    wait();
    EXPECT_THAT(users, ElementsAre(Pair("hero1", 1))) << "the others are let go";
    figure->removeSelf();
    figure = nullptr;
    client.turn();
    EXPECT_THAT(users, ElementsAre());
}

TEST_F(Figures, WhatTheNetworkDidNotBringIsAskedForAgainWhileItIsShown)
{
    client.stage().addChild(figure.get());
    world.web.fail("fox.pvr", Fault::half, 3);
    const auto pass = [&](float seconds) { client.turn(seconds), wait(); };
    figure->setModelSoure("fox", 0);
    wait();
    EXPECT_FALSE(figure->getLoadState());
    EXPECT_EQ(shown(), "placeholder");
    const size_t first = requests();
    pass(1.9f);
    EXPECT_EQ(requests(), first);
    pass(0.2f);
    EXPECT_EQ(requests(), first + 1);
    figure->removeSelf();
    pass(10);
    EXPECT_EQ(requests(), first + 1);
    client.stage().addChild(figure.get());  // which asks at once
    wait();
    EXPECT_EQ(shown(), "placeholder");
    pass(2.1f);
    EXPECT_EQ(shown(), "fox");

    world.web.fail("owl", Fault::notFound);
    figure->setModelSoure("owl", 0);
    wait();
    const size_t refused = requests();
    pass(70);
    EXPECT_EQ(requests(), refused);
    EXPECT_EQ(shown(), "placeholder");
}

TEST_F(Figures, OneThatChangesWhileItsDownloadFailsForgetsIt)
{
    const HeldSheet inMemory = holdFigureSheet("hero1");
    client.stage().addChild(figure.get());
    world.web.fail("fox.pvr", Fault::half, 3);
    figure->setModelSoure("fox", 0);
    figure->setModelSoure("hero1", 0);
    wait();
    EXPECT_EQ(shown(), "hero1");
    const size_t asked = requests();
    client.turn(10);
    wait();
    EXPECT_EQ(requests(), asked);
}

TEST_F(Figures, OneThatLeavesInTheMiddleHearsNothingAndStartsAgainWhenItIsBack)
{
    int ends = 0;
    Owner listener;
    observe(&listener, "HttpDownloadManager_loadOver", [&] { ++ends; });
    client.stage().addChild(figure.get());
    figure->setModelSoure("fox", 0);
    figure->removeSelf();
    EXPECT_EQ(ends, 1) << "nobody waits any more";
    wait();
    EXPECT_FALSE(figure->getLoadState());
    EXPECT_EQ(shown(), "placeholder");
    client.stage().addChild(figure.get());
    wait();
    EXPECT_EQ(shown(), "fox");

    auto neverSeen = make<AnimateLoaderSprite>();
    neverSeen->setModelSoure("owl", 0);
    neverSeen = nullptr;
    client.turn();
    EXPECT_EQ(ends, 3);
    wait();
}

TEST_F(Figures, AStillPictureShowsOnceItIsHere)
{
    for (const char* name : {"fox.png", "owl.png"})
        writeFile(world.web.files() / "resources/Icon" / name, *files().read("Icon/achieveGold.png"));
    auto* picture = client.stage().add(make<LoaderSprite>());
    picture->setSource("Icon/achieveArena.png");
    EXPECT_EQ(picture->size(), (Size{40, 40})) << "of the package: at once";

    world.web.fail("fox.png", Fault::half, 1);
    picture->setSource("Icon/fox.png");
    wait();
    EXPECT_FALSE(picture->frame());
    client.turn(2.1f);
    wait();
    EXPECT_EQ(picture->size(), (Size{40, 40})) << "the second attempt brought it";

    picture->setSource("Icon/owl.png");
    const Ref<Node> held = picture;
    picture->removeSelf();
    wait();
    EXPECT_FALSE(picture->frame()) << "it is not shown any more";
    client.stage().addChild(picture);
    EXPECT_TRUE(picture->frame());
}

TEST_F(Figures, OneThatOutlivesItsMapTakesNothingFromTheNext)
{
    figure->setModelSoure("hero1", 0);
    wait();
    MapResourceManager::removeAllMapRes();
    auto next = make<AnimateLoaderSprite>();
    next->setModelSoure("hero1", 0);
    wait();
    figure = nullptr;
    client.turn();
    EXPECT_THAT(users, ElementsAre(Pair("hero1", 1)));
    EXPECT_TRUE(frames().hasSheet("s_src/hero1.plist"));
}
