// What the hero learns: esoteric arts and unique skills.
#include "desktop/tour/Tour.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Director.h"
#include "partner/skills/PlayerEsoteric.h"
#include "sandbox/server/map/maps.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void esotericArts(Tour& tour)
{
    const auto buttonOf = [&](const char* art) { return tour.at(art) + Point{56, -8}; };
    tour.enterAsVeteran();
    pressButton(tour, MainButton::formation);
    tour.tap("升级");
    tour.see("阅历:96000");
    tour.tap("烈焰诀");
    tour.see("烈焰诀 4级");
    tour.see("阅历:3250");
    tour.picture("arts with a tip");
    tour.tap("踏浪步");
    tour.picture("a tip of the bottom row");

    tour.doubleTap(buttonOf("烈焰诀"));
    tour.expectSent(request(105).u8(2));
    tour.see("阅历:92750");
    tour.seeNo("踏浪步 1级");
    tour.tap("烈焰诀");
    tour.see("烈焰诀 5级");
    tour.tap(buttonOf("磐石功"));
    tour.seeToast("这门秘传已经练到最高等级了");
    tour.tap(buttonOf("鹰目术"));
    tour.seeToast("等级不足");
    tour.expectNotSent(105);
    tour.tap("close");
    tour.seeNo("布阵");

    foldMenu(tour);
    tour.onServer([](sandbox::Visit& visit) { sandbox::moveHero(visit, 101); });
    fightThroughCopy(tour);
    openChest(tour);
    tour.seeNo("穿云刺");
    tour.tap("确定");
    waitForMap(tour, 1);
    tour.pass(4);  // the name of the town fades
    tour.see("穿云刺");
    tour.picture("a new art");
    tour.tap("art");
    tour.see("new art");
    tour.see("穿云刺");
    tour.seeNo("磐石功");
    tour.expect(!g_PlayerEsoteric.newArt(), "the art is no longer new");
    tour.picture("the new art on the second page");
    tour.drag(director().center(), director().center() + Point{12, 0});
    tour.see("磐石功");
}

void uniqueSkills(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::uniqueSkill);
    tour.see("需要130忍魂");
    tour.seeNo("sub-skill 9");
    tour.turn(1);
    tour.tap("sub-skill 3");
    tour.see("武力防御 +38");
    tour.picture("tip of a sub-skill");
    tour.tap("chosen skill");
    tour.tap("chosen skill");
    tour.see("沙海之雨");
    tour.picture("tip of the battle skill");

    tour.tap("燎原");
    tour.seeNo("沙海之雨");
    tour.tap("hero");
    tour.expectNotSent(181);
    tour.turn(1);
    tour.picture("a complete skill");

    tour.tap("沧澜");
    tour.doubleTap("sub-skill 8");
    tour.expectSent(request(181).u8(2).u8(8));
    tour.see("忍魂:490");
    tour.pass(4);  // the gain of power floats away
    tour.seeNo("奔雷");
    tour.tap("hero");
    tour.expectSent(request(181).u8(2).u8(9));
    tour.turn(0.4f);
    tour.snapshot("the ninth flies to the row");
    tour.see("奔雷");
    tour.see("需要100忍魂");
    tour.tap("sub-skill 1");
    tour.expectSent(request(181).u8(3).u8(1));
    tour.see("51级可以激活");
    tour.pass(4);
    tour.picture("the next skill");
    tour.tap("sub-skill 2");
    tour.seeToast("等级不足");
}

}  // namespace

TourParts skillsParts() { return {{"partner-arts", esotericArts}, {"partner-unique-skills", uniqueSkills}}; }

}  // namespace desktop
