#include "activity/events/Activity.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "activity/centre/GameActivityLayer.h"
#include "activity/events/ActivityConfig.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/script/ZavScript.h"
#include "core/ui/FMLayerWebView.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "mainui/screen/MainUiLayer.h"
#include "map/guide/Tutorial.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <utility>

namespace zav {

using namespace engine;

Activity g_Activity;

namespace {

constexpr uint16_t kState = 439, kFirstRecharge = 444, kRecharge = 445, kDayBegins = 447;
constexpr int kWebPages = 199;  // what the scripts are asked for in place of their own page
constexpr const char *kRebateTick = "rebate", *kModulesTick = "modules";

// clang-format off
constexpr ResultToast kToasts[] = {
    {440, kAnyRefusal, kErrorCode, kErrorIcon},
    {442, 1595, 12301}, {442, 1598, 12302}, {442, kAnyRefusal, kWhyNotTaken},
    {443, 1597, 12315}, {443, 1598, 12302}, {443, 1599, 12316}, {443, 1600, 12317}, {443, 1601, 12318},
    {443, 1920, 12319}, {443, 1921, 12320},
};
// clang-format on

template <class Row>
bool isPaidFor(const Row* row)
{
    return row && hero().accumulateRecharge >= row->pay;
}

// A script knows nothing of the screen's width. The shell has laid its web page where the layer was before.
void centre(Node& page)
{
    page.setPosition(page.position() + director().center() - page.bounds().center());
    findNode(&page, [](Node& node) {
        if (auto* web = dynamic_cast<FMLayerWebView*>(&node)) web->showWebView(web->address());
        return false;
    });
}

}  // namespace

// --- what the server tells

SignInDay SignInDay::read(PacketReader& in) { return {.number = in.u8(), .kind = in.u8(), .multiple = in.u8()}; }

const stNewSignInInfo* SignInDay::row() const { return g_ActivityConfigTpl.signInDay(kind, number); }

eNewSignInState SignInDay::getDayState(int day) const
{
    if (day < number) return eNewSignInState::done;
    if (day > number || !row()) return eNewSignInState::later;
    if (multiple == 0) return eNewSignInState::due;
    return multiple < row()->viprate ? eNewSignInState::canTopUp : eNewSignInState::done;
}

ActivityState ActivityState::read(PacketReader& in)
{
    ActivityState state{.hasSignInTab = in.u8() == 1, .hasFirstRechargeTab = in.u8() == 1, .hasRebateTab = in.u8() == 1};
    in.u32();  // three values that nothing here depends on
    in.u8();
    in.u8();
    state.today = SignInDay::read(in);
    state.hasFirstGift = in.u8() == 1;
    for (int left = in.u8(); left > 0; --left) state.claimedTiers.insert(in.u8());
    state.rebateEnd = Deadline::in(in.u32());
    return state;
}

Activity::Activity()
{
    observe(this, kModulesWait, [this] { openModulesWhenFree(); });
    observe(this, kMapChanged, [this] {
        showIcons();
        offerSignIn();
    });
}

// --- requests

void Activity::CmdSignIn(uint8_t day) { request(kSignIn).u8(day).sendOnce(); }
void Activity::CmdFillSignIn(uint8_t day) { request(kFillSignIn).u8(day).sendOnce(); }
void Activity::CmdReceiveFirstCashReward() { request(kClaimFirstGift).sendOnce(); }
void Activity::CmdReceiveAccumulateCashReward(uint8_t tier) { request(kClaimTier).u8(tier).sendOnce(); }

bool Activity::CanReceiveFirstCashReward() { return isPaidFor(g_ActivityConfigTpl.GetActFirstCashTpl(kFirstGiftRow)); }
bool Activity::CanReceiveAccumulateCashReward(uint32_t tier)
{
    return isPaidFor(g_ActivityConfigTpl.GetActAccumulateTpl(tier));
}

int Activity::GetMonthDayNum(int year, int month)
{
    const auto end = std::chrono::year(year) / month / std::chrono::last;
    return end.ok() ? int(unsigned(end.day())) : 30;
}

int64_t Activity::MakeTime(uint32_t year, uint8_t month, uint8_t day)
{
    std::tm date{.tm_mday = day, .tm_mon = month - 1, .tm_year = int(year) - 1900, .tm_isdst = -1};
    return std::mktime(&date);
}

bool Activity::isRebateOn() const
{
    return !state_.rebateEnd.isOver() &&
           std::ranges::any_of(g_ActivityConfigTpl.tiers, [this](const auto& tier) { return !hasClaimed(tier.first); });
}

// --- replies

void Activity::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kState:
            return OnActivitySignInData(in);
        case kSignIn:
            return OnSignInRet(in);
        case kClaimFirstGift:
            return OnReceiveFirstCashRewardRet(in);
        case kClaimTier:
            return OnReceiveAccumulateCashRewardRet(in);
        case kFirstRecharge:
            return post(kFirstRechargeMade);
        case kRecharge:
            return post(kTierReached, int(in.u8()));
        case kDayBegins:
            state_.today = SignInDay::read(in);
            post(kSignInChanged);
            if (state_.today.multiple == 0) startNewDay();  // else he has signed in, and the day is not new
            return;
        default:  // 441 and 446 are about a calendar that no window shows
            return;
    }
}

void Activity::OnActivitySignInData(PacketReader& in)
{
    state_ = ActivityState::read(in);
    post(kSignInChanged);
    showIcons();
    every(this, 1, kRebateTick, [this](float) {
        if (isRebateOn()) return;
        showIcons();
        unschedule(this, kRebateTick);
    });
    isSignInOffered_ = false;
    if (g_MapScene && g_MapScene->getHeroView()) offerSignIn();  // else it is offered on the map that loads
}

void Activity::OnSignInRet(PacketReader& in)
{
    const uint16_t result = in.result();
    const SignInDay today{.number = in.u8(), .kind = state_.today.kind, .multiple = in.u8()};
    if (toastResult(kToasts, kSignIn, result)) return;
    state_.today = today;
    post(kSignedIn);
}

void Activity::OnReceiveFirstCashRewardRet(PacketReader& in)
{
    const uint16_t result = in.result();
    const bool hasGift = in.u8() == 1;
    if (toastResult(kToasts, kClaimFirstGift, result)) return;
    state_.hasFirstGift = hasGift;
    showIcons();
    post(kFirstGiftClaimed);
}

void Activity::OnReceiveAccumulateCashRewardRet(PacketReader& in)
{
    const uint16_t result = in.result();
    const int tier = in.u8();
    if (toastResult(kToasts, kClaimTier, result)) return;
    state_.claimedTiers.insert(tier);
    showIcons();
    post(kTierClaimed, tier);
}

void Activity::ClearDatas()
{
    state_ = {};
    isSignInOffered_ = true;
    page_ = nullptr;
    unschedule(this);
}

// --- on the screen

void Activity::showIcons() const
{
    MainUiLayer* screen = MainUiLayer::live();
    if (!screen) return;
    screen->reloadFuctionMenuStateVertical(MainButton::firstRecharge, !state_.hasFirstGift);
    screen->reloadFuctionMenuStateVertical(MainButton::rechargeRewards, isRebateOn());
}

bool Activity::isPageOpen() const { return page_ && !PopUpManager::isLeaving(page_.get()); }

void Activity::openPage(int webPage)
{
    if (isPageOpen()) return;
    const Ref<Node> page = webPage == 0 ? g_luaScript.getGameActivity(0, 1) : g_luaScript.getGameActivity(kWebPages, webPage);
    if (!page) return;
    page_ = page.get();
    centre(*page);
    if (auto* panel = dynamic_cast<TouchNode*>(page.get())) panel->setCovers(Covers::screen);
    PopUpManager::addPopUp(page);
}

void Activity::offerSignIn()
{
    if (std::exchange(isSignInOffered_, true) || hero().level <= 1) return;
    const auto isDue = [this] {
        return !todayShowedSignIn && !isPageOpen() && state_.today.getDayState(state_.today.number) != eNewSignInState::done;
    };
    const auto tell = [this] {
        todayShowedSignIn = true;
        openPage();
        return page_.get();
    };
    Tutorial::tellInTown("sign-in", tell, isDue);
}

// A script need not tell when its page goes, so this looks.
void Activity::openModulesWhenFree()
{
    if (isPageOpen() || GameActivityLayer::live()) return after(this, 0.1f, kModulesTick, [this] { openModulesWhenFree(); });
    PlayerDataProxy::getPlayer().newModulesWait = false;
}

}  // namespace zav
