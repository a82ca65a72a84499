// Windows come, take touches and leave.
#include "core/ui/LiveWindow.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

#include <gtest/gtest.h>

using namespace zav;
using namespace engine;

namespace {

struct Bag : LiveWindow<Bag> {
    Bag() { takeTouches(0); }
    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch&) override { ++taps; }
    int taps = 0;
};

class PopUps : public testing::Test {
protected:
    PopUps()
    {
        useManualClock(0);
        director().setDesignSize({480, 320});
        auto scene = make<Scene>();
        layer = scene->add(make<ColorLayer>(kBlack, 0));
        director().run(scene);
        director().step(0);
        PopUpManager::initManager(layer);
    }
    ~PopUps() override { PopUpManager::dispose(); }
    static void wait(float seconds)
    {
        advanceClock(seconds);
        director().step(0);  // an action's first turn is its time 0
        director().step(seconds);
    }
    static void tap()
    {
        touchBegan(1, {10, 10});
        touchEnded(1, {10, 10});
    }
    ColorLayer* layer;
};

}  // namespace

TEST_F(PopUps, SlideInFromTheRightAndDarkenWhatLiesBehind)
{
    auto window = make<Bag>();
    window->setPosition(100, 50);
    int arrived = 0;
    PopUpManager::addPopUp(window, true, nullptr, [&] { ++arrived; });
    EXPECT_EQ(window->position(), (Point{580, 50}));
    EXPECT_EQ(layer->opacity(), 127);
    wait(0.15f);
    EXPECT_NEAR(window->position().x, 340, 1);
    EXPECT_EQ(arrived, 0);
    wait(0.2f);
    EXPECT_EQ(window->position(), (Point{100, 50}));
    EXPECT_EQ(arrived, 1);

    PopUpManager::addPopUp(true, make<Node>());
    PopUpManager::removePopUp(window.get());
    EXPECT_EQ(layer->opacity(), 0);
    wait(0.15f);
    EXPECT_NEAR(window->position().y, 75, 1);
    EXPECT_EQ(PopUpManager::popsCount(), 2);
    wait(0.2f);
    EXPECT_FALSE(window->parent());
    PopUpManager::removeAllPopUp();
    EXPECT_TRUE(PopUpManager::isPopUpClear());
}

TEST_F(PopUps, GoToTheRunningSceneWhenThereIsNoLayer)
{
    PopUpManager::dispose();
    auto* window = PopUpManager::addPopUp(make<Bag>(), true);
    EXPECT_EQ(window->parent(), director().scene());
    EXPECT_EQ(window->position(), Point{});
}

TEST_F(PopUps, AWindowThatLeavesAnswersNoMore)
{
    auto old = make<Bag>();
    PopUpManager::addPopUp(old);
    wait(0.4f);
    tap();
    EXPECT_EQ(Bag::live(), old.get());

    touchBegan(2, {10, 10});
    PopUpManager::removePopUp(old.get());
    touchEnded(2, {10, 10});
    tap();
    EXPECT_EQ(old->taps, 1);
    EXPECT_EQ(Bag::live(), nullptr);

    auto* next = PopUpManager::addPopUp(make<Bag>());  // opens while the old one slides out
    wait(0.15f);
    PopUpManager::removePopUp(old.get());
    wait(0.2f);
    old = nullptr;
    wait(0);
    EXPECT_EQ(Bag::live(), next);
    EXPECT_EQ(PopUpManager::popsCount(), 1);
    tap();
    EXPECT_EQ(next->taps, 1);
}
