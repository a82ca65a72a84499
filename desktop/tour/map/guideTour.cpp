// The opening story, the guide, newly opened modules and the world map.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "items/marks/UIMarkHunt.h"
#include "mainui/screen/MainUiLayer.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideTipLayer.h"
#include "map/guide/GuideUI.h"
#include "map/guide/MaskGuideLayer.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/worldmap/WorldLayer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/map/tasks.h"

namespace desktop {

using namespace zav;
using engine::Point;

namespace {

constexpr uint32_t kOpeningCopy = 100;
constexpr Point kOnTheMap{240, 150};

void readLine(Tour& tour, const char* line, const char* picture = nullptr)
{
    tour.waitFor(line);
    if (picture) tour.picture(picture);
    tour.tap("点击继续");
}

void opening(Tour& tour)
{
    tour.enterAsNewRole([](sandbox::Role& role) { role.mapId = kOpeningCopy; });
    tour.waitFor("点击继续");
    tour.tap(kOnTheMap);
    tour.tap("点击继续");  // completes the line
    tour.expect(tour.sees("十年了，我能教的都教给你了。山下的青溪镇正缺人手，你去吧。"), "a tap completes the line");
    tour.picture("a line from the right");
    tour.tap("点击继续");
    readLine(tour, "师父，那以后谁给您劈柴烧火？", "a line from the left");
    readLine(tour, "少啰嗦。记住，本事是用来护人的。");
    tour.waitFor("三天以后……");
    tour.seeNo("effect");
    tour.turn(0.7f);
    tour.snapshot("a caption");

    readLine(tour, "少侠救命！有人抢我的货！");
    readLine(tour, "您先往后退，这里交给我。");
    tour.waitFor("effect");
    tour.seeNo("神秘商人");
    tour.turn(0.35f);
    tour.snapshot("smoke");
    readLine(tour, "哪来的毛孩子，也敢管大爷的闲事？", "the bandit");
    tour.expectNotSent(12);
    readLine(tour, "刚下山的。正好拿你试试身手！");
    finishBattle(tour);
    waitForMap(tour, 1);
    for (const uint16_t code : {12, 19, 21}) tour.expectSent(code);
    tour.expectNotSent(62);

    tour.see("青溪镇");
    tour.seePart("欢迎来到青溪镇");
    tour.tap(kOnTheMap);
    tour.waitFor("点击关闭");
    tour.picture("the guide greets");
    hearGuideOut(tour);
    tour.see(getGuideDes(1));
    tour.waitFor("点击关闭");
    tour.picture("the mask on the task icon");
    tour.tap(kOnTheMap);
    tour.expectNotSent(12);
    hearGuideOut(tour);
    tour.waitFor("跳过");
    tour.picture("the mask offers to go");

    followTaskIcon(tour);
    tour.see(getGuideDes(2));
    tour.turn(0.3f);
    tour.picture("the mask on the task");
    tour.tap("close");
    tour.tap("[主] 初来乍到 (可接受)");
    tour.tap("我这就去");
    tour.expectSent(56);
    tour.expect(tour.see<MaskGuideLayer>().isOpenAt(tour.at("task icon")), "the icon is next");
}

// --- tips

void handIn(Tour& tour, uint32_t taskId, int level)
{
    enterAtTask(tour, taskId, level);
    tour.command("setfame 300");
    tour.command("setmoney 20000");
    tour.onServer([=](sandbox::Visit& visit) { sandbox::reachTask(visit, taskId); });
    TaskController::initTaskPathFind(taskId);
    tour.waitUntil(
        "the hero has arrived", [] { return DialogPanel::live() != nullptr; }, 20);
    answerDialogue(tour, *TaskDataProxy::getTaskVOById(taskId));
    answerDialogue(tour, *TaskDataProxy::getTaskVOById(taskId));
    tour.expectSent(57);
}

void tips(Tour& tour)
{
    handIn(tour, 7, 45);
    tour.seePart("有新的伙伴");
    tour.turn(1.7f);
    tour.snapshot("a partner waits");
    tour.turn(0.5f);
    tour.seeNoPart("有新的伙伴");

    tour.onServer([](sandbox::Visit& visit) { visit.set(&sandbox::Role::recharged, 60); });
    const Point tip = tour.at("您已累计充值60金币，再充值240金币即可成为VIP2");
    tour.timesSent(12);
    tour.tap(tip);
    tour.see<GuideTipLayer>();
    tour.turn(1);
    tour.tap(tip);
    tour.expect(!tour.find<GuideTipLayer>(), "after a second a touch closes it");
    tour.expectNotSent(12);

    tour.loseConnection();
    handIn(tour, 8, 5);
    tour.turn(3);
    tour.tap(tip);
    tour.picture("the way to the recruiter");
    tour.tap("去看看");
    tour.waitFor("各路好汉都在我这里登记，你想找什么样的伙伴？");
}

void bag(Tour& tour)
{
    handIn(tour, 3, 3);
    tour.see(getGuideDes(23));
    tour.waitFor("点击关闭");
    tour.picture("a gift waits");
    hearGuideOut(tour);
    tour.turn(0.5f);
    tour.picture("the mask on the bag");
    tour.tap(nameOf(MainButton::bag));
    tour.turn(0.5f);
    tour.snapshot("the mask on the gift");
    tour.tap("hole");
    tour.tap("使用");
    tour.tap("确定");
    tour.see(getGuideDes(26));
    hearGuideOut(tour);
    tour.expect(!tour.find<MaskGuideLayer>() && !PlayerDataProxy::isModuleOpenEffectPlay(100), "the guide is over");
}

// --- newly opened modules

void flyIn(Tour& tour, int module)
{
    foldMenu(tour);
    tour.onServer([=](sandbox::Visit& visit) {
        visit.role().modules.erase(module);
        visit.openModule(module);
    });
    tour.see("恭喜你开启新功能");
    tour.settle();
    tour.tap(kOnTheMap);
    tour.turn(1.6f);
}

void newModule(Tour& tour)
{
    enterAtTask(tour, 4, 4);
    tour.command("setplayerlevel 5");
    tour.see("强化装备，提升战力");
    tour.turn(2);
    tour.picture("the announcement");
    tour.tap(kOnTheMap);
    tour.turn(0.5f);
    tour.snapshot("the flight");
    tour.turn(1.1f);
    tour.snapshot("landed");
    const Point landed = tour.at("new module");
    tour.tap(kOnTheMap);
    tour.tap("new module");
    tour.picture("the mask on the hero's card");
    tour.tap("hole");
    tour.see("strengthen");
    unfoldMenu(tour);
    tour.expect(distance(tour.at(nameOf(MainButton::strengthen)), landed) < 1, "the button is where the icon landed");

    flyIn(tour, 7);
    tour.snapshot("landed in the column");
    tour.tap(kOnTheMap);
    tour.expect(!GuideUI::live() && !tour.find<MaskGuideLayer>(), "a touch beside it ends a guide that does not insist");

    flyIn(tour, 15);
    tour.see(getGuideDes(7));
    tour.snapshot("the helper");
    tour.tap("new module");
    tour.expect(!GuideUI::live() && !PlayerDataProxy::isModuleOpenEffectPlay(15), "the helper is known");
}

void guidedWindows(Tour& tour)
{
    const auto open = [&](int module, int holes, const char* picture) {
        flyIn(tour, module);
        tour.tap("new module");
        for (int hole = 0; hole < holes; ++hole) tour.tap("hole");
        tour.turn(1);
        tour.picture(picture);
    };
    const auto finish = [&](int module, int words) {
        tour.see(getGuideDes(words));
        hearGuideOut(tour);
        if (tour.sees("hole")) tour.tap("hole");
        tour.expect(!tour.find<MaskGuideLayer>() && !PlayerDataProxy::isModuleOpenEffectPlay(module), "the guide is over");
    };
    tour.enterAsVeteran();

    open(5, 3, "training is to be saved");
    tour.tap("hole");
    finish(5, 16);
    tour.expectSent(68);
    open(14, 2, "the first pill");
    finish(14, 8);
    open(6, 0, "the first art");
    finish(6, 6);
    open(2, 0, "the first sub-skill");
    finish(2, 17);

    flyIn(tour, 12);
    tour.tap("new module");
    tour.tap("青溪老将");
    tour.turn(1);
    tour.picture("the hunt");
    finish(12, 18);
    tour.see<UIMarkHunt>();
}

// --- the world map

void worldMap(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::worldMap);
    tour.picture("two towns");
    tour.tap("青溪镇");
    tour.expect(!WorldLayer::live(), "his own town closes it");

    pressButton(tour, MainButton::tasks);
    tour.tap("前往");
    tour.waitUntil("the world map opens", [] { return WorldLayer::live() != nullptr; });
    tour.turn(0.75f);
    tour.snapshot("on the way to the other town");
    tour.waitFor("[主] 西行之路 (已完成)", 20);
    tour.expectSent(request(11).u32(2).u32(0));

    tour.tap("close");
    pressButton(tour, MainButton::worldMap);
    tour.tap("青溪镇");
    waitForMap(tour, 1);
    tour.expectSent(request(11).u32(1).u32(0));
}

}  // namespace

TourParts guideParts()
{
    return {{"map-opening", opening},
            {"map-guide-tips", tips},
            {"map-guide-bag", bag},
            {"map-guide-new-module", newModule},
            {"map-guide-windows", guidedWindows},
            {"map-world", worldMap}};
}

}  // namespace desktop
