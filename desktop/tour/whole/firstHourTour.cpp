// A new player's first hour, by touches alone: he registers, makes a role, and plays the story to its end. He does what the
// guide shows him, and else what the task icon does. On the way he quits, and finds all as it was. Nothing happens behind the
// stage.
#include "activity/events/Activity.h"
#include "core/config/MapModelLocator.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/items/bagHands.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Director.h"
#include "items/bag/UIGiftOpenResult.h"
#include "map/MapMode.h"
#include "map/dungeons/SweepView.h"
#include "map/dungeons/dungeons.h"
#include "map/guide/GuideCommonLayer.h"
#include "map/guide/GuideUI.h"
#include "map/guide/MaskGuideLayer.h"
#include "map/scene/MapScene.h"
#include "map/tasks/CopyTaskMenu.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "partner/formation/MyPhalanxs.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>
#include <set>
#include <utility>

namespace desktop {

using namespace zav;
using engine::Node;

namespace {

constexpr uint32_t kWithTwoPartners = 12, kAfterTheStory = 35;  // tasks
constexpr int kStrengthening = 1, kLastModule = 33;
constexpr int kMostStepsOfALevel = 40;

const PlayerVO& me() { return PlayerDataProxy::getPlayer(); }

bool tapAny(Tour& tour, std::initializer_list<const char*> offers)
{
    const auto* offer = std::ranges::find_if(offers, [&](const char* one) { return tour.sees(one); });
    if (offer != offers.end()) tour.tap(*offer);
    return offer != offers.end();
}

// --- into the game

void registerAccount(Tour& tour)
{
    const std::pair<const char*, const char*> form[] = {
        {"account", "xiaohe@example.com"}, {"password", "123456"}, {"confirmation", "123456"}};
    tour.waitFor("enterBtn", 60);
    tour.tap("accountBtn");
    tour.tap(text(2220));
    for (const auto& [field, words] : form) {
        tour.tap(field);
        tour.type(words);
    }
    tour.picture("he registers");
    tour.tap(text(2227));
    tour.waitFor(text(2216));
    tour.tap("OK");
    tour.turn(0.5f);
}

void waitForWorld(Tour& tour)
{
    tour.waitUntil("the map has loaded", [] { return g_MapScene && !g_MapScene->isLoading(); });
    tour.turn(2);
}

void createRole(Tour& tour)
{
    tour.tap("serverBtn");
    tour.tap("风林火山");
    tour.tap("enterBtn");
    tour.waitFor("random name");
    tour.tap("random name");
    tour.picture("a new role");
    tour.tap("创建角色");
    tour.waitFor("进入游戏");
    tour.turn(1);
    tour.tap("进入游戏");
    waitForWorld(tour);
}

// --- in a window, where nobody leads him

void wearWhatHeHas(Tour& tour)
{
    const auto items = g_ItemsManager.items();  // a copy, since they move
    for (const auto& [uid, item] : items) {
        if (!item.isInBag() || !item.tpl()->isEquipment()) continue;
        const std::string slot = "body " + std::to_string(getPosByEquipType(item.tpl()->type));
        tour.drag(slotAt(tour, item.position), tour.at(slot), 0.2f, 0.3f);
    }
}

void fillFormation(Tour& tour)
{
    const auto& cells = g_MyPhalanxs.getDefaultPhalanx()->cells;
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList()) {
        const auto free = std::ranges::find_if(cells, [](const Phalanx::Cell& cell) { return cell.open && !cell.partner(); });
        if (partner->phalanxId != 0 || free == cells.end()) continue;
        tour.drag(tour.at("partner " + std::to_string(partner->id)), tour.at("cell " + std::to_string(free - cells.begin())));
    }
}

void sweep(Tour& tour)
{
    tour.tap("开始");
    tour.waitFor("扫荡完成");
    tour.waitOutToast();
}

void closeTopWindow(Tour& tour)
{
    std::set<Node*> waysOut;
    for (const char* way : {"取消", "确认", "关闭", "返回", "close"}) waysOut.insert(tour.find(way));
    Node* onTop = nullptr;
    findNode(engine::director().scene(), [&](Node& node) {
        if (waysOut.contains(&node)) onTop = &node;
        return false;
    });
    tour.expect(onTop != nullptr, "the window has a way out");
    tour.tap(*onTop);
}

// --- step by step

class NewPlayer {
public:
    explicit NewPlayer(Tour& tour) : tour_(tour) {}

    void playUntilOffered(uint32_t taskId)
    {
        int level = 0, steps = 0;
        while (!TaskDataProxy::isInState(taskId, taskOffered) || GuideUI::live() || !PopUpManager::isPopUpClear()) {
            if (std::exchange(level, me().level) != me().level) steps = 0;
            tour_.expect(++steps < kMostStepsOfALevel, "the story goes on");
            if (MapScene::mapType() != kTownMap) returnToTown();
            if (!followGuide()) followTask();
            tour_.waitUntil(
                "the hero has arrived", [] { return !TaskController::getAutoRold(); }, 30);
            tour_.turn(0.5f);
            tour_.waitOutToast();
        }
        for (const auto& [module, isGuideDue] : me().openModules)
            tour_.expect(!isGuideDue, "the guide to module " + std::to_string(module) + " has come to its end");
    }

private:
    void pictureOnce(const std::string& name)
    {
        if (!pictured_.insert(name).second) return;
        tour_.turn(3);  // gains have risen, effects have played
        tour_.picture(name);
    }

    // A copy he clears; at other maps he only has a look.
    void returnToTown()
    {
        if (MapScene::mapType() == kCopyMap) {
            fightThroughCopy(tour_);
            openChest(tour_);
            pictureOnce("the first chest");
            tour_.tap("确定");
        } else {
            tour_.tap("退出副本");
        }
        tour_.waitUntil("he is back in town", [] { return MapScene::mapType() == kTownMap && !g_MapScene->isLoading(); });
    }

    void followMask(MaskGuideLayer& mask)
    {
        if (!tour_.sees("finger")) return tour_.tap(tour_.sees("sub-skill 1") ? "sub-skill 1" : "hole");
        const Node* first = findNode(&mask, [](Node& node) { return node.name() == "hole"; });
        tour_.drag(first->position(), tour_.at("hole"), 0.3f, 0.3f);
    }

    bool followGuide()
    {
        if (tour_.find<GuideCommonLayer>()) {
            hearGuideOut(tour_);
        } else if (GuideUI::live()) {
            pictureOnce("the first module opens");
            tour_.tap("new module");
            tour_.turn(1.5f);
        } else if (auto* mask = tour_.find<MaskGuideLayer>()) {
            followMask(*mask);
        } else {
            return tapAny(tour_, {"flash", "使用", "点击屏幕继续"}) ||
                   (PlayerDataProxy::isModuleOpenEffectPlay(kStrengthening) && tapAny(tour_, {"strengthen"}));
        }
        return true;
    }

    void followTask()
    {
        const TaskVO task = CopyTaskMenu::live()->getCurrentGuideTask();
        if (DialogPanel::live() && !tour_.sees("activityPage")) return answerDialogue(tour_, task);
        if (isCopyWindowOpen() && !SweepView::live() && task.state == taskUnderWay)
            return tour_.tap(MapModelLocator::getCopyInfoById(task.getTaskClientVO()->goalid)->copyname);
        if (!PopUpManager::isPopUpClear()) return useWindow();
        if (tapAny(tour_, {"点击这里，马上布阵", "关闭"})) return;  // a card with good news
        foldMenu(tour_);
        if (!tour_.find<MaskGuideLayer>() && !GuideUI::live()) tour_.tap("task icon");
    }

    void useWindow()
    {
        if (tour_.find<UIGiftOpenResult>()) return tour_.tap("确定");
        if (tour_.find<UIBag>()) wearWhatHeHas(tour_);
        if (UIPhalanx::live()) fillFormation(tour_);
        if (SweepView::live()) sweep(tour_);
        pictureOnce("new at level " + std::to_string(me().level));
        closeTopWindow(tour_);
    }

    Tour& tour_;
    std::set<std::string> pictured_;
};

// --- what he must find again

std::string allHeHas()
{
    const PlayerVO& hero = me();
    std::string all =
        formatText("%s on map %d at %d,%d; gold %d, silver %d, fame %d, vigour %d, insight %d, souls %d, power %d", hero.name,
                   hero.mapId, hero.posX, hero.posY, hero.gold, hero.silver, hero.shengwan, hero.phyPower, hero.sophisticate,
                   hero.ninjaSoul, hero.power);
    for (const auto& [uid, item] : g_ItemsManager.items())
        all += formatText("; item %d x%d +%d %s %d", item.id, item.count, item.strengthenLevel,
                          item.isInBag() ? "in slot" : "worn at", item.position);
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList())
        all += formatText("; partner %d of level %d+%d on cell %d", partner->id, partner->level, partner->exp,
                          g_MyPhalanxs.getDefaultPhalanx()->getHeroPos(partner->id));
    for (const auto& tasks : {TaskDataProxy::getReceiveTask(), TaskDataProxy::getCanReceiveTask()})
        for (const TaskVO* task : tasks) all += formatText("; task %d in state %d", task->taskId, task->state);
    for (const MainButton button : mainButtons(MainButton::role, MainButton::recharge))
        if (isUnlocked(button)) all += "; " + nameOf(button);
    return all;
}

void quitAndComeBack(Tour& tour)
{
    const std::string before = allHeHas();
    tour.restart();
    tour.expect(g_ItemsManager.items().empty() && !TaskDataProxy::getFirstTask(), "the game knows nothing of him");
    tour.waitFor("enterBtn", 60);
    tour.turn(2);
    tour.picture("the start page knows account and server");
    tour.tap("enterBtn");  // leads straight to the role that he played last
    waitForWorld(tour);
    tour.picture("he is back");
    tour.expect(allHeHas() == before, "all is as it was: " + before + "\n  and not: " + allHeHas());
}

void firstHour(Tour& tour)
{
    Activity::todayShowedSignIn = false;  // which other parts are spared
    registerAccount(tour);
    createRole(tour);
    readStory(tour);
    finishBattle(tour);
    waitForMap(tour, 1);
    tour.turn(0.5f);

    NewPlayer player(tour);
    player.playUntilOffered(kWithTwoPartners);
    const auto& worn = g_PartnerSystem.getMainPartner()->equipUids;
    tour.expect(std::ranges::count(worn, 0u) == 3, "he wears weapon, headcloth and coat");
    tour.expect(g_ItemsManager.getItemByUId(worn[0])->strengthenLevel == 2, "the weapon is strengthened");
    tour.expect(g_MyPhalanxs.getDefaultPhalanx()->GetHeros().size() == 3, "two partners stand beside him");
    quitAndComeBack(tour);

    player.playUntilOffered(kAfterTheStory);
    tour.expectSent(26);  // the sweep
    quitAndComeBack(tour);
    for (int module = 1; module <= kLastModule; ++module)
        tour.expect(PlayerDataProxy::isModuleOpen(module) || !RuleTables::getIconName(uint8_t(module)),
                    "the story has opened module " + std::to_string(module));
    followTaskIcon(tour);
    tour.seePart("巡视商路");
    tour.picture("every day has its task");
}

}  // namespace

TourParts firstHourParts() { return {{"whole-first-hour", firstHour}}; }

}  // namespace desktop
