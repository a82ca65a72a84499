#include "Components/pictures/CustomActions.h"

#include "Components/pictures/DrawnShapes.h"
#include "engine/scene/Node.h"

#include <gtest/gtest.h>

using namespace zav;
using namespace engine;

namespace {
Point at(Ref<Action> action, float progress, Point start = {})
{
    Node node;
    node.setPosition(start);
    action->start(node);
    action->update(node, progress);
    return node.position();
}
}  // namespace

TEST(CustomActions, FlyShakeAndCircle)
{
    const Point top = at(ParabolaAction::createParabolaAction(1, {100, 0}), 0.5f);
    EXPECT_NEAR(top.x, 50, 0.01);
    EXPECT_NEAR(top.y, 400, 0.01);
    EXPECT_EQ(at(ParabolaAction::createParabolaAction(1, {0, 80}), 0.5f), (Point{0, 40}));  // straight up

    Node node;
    node.setPosition(7, 9);
    auto shake = ShakeAction::createShake(1, {10, 0});
    shake->start(node);
    for (int i = 0; i < 100; ++i) {
        shake->update(node, 1);
        EXPECT_NEAR(node.position().x, 7, 10);
        EXPECT_EQ(node.position().y, 9);
    }
    shake->stop(node);
    EXPECT_EQ(node.position(), (Point{7, 9}));

    const Point upper = at(EclipseAction::create(1, {100, 100}, 30, 20, 0.25f), 0);
    EXPECT_NEAR(upper.x, 100, 0.1);
    EXPECT_NEAR(upper.y, 120, 0.1);
}

TEST(CustomActions, FadeABorderThereAndBack)
{
    DrawSquareBg box({10, 10}, {kBlack}, {{0, 100, 200}});
    auto fade = FrameAction::create(1, {100, 0, 200}, 3);
    fade->start(box);
    fade->update(box, 0.5f);
    EXPECT_EQ(box.border().color, (Color{50, 50, 200}));
    EXPECT_EQ(box.lineWidth(), 2);
    fade->reversed()->update(box, 1);
    EXPECT_EQ(box.border().color, (Color{0, 100, 200}));
}
