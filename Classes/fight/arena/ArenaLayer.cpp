#include "fight/arena/ArenaLayer.h"

#include "Components/buttons/UIAnimationMenu.h"
#include "Components/lists/RowList.h"
#include "Components/pictures/UIImage2.h"
#include "Components/pictures/roleHead.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/ColorLabel.h"
#include "activity/activity.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/scene/Director.h"
#include "fight/arena/ArenaData.h"
#include "fight/arena/powerText.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "map/scene/MapScene.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/team/UIRolePartnerList.h"

#include <algorithm>
#include <iterator>

namespace zav {

using namespace engine;
using std::to_string;

namespace {

constexpr int kLevelShort = 11001, kRank = 11002, kPrestige = 11004, kPower = 11005, kLevel = 20004, kTargetRank = 20009;
constexpr int kScore = 11006, kWins = 11018, kDefeats = 11019;
constexpr int kAttacked = 11008, kDefended = 11009, kWon = 11011, kLost = 11012, kReplay = 11014;
constexpr int kAtRank = 11013, kEarns = 11021, kSilver = 11022, kTenThousandSilver = 11023, kFame = 11024;
constexpr int kInDays = 11025, kTomorrow = 11026, kRewardWaits = 11027, kBetterReward = 11028, kNextFame = 11030;
constexpr int kChallengesLeft = 11031, kTimes = 11020, kRanking = 20005, kCoolingDown = 20006, kClear = 20007, kBuy = 20008;
constexpr int kOnlyForVip = 20011, kNoPurchasesLeft = 20012, kMustWait = 20013, kNoChallengesLeft = 20014;

constexpr int kArenaCooldown = 1;  // among those that gold clears

constexpr float kWidth = 480;  // in the middle of a wider screen
const Rect kHeroPanel{6, 152, 170, 136}, kRewardPanel{180, 238, 294, 50}, kLogPanel{180, 152, 294, 82},
    kTargetPanel{6, 4, 468, 112};
constexpr float kActionsY = 134;
constexpr Size kLogRow{284, 13.2f}, kColumn{92, 112}, kHead{56, 56};

ARENA_BASE_INFO& info() { return g_ArenaData.baseInfo; }
bool isCoolingDown() { return !info().cdSeconds.isOver(); }

ColorLabel::Segment words(std::string text, ColorStyle color) { return {std::move(text), getLabelColorByType(color)}; }

// --- the reward

std::string dailyReward()
{
    const int rank = int(info().rank);
    const uint32_t coins = ConfigData::getArenaRewardCoin(rank);
    const std::string silver =
        coins < 10'000 ? to_string(coins) + text(kSilver) : to_string(coins / 10'000) + text(kTenThousandSilver);
    return text(kAtRank) + to_string(rank) + text(kEarns) + silver + to_string(ConfigData::getArenaRewardFame(rank)) +
           text(kFame);
}

std::string betterReward()
{
    const int rank = int(info().rank);
    if (rank <= 1) return "";
    return text(kRankHead) + to_string(ConfigData::getArenaRewardNextLevel(rank)) + ", " +
           to_string(ConfigData::getArenaRewardNextFame(rank)) + text(kNextFame);
}

// --- the log

Ref<Form> logRow(const ARENA_BATTLE_INFO& battle)
{
    const bool attacked = battle.attackerName == hero().name;
    const float middle = kLogRow.height / 2;
    auto row = make<Form>(kLogRow);
    row->box({{}, kLogRow}, "GradinetBG_2")->setOpacity(45);
    row->picture({10, middle}, attacked ? "arenaAttackIcon" : "arenaDefenseIcon");
    const std::vector line{words(text(attacked ? kAttacked : kDefended), 0),
                           words("【" + (attacked ? battle.defenderName : battle.attackerName) + "】, ", 5),
                           battle.isWon ? words(text(kWon), 7) : words(text(kLost), 12)};
    row->put({22, middle}, make<ColorLabel>(line))->setAnchor({0, 0.5f});
    row->label({kLogRow.width - 6, middle}, text(kReplay), {.color = kGoldenText, .anchor = {1, 0.5f}});
    return row;
}

// --- the targets

void challengeCallBack(uint32_t rank)
{
    if (isCoolingDown()) return Alert::show(text(kMustWait));
    if (info().leftChallenges == 0) return Alert::show(text(kNoChallengesLeft));
    g_ArenaData.CmdChallenge(rank);
}

Ref<Form> targetColumn(const ARENA_ROLE_INFO& target)
{
    const float x = kColumn.width / 2;
    auto backing = make<NineSlice>(getUISpriteFrame("HeadImgBk"), kHead);
    auto head = make<MenuItem>(backing, nullptr, nullptr, [rank = target.rank] { challengeCallBack(rank); });
    head->setName(formatText("challenge%u", target.rank));

    auto column = make<Form>(kColumn);
    column->label({x, 103}, text(kTargetRank) + to_string(target.rank), {.color = kYellowText, .anchor = kCentred});
    column->label({x, 91}, text(kPower) + powerText(target.power), {.color = kFlameText, .anchor = kCentred});
    column->put({x, 56}, make<CCMyNormalMenu>(head));
    column->put({x, 56}, roleHead(target.templateId));
    column->box({x - 20, 29, 40, 10}, "LvlBk");
    column->label({x, 34}, text(kLevelShort) + to_string(target.level), {.fontSize = 8, .anchor = kCentred});
    column->label({x, 21}, target.name, kCentredText);
    if (!target.familyName.empty())
        column->label({x, 10}, formatText("<%s>", target.familyName), {.color = kBlueText, .fontSize = 8, .anchor = kCentred});
    return column;
}

Ref<Node> textButton(const std::string& caption, MenuItem::Tap onTap)
{
    const Size size{46, 26};
    auto plate = make<NineSlice>(getUISpriteFrame("Lvl3Bk"), size);
    plate->add(createBMFontWith(caption, "Fonts/btnFnt.fnt"), size.center());
    return make<CCMyNormalMenu>(make<MenuItem>(plate, nullptr, nullptr, std::move(onTap)));
}

}  // namespace

// --- building

ArenaLayer::ArenaLayer() : LiveWindow(0)
{
    setCovers(Covers::screen);
    useSheet("arenabox");
    const Size screen = director().size();
    auto* background = add(make<UIImage2>(getUISource("arenaBG_1")), {screen.width / 2, screen.height});
    background->setAnchor({0.5f, 1});
    background->setScale(std::max(1.f, screen.width / std::max(1.f, background->size().width)));
    setClip(Rect({}, screen));  // the picture may be wider, which would show while it slides

    setOrigin(director().center() - Point{kWidth / 2, 160});
    for (const Rect& panel : {kHeroPanel, kRewardPanel, kLogPanel, kTargetPanel}) box(panel, "PropertyBk")->setOpacity(245);
    addTitle();
    addHero();
    addReward();
    addActions();
    log_ = put(kLogPanel.origin + Point{5, 4}, make<RowList>(Size{kLogRow.width, kLogPanel.size.height - 8}, 2));
    targets_ = put({kWidth / 2, kTargetPanel.origin.y}, make<Node>());
    update();

    refreshOn(kArenaRewardAnswered);
    observe(this, kNewDay, ArenaData::CmdBaseOfArenaInfo);
    observe(this, kPowerChanged, [this] { playerPowerChange(); });
    TimerManager::getInstance().addDelegate("arena", this);  // real seconds, also under a fast battle
}

void ArenaLayer::addTitle()
{
    const Point middle = box({170, 292, 140, 24}, "GradinetBG_2")->position();
    put(middle, createBMFontWith("竞技场", "Fonts/titleFnt.fnt"));
    closeButton({460, middle.y}, [this] { PopUpManager::removePopUp(this); });
}

void ArenaLayer::addHero()
{
    if (const ConfigCreateRoleInfo* role = KWLoginServerDataProxy::getInstance()->getLoginInfo(hero().templateId))
        put({-2, 166}, make<UIImage2>(getIconSource(role->resourceId)));
    constexpr float x = 94;
    box({x - 6, 264, 84, 18}, "GradinetBG_2");
    label(
        {x + 36, 273}, [] { return hero().name; }, kCentredText);
    label({x, 251}, [] { return text(kLevel, hero().level); }, {.color = kCreamText});
    label({x, 234}, [] { return text(kPrestige) + " " + to_string(hero().shengwan); }, {.color = kCreamText});
    label({x, 217}, [] { return text(kRank) + " " + to_string(info().rank); }, {.color = kCreamText});
    power_ = label({x, 200}, "", {.color = kCreamText});

    label({22, 162}, text(kScore), {.color = kCreamText});
    label({x + 26, 162}, [] { return to_string(info().loseCount) + text(kDefeats) + ","; },
          {.color = kCyanText, .anchor = {1, 0.5f}});
    label({x + 30, 162}, [] { return to_string(info().winCount) + text(kWins); }, {.color = kRedText});
}

void ArenaLayer::addReward()
{
    constexpr float x = 188;
    label({x, 278}, dailyReward, {.color = kYellowText});
    label({x, 263}, [this] { return rewardCountdown(); }, {.color = kYellowText});
    auto* better = label({x, 248}, text(kBetterReward));
    better->setColor({255, 0, 0});
    showIf(better, [] { return info().rank > 1; });
    label({x + better->size().width, 248}, betterReward, {.color = kYellowText});

    const FrameList frames = SpriteFrameManager::getFightFrames("arenabox");
    auto* chest = put({424, 240}, make<UIAnimationMenu>(frames, 0.1f, "arenabox2", [this] { openArenaReward(*this); }));
    chest->setName("arenabox");
    showIf(chest, [] { return !info().rewardTaken; });
}

void ArenaLayer::addActions()
{
    auto* ranking = button({0, kActionsY}, text(kRanking), [] { ArenaData::CmdHeroRank(); });
    keepFresh([ranking] {
        ranking->setPosition(kWidth * (isCoolingDown() ? 0.007f : 0.198f) + ranking->size().width / 2, kActionsY);
    });

    auto* cooldown = put({76, kActionsY}, make<Form>(Size{}));
    cooldown->picture({36, 0}, "bgClearCD");
    cooldown->button({98, 0}, text(kClear), [this] { cleanCallBack(); }, {.style = ButtonStyle::small});
    auto* time = cooldown->label({36, 0}, "", kCentredText);
    keepFresh([time] { time->setText(text(kCoolingDown) + Util::getCountdownTimeStr(info().cdSeconds.left(), false)); });
    showIf(cooldown, isCoolingDown);

    box({204, kActionsY - 9, 104, 18}, "bgClearCD");
    label({256, kActionsY}, [] { return text(kChallengesLeft) + to_string(info().leftChallenges) + text(kTimes); },
          {.anchor = kCentred});
    button({334, kActionsY}, text(kBuy), [this] { addCallBack(); },
           {.style = ButtonStyle::small, .waitsFor = ArenaData::kAddChallenge});
    put({402, kActionsY}, textButton("布阵", [] { UIPhalanx::open(); }));
    put({451, kActionsY}, textButton("人物", [] { UIRolePartnerList::open(); }));
}

// --- what changes

void ArenaLayer::update()
{
    refresh();
    power_->setText(text(kPower) + " " + powerText(hero().power));
    log_->clear();
    for (const ARENA_BATTLE_INFO& battle : info().records)
        log_->addRow(logRow(battle), [id = battle.reportId] { ArenaData::CmdCheckBattleReport(id); });
    showTargets();
}

// From the right to the left; more than five are drawn smaller.
void ArenaLayer::showTargets()
{
    const float width = kColumn.width * float(info().targets.size());
    targets_->rest();
    targets_->removeAll();
    targets_->setScale(std::min(1.f, kTargetPanel.size.width / std::max(width, 1.f)));
    float x = width / 2;
    for (const ARENA_ROLE_INFO& target : info().targets) targets_->add(targetColumn(target), {x -= kColumn.width, 0});
}

void ArenaLayer::playerPowerChange() { power_->setText(text(kPower) + powerText(hero().power, 10'000)); }

void ArenaLayer::scheduleArena()
{
    if (live() != this) return;
    isNewDay_ = info().rewardTaken && info().rewardSeconds.isOver();
    if (isNewDay_) {
        info().rewardTaken = false;
        g_ArenaData.askAtRewardEnd();
    }
    refresh();
}

std::string ArenaLayer::rewardCountdown() const
{
    const uint32_t left = info().rewardTaken ? info().rewardSeconds.left() : 0;
    if (isNewDay_) return Util::getCountdownTimeStr(kSecondsADay, true);
    if (left == 0) return text(kRewardWaits);
    if (left < kSecondsADay) return Util::getCountdownTimeStr(left, true);
    return text(left < 2 * kSecondsADay ? kTomorrow : kInDays);
}

// --- for gold

void ArenaLayer::addCallBack()
{
    const Table<uint32_t>& prices = ConfigData::arenaChallengeTime;
    if (hero().vipLevel == 0) return Alert::show(text(kOnlyForVip));
    if (!prices.empty() && info().boughtCount >= std::prev(prices.end())->first) return Alert::show(text(kNoPurchasesLeft));
    if (const uint32_t* price = prices.find(info().boughtCount + 1u)) spendGold(AlertGoldType::buyChallenge, {*price, 0}, this);
}

void ArenaLayer::cleanCallBack()
{
    spendGold(AlertGoldType::clearCooldown, {ConfigData::getArenaClearCD(int(info().cdSeconds.left())), kArenaCooldown}, this);
}

// --- the map under it

void ArenaLayer::onEnter()
{
    LiveWindow::onEnter();
    if (g_MapScene) g_MapScene->prepareForCache();
}

void ArenaLayer::onExit()
{
    LiveWindow::onExit();
    const bool hasSuccessor = live() && live() != this;
    if (g_MapScene && !hasSuccessor) g_MapScene->reductionCache();
}

}  // namespace zav
