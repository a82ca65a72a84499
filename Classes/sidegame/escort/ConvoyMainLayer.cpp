#include "sidegame/escort/ConvoyMainLayer.h"

#include "Components/buttons/UICheckBox.h"
#include "Components/lists/RowList.h"
#include "Components/pictures/playFrames.h"
#include "Components/pictures/roleHead.h"
#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow.h"
#include "Components/questions/spendGold.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Scheduler.h"
#include "engine/io/UserDefaults.h"
#include "mainui/friends/RelationMgr.h"
#include "map/guide/GameGuideController.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/ConvoyLogPanel.h"
#include "sidegame/escort/ConvoyRob.h"
#include "sidegame/escort/ConvoyRobbedTipsShow.h"
#include "sidegame/escort/ConvoyTaskPanel.h"
#include "sidegame/escort/ConvoyTipsShow.h"
#include "sidegame/escort/convoyLooks.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kHideD = 4028, kRobberiesLeft = 4029, kRobIt = 4036, kTimeLeft = 4051, kPreviousPage = 4052, kNextPage = 4053,
              kRobFriend = 4054, kRobGuildMate = 4055, kCoolingDown = 4057, kClear = 20007;
constexpr int kGuideText = 21;
constexpr char kFriendQuestion[] = "checkIsFriend", kGuildQuestion[] = "oneFamily";

const Rect kHall{15, 12.5f, 200, 255}, kBar{19, 240.5f, 192, 25};
constexpr Size kRow{190, 48};
constexpr float kListHeight = 224, kSlashSeconds = 0.6f;
constexpr int kAboveRows = 101;

// --- the choice to hide D tasks: one for all roles, put back by each role's first visit

constexpr std::string_view kHidesD = "isHideTaskD";

void storeHideD(bool hides)
{
    userDefaults().set(kHidesD, hides ? "1" : "0");
    userDefaults().flush();
}

bool hidesD()
{
    const std::string hasVisited = formatText("Task%sXml", hero().id);
    if (!userDefaults().flag(hasVisited)) {
        userDefaults().set(hasVisited, true);
        storeHideD(false);
    }
    return userDefaults().text(kHidesD) == "1";
}

// --- the list

unsigned secondsLeftOf(uint64_t playerId)
{
    const PlayerConvoy* escort = g_Convoy.FindPlayerConvoy(playerId);
    return escort ? escort->remainTime.left() : 0;
}

Ref<Form> pagingRow()
{
    const uint32_t page = g_Convoy.curPage;
    auto row = make<Form>(Size{kRow.width, 20});
    const auto addButton = [&](float x, int caption, uint32_t target, bool isThere) {
        UIButton3* turn = row->button({x, 10}, text(caption), [target] { Convoy::CmdAskConvoyList(target); });
        turn->setScale(0.8f);
        turn->setEnabled(isThere);
    };
    addButton(kRow.width / 4, kPreviousPage, page - 1, page > 1);
    addButton(kRow.width * 3 / 4, kNextPage, page + 1, page < g_Convoy.pageCount);
    return row;
}

bool isCoolingDown() { return !g_Convoy.robCDTime.isOver(); }

void btnClear_cd_Callback()
{
    if (const NinjiaTaskCDTimeTemplate* row = g_NinjiaTaskTplMgr.GetClearCDTpl(g_Convoy.robCDTime.left()))
        spendGold(AlertGoldType::clearRobCooldown, {row->clearRobCD});
}

}  // namespace

// The fingers that are down on the window, also on its buttons, which keep their touches for themselves.
class ConvoyMainLayer::Fingers : public TouchNode {
public:
    Fingers() { takeTouches(Button::kPriority - 1, false); }
    bool areDown() const { return count_ > 0; }

    bool touchBegan(const Touch&) override { return ++count_ > 0; }
    void touchEnded(const Touch&) override { --count_; }
    void touchCancelled(const Touch&) override { --count_; }

private:
    int count_ = 0;
};

// --- building

ConvoyMainLayer::ConvoyMainLayer() : fingers_(add(make<Fingers>()))
{
    Convoy::CmdAskConvoyList(1);
    Convoy::CmdAskLog();
    ConvoyRob::CmdAskCallupShadowNum();
    RelationMgr::CmdAskFriendList();  // for the question before robbing one
    if (std::exchange(isNeedGuide, false)) GameGuideController::showHalfRoleView(getGuideDes(kGuideText), true);

    useSheet("knife");
    setTitle("忍界任务");
    moneyBar({Purse::exactGold(), Purse::silver(), Purse::prestige()}, 104);
    box({10, 7.5f, 460, 265}, "bgPanel_A");
    box(kHall, "bgPanel_A");
    addBar();
    addClearCDBtn();
    list_ = put(kHall.origin + Point{5, 3}, make<RowList>(Size{kRow.width, kListHeight}, 3));
    put({220, 130.5f}, make<ConvoyLogPanel>());
    put({220, 12.5f}, make<ConvoyTaskPanel>());

    keepFresh([this] { setDisplay(); });
    refreshOn(kConvoyHallChanged);
    observe(this, kNewDay, [] {
        Convoy::CmdAskConvoyList(std::max(g_Convoy.curPage, 1u));
        ConvoyRob::CmdAskCallupShadowNum();
    });
    every(this, 1, "arrivals", [](float) { g_Convoy.dropArrived(); });
    observe<SubmitTipWindow2>(this, kQuestionAnswered, [this](const auto& question) {
        if (question.key == kFriendQuestion || question.key == kGuildQuestion) checkIsRobble(askedAbout_);
    });
}

void ConvoyMainLayer::addBar()
{
    const float y = kBar.center().y;
    box(kBar, "npcDialogItemBg");
    const auto checkboxHandler = [this](bool hides) {
        storeHideD(hides);
        setDisplay();
    };
    auto* check = put({kBar.left() + 15, y}, make<UICheckBox2>(text(kHideD), checkboxHandler));
    check->setSelected(hidesD(), false);
    label({kBar.right() - 10, y}, [] { return text(kRobberiesLeft) + text(kTimesAmount, g_Convoy.robLeft); },
          {.anchor = kByRightEnd});
}

void ConvoyMainLayer::addClearCDBtn()
{
    const float y = kBar.bottom() - 13;
    auto* title = label({kBar.left() + 10, y}, text(kCoolingDown), {.fontSize = 12});
    auto* time = countdown(rightOf(title, 5), [] { return g_Convoy.robCDTime.left(); }, {.color = kYellowText, .fontSize = 12});
    auto* clear = button({kBar.right() - 27, y}, text(kClear), btnClear_cd_Callback,
                         {.style = ButtonStyle::small, .waitsFor = Convoy::kClearRobCD});
    for (Node* part : std::initializer_list<Node*>{title, time, clear}) showIf(part, isCoolingDown);
}

void ConvoyMainLayer::setDisplay()
{
    if (fingers_->areDown()) return after(this, 0, "list", [this] { setDisplay(); });  // one may press a button of the list
    rows_.clear();
    list_->setViewSize({kRow.width, kListHeight - (isCoolingDown() ? kBar.size.height : 0)});
    list_->clear();
    const bool hides = hidesD();
    for (const PlayerConvoy* escort : g_Convoy.SortConvoyPlayers())
        if (!hides || escort->taskLevel != 0) addRow(*escort);
    if (!rows_.empty() && g_Convoy.pageCount > 1) list_->addRow(pagingRow());
}

void ConvoyMainLayer::addRow(const PlayerConvoy& escort)
{
    const uint64_t id = escort.playerId;
    auto* row = list_->addRow(make<Form>(kRow));
    row->box({{}, kRow}, "listBG_normal");
    auto* portrait = row->put({32, 25}, roleHead(escort.roleTemplateId));
    portrait->setScale(0.8f);
    portrait->setName("portrait of " + escort.name);
    row->box({14.5f, 2, 35, 12}, "LvlBk");
    row->label({32, 8}, formatText("Lv.%d", escort.level), kCentredText);
    row->picture({12, 37}, taskBadge(escort.taskLevel));
    const auto* name = row->label({57, 33}, escort.name);
    if (escort.isEnemy) row->picture(rightOf(name, 10), "enemyIcon");
    const auto* timeTitle = row->label({57, 15}, text(kTimeLeft), {.fontSize = 8});
    row->countdown(rightOf(timeTitle), [id] { return secondsLeftOf(id); }, {.fontSize = 8});

    auto* rob = row->button({161, 24}, text(kRobIt), [this, id] { btnRobbed_Callback(id); });
    rob->setScale(0.8f);
    rob->setName("rob " + escort.name);
    rob->setEnabled(g_Convoy.canRob(escort));
    rows_[id] = {row, portrait};
}

// --- the player's tip

void ConvoyMainLayer::touchEnded(const Touch& touch)
{
    if (!list_->shows(touch.position) || list_->wasDragged()) return;
    for (const auto& [id, row] : rows_) {
        const PlayerConvoy* escort = g_Convoy.FindPlayerConvoy(id);
        if (!escort || !row.portrait->holds(touch.position)) continue;
        const Point beside = fromWorld(row.whole->toWorld({56, kRow.height}));
        auto tip = make<ConvoyTipsShow>(*escort);
        add(tip, {beside.x, std::max(beside.y - tip->size().height, kHall.bottom())}, kAboveRows);
    }
}

// --- robbing

void ConvoyMainLayer::btnRobbed_Callback(uint64_t targetId)
{
    const PlayerConvoy* target = g_Convoy.FindPlayerConvoy(targetId);
    if (!target) return;
    const uint64_t guildId = hero().familyId;
    askedAbout_ = targetId;
    if (g_RelationSystem.FindFriend(targetId))
        Alert::show0({200, 100}, text(kRobFriend, target->name), kFriendQuestion);
    else if (guildId != 0 && guildId == target->guildId)
        Alert::show0({200, 100}, text(kRobGuildMate, target->name), kGuildQuestion);
    else
        checkIsRobble(targetId);
}

void ConvoyMainLayer::checkIsRobble(uint64_t targetId)
{
    const PlayerConvoy* target = g_Convoy.FindPlayerConvoy(targetId);
    if (target && live() == this) PopUpManager::addPopUp(make<ConvoyRobbedTipsShow>(*target));
}

void ConvoyMainLayer::startTaskByOne(uint64_t targetId)
{
    const auto found = rows_.find(targetId);
    if (found == rows_.end()) return;
    const Row& row = found->second;
    for (const Ref<Node>& part : row.whole->children())
        part->run(sequence(moveBy(0.2f, {0, 3}), rotateBy(0.2f, -20), rotateBy(0.2f, 20), moveBy(0.2f, {0, -3})));
    auto* knife = add(make<Sprite>(), fromWorld(row.whole->toWorld({47, 32})), kAboveRows);
    playOnce(knife, SpriteFrameManager::getFightFrames("knife"), 1 / 16.f, [knife] { knife->removeSelf(); });

    after(this, kSlashSeconds, "rob", [this, targetId] {
        if (live() == this && g_Convoy.FindPlayerConvoy(targetId)) Convoy::CmdRobConvoy(targetId, false, false);
    });
}

void ConvoyMainLayer::onExit()
{
    LiveWindow::onExit();
    const bool hasSuccessor = live() && live() != this;
    if (!hasSuccessor) Convoy::CmdLeaveConvoyHall();
}

}  // namespace zav
