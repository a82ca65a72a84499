#include "activity/helper/WorldActivityLayer.h"

#include "Components/buttons/UIHelpMark.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "activity/helper/PuzzleLayer.h"
#include "core/Door.h"
#include "core/config/BossTables.h"
#include "core/config/ConfigData.h"
#include "core/config/MapTables.h"
#include "core/text/Util.h"
#include "engine/base/Scheduler.h"
#include "fight/arena/ArenaData.h"
#include "fight/boss/BossFightController.h"
#include "fight/rebirth/RebornController.h"
#include "holyweapon/holyweapon.h"
#include "map/dungeons/dungeons.h"
#include "map/guide/GameGuideController.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace zav {

using namespace engine;
using enum eWorldActivityType;

namespace {
constexpr int kStillWaiting = 12448, kTimesLeft = 12451, kCoolsDown = 12452, kUsedUp = 12453, kNoQuestionsLeft = 12501;
constexpr int kBossClosed = 12461, kBossStarts = 12462, kBossRuns = 12464, kBossEnds[] = {12465, 12466};
constexpr int kWarInDays = 12488, kWarSoon = 12489, kWarPhases[] = {12490, 12491, 12492, 12493, 12495};

using Status = std::optional<std::string>;

Status statusOfBoss(const ACTIVITY_INFO& boss)
{
    if (boss.state == 0) return text(kBossClosed);
    if (boss.limit == 1 && boss.time < std::size(kBossEnds)) return text(kBossEnds[boss.time]);
    if (boss.limit != 0) return std::nullopt;
    return boss.countdown.isOver() ? text(kBossRuns) : text(kBossStarts, Util::getActureTimeStr(boss.time, true));
}

Status statusOfWar(const ACTIVITY_INFO& war)
{
    if (const unsigned left = war.countdown.left())
        return text(left > kSecondsADay ? kWarInDays : kWarSoon, Util::getTimeOfDay(left));
    return size_t(war.state) < std::size(kWarPhases) ? Status(text(kWarPhases[war.state])) : std::nullopt;
}

Status statusOf(const ACTIVITY_INFO& entry)
{
    switch (eWorldActivityType(entry.type)) {
        case arena:
        case quiz:
        case gemRoad:
            if (entry.count == 0) return text(kUsedUp);
            if (entry.countdown.isOver()) return text(kTimesLeft, entry.count);
            return text(kCoolsDown, Util::getCountdownTimeStr(entry.countdown.left(), entry.countdown.left() >= 3600));
        case worldBoss:
            return statusOfBoss(entry);
        case strongholdWar:
            return statusOfWar(entry);
        case eliteCopies:
        case beastCards:
        case escort:
        case trainingGround:
        case forge:
        case rebirth:
            return "";
        default:
            return std::nullopt;
    }
}

const ACTIVITY_INFO* entryOf(const stHelperInfo& row)
{
    return g_HelperData.getWorldActivityInfo(eWorldActivityType(row.type), row.parameter);
}

int pageCount()
{
    const auto& rows = g_HelperConfig.world;
    return rows.empty() ? 1 : HelperMenu::pageOf(std::prev(rows.end())->first) + 1;
}

void leaveThrough(Door door)
{
    HelperLayer::closeLayer();
    openDoor(door);
}
}  // namespace

std::string worldTileTitle(const stHelperInfo& row, const ACTIVITY_INFO& entry)
{
    const Status status = statusOf(entry);
    return status ? row.name + *status : "";
}

WorldActivityLayer::WorldActivityLayer()
{
    PagedStrip* strip = addPages(pageCount(), [this](int page) { return makePage(page); });
    every(this, 0.1f, "titles", [this](float) { refreshTitle(); });
    showGuide(*strip);
}

Ref<Node> WorldActivityLayer::makePage(int page)
{
    auto tiles = make<Node>();
    for (const stHelperInfo* row :
         g_HelperConfig.world.select([&](const stHelperInfo& any) { return HelperMenu::pageOf(any.id) == page; })) {
        auto* tile = tiles_[row] =
            tiles->add(make<HelperMenu>(*row, [this, row] { worldActivityCallBack(*row); }), HelperMenu::placeOf(row->id));
        if (!entryOf(*row)) tile->setGray();
    }
    refreshTitle();
    return tiles;
}

void WorldActivityLayer::refreshTitle()
{
    for (const auto& [row, tile] : tiles_)
        if (const ACTIVITY_INFO* entry = entryOf(*row)) tile->setTitle(worldTileTitle(*row, *entry));
}

void WorldActivityLayer::showGuide(PagedStrip& strip)
{
    const eWorldActivityType target = std::exchange(g_HelperData.worldTarget, none);
    const auto rows = g_HelperConfig.world.select([&](const stHelperInfo& row) { return row.type == int(target); });
    if (target == none || rows.empty()) return;
    strip.showPage(HelperMenu::pageOf(rows.front()->id));
    GameGuideController::showMaskBgLayer(*tiles_.at(rows.front()));
}

void WorldActivityLayer::worldActivityCallBack(const stHelperInfo& row)
{
    GameGuideController::removeMaskBgLayer();
    const ACTIVITY_INFO* entry = entryOf(row);
    if (!entry) return void(PopUpManager::addPopUp(make<UIHelpMark>(row.tips)));

    switch (eWorldActivityType(row.type)) {
        case arena:
            return ArenaData::enter();
        case quiz:
            return onQuiz(*entry);
        case worldBoss:
            if (entry->limit != 0 || !entry->countdown.isOver())
                return void(PopUpManager::addPopUp(
                    make<UIHelpMark>(BossTables::getDescriptionName(), BossTables::getDescriptionDes())));
            HelperLayer::closeLayer();
            return g_bossFightController.start(entry->id);
        case eliteCopies:
            HelperLayer::closeLayer();
            return openEliteCopies(MapScene::currentMapData->id);
        case beastCards:
            return leaveThrough(Door::beastCards);
        case escort:
            return leaveThrough(Door::escort);
        case trainingGround:
            return leaveThrough(Door::trainingGround);
        case forge:
            HelperLayer::closeLayer();
            return openForge();
        case gemRoad:
            return leaveThrough(Door::gemRoad);
        case strongholdWar:
            if (entry->countdown.isOver()) leaveThrough(Door::strongholdWar);
            return;
        case rebirth:
            HelperLayer::closeLayer();
            return RebornController::openMainView(0);
        default:
            return;
    }
}

// The next question, and when it may be answered, come with the reply to the last and the list that follows it.
void WorldActivityLayer::onQuiz(const ACTIVITY_INFO& entry)
{
    if (isAwaited(HelperData::kAnswer) || isAwaited(HelperData::kActivities)) return Alert::show(text(kStillWaiting));
    if (entry.count == 0) return Alert::show(text(kNoQuestionsLeft));
    if (const unsigned left = entry.countdown.left()) {
        const uint32_t price = ConfigData::getAnswerClearCDPrice(uint16_t(std::min<unsigned>(left, UINT16_MAX)));
        return spendGold(AlertGoldType::clearCooldown, {price, int(Cooldown::quiz)}, this);
    }
    PuzzleLayer::openOnce(g_HelperData.nextQuestion());
}

}  // namespace zav
