// Actions over time: what a window's slide, a battle's jump and a counter's pulse rely on.
#include "engine/scene/Actions.h"

#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::FloatNear;

namespace {
struct ActionsTest : testing::Test {
    ActionsTest()
    {
        director().run(scene);
        node = scene->add(make<Node>(), {10, 20});
    }
    ~ActionsTest() override { setTimeScale(1); }
    // A first turn starts what is new; then the time passes in frames.
    void turn(float seconds, int frames = 1)
    {
        director().step(0);
        for (int i = 0; i < frames; ++i) director().step(seconds / float(frames));
    }
    std::function<void()> note(const char* word)
    {
        return [this, word] { story.push_back(word); };
    }

    Ref<Scene> scene = make<Scene>();
    Node* node;
    std::vector<std::string> story;
};
}  // namespace

TEST_F(ActionsTest, EachKindIsRightHalfWayAndExactAtItsEnd)
{
    struct Case {
        const char* name;
        std::function<Ref<Action>()> make;
        std::function<float(const Node&)> value;
        float half, end;
    };
    auto x = [](const Node& n) { return n.position().x; };
    auto y = [](const Node& n) { return n.position().y; };
    auto opacity = [](const Node& n) { return float(n.opacity()); };
    auto rotation = [](const Node& n) { return n.rotation(); };
    const Case cases[] = {
        {"moveTo",
         [] {
             return moveTo(1, {30.3f, 20});
         },
         x, 20.15f, 30.3f},
        {"moveBy",
         [] {
             return moveBy(1, {30, 0});
         },
         x, 25, 40},
        {"moveBy back",
         [] {
             return moveBy(1, {30, 0})->reversed();
         },
         x, -5, -20},
        {"jumpBy",
         [] {
             return jumpBy(1, {0, 8}, 40, 1);
         },
         y, 64, 28},
        {"jumpTo",
         [] {
             return jumpTo(1, {50, 60}, 40, 1);
         },
         y, 80, 60},
        {"bezierTo",
         [] {
             return bezierTo(1, {10, 60}, {50, 60}, {50, 20});
         },
         y, 50, 20},
        {"scaleTo", [] { return scaleTo(1, 3, 1); }, [](const Node& n) { return n.scaleX(); }, 2, 3},
        {"scaleBy back", [] { return scaleBy(1, 4)->reversed(); }, [](const Node& n) { return n.scaleY(); }, 0.625f, 0.25f},
        {"rotateTo, the short way", [] { return rotateTo(1, 350); }, rotation, -5, 350},
        {"rotateBy", [] { return rotateBy(1, 350); }, rotation, 175, 350},
        {"fadeIn", [] { return fadeIn(1); }, opacity, 128, 255},
        {"fadeTo", [] { return fadeTo(1, 55); }, opacity, 155, 55},
        {"tintTo",
         [] {
             return tintTo(1, {55, 255, 255});
         },
         [](const Node& n) { return float(n.color().r); }, 155, 55},
        {"easeIn",
         [] {
             return easeIn(moveBy(1, {40, 0}), 2);
         },
         x, 20, 50},
        {"easeOut",
         [] {
             return easeOut(moveBy(1, {40, 0}), 2);
         },
         x, 10 + 40 * 0.70711f, 50},
        {"easeInOut",
         [] {
             return easeInOut(moveBy(1, {40, 0}), 3);
         },
         x, 30, 50},
        {"easeBackOut",
         [] {
             return easeBackOut(moveBy(1, {40, 0}));
         },
         x, 53.5f, 50},
        {"easeElasticOut",
         [] {
             return easeElasticOut(moveBy(1, {40, 0}));
         },
         x, 50.6f, 50},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Node* own = scene->add(make<Node>(), {10, 20});
        own->run(c.make());
        turn(0.5f, 5);
        EXPECT_THAT(c.value(*own), FloatNear(c.half, 0.2f));
        turn(0.6f, 3);
        EXPECT_FLOAT_EQ(c.value(*own), c.end);
    }
    EXPECT_EQ(runningActions(), 0u);
}

TEST_F(ActionsTest, ASequenceHandsTheTimeThatIsLeftToTheNextAction)
{
    node->run(sequence(moveBy(0.1f, {10, 0}), call(note("arrived")), together(delay(0.1f), moveBy(0.2f, {0, 10})),
                       call(note("rested")), moveBy(1, {100, 0})));
    turn(0.8f);  // one slow frame: half a second is left for the last one
    EXPECT_THAT(story, ElementsAre("arrived", "rested"));
    EXPECT_NEAR(node->position().x, 70, 0.1);
    EXPECT_EQ(node->position().y, 30);
}

TEST_F(ActionsTest, Repeats)
{
    node->run(repeat(sequence(call(note("a")), delay(0.1f), call(note("b"))), 2));
    node->run(repeatForever(moveBy(0.1f, {1, 0})));
    node->run(repeatForever(call(note("every turn"))));
    turn(0.35f);
    EXPECT_THAT(story, ElementsAre("a", "every turn", "b", "a", "b", "every turn"));
    EXPECT_NEAR(node->position().x, 13.5f, 0.01f);
}

TEST_F(ActionsTest, TwoMovesOnOneNodeAddUp)
{
    node->run(moveBy(1, {10, 0}));
    node->run(jumpBy(1, {0, 0}, 30, 2));
    turn(0.25f);
    node->setPosition(node->position() + Point{100, 0});
    turn(0.75f);
    EXPECT_EQ(node->position(), Point(120, 20));
}

TEST_F(ActionsTest, ARemovedNodeStopsAndCallsNobody)
{
    node->run(sequence(call([&] { node->removeSelf(); }), call(note("never"))));
    node->run(sequence(delay(0.1f), call(note("never"))));
    node->add(make<Node>())->run(sequence(delay(0.1f), call(note("never"))));
    turn(0.5f);
    EXPECT_THAT(story, ElementsAre());
    EXPECT_EQ(runningActions(), 0u);
}

TEST_F(ActionsTest, StandStillOutsideTheTreeWhilePausedAndWithTheDirector)
{
    Ref<Node> kept = node;
    node->run(moveBy(1, {100, 0}));
    turn(0.1f);
    node->removeSelf(false);
    turn(0.1f);
    scene->add(kept);
    node->pause();
    turn(0.1f);
    node->resume();
    director().pause();
    turn(0.1f);
    director().resume();
    EXPECT_NEAR(node->position().x, 20, 0.01f);
    setTimeScale(2);
    turn(0.1f);
    EXPECT_NEAR(node->position().x, 40, 0.01f);
}

TEST_F(ActionsTest, MayStopAndReplaceThemselves)
{
    node->run(sequence(call([&] {
                           node->stopActions();
                           node->run(call(note("new")))->setTag(5);
                       }),
                       call(note("never"))));
    node->run(call(note("never")));
    director().step(0);
    EXPECT_THAT(story, ElementsAre());
    EXPECT_TRUE(node->action(5));
    director().step(0);
    EXPECT_THAT(story, ElementsAre("new"));
}

// A shaken node goes back to its place, also when the shake is stopped half way.
TEST_F(ActionsTest, OwnActionsTidyUpWhenTheyStop)
{
    struct Shake : Action {
        Shake() : Action(1) {}
        void start(Node& node) override { home = node.position(); }
        void update(Node& node, float progress) override { node.setPosition(home + Point{progress, 0}); }
        void stop(Node& node) override { node.setPosition(home), ++stops; }
        Point home;
        int stops = 0;
    };
    auto whole = make<Shake>(), cut = make<Shake>();
    node->run(whole);
    turn(1.1f);
    EXPECT_EQ(node->position(), Point(10, 20));
    node->run(sequence(delay(0.1f), cut));
    turn(0.6f);
    EXPECT_NE(node->position(), Point(10, 20));
    node->stopActions();
    EXPECT_EQ(node->position(), Point(10, 20));
    EXPECT_EQ(whole->stops + cut->stops, 2);
}

// Else it would throw again in every turn, and the shell forgives only one.
TEST_F(ActionsTest, OneThatThrowsIsOverAndTakesNoOtherAlong)
{
    const auto fail = [this] {
        story.push_back("fails");
        throw std::runtime_error("a fault");
    };
    onMainThread(fail);
    node->run(call(fail));
    node->run(call(note("beside it")));
    scene->add(make<Node>())->run(sequence(call(fail), call(note("never"))));
    EXPECT_THROW(director().step(0), std::runtime_error);
    EXPECT_THAT(story, ElementsAre("fails", "fails", "beside it", "fails"));
    director().step(0);
    EXPECT_EQ(runningActions(), 0u);
}
