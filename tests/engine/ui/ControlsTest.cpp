// Menus, buttons, scroll and table views under the finger, and driven by hand as modal windows do.
#include "engine/engine.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct Panel : TouchNode {
    explicit Panel(int priority) { takeTouches(priority); }
    bool touchBegan(const Touch&) override { return ++touches > 0; }
    int touches = 0;
};

Ref<Node> box(Size size)
{
    auto node = make<Node>();
    node->setSize(size);
    return node;
}

struct ControlsTest : testing::Test {
    ControlsTest()
    {
        director().run(scene);
        turn(0);
    }
    void drag(Point from, Point to)
    {
        touchBegan(0, from);
        touchMoved(0, (from + to) * 0.5f);
        touchMoved(0, to);
        touchEnded(0, to);
    }
    void tap(Point at) { drag(at, at); }
    void wait(float seconds)
    {
        for (float t = 0; t < seconds; t += kFrameSeconds) turn(kFrameSeconds);
    }
    void turn(float seconds) { director().step(seconds, false); }

    Ref<Scene> scene = make<Scene>();
    std::vector<std::string> story;
};
}  // namespace

TEST_F(ControlsTest, AMenuInAPanelOfTheSamePriorityIsAskedFirst)
{
    auto* panel = scene->add(make<Panel>(Menu::kPriority));
    auto item = make<MenuItem>(box({40, 20}), nullptr, nullptr, [this] { story.emplace_back("tapped"); });
    item->setPosition(100, 100);
    panel->add(make<Menu>(Menu::Items{item}));

    tap({110, 105});
    EXPECT_THAT(story, ElementsAre("tapped"));
    EXPECT_EQ(panel->touches, 0);
    tap({130, 105});  // beside the item
    EXPECT_EQ(panel->touches, 1);
    drag({110, 105}, {200, 105});  // the finger slid off
    item->picture()->setOpacity(0);
    tap({110, 105});  // an invisible picture still takes the tap
    item->setVisible(false);
    tap({110, 105});
    EXPECT_THAT(story, ElementsAre("tapped", "tapped"));
}

TEST_F(ControlsTest, AMenuDrivenByHandRemovesItsWindowInItsOwnTap)
{
    auto* window = scene->add(make<Node>());
    std::string after = "still here";
    auto item = make<MenuItem>(box({40, 20}), nullptr, nullptr, [=, &after, this](MenuItem& self) {
        window->removeSelf();
        self.setTap({});
        story.push_back(after);
    });
    auto* menu = window->add(make<Menu>(Menu::Items{item}));
    const Touch touch{.id = 7, .start = {5, 5}, .previous = {5, 5}, .position = {5, 5}};
    EXPECT_TRUE(menu->touchBegan(touch));
    EXPECT_TRUE(item->isSelected());
    EXPECT_FALSE(menu->touchBegan({.id = 8}));  // follows one finger
    menu->touchEnded(touch);
    EXPECT_FALSE(item->isSelected());
    EXPECT_THAT(story, ElementsAre("still here"));
}

TEST_F(ControlsTest, AButtonTellsWhatTheFingerDoes)
{
    auto* button = scene->add(make<Button>(nullptr, nullptr, [this] { story.emplace_back("tap"); }), {100, 100});
    button->setSize({60, 20});
    EXPECT_EQ(button->size(), Size{}) << "nothing to show";
    button->setBackground(make<NineSlice>(Ref<SpriteFrame>()));
    button->setSize({60, 20});
    for (auto [event, name] : {std::pair(ButtonEvent::down, "down"),
                               {ButtonEvent::dragExit, "exit"},
                               {ButtonEvent::upSelected, "again"},
                               {ButtonEvent::upOutside, "outside"},
                               {ButtonEvent::cancel, "cancel"}})
        button->on(event, [this, name = name] { story.emplace_back(name); });

    tap({120, 105});
    drag({100, 100}, {100, 200});
    touchBegan(0, {100, 100});
    cancelTouches();
    button->setSelected(true);
    tap({100, 100});
    button->setEnabled(false);
    tap({100, 100});
    EXPECT_THAT(story, ElementsAre("down", "tap", "down", "exit", "outside", "down", "cancel", "down", "again"));
    EXPECT_EQ(button->state(), ButtonState::disabled);
}

TEST_F(ControlsTest, AScrollViewSharesTheTouchWithThePanelAroundIt)
{
    auto* panel = scene->add(make<Panel>(0));
    auto* view = panel->add(make<ScrollView>(Size{100, 100}, box({100, 300}), Scroll::vertical));
    view->scrollToTop();
    EXPECT_EQ(view->offset(), (Point{0, -200}));

    drag({50, 20}, {80, 60});
    EXPECT_EQ(panel->touches, 1);
    EXPECT_EQ(view->offset(), (Point{0, -160}));
    EXPECT_TRUE(view->wasDragged());
    view->stopMoving();
    tap({50, 20});
    EXPECT_FALSE(view->wasDragged());

    view->setOffset({0, -200});
    drag({50, 80}, {50, 40});  // beyond the top: slides back
    EXPECT_EQ(view->offset(), (Point{0, -240}));
    wait(0.2f);
    EXPECT_EQ(view->offset(), (Point{0, -200}));

    touchBegan(0, {50, 20});
    touchMoved(0, {50, 40});
    view->setTouchEnabled(false);  // drops the touch for good
    view->setTouchEnabled(true);
    touchMoved(0, {50, 80});
    touchEnded(0, {50, 80});
    EXPECT_EQ(view->offset(), (Point{0, -180}));
}

TEST_F(ControlsTest, APressOnAControlInAListThatMovesOnScrollsTheList)
{
    auto* view = scene->add(make<ScrollView>(Size{100, 100}, box({100, 300}), Scroll::vertical));
    const auto tapped = [this] { story.emplace_back("tapped"); };
    const auto item = make<MenuItem>(box({80, 40}), nullptr, nullptr, tapped);
    view->container()->add(make<Menu>(Menu::Items{item}), {50, 30});
    view->container()->add(make<Button>(box({80, 40}), nullptr, tapped), {50, 80});

    for (const float y : {30.f, 80.f}) {
        drag({50, y}, {80, y + 8});  // across it, or a little along it: a tap
        EXPECT_THAT(std::exchange(story, {}), ElementsAre("tapped"));
        drag({50, y}, {50, y - 150});  // a flick: the first move leaves the view
        EXPECT_THAT(story, IsEmpty());
        EXPECT_LT(view->offset().y, -100);
        view->container()->setVisible(false);
        endTouchTurn();
        EXPECT_FALSE(isAnySpotResting()) << "nobody was tapped";
        view->container()->setVisible(true);
        view->stopMoving();
        view->setOffset({});
    }
    view->setContentSize({100, 90});  // nothing to scroll
    drag({50, 30}, {50, 45});
    EXPECT_THAT(story, ElementsAre("tapped"));
}

// A phone hands over the rest of a gathered move just before the finger leaves.
TEST_F(ControlsTest, AListThatIsThrownGoesOnHoweverShortTheLastMoveWas)
{
    auto* view = scene->add(make<ScrollView>(Size{100, 100}, box({100, 3000}), Scroll::vertical));
    touchBegan(0, {50, 90});
    for (const float y : {70.f, 50.f, 30.f, 29.5f}) touchMoved(0, {50, y});
    touchEnded(0, {50, 29.5f});
    const float left = view->offset().y;
    wait(0.5f);
    EXPECT_LT(view->offset().y, left - 50);
}

TEST_F(ControlsTest, AListThatIsThrownInALongTurnGoesNoFartherForIt)
{
    useManualClock(0);
    turn(0);
    auto* view = scene->add(make<ScrollView>(Size{100, 100}, box({100, 3000}), Scroll::vertical));
    touchBegan(0, {50, 90});
    advanceClock(0.2);
    for (float y = 85; y >= 30; y -= 5) touchMoved(0, {50, y});
    touchEnded(0, {50, 30});
    wait(1);
    EXPECT_GT(view->offset().y, -200);
}

TEST_F(ControlsTest, ATouchThatStopsAListIsNoTap)
{
    auto* view = scene->add(make<ScrollView>(Size{100, 100}, box({100, 3000}), Scroll::vertical));
    const auto tapped = [this] { story.emplace_back("tapped"); };
    view->container()->add(make<Button>(box({50, 3000}), nullptr, tapped), {25, 1500});
    const auto item = make<MenuItem>(box({50, 3000}), nullptr, nullptr, tapped);
    view->container()->add(make<Menu>(Menu::Items{item}), {75, 1500});

    for (const float x : {25.f, 75.f}) {
        drag({x, 90}, {x, 30});
        wait(0.1f);
        drag({x, 50}, {x, 46});  // it wavers
        EXPECT_THAT(story, IsEmpty());
        const Point stopped = view->offset();
        wait(0.1f);
        EXPECT_EQ(view->offset(), stopped);
        tap({x, 50});
        EXPECT_THAT(std::exchange(story, {}), ElementsAre("tapped"));

        view->setOffset({0, -20});
        drag({x, 30}, {x, 45});  // to the end
        wait(0.3f);
        EXPECT_EQ(view->offset(), Point{});
        tap({x, 50});
        EXPECT_THAT(story, IsEmpty()) << "he was about to stop it";
        tap({x, 50});
        EXPECT_THAT(std::exchange(story, {}), ElementsAre("tapped"));
        view->setOffset({});
        drag({x, 30}, {x, 90});                 // beyond it
        for (int taps = 0; taps < 2; ++taps) {  // the first stops it, then it slides back
            tap({x, 50});
            EXPECT_THAT(story, IsEmpty());
            wait(0.1f);
        }
        wait(0.4f);
        EXPECT_EQ(view->offset(), Point{});
        drag({x, 30}, {x, 44});  // a tap that slips
        tap({x, 50});
        EXPECT_THAT(std::exchange(story, {}), ElementsAre("tapped"));

        view->setOffset({0, -1000});
        drag({x, 90}, {x, 30});
        wait(0.1f);
        view->setOffset({0, -1000});  // a reply has changed the list
        wait(0.2f);
        tap({x, 50});
        EXPECT_THAT(story, IsEmpty());
    }
}

TEST_F(ControlsTest, WhatHasOnlyJustComeTakesNoTap)
{
    auto* window = scene->add(make<Panel>(0));
    window->add(make<Button>(box({50, 50}), nullptr, [this] { story.emplace_back("tapped"); }), {50, 50});
    window->rest();
    turn(0.01f);
    turn(0.35f);  // so long has it taken to show it
    wait(0.2f);
    tap({50, 50});
    EXPECT_THAT(story, IsEmpty());
    EXPECT_EQ(window->touches, 1) << "it still keeps the touch from what lies under it";
    wait(0.15f);
    tap({50, 50});
    EXPECT_THAT(story, ElementsAre("tapped"));
}

TEST_F(ControlsTest, AnItemThatIsScrolledOutOfSightTakesNoTap)
{
    auto* view = scene->add(make<ScrollView>(Size{100, 100}, box({100, 300}), Scroll::vertical));
    auto item = make<MenuItem>(box({40, 20}), nullptr, nullptr, [this] { story.emplace_back("tapped"); });
    item->setPosition(50, 150);
    view->container()->add(make<Menu>(Menu::Items{item}));
    tap({50, 150});
    EXPECT_THAT(story, IsEmpty());
    view->setOffset({0, -100});
    tap({50, 50});
    EXPECT_THAT(story, ElementsAre("tapped"));
}

TEST_F(ControlsTest, ATableUsesItsCellsAgain)
{
    int made = 0;
    TableView::Source source{.count = 1000, .cell = {100, 20}};
    source.make = [&](size_t index, Node* old) {
        if (!old) ++made;
        Ref<Node> cell = old ? Ref<Node>(old) : make<Node>();
        cell->setTag(int(index));
        return cell;
    };
    source.tapped = [this](size_t index, Node& cell) {
        story.push_back(std::to_string(index) + (cell.isRunning() ? "" : "?"));
    };
    auto* table = scene->add(make<TableView>(Size{100, 100}, source));
    EXPECT_EQ(table->cellAt(0)->position().y, 1000 * 20 - 20);
    EXPECT_EQ(table->cellAt(5), nullptr);
    tap({50, 95});
    for (int i = 0; i < 500; ++i) table->setOffset(table->offset() + Point{0, 7});
    EXPECT_LE(made, 7);
    EXPECT_EQ(table->cellAt(177)->tag(), 177);
    tap({50, 95});
    table->setCount(2);
    tap({50, 85});  // he has meant another row
    wait(0.35f);
    tap({50, 65});
    EXPECT_THAT(story, ElementsAre("0", "175", "1"));
}

TEST_F(ControlsTest, AFlickThatTakesItsRowOutOfATableWasNoTap)
{
    TableView::Source source{.count = 100, .cell = {100, 20}};
    source.make = [&](size_t, Node*) {
        auto cell = make<Node>();
        cell->add(make<Button>(box({100, 20}), nullptr), {50, 10});
        return cell;
    };
    scene->add(make<TableView>(Size{100, 100}, source));
    drag({50, 90}, {50, 490});
    endTouchTurn();
    EXPECT_FALSE(isAnySpotResting());
}

TEST_F(ControlsTest, ASliderFollowsTheFingerAndABarDoesNot)
{
    auto sprite = [] {
        auto s = make<Sprite>();
        s->setSize({100, 10});
        return s;
    };
    auto* slider = scene->add(make<Slider>(sprite(), sprite(), sprite()), {100, 100});
    auto* bar = scene->add(make<Slider>(sprite(), sprite()), {100, 50});
    slider->onChange([this](Slider& s) { story.push_back(std::to_string(int(s.value()))); });
    slider->onRelease([this] { story.emplace_back("released"); });
    slider->setRange(0, 40);
    drag({75, 100}, {500, 300});
    tap({100, 50});
    EXPECT_EQ(story.front(), "10");
    EXPECT_THAT(story, testing::Contains("released").Times(1));
    EXPECT_THAT(std::vector(story.end() - 2, story.end()), ElementsAre("40", "released"));
    EXPECT_EQ(bar->value(), 0);

    touchBegan(0, {100, 100});
    slider->removeSelf();  // with the finger still on it
    EXPECT_THAT(story, testing::Contains("released").Times(2));
}

// --- text

TEST_F(ControlsTest, AnEditBoxTakesWholeCharactersUpToItsLimit)
{
    auto* box = scene->add(make<EditBox>(Size{100, 20}, nullptr), {100, 100});
    box->setLongest(4);
    box->setEvents({.began = [this] { story.emplace_back("began"); },
                    .changed = [this](EditBox& b) { story.push_back(b.text()); },
                    .ended = [this] { story.emplace_back("ended"); },
                    .returned = [this] { story.emplace_back("return"); }});
    typeText("nobody listens");
    tap({100, 100});
    typeText("枫林");
    typeText("♥\uFE0F传说");  // the heart with the mark that colours it
    typeBackspace();
    tap({300, 100});  // elsewhere
    typeText("lost");
    EXPECT_THAT(story, ElementsAre("began", "枫林", "枫林♥\uFE0F", "枫林", "ended"));

    story.clear();
    box->setKeyboard(Keyboard::number);
    box->setText("");
    tap({100, 100});
    typeText("a12b\n");
    EXPECT_THAT(story, ElementsAre("began", "12", "return", "ended"));
    EXPECT_EQ(box->field().length(), 2u);
}

// The phone's back key hides it, and nobody says so.
TEST_F(ControlsTest, AnotherTapOnTheFieldBringsTheKeyboardBack)
{
    struct Phone : Host {
        void present() override {}
        void showMessage(const std::string&, const std::string&) override {}
        void startTextInput(const Rect&, Keyboard keyboard) override { shown.push_back(keyboard); }
        std::vector<Keyboard> shown;
    } phone;
    setHost(&phone);
    auto* box = scene->add(make<EditBox>(Size{100, 20}, nullptr), {100, 100});
    box->setEvents({.began = [this] { story.emplace_back("began"); }, .ended = [this] { story.emplace_back("ended"); }});
    box->setKeyboard(Keyboard::email);
    tap({100, 100});
    box->setHidden(true);
    tap({100, 100});
    EXPECT_THAT(phone.shown, ElementsAre(Keyboard::email, Keyboard::password));
    EXPECT_THAT(story, ElementsAre("began"));
    box->field().detach();
    setHost(nullptr);
}
