#include "activity/daily/DailyTaskLayer.h"

#include "Components/pictures/ShaderSprite.h"
#include "core/Door.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/ui/TableView.h"
#include "fight/arena/ArenaData.h"
#include "items/bag/ItemTemplateMgr.h"
#include "items/marks/UIMarkHunt.h"
#include "mainui/friends/UIRelation.h"
#include "map/scene/MapScene.h"
#include "partner/role/UIRoleWindow.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kAllClaimed = 2058, kFinished = 3022, kOpenTasks = 12391, kFinishedTasks = 12392, kBoxes = 12393,
              kLiveness = 12394, kBox = 12395, kNeeds = 12396, kNeedsVip = 12398, kOpen = 12408;
constexpr ColorStyle kClaimed = kWhiteText, kShort = kRedText, kReached = kGreenText;
constexpr Size kRow{240, 22};
constexpr int kInATier = 3, kLastBox = 12;
constexpr const char* kTiers[] = {"DTRClassE", "DTRClassB", "DTRClassC", "DTRClassD"};
constexpr int kBeforeAll = -200;  // a touch priority

// --- tasks

enum : uint8_t { salary = 2, touchGold, flowers, arenaReward, vigour, sealRefresh, sealing, planting, arena, quiz, markHunt };

void littleHelper(uint8_t type)
{
    switch (type) {
        case salary:
        case touchGold:
        case arenaReward:
            return HelperLayer::ask(eHelpTabType::promotion);
        case flowers:
            HelperLayer::closeLayer();
            UIRelation::openOnce();
            return;
        case vigour:
            HelperLayer::closeLayer();
            return g_MapScene->buyTiliHandler();
        case sealRefresh:
        case sealing:
        case planting:
            HelperLayer::closeLayer();
            return openDoor(Door::forbiddenArt);
        case arena:
            HelperLayer::closeLayer();
            return ArenaData::enter();
        case quiz:
            return HelperLayer::ask(eHelpTabType::world);
        case markHunt:
            HelperLayer::closeLayer();
            PopUpManager::removePopUp(UIRoleWindow::live());
            return UIMarkHunt::open();
    }
}

Ref<Node> rowOf(const TASK_INFO& task)
{
    const ConfigDailyTask* kind = ConfigData::getDailyTaskTypeConfig(task.type);
    auto row = make<Form>(kRow);
    row->box({0, 1, kRow.width, 20}, "PropertyBk");
    row->label({6, 11}, kind ? kind->des : "", {.color = kSandText, .widest = 68});
    row->label({76, 11}, text(task.isOpen() ? kOpen : kFinished), {.color = kCreamText, .fontSize = 8});
    row->label({120, 11}, formatText("%d/%d", task.done, task.total), {.color = kCreamText, .fontSize = 8});
    row->label({156, 11}, formatText("+%d", kind ? kind->liveness * task.done : 0), {.color = kGreenText, .fontSize = 8});
    const bool hasPlace = task.type >= salary && task.type <= markHunt;
    if (!task.isOpen() || !hasPlace) return row;
    auto* go =
        row->button({213, 11}, text(kGoCaption), [type = task.type] { littleHelper(type); }, {.style = ButtonStyle::tip});
    go->setScale(0.77f);
    go->setName(formatText("go%d", task.type));
    return row;
}

// --- boxes

const DailyTasks& today() { return g_HelperData.dailyTasks(); }
const ConfigDailyTask* boxWith(int id) { return id <= kLastBox ? ConfigData::getDailyTaskBoxConfig(uint8_t(id)) : nullptr; }
const ConfigDailyTask* nextBox() { return boxWith(today().stage + 1); }
bool isReached(const ConfigDailyTask* box) { return box && today().liveness >= box->needliveness; }
bool nextNeedsVip() { return nextBox() && hero().vipLevel < nextBox()->needviplevel; }

// A finished tier stays when none follows that the hero may open.
int shownTier()
{
    const int stage = std::min<int>(today().stage, kLastBox);
    return (stage == kLastBox || nextNeedsVip() ? std::max(stage - 1, 0) : stage) / kInATier;
}

std::string wordsFor(const DropItem& reward)
{
    using enum RewardType;
    static constexpr std::pair<RewardType, int> kTexts[] = {
        {gold, 12399},       {silver, 12407},    {fame, 12400},       {insight, 12401},   {energy, 12402},
        {experience, 12403}, {ninjaSoul, 12404}, {secondGold, 12405}, {washStone, 12406},
    };
    for (auto [type, words] : kTexts)
        if (type == RewardType(reward.rewardtype)) return text(words, reward.count);
    const ItemTemplate* kind = RewardType(reward.rewardtype) == item ? g_ItemTemplateMgr.getItem(reward.itemid) : nullptr;
    return kind ? formatText("%s x%d", kind->name, reward.count) : "";
}
}  // namespace

DailyTaskLayer::DailyTaskLayer()
{
    box({7, 10, 275, 246}, "UIAreaBk");
    addTasks(137, true);
    addTasks(20, false);

    box({290, 10, 163, 246}, "UIAreaBk");
    label({301, 240}, text(kBoxes), {.color = kYellowText, .fontSize = 12});
    boxes_ = put({301, 0}, make<Form>(Size{142, 256}));
    keepFresh([this] { showBoxes(); });
    auto* liveness = label({301, 66}, text(kLiveness), {.color = kYellowText});
    label({liveness->bounds().right() + 3, 66}, std::to_string(today().liveness), {.color = kGreenText});
    addClaimButton();

    takeTouches(kBeforeAll, false);  // last, or the buttons would take this priority too
    refreshOn(kDailyBoxClaimed);
    refreshOn(kVipLevelChanged);
}

void DailyTaskLayer::addTasks(float y, bool areOpen)
{
    std::vector<TASK_INFO> tasks = today().tasks;
    std::erase_if(tasks, [&](const TASK_INFO& task) { return task.isOpen() != areOpen; });
    box({17, y, 255, 109}, "lv3HalfBK2");
    label({26, y + 98}, text(areOpen ? kOpenTasks : kFinishedTasks, tasks.size()), {.color = areOpen ? kShort : kReached});
    // The row that shows by half tells that there are more.
    put({24.5f, y + 7},
        make<TableView>(Size{kRow.width, kRow.height * 3.6f},
                        TableView::Source{.count = tasks.size(), .cell = kRow, .make = [tasks](size_t i, Node*) {
                                              return rowOf(tasks[i]);
                                          }}));
}

void DailyTaskLayer::addClaimButton()
{
    const Point at{371, 36};
    auto* claim = button(at, text(kClaimGiftCaption), HelperData::CmdReceiveDailyTaskReward,
                         {.enabledIf = [] { return isReached(nextBox()); }, .waitsFor = HelperData::kClaimBox});
    keepFresh([claim] {
        claim->setLabel(text(today().stage < kLastBox ? kClaimGiftCaption : kAllClaimed));
        claim->setVisible(!nextNeedsVip());
    });
    label(at, [] { return nextNeedsVip() ? text(kNeedsVip) + std::to_string(nextBox()->needviplevel) : ""; },
          {.color = kYellowText, .anchor = kCentred});
}

void DailyTaskLayer::showBoxes()
{
    boxes_->removeAll();
    const int tier = shownTier();
    for (int number = 1; number <= kInATier; ++number) {
        const int id = tier * kInATier + number;
        const ConfigDailyTask* row = boxWith(id);
        const bool isClaimed = id <= today().stage;
        const ColorStyle progress = isReached(row) ? kReached : kShort;
        const float y = 254 - 50 * float(number);

        auto picture = make<GraySprite>(getUISpriteFrame(kTiers[tier] + std::to_string(number)), isClaimed);
        picture->setName(formatText("box%d", id));
        boxes_->touchable({22, y}, picture, [=, this] { ShowTipsView(id); });
        boxes_->label({52, y + 8}, text(kBox), {.color = kCreamText});
        auto* needs = boxes_->label({52, y - 7}, text(kNeeds), {.fontSize = 8});
        boxes_->label({needs->bounds().right() + 3, y - 7}, row ? std::to_string(row->needliveness) : "",
                      {.color = isClaimed ? kClaimed : progress, .fontSize = 8});
    }
}

void DailyTaskLayer::ShowTipsView(int boxId)
{
    const ConfigDailyTask* row = boxWith(boxId);
    if (!row) return;
    const Size size{100, float(row->rewards.size() + 1) * 20 + 6};
    auto* tip = put({195, 196 - size.height}, make<Form>(size));
    tip_ = tip;
    tip->box({{}, size}, "TipsBk");
    float y = size.height - 14;
    tip->label({10, y}, text(kRewardsCaption), {.color = kGreenText});
    for (const DropItem& reward : row->rewards) tip->label({16, y -= 19}, wordsFor(reward), {.color = kSandText});
}

bool DailyTaskLayer::touchBegan(const Touch&)
{
    if (tip_) tip_->removeSelf();
    return false;
}

}  // namespace zav
