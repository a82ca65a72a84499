#include "activity/helper/HelperData.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "activity/activity.h"
#include "activity/daily/PromotionLayer.h"
#include "activity/daily/PromotionRewardLayer.h"
#include "activity/helper/HelperLayer.h"
#include "activity/helper/PuzzleLayer.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "fight/arena/ArenaData.h"
#include "fight/boss/BossFightController.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

HelperData g_HelperData;

namespace {
constexpr int kClaimed = 12386, kNotClaimed = 12387, kCleared = 12389, kUnknownMessage = 12409, kNoTouchesLeft = 12410,
              kAnswerRefused = 12411, kNotCleared = 12412;

constexpr ResultToast kToasts[] = {
    {HelperData::kGoldFinger, 0, kClaimed, kNewsIcon},    {HelperData::kAnswer, kAnyRefusal, kAnswerRefused},
    {HelperData::kClearCooldown, 0, kCleared, kNewsIcon}, {HelperData::kClearCooldown, kAnyRefusal, kNotCleared},
    {HelperData::kDailyTasks, kAnyRefusal, kSilent},      {HelperData::kClaimBox, 0, kClaimed, kNewsIcon},
    {HelperData::kClaimBox, kAnyRefusal, kErrorCode},     {kAnyCode, kAnyRefusal, kNotClaimed},
};

// The hub's requests carry no area id.
Request ask(uint16_t code) { return Request(code, 0); }

std::vector<RewardVO> readRewards(PacketReader& in)
{
    return in.list(in.u8(), [&] { return RewardVO{.type = in.u8(), .value = in.u32(), .count = in.u32(), .extra = in.u32()}; });
}

// What he has not asked for only takes the place of the same page.
void showInHub(eHelpTabType tab, bool isAskedFor)
{
    auto* hub = HelperLayer::live();
    if (hub && (isAskedFor || hub->tab() == tab)) hub->show(tab);
}
}  // namespace

// --- records

ACTIVITY_INFO ACTIVITY_INFO::read(PacketReader& in)
{
    ACTIVITY_INFO entry{.type = in.u8(),
                        .id = in.u32(),
                        .param = in.u8(),
                        .count = in.u8(),
                        .limit = in.u8(),
                        .time = in.u32(),
                        .state = int16_t(in.u16())};
    const bool isTimeOfDay = eWorldActivityType(entry.type) == eWorldActivityType::worldBoss && entry.time != 0;
    const uint32_t now = isTimeOfDay ? Util::getSecondNow() : 0;
    entry.countdown = Deadline::in(entry.time >= now ? entry.time - now : entry.time + kSecondsADay - now);
    return entry;
}

DAILY_REWARD_INFO DAILY_REWARD_INFO::read(PacketReader& in)
{
    return {.type = ePromotionType(in.u8()), .count = int16_t(in.u16()), .price = in.u16(), .value = in.u32()};
}

TASK_INFO TASK_INFO::read(PacketReader& in)
{
    return {.type = in.u8(), .done = in.u8(), .total = in.u8(), .finished = in.flag()};
}

// --- requests

void HelperData::CmdLittleAssistBaseInfo(eHelpTabType tab)
{
    tab_ = tab;
    ask(kActivities).u8(unsigned(tab)).look();
}

void HelperData::CmdDailyWelfare()
{
    if (ask(kWelfare).send()) ++welfareRequests_;
}

void HelperData::CmdReceiveDailyWelfare(ePromotionType type) { ask(kClaimWelfare).u8(unsigned(type)).sendSteadily(); }
void HelperData::CmdUseGoldFinger(uint32_t amount) { ask(kGoldFinger).u32(amount).sendOnce(); }
void HelperData::CmdTouchGoldBat(uint8_t batch) { ask(kTouchOften).u8(batch).sendOnce(); }
void HelperData::CmdPuzzleInfo(uint32_t answer, bool paid) { ask(kAnswer).u32(answer).u8(paid).sendOnce(); }
void HelperData::CmdClearCD(Cooldown kind, uint32_t value) { ask(kClearCooldown).u8(unsigned(kind)).u32(value).sendOnce(); }
void HelperData::CmdDailyTaskInfo() { ask(kDailyTasks).look(); }
void HelperData::CmdReceiveDailyTaskReward() { ask(kClaimBox).sendOnce(); }

// --- replies

void HelperData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kWelfare:
            return OnDailyWelfare(in);
        case kClaimWelfare:
            return OnReceiveDailyWelfare(in);
        case kGoldFinger:
            return OnUseGoldFinger(in);
        case kTouchOften:
            return OnTouchGoldBat(in);
        case kActivities:
            return OnLittleAssistBaseInfo(in);
        case kAnswer:
            return OnPuzzleInfo(in);
        case kClearCooldown:
            return OnClearCD(in);
        case kDailyTasks:
            return OnDailyTaskInfo(in);
        case kClaimBox:
            return OnReceiveDailyTaskReward(in);
        default:
            return showMessage(text(kUnknownMessage), "WARING");
    }
}

// A list that no tab and no claim has asked for, such as a script's, opens touch gold.
void HelperData::OnDailyWelfare(PacketReader& in)
{
    welfare_ = in.list(in.u8(), [&] { return DAILY_REWARD_INFO::read(in); });
    if (const auto* arena = getPromotionInfo(ePromotionType::arenaReward)) g_ArenaData.baseInfo.rewardRank = arena->value;
    const bool wasAsked = welfareRequests_ > 0;
    if (wasAsked) --welfareRequests_;

    const bool isShown = PromotionLayer::live() || (wasAsked && PromotionRewardLayer::live());
    if (isShown && !isWished(kWelfare)) return post(kWelfareTold);
    if (HelperLayer::live()) return showInHub(eHelpTabType::promotion, isWished(kWelfare));
    if (auto* window = PromotionRewardLayer::live()) return window->close();
    if (wasAsked) return;
    if (touchesLeft() == 0) return Alert::show(text(kNoTouchesLeft));
    PopUpManager::addPopUp(make<PromotionRewardLayer>(ePromotionType::touchGold));
}

void HelperData::OnReceiveDailyWelfare(PacketReader& in)
{
    const uint16_t result = in.result();
    const auto type = ePromotionType(in.u8());
    const auto used = int16_t(in.u16());
    const uint16_t price = in.u16();
    if (toastResult(kToasts, kClaimWelfare, result)) return;
    if (type == ePromotionType::touchGold) return keepTouches(used, price);
    Alert::show(text(kClaimed), 3, kNewsIcon);
    CmdDailyWelfare();
}

void HelperData::OnUseGoldFinger(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u16();
    toastResult(kToasts, kGoldFinger, result);
}

void HelperData::OnTouchGoldBat(PacketReader& in)
{
    const uint16_t result = in.result();
    const auto used = int16_t(in.u16());
    const uint16_t price = in.u16();
    if (!toastResult(kToasts, kTouchOften, result)) keepTouches(used, price);
}

void HelperData::keepTouches(int16_t used, uint16_t price)
{
    const auto entry = std::ranges::find(welfare_, ePromotionType::touchGold, &DAILY_REWARD_INFO::type);
    if (entry == welfare_.end()) return;
    entry->price = price;
    post(kGoldTouched, std::max(used - std::exchange(entry->count, used), 1));  // a new day has begun the count anew
}

void HelperData::OnLittleAssistBaseInfo(PacketReader& in)
{
    if (isUnanswered(kActivities)) return;  // of another tab
    (tab_ == eHelpTabType::guild ? guildActivities_ : activities_) = in.list(in.u8(), [&] { return ACTIVITY_INFO::read(in); });
    const bool isAskedFor = isWished(kActivities);
    if (isAskedFor) HelperLayer::open();
    showInHub(tab_, isAskedFor);
}

void HelperData::beginDay()
{
    for (ACTIVITY_INFO& entry : guildActivities_) entry.count = 0;  // who is in one asks hasTurnsLeft()
    refreshPage();
}

// What is on its way was asked for after what has changed now.
void HelperData::refreshPage()
{
    const eHelpTabType tab = HelperLayer::live() ? HelperLayer::live()->tab() : eHelpTabType::none;
    if (PromotionRewardLayer::live() || tab == eHelpTabType::promotion) {
        CmdDailyWelfare();
    } else if (tab == eHelpTabType::dailyTasks) {
        ask(kDailyTasks).send();
    } else if (tab != eHelpTabType::none && !isAwaited(kActivities)) {
        tab_ = tab;
        ask(kActivities).u8(unsigned(tab)).send();
    }
}

void HelperData::OnPuzzleInfo(PacketReader& in)
{
    const uint16_t result = in.result();
    in.u8();
    const std::vector<RewardVO> rewards = readRewards(in);
    in.u32();
    Question next{.id = in.u32()};
    if (next.id != 0) next.price = in.u16();

    if (toastResult(kToasts, kAnswer, result)) return;
    const ACTIVITY_INFO* answered = getWorldActivityInfo(eWorldActivityType::quiz);
    questionsLeft_ = answered ? answered->count - 1 : 0;
    nextQuestion_ = next;
    PuzzleLayer::showPuzzleReward(rewards);
    refreshPage();
}

void HelperData::OnClearCD(PacketReader& in)
{
    const uint16_t result = in.result();
    const auto kind = Cooldown(in.u8());
    in.u32();
    if (toastResult(kToasts, kClearCooldown, result)) return;
    switch (kind) {
        case Cooldown::arena:
            return ArenaData::CmdBaseOfArenaInfo();
        case Cooldown::quiz:
            return refreshPage();
        case Cooldown::bossRevival:
            return g_bossFightController.clearRebornCD(int(kind));
        case Cooldown::seal:
            return post(kSealCooldownCleared);
    }
}

void HelperData::OnDailyTaskInfo(PacketReader& in)
{
    const uint16_t result = in.result();
    DailyTasks today{.liveness = in.u16(), .stage = in.u8(), .tasks = in.list(in.u8(), [&] { return TASK_INFO::read(in); })};
    if (toastResult(kToasts, kDailyTasks, result)) return;
    dailyTasks_ = std::move(today);
    showInHub(eHelpTabType::dailyTasks, isWished(kDailyTasks));
}

void HelperData::OnReceiveDailyTaskReward(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint8_t stage = in.u8();
    readRewards(in);
    if (toastResult(kToasts, kClaimBox, result)) return;
    dailyTasks_.stage = stage;
    post(kDailyBoxClaimed);
}

// --- questions

const ACTIVITY_INFO* HelperData::getWorldActivityInfo(eWorldActivityType type, uint8_t bossId) const
{
    for (const ACTIVITY_INFO& entry : activities_)
        if (eWorldActivityType(entry.type) == type && (type != eWorldActivityType::worldBoss || entry.id == bossId))
            return &entry;
    return nullptr;
}

ACTIVITY_INFO HelperData::getWorldActivityDetial(GuildActivity type) const
{
    const auto entry = std::ranges::find(guildActivities_, uint8_t(type), &ACTIVITY_INFO::type);
    if (entry != guildActivities_.end()) return *entry;
    log("HelperData::getWorldActivityDetial(uint8_t type)    error!");
    return {};
}

Question HelperData::nextQuestion() const
{
    const ACTIVITY_INFO* entry = getWorldActivityInfo(eWorldActivityType::quiz);
    if (!entry) return nextQuestion_;
    const Question next = entry->count > questionsLeft_ ? Question{} : nextQuestion_;  // more than were left: a new day
    return {.id = next.id != 0 ? next.id : entry->id, .price = next.price != 0 ? next.price : uint16_t(entry->state)};
}

const DAILY_REWARD_INFO* HelperData::getPromotionInfo(ePromotionType type) const
{
    const auto entry = std::ranges::find(welfare_, type, &DAILY_REWARD_INFO::type);
    return entry == welfare_.end() ? nullptr : &*entry;
}

DAILY_REWARD_INFO HelperData::getDailyRewardInfo(ePromotionType type) const
{
    if (const DAILY_REWARD_INFO* entry = getPromotionInfo(type)) return *entry;
    log("HelperData::getDailyRewardInfo(uint8_t type)    error!");
    return {};
}

int HelperData::touchesLeft() const
{
    const ConfigVip* allowed = ConfigData::getTouchViConfigInfo(hero().vipLevel);
    const DAILY_REWARD_INFO* used = getPromotionInfo(ePromotionType::touchGold);
    return allowed ? std::max(int(allowed->usetime) - (used ? used->count : 0), 0) : 0;
}

void HelperData::setMTenum(int module)
{
    using enum eWorldActivityType;
    // By the module that opens them.
    static constexpr std::pair<int, ePromotionType> kPromotionTiles[] = {
        {8, ePromotionType::vigour}, {9, ePromotionType::touchGold}, {23, ePromotionType::salary}};
    static constexpr std::pair<int, eWorldActivityType> kWorldTiles[] = {
        {10, arena},          {16, eliteCopies}, {19, worldBoss}, {20, quiz},          {24, beastCards}, {26, escort},
        {27, trainingGround}, {29, forge},       {30, gemRoad},   {31, strongholdWar}, {32, rebirth}};
    for (auto [opened, tile] : kPromotionTiles)
        if (opened == module) promotionTarget = tile;
    for (auto [opened, tile] : kWorldTiles)
        if (opened == module) worldTarget = tile;
}

}  // namespace zav
