// The guide's first words in the side modes, and a gem road on which something goes wrong.
#include "core/Feature.h"
#include "map/guide/GameGuideController.h"
#include "sandbox/server/Visit.h"
#include "sidegame/gemroad/GemRoldController.h"
#include "tests/InWorld.h"

using namespace zav;

namespace {

using FirstVisit = InWorld;

TEST_F(FirstVisit, TheGuideExplainsHallAndTrainingGroundOnce)
{
    struct Mode {
        int module;
        const char* window;
        int guideText;
    };
    for (const Mode& mode : {Mode{26, "escort hall", 21}, Mode{27, "training ground", 22}}) {
        startNewModule(mode.module);
        open(mode.window);
        waitFor("点击关闭");
        tap(getGuideDes(mode.guideText));
        tap("close");
        open(mode.window);
        seeNo(getGuideDes(mode.guideText));
        tap("close");
    }
}

struct GemRoad : InWorld {
    GemRoldController& road = GemRoldController::getInstance();

    void SetUp() override
    {
        InWorld::SetUp();
        road.enter();
        waitUntil("the road is laid out", [&] { return road.isActive(); });
        turn(2);
    }
};

TEST_F(GemRoad, TheCardsComeBackWhenASquareIsRefused)
{
    tap("gemFree");
    tap("card");
    seeNo("card");
    onServer([](sandbox::Visit& visit) { visit.refuse(923, 1); });
    see("card");
}

TEST_F(GemRoad, AStateThatTakesTheFurtherStepsAwayEndsTheMove)
{
    onServer([](sandbox::Visit& visit) {
        visit.send(923).u16(0).u8(0).u8(2);
        visit.send(920).u8(3).u8(5).u8(0).u8(4).u8(0);
    });
    EXPECT_TRUE(road.isMoving());
    turn(1.5f);
    EXPECT_FALSE(road.isMoving());
}

}  // namespace
