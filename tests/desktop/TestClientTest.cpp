// The test client itself: what it sees, taps and pictures is what a player would.
#include "tests/TestClient.h"

#include "core/app/Shell.h"
#include "engine/base/Clock.h"
#include "engine/base/Scheduler.h"
#include "engine/engine.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {
struct Lamp : TouchNode {
    Lamp(const std::string& text)
    {
        setSize({60, 30});
        add(make<Label>(text, 12), {30, 15});
        takeTouches(0);
    }
    bool touchBegan(const Touch& touch) override { return holds(touch.position); }
    void touchEnded(const Touch&) override { ++taps; }
    int taps = 0;
};
}  // namespace

TEST(TestClient, TapsWhatItSeesAndSaysWhatItSawInstead)
{
    TestClient client;
    auto* below = client.stage().add(make<Lamp>("灯"), {100, 100});
    auto* above = client.stage().add(make<Lamp>("灯"), {300, 100}, 1);
    client.tap("灯");  // of two the one on top
    EXPECT_EQ(above->taps, 1);
    above->setVisible(false);
    client.tap("灯");
    EXPECT_EQ(below->taps, 1);
    EXPECT_EQ(client.find<Lamp>(), below);

    below->setPosition(500, 100);  // off the screen
    client.stage().add(make<Label>("nobody home", 12), client.stage().size().center());
    auto complaint = [&](const char* what) -> std::string {
        try {
            client.tap(what);
        } catch (const desktop::Stuck& stuck) {
            return stuck.what();
        }
        return "tapped what cannot be seen";
    };
    EXPECT_EQ(complaint("灯"), "\"灯\" cannot be tapped: it is not shown. The screen says: \"nobody home\"");
    EXPECT_EQ(complaint("sun"), "\"sun\" cannot be tapped: there is none. The screen says: \"nobody home\"");
}

TEST(TestClient, MovesTheClockByHand)
{
    TestClient client;
    int seconds = 0;
    every(&client.stage(), 1, "count", [&](float) { ++seconds; });
    const int64_t wall = wallSeconds();
    client.turn(60);
    EXPECT_EQ(seconds, 60);
    EXPECT_EQ(wallSeconds() - wall, 60);
}

TEST(TestClient, TakesPicturesOfWhatWasMadeBeforeTheFirstOne)
{
    TestClient client;
    client.stage().add(make<ColorLayer>(Color{255, 128, 0}));
    auto* icon = client.stage().add(make<Sprite>("Icon/GoldIcon_big.png"), {240, 160});
    const Size size = icon->size();
    EXPECT_GT(size.width, 10);
    client.picture();
    EXPECT_EQ(client.colorAt({10, 10}), "ff8000");
    EXPECT_NE(client.colorAt({240, 160}), "ff8000");
    EXPECT_EQ(icon->size(), size);
}

TEST(TestClient, ShowsMessagesThatKeepTouchesFromTheGameUntilOk)
{
    TestClient client;
    auto* lamp = client.stage().add(make<Lamp>("lamp"), {10, 10});
    showMessage("网络连接失败", "提示");
    client.turn();
    client.tap("lamp");
    EXPECT_EQ(lamp->taps, 0);
    EXPECT_TRUE(client.sees("网络连接失败"));
    director().run(make<Scene>());
    EXPECT_TRUE(client.sees("提示"));
    zav::shell().showWebView(0, 0, 960, 640);  // a page that opens meanwhile stays behind
    client.tap("OK");
    EXPECT_FALSE(client.sees("提示"));
}
