// The tree: places, drawing order, coming and going.
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include "tests/TestClient.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {
using Story = std::vector<std::string>;

struct Stage : testing::Test {
    ~Stage() override { director().run(make<Scene>()); }  // the actors leave while there is a story to write in
    Story story;
};
using NodeTest = Stage;
using DirectorTest = Stage;

struct Actor : Node {
    Actor(Story& story, std::string name) : story(story) { setName(std::move(name)); }
    void onEnter() override
    {
        story.push_back("+" + name());
        if (entering) entering();
    }
    void onExit() override { story.push_back("-" + name()); }
    Story& story;
    std::function<void()> entering;
};

std::string order(const Node& parent)
{
    std::string names;
    for (const Ref<Node>& child : parent.children()) names += child->name();
    return names;
}

void expectNear(Point a, Point b)
{
    EXPECT_NEAR(a.x, b.x, 0.001f);
    EXPECT_NEAR(a.y, b.y, 0.001f);
}
}  // namespace

TEST_F(NodeTest, DrawsByZThenByTheOrderOfAdding)
{
    auto parent = make<Node>();
    for (auto [name, z] : {std::pair("a", 1), {"b", 0}, {"c", 1}, {"d", -1}}) parent->add(make<Node>(), z)->setName(name);
    EXPECT_EQ(order(*parent), "dbac");
    for (const Ref<Node>& child : parent->children())  // roles on the map: the lower ones stand in front
        child->setZ(child->name() == "b" ? 1 : child->z());
    EXPECT_EQ(order(*parent), "dacb");
}

TEST_F(NodeTest, TheParentEntersFirstAndChildrenMayComeAndGoMeanwhile)
{
    auto scene = make<Scene>();
    auto window = make<Actor>(story, "window");
    auto first = make<Actor>(story, "first"), second = make<Actor>(story, "second");
    window->add(first);
    window->add(second);
    window->entering = [&] { window->add(make<Actor>(story, "late")); };
    first->entering = [&] { second->removeSelf(); };
    scene->add(window);
    director().run(scene);
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("+window", "+late", "+first"));
    window->removeSelf();
    EXPECT_THAT(story, ElementsAre("-window", "-first", "-late"));
}

TEST_F(NodeTest, PlacesByAnchorScaleAndRotation)
{
    auto parent = make<Node>(), child = make<Node>();
    parent->setPosition(100, 50);
    parent->setScale(2);
    parent->add(child, {10, 10});
    child->setSize({20, 10});
    child->setAnchor({0.5f, 0.5f});
    EXPECT_EQ(child->bounds(), Rect(0, 5, 20, 10));
    child->setRotation(90);  // clockwise: what pointed right points down
    expectNear(child->toWorld({20, 5}), {120, 50});
    expectNear(child->fromWorld({120, 50}), {20, 5});
    EXPECT_TRUE(child->holds({111, 51}));
    EXPECT_FALSE(child->holds({109, 70}));
    child->setScale(0);
    EXPECT_FALSE(child->holds({120, 70}));
}

TEST_F(NodeTest, ALayersPositionIgnoresItsAnchorUntilItIsToldToHonourIt)
{
    auto layer = make<Layer>();
    EXPECT_EQ(layer->size(), Size(480, 320));
    layer->setPosition(10, 20);
    expectNear(layer->toWorld({}), {10, 20});
    layer->setScale(0.5f);  // shrinks towards its middle
    expectNear(layer->toWorld({240, 160}), {250, 180});
    layer->setIgnoresAnchor(false);
    expectNear(layer->toWorld({240, 160}), {10, 20});
}

TEST_F(NodeTest, RemovedWithCleanUpLosesItsSchedulesAndWithoutKeepsThem)
{
    auto scene = make<Scene>();
    director().run(scene);
    auto node = make<Node>();
    int calls = 0;
    everyFrame(node.get(), "count", [&](float) { ++calls; });
    scene->add(node);
    director().step(0.1f);
    node->removeSelf(false);
    director().step(0.1f);  // outside the tree: none
    EXPECT_EQ(calls, 1);
    scene->add(node);
    director().step(0.1f);
    EXPECT_EQ(calls, 2);
    node->removeSelf();
    scene->add(node);
    director().step(0.1f);
    EXPECT_EQ(calls, 2);
}

TEST_F(DirectorTest, ReplacesASceneThroughAFade)
{
    auto old = make<Scene>(), next = make<Scene>();
    auto* actor = old->add(make<Actor>(story, "old"));
    after(actor, 0.1f, "speak", [&] { story.push_back("too late"); });
    actor->run(sequence(delay(0.1f), call([&] { story.push_back("too late"); })));
    next->add(make<Actor>(story, "next"));
    struct Button : TouchNode {
        Button() { takeTouches(0); }
        bool touchBegan(const Touch&) override { return ++taps; }
        int taps = 0;
    };
    auto* button = next->add(make<Button>());
    director().run(old);
    director().run(next, 0.4f);
    EXPECT_EQ(director().scene(), next.get());
    director().step(5);  // the turn in which the scene was built: slow, and not counted
    director().step(0.3f);
    EXPECT_THAT(story, ElementsAre("+old", "+next"));
    touchBegan(1, {});
    EXPECT_EQ(button->taps, 0);
    director().step(0.2f);
    EXPECT_THAT(story, ElementsAre("+old", "+next", "-old"));
    touchBegan(1, {});
    EXPECT_EQ(button->taps, 1);
}

TEST_F(DirectorTest, ShowsTheWholeDesignAreaInEveryFrame)
{
    director().setFrameSize({1200, 640});
    EXPECT_EQ(director().shownArea(), Rect(120, 0, 960, 640));
    EXPECT_EQ(director().toDesign({120, 640}), Point(0, 0));
    EXPECT_EQ(director().toDesign({1080, 0}), Point(480, 320));
}

TEST(Look, OpacityAndTintStayWithTheirNodeUnlessItPassesItsOpacityOn)
{
    TestClient client;
    auto* parent = client.stage().add(make<ColorLayer>(Color{0, 0, 255}, 0));
    auto* middle = parent->add(make<Node>());
    middle->add(make<ColorLayer>(kRed, 255, Size{100, 100}));
    middle->add(make<ColorLayer>(kGreen, 255, Size{100, 100}), {50, 0}, -1);
    auto colors = [&] {
        client.picture();
        return client.colorAt({75, 50}) + " " + client.colorAt({125, 50}) + " " + client.colorAt({200, 50});
    };
    EXPECT_EQ(colors(), "ff0000 00ff00 000000");
    parent->setPassesOpacity(true);
    EXPECT_EQ(colors(), "000000 000000 000000");
    parent->setOpacity(51);
    EXPECT_EQ(colors(), "332921 003329 000033");
    parent->setClip(Rect(0, 0, 100, 320));
    middle->setRotation(90);
    middle->setPosition(0, 90);
    EXPECT_EQ(colors(), "330029 000000 000000");
}

// Half way the old scene has gone dark; then the new one comes out of it.
TEST(Look, AFadeGoesThroughBlack)
{
    TestClient client;
    client.stage().add(make<ColorLayer>(kRed));
    auto next = make<Scene>();
    next->add(make<ColorLayer>(kGreen));
    director().run(next, 1);
    std::vector<std::string> seen;
    for (float part : {0.25f, 0.25f, 0.25f, 0.3f}) {
        client.turn(part - 1 / 60.f);
        client.picture();
        seen.push_back(client.colorAt({9, 9}));
    }
    EXPECT_THAT(seen, ElementsAre("7f0000", "000000", "007f00", "00ff00"));
}
