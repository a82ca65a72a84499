#include "core/ui/TipsManager.h"

#include "engine/scene/Director.h"

#include <gtest/gtest.h>

using namespace zav;
using namespace engine;

namespace {
struct Below : TouchNode {
    Below() { takeTouches(-132); }
    bool touchBegan(const Touch&) override { return ++touches; }
    int touches = 0;
};
}  // namespace

TEST(TipsManager, KeepsOneTipOnTheScreenUntilTheNextTouch)
{
    director().setDesignSize({480, 320});
    auto scene = make<Scene>();
    auto* below = scene->add(make<Below>());
    auto* top = scene->add(make<Node>());
    director().run(scene);
    director().step(0);
    TipsManager::addTip(make<Node>(), {}, {});  // no parent yet
    TipsManager::initManager(top);

    const struct {
        Point asked, shown;
        bool centred;
    } cases[] = {
        {{100, 200}, {100, 200}, false}, {{450, 200}, {380, 200}, false}, {{-5, 400}, {0, 320}, false},
        {{10, 20}, {10, 60}, false},     {{10, 20}, {190, 190}, true},
    };
    for (const auto& c : cases) {
        auto content = make<Node>();
        TipsManager::addTip(content, c.asked, {100, 60}, c.centred);
        ASSERT_EQ(top->children().size(), 1u);
        EXPECT_EQ(top->children()[0]->position(), c.shown);
        EXPECT_EQ(TipsManager::getCurrentShowNode(), content.get());
    }
    touchBegan(1, {1, 1});
    EXPECT_TRUE(TipsManager::getCurrentShowNode());
    touchEnded(1, {1, 1});
    EXPECT_FALSE(TipsManager::getCurrentShowNode());
    TipsManager::addTip(make<Node>(), {}, {});
    touchBegan(1, {50, 1});
    cancelTouches();
    EXPECT_FALSE(TipsManager::getCurrentShowNode());
    EXPECT_EQ(below->touches, 0);
}
