// A bag as the features build it: pages that a swipe turns, and cells that are tapped and carried.
#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/lists/UIScrollMarkCtrl.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/windows/WindowFrame.h"
#include "tests/TestClient.h"

#include <gmock/gmock.h>

using namespace zav;
using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr Point kFirst{150, 150}, kSecond{250, 150}, kEmpty{200, 110};  // two cells, and a place without any

struct Gestures : testing::Test {
    Gestures()
    {
        for (const char* sheet : {"UI/commonUI.plist", "UI/UIAssets_2.plist"}) frames().addSheet(sheet);
    }

    // In a panel that is asked before both.
    void open(const PressRules& presses = {}, const PageRules& pages = {})
    {
        client.stage().removeAll();
        client.turn(0.4f);
        story.clear();
        panel = client.stage().add(make<WindowFrame>(Size{480, 320}, "", FrameLook{.priority = -128}));
        const auto makePage = [this](int page) {
            built.push_back(page);
            return make<Node>();
        };
        strip = panel->put({100, 100}, make<PagedStrip>(Size{200, 100}, 3, makePage, pages));
        const auto tell = [this](const char* what) {
            return [=, this](const Press& press) { story.push_back(what + std::to_string(press.thing)); };
        };
        press = panel->add(make<PressRecogniser>(presses, PressHandlers{.thingAt = cellAt,
                                                                        .onTap = tell("tap "),
                                                                        .onDoubleTap = tell("double "),
                                                                        .ghost = ghost,
                                                                        .onDrop = tell("drop ")}));
        client.turn(0.4f);
    }
    static std::optional<uint64_t> cellAt(Point at)
    {
        if (at == kEmpty) return {};
        return at.x < 200 ? 0 : 1;
    }
    static Ref<Node> ghost(const Press&) { return make<Label>("ghost", 10); }

    TestClient client;
    WindowFrame* panel = nullptr;
    PagedStrip* strip = nullptr;
    PressRecogniser* press = nullptr;
    std::vector<int> built;
    std::vector<std::string> story;
};

}  // namespace

TEST_F(Gestures, ASwipeTurnsOnePageWhenItIsLongAndQuickEnough)
{
    open();
    EXPECT_THAT(built, ElementsAre(0));
    const struct {
        float way, seconds;
        int page;
    } swipes[] = {{40, 0.1f, 0},   {-30, 0.1f, 0}, {-31, 2.1f, 0}, {-31, 1.9f, 1},
                  {-190, 0.1f, 2}, {-60, 0.1f, 2}, {31, 0.1f, 1}};
    for (const auto& swipe : swipes) {
        client.drag(kSecond, kSecond + Point{swipe.way, 0}, swipe.seconds);
        client.turn(0.2f);
        EXPECT_EQ(strip->page(), swipe.page) << swipe.way;
        EXPECT_EQ(strip->offset(), (Point{-200.f * float(swipe.page), 0})) << swipe.way;
    }
    EXPECT_THAT(built, ElementsAre(0, 1, 2));
    EXPECT_THAT(story, IsEmpty());
}

TEST_F(Gestures, DotsAndArrowsFollowUprightPagesThatBecomeFewer)
{
    open({}, {.first = 1, .direction = Scroll::vertical});
    std::vector<int> heard;
    strip->onPage([&](int page) { heard.push_back(page); });
    const auto* dots = dynamic_cast<UIScrollMarkCtrl*>(panel->put({320, 150}, strip->dots()));
    panel->put({200, 60}, strip->arrow(PagedStrip::forth));
    panel->put({200, 240}, strip->arrow(PagedStrip::back, {.turnsPage = true}));
    const auto isGray = [&](const char* arrow) {
        return dynamic_cast<GraySprite*>(client.find<MenuItem>(arrow)->picture())->getGray();
    };

    client.drag(kEmpty, kEmpty + Point{0, 40});
    client.turn(0.2f);
    EXPECT_EQ(strip->made(2)->toWorld({}), (Point{100, 100}));
    EXPECT_TRUE(dots->selected() == 2 && isGray("forth") && !isGray("back"));
    strip->setPages(2);
    EXPECT_TRUE(dots->selected() == 1 && dots->children().size() == 2);
    client.tap("back");
    client.tap("forth");  // only tells
    EXPECT_THAT(heard, ElementsAre(2, 1, 0));
    strip->setPages(0);
    EXPECT_TRUE(strip->page() == 0 && !strip->made(0) && isGray("forth") && isGray("back"));
    strip->setPages(100);
    const auto& row = dots->children();
    EXPECT_LE(distance(dots->toWorld(row.front()->position()), dots->toWorld(row.back()->position())), 100);
}

TEST_F(Gestures, ATapWaitsForASecondOneOnTheSameThingOrGivesWayToAnother)
{
    open({.singleTapAfter = 0.25f});
    client.tap(kEmpty);
    client.tap(kFirst);
    EXPECT_THAT(story, IsEmpty());
    client.tap(kFirst);
    client.tap(kFirst);
    client.tap(kSecond);
    client.turn(0.3f);
    client.drag(kSecond, kSecond + Point{4, -4}, 0.1f);
    client.turn(0.3f);
    client.drag(kSecond, kSecond + Point{0, 5}, 0.1f);
    client.turn(0.3f);
    EXPECT_THAT(story, ElementsAre("double 0", "tap 1", "tap 1"));
}

TEST_F(Gestures, WhatIsReadAtOnceAfterALongTurnNeedNotHaveBeenFast)
{
    open({.singleTapAfter = 0.25f, .liftsAfter = 0.2f});
    advanceClock(3);  // the phone hangs
    for (int i = 0; i < 2; ++i) {
        touchBegan(0, kFirst);
        touchEnded(0, kFirst);
    }
    client.turn(0.3f);
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("tap 0", "tap 0"));

    touchBegan(0, kFirst);
    director().step(0.25f, false);  // most of it had passed before the finger came
    touchEnded(0, kFirst);
    client.turn(0.3f);
    EXPECT_THAT(story, ElementsAre("tap 0"));
}

TEST_F(Gestures, WhatIsLiftedIsDroppedAndTurnsNoPage)
{
    const struct {
        PressRules rules;
        float hold;
        bool lifts;
    } cases[] = {{{.liftsAfter = 0.2f}, 0.25f, true},
                 {{.liftsAfter = 0.2f}, 0.1f, false},
                 {{.liftsBeyond = 5}, 0, true},
                 {{}, 1, false}};
    for (const auto& c : cases) {
        open(c.rules);
        client.drag(kSecond, kFirst, 0.3f, c.hold);
        client.turn(0.2f);
        EXPECT_EQ(story, c.lifts ? std::vector<std::string>{"drop 1"} : std::vector<std::string>{});
        EXPECT_EQ(strip->offset().x, c.lifts ? 0 : -200);
        EXPECT_FALSE(client.sees("ghost"));
    }
    open({.singleTapAfter = 0.25f, .liftsAfter = 0.2f});
    client.drag(kSecond, kSecond + Point{0, 4}, 0.1f, 0.4f);  // a slow finger's tap
    client.tap(kSecond);
    client.turn(0.3f);
    EXPECT_THAT(story, ElementsAre("tap 1", "tap 1"));
}

TEST_F(Gestures, CarryingEndsWithoutEffectWhenTheCellsOrTheWindowGo)
{
    const std::function<void()> ends[] = {[&] { press->cancel(); }, [&] { panel->removeSelf(); }, [] { cancelTouches(); }};
    for (const auto& end : ends) {
        open({.liftsAfter = 0.2f});
        touchBegan(0, kFirst);
        client.turn(0.3f);
        touchBegan(1, kSecond);
        touchEnded(1, kSecond);
        EXPECT_TRUE(client.sees("ghost")) << "a second finger changes nothing";
        end();
        touchEnded(0, kSecond);
        EXPECT_FALSE(client.sees("ghost"));
        EXPECT_THAT(story, IsEmpty());
    }
}
