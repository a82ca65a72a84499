// Who is asked for a touch, and in what order: the rules by which windows and their buttons live.
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
using Story = std::vector<std::string>;

// Writes down what it is asked, claims everything, and does what the test wants.
struct Panel : TouchNode {
    Panel(Story& story, std::string name, int priority = 0, bool swallow = true) : story(story)
    {
        setName(std::move(name));
        takeTouches(priority, swallow);
    }
    bool touchBegan(const Touch&) override
    {
        story.push_back(name() + " began");
        if (onBegan) onBegan();
        return claims;
    }
    void touchMoved(const Touch&) override { story.push_back(name() + " moved"); }
    void touchEnded(const Touch&) override
    {
        story.push_back(name() + " ended");
        if (onEnded) onEnded();
    }
    void touchCancelled(const Touch&) override { story.push_back(name() + " cancelled"); }

    Story& story;
    bool claims = true;
    std::function<void()> onBegan, onEnded;
};

struct TouchTest : testing::Test {
    TouchTest()
    {
        useManualClock(double(tickMilliseconds()) / 1000);
        director().run(scene);
        pass(1);  // after the last test's tap
    }
    Panel* panel(const char* name, int priority = 0, bool swallow = true, Node* parent = nullptr)
    {
        return (parent ? parent : scene.get())->add(make<Panel>(story, name, priority, swallow));
    }
    Story tap()
    {
        pass(rest);
        touchBegan(1, {10, 10});
        touchEnded(1, {10, 10});
        return std::exchange(story, {});
    }

    static void pass(double seconds)
    {
        director().step(0, false);  // what has gone is no longer shown
        advanceClock(seconds);
        director().step(0, false);
    }

    Ref<Scene> scene = make<Scene>();
    Story story;
    float rest = 1;  // before a tap; seconds
};
}  // namespace

TEST_F(TouchTest, AsksTheLowestPriorityFirstAndAmongEqualsTheOneThatJoinedLast)
{
    for (auto [name, priority] : {std::pair("a", 0), {"b", -128}, {"c", 0}, {"d", -128}, {"e", 1}})
        panel(name, priority)->claims = false;
    scene->children()[0]->setZ(100);  // plays no part
    EXPECT_THAT(tap(), ElementsAre("d began", "b began", "c began", "a began", "e began"));
}

TEST_F(TouchTest, AsksTheButtonsOfAWindowBeforeTheWindow)
{
    auto window = make<Panel>(story, "window");
    panel("button", 0, true, window.get());
    scene->add(window);
    EXPECT_THAT(tap(), ElementsAre("button began", "button ended"));
}

TEST_F(TouchTest, SharesATouchUntilSomeoneSwallowsIt)
{
    panel("map");
    panel("window");
    panel("list", 0, false);
    EXPECT_THAT(tap(), ElementsAre("list began", "window began", "list ended", "window ended"));
}

TEST_F(TouchTest, ForgetsWhoLeavesDuringADispatchAndAsksWhoJoinsFromTheNextTouchOn)
{
    Panel* below = panel("below");
    Panel* above = panel("above", -1);
    above->claims = false;
    above->onBegan = [&] {
        if (below) std::exchange(below, nullptr)->removeSelf();
        if (!scene->child(7)) scene->add(make<Panel>(story, "new", -5), 0, 7);
    };
    EXPECT_THAT(tap(), ElementsAre("above began"));
    EXPECT_THAT(tap(), ElementsAre("new began", "new ended"));
}

TEST_F(TouchTest, LetsAWindowRemoveItselfInItsOwnCallback)
{
    panel("map");
    Panel* window = panel("window", -1);
    panel("list", -2, false, window);
    window->onEnded = [&] {
        window->removeSelf();
        story.push_back(window->name() + " still there");
    };
    EXPECT_THAT(tap(), ElementsAre("list began", "window began", "list ended", "window ended", "window still there"));
    EXPECT_THAT(tap(), ElementsAre("map began", "map ended"));
}

TEST_F(TouchTest, KeepsAClaimThroughAChangeOfPriorityButNotThroughLeaving)
{
    Panel* window = panel("window");
    panel("other");
    window->takeTouches(-3);  // now before the other
    touchBegan(1, {});
    window->takeTouches(5);
    touchMoved(1, {1, 1});
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("window began", "window moved"));
    window->ignoreTouches();
    window->takeTouches(5);
    touchEnded(1, {1, 1});
    EXPECT_THAT(story, IsEmpty());
}

TEST_F(TouchTest, PassesOverHiddenPanels)
{
    Node* group = scene->add(make<Node>());
    panel("hidden", 0, true, group);
    group->setVisible(false);
    EXPECT_THAT(tap(), IsEmpty());
}

TEST_F(TouchTest, TellsFingersApartAndCancelsThemAll)
{
    struct Places : TouchNode {
        Places() { takeTouches(0); }
        bool touchBegan(const Touch&) override { return true; }
        void touchMoved(const Touch& t) override { moved.push_back({float(t.id), t.start.x, t.previous.x, t.position.x}); }
        void touchCancelled(const Touch& t) override { cancelled.push_back(t.id); }
        std::vector<std::array<float, 4>> moved;
        std::vector<int> cancelled;
    };
    auto* places = scene->add(make<Places>());
    touchBegan(1, {10, 0});
    touchBegan(2, {50, 0});
    touchMoved(1, {12, 0});
    touchMoved(2, {55, 0});
    touchMoved(1, {13, 0});
    using Move = std::array<float, 4>;
    EXPECT_THAT(places->moved, ElementsAre(Move{1, 10, 10, 12}, Move{2, 50, 50, 55}, Move{1, 10, 12, 13}));
    cancelTouches();
    touchEnded(1, {});
    EXPECT_THAT(places->cancelled, testing::UnorderedElementsAre(1, 2));
}

TEST_F(TouchTest, WhatLiesUnderACoverIsNotAskedAtAnyPairOfPriorities)
{
    for (int below : {-200, -128, 0, 1})
        for (int above : {-132, -128, 0, 1}) {
            SCOPED_TRACE(std::to_string(below) + " under " + std::to_string(above));
            scene->removeAll();
            Panel* window = panel("window", below);
            Panel* cover = panel("cover", above, true, window);
            cover->setZ(1);
            panel("button", below, true, window);  // comes later, but is drawn first
            panel("list", below, false, cover);
            cover->setCovers(Covers::screen);
            EXPECT_THAT(tap(), ElementsAre("list began", "cover began", "list ended", "cover ended"));
        }
}

TEST_F(TouchTest, ACoverLeavesAloneWhatIsOverOrBesideItAndRestsWhileHiddenOrShut)
{
    panel("button", -128);
    Panel* cover = panel("cover");
    cover->setCovers(Covers::ownRect);
    cover->setSize({5, 5});
    EXPECT_THAT(tap(), ElementsAre("button began", "button ended"));
    cover->setSize({20, 20});
    panel("guide", -1)->claims = false;
    EXPECT_THAT(tap(), ElementsAre("guide began", "cover began", "cover ended"));
    cover->setShut(true);
    EXPECT_THAT(tap(), ElementsAre("button began", "button ended"));
    cover->setShut(false);
    cover->setVisible(false);
    EXPECT_THAT(tap(), ElementsAre("button began", "button ended"));
}

TEST_F(TouchTest, AFingerThatIsDownWhenACoverComesTapsNothing)
{
    panel("button", -128);
    touchBegan(1, {10, 10});
    panel("cover")->setCovers(Covers::screen);
    touchEnded(1, {10, 10});
    EXPECT_THAT(story, ElementsAre("button began", "button cancelled"));
}

TEST_F(TouchTest, AFingerThatIsDownWhenATipComesGoesOn)
{
    panel("button", -128);
    touchBegan(1, {10, 10});
    panel("tip")->setCovers(Covers::ownRect);
    touchEnded(1, {10, 10});
    EXPECT_THAT(story, ElementsAre("button began", "button ended"));
}

TEST_F(TouchTest, WhoIsShutUnderAFingerHearsThatTheTouchIsCancelled)
{
    Panel* menu = panel("menu");
    Panel* icon = panel("icon", 0, false, menu);
    touchBegan(1, {10, 10});
    menu->setShut(true);
    touchMoved(1, {11, 10});
    menu->setShut(false);
    touchEnded(1, {11, 10});
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("icon began", "menu began", "icon cancelled", "menu cancelled"));
    icon->onEnded = [=] { menu->setShut(true); };
    EXPECT_THAT(tap(), ElementsAre("icon began", "menu began", "icon ended", "menu cancelled"));
}

TEST_F(TouchTest, TheSecondOfTwoQuickTapsIsNotForWhatHasComeInThePlaceOfTheFirst)
{
    panel("below");
    rest = 0.1f;
    const std::pair<const char*, std::function<void(Panel&)>> ways[] = {
        {"slides out", [](Panel& first) { first.setShut(true); }},
        {"hides", [](Panel& first) { first.setVisible(false); }},
        {"is gone", [](Panel& first) { first.removeSelf(); }}};
    for (const auto& [way, leave] : ways) {
        SCOPED_TRACE(way);
        Panel* first = panel("first");
        EXPECT_THAT(tap(), ElementsAre("first began", "first ended"));
        EXPECT_THAT(tap(), ElementsAre("first began", "first ended")) << "it is still there";
        first->onEnded = [&, first] { leave(*first); };
        EXPECT_THAT(tap(), ElementsAre("first began", "first ended"));
        EXPECT_THAT(tap(), IsEmpty());
        touchBegan(1, {30, 10});
        EXPECT_THAT(story, IsEmpty()) << "fingers don't meet one point twice";
        touchBegan(1, {40, 10});
        EXPECT_THAT(std::exchange(story, {}), ElementsAre("below began")) << "elsewhere";
        touchCancelled(1);
        pass(0.2);
        story.clear();
        EXPECT_THAT(tap(), ElementsAre("below began", "below ended")) << "a third one";
    }
}

TEST_F(TouchTest, TheSecondOfTwoQuickTapsIsNotForWhatHasOpenedOverTheFirst)
{
    panel("looker-on", -1, false);
    panel("button")->onEnded = [this] { panel("question")->setCovers(Covers::screen); };
    rest = 0.1f;
    EXPECT_THAT(tap(), ElementsAre("looker-on began", "button began", "looker-on ended", "button ended"));
    EXPECT_THAT(tap(), IsEmpty());
    pass(0.1);
    EXPECT_THAT(tap(), ElementsAre("question began", "question ended"));
}

TEST_F(TouchTest, WhoTapsOnUntilTheReplyComesMeansNothingOfWhatItBrings)
{
    panel("list");
    Panel* row = panel("row");
    EXPECT_THAT(tap(), ElementsAre("row began", "row ended"));
    row->claims = false;  // it waits for the reply
    EXPECT_THAT(tap(), ElementsAre("row began", "list began", "list ended"));
    row->removeSelf();
    rest = 0;
    EXPECT_THAT(tap(), IsEmpty());
    rest = 0.2f;
    EXPECT_THAT(tap(), IsEmpty());
    EXPECT_THAT(tap(), ElementsAre("list began", "list ended"));
}

TEST_F(TouchTest, WhatCoversTakesNoTapWhenItHasJustCome)
{
    panel("map");
    Ref<Panel> window = make<Panel>(story, "window");
    window->setCovers(Covers::screen);
    scene->add(window);
    EXPECT_THAT(tap(), IsEmpty());
    window->rest(0);
    EXPECT_THAT(tap(), ElementsAre("window began", "window ended"));
}

TEST_F(TouchTest, AFingerOnANewSceneCountsOnceItIsNoTapAnyMoreButNotForAWindow)
{
    panel("map");
    const auto after = [this](double seconds) {
        pass(seconds);
        return std::exchange(story, {});
    };
    scene->rest();
    touchBegan(1, {10, 10});
    scene->rest(0);
    EXPECT_THAT(after(0.4), IsEmpty());
    Panel* window = panel("window");
    window->setCovers(Covers::screen);
    EXPECT_THAT(after(0.2), IsEmpty());
    window->removeSelf();
    touchMoved(1, {20, 10});
    EXPECT_THAT(after(0), ElementsAre("map began"));
    EXPECT_THAT(after(1), IsEmpty()) << "once";
    touchEnded(1, {20, 10});
    EXPECT_THAT(story, ElementsAre("map ended"));
}

TEST_F(TouchTest, EachThumbHasASpotOfItsOwn)
{
    panel("below");
    Panel* question = panel("question");
    question->onEnded = [question] { question->removeSelf(); };
    touchBegan(1, {10, 10});
    touchBegan(2, {200, 10});
    touchEnded(1, {10, 10});
    story.clear();
    touchBegan(1, {10, 10});  // before the next turn
    EXPECT_THAT(story, IsEmpty());
    touchBegan(2, {200, 10});
    EXPECT_THAT(story, IsEmpty());
}
