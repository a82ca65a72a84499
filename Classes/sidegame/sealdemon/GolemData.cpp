#include "sidegame/sealdemon/GolemData.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "activity/activity.h"
#include "core/data/PlayerDataProxy.h"
#include "sidegame/sealdemon/GolemLayer.h"

#include <algorithm>
#include <utility>

namespace zav {

GolemData g_GolemData;

namespace {

enum Change : uint8_t { kArrivals = 1, kEventOver, kHeroOut, kNewList };
constexpr int kEventOverText = 12374, kHeroOutText = 12375;
constexpr ResultToast kToasts[] = {{kAnyCode, kAnyRefusal, kErrorCode, kWarningIcon}};

Request golemRequest(GolemData::Code code) { return {code, 0}; }  // without the area

std::vector<SEAL_MONSTER_ROLE_INFO> readRoles(PacketReader& in)
{
    return in.list(in.u8(), [&] { return SEAL_MONSTER_ROLE_INFO::read(in); });
}

}  // namespace

SEAL_MONSTER_ROLE_INFO SEAL_MONSTER_ROLE_INFO::read(PacketReader& in)
{
    return {.roleId = in.u64(), .roleName = in.text(), .templateId = in.u32(), .rewardFlag = in.u8()};
}

SEAL_MONSTER_ROLE_INFO SEAL_MONSTER_ROLE_INFO::ofHero(uint8_t rewardFlag)
{
    return {heroId(), hero().name, hero().templateId, rewardFlag};
}

const SEAL_MONSTER_ROLE_INFO* GolemData::ownEntry() const
{
    const auto own = std::ranges::find(roles, heroId(), &SEAL_MONSTER_ROLE_INFO::roleId);
    return own == roles.end() ? nullptr : &*own;
}

// --- requests

void GolemData::sendOutMonsterInfo() { g_GolemData.stateRequest().look(); }
void GolemData::askForNextRound() { g_GolemData.stateRequest().send(); }

// A join whose state never came is over: nobody wants to pay for it now.
Request GolemData::stateRequest()
{
    if (!isAwaited(kState)) pendingMode_.reset();
    return golemRequest(kState);
}

void GolemData::sendSealMonster(SealMode mode)
{
    if (isAwaited(kJoin) || (pendingMode_ && isAwaited(kState)) || !stateRequest().send()) return;
    pendingMode_ = mode;
}

// --- replies

void GolemData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    if (packet->opcode() == kState) return getOutMonsterInfo(in);
    GolemLayer* window = GolemLayer::live();
    if (!window) return;
    if (packet->opcode() == kJoin) return getSealMonster(in, *window);
    getSVRSealMonster(in, *window);
}

// Whatever it says, it is the only reply that may send the join: no gold is spent on a later one.
void GolemData::getOutMonsterInfo(PacketReader& in)
{
    const std::optional<SealMode> join = std::exchange(pendingMode_, std::nullopt);
    if (toastResult(kToasts, kState, in.result())) return;
    const uint8_t flag = in.u8();
    roles = readRoles(in);
    selfFlag = flag;

    if (GolemLayer* window = GolemLayer::live()) {
        if (!window->sealing())
            window->refresh();
        else if (join == SealMode::helper)
            return;  // he would pay for another round
        if (join && golemRequest(kJoin).u8(unsigned(*join)).sendCalmly()) sentMode_ = *join;
    } else if (isWished(kState)) {
        PopUpManager::addPopUp(engine::make<GolemLayer>());
    }
}

void GolemData::getSealMonster(PacketReader& in, GolemLayer& window)
{
    if (toastResult(kToasts, kJoin, in.result())) return;
    const int seat = in.u8() - 1;  // the server counts from 1
    const bool isFull = in.u8() == 1;
    if (window.sealing()) return;

    if (sentMode_ == SealMode::self) {
        // The hub's count is as old as the window; the flag came just before this join.
        roles.push_back(SEAL_MONSTER_ROLE_INFO::ofHero(hasTurnsLeft(GuildActivity::sealDemon) && selfFlag != 0));
        window.playBeamBySelf(seat);
    } else {
        roles.emplace_back();
        window.playBeamByNPC(seat);
    }
    if (isFull) closeSeal(window);
}

void GolemData::getSVRSealMonster(PacketReader& in, GolemLayer& window)
{
    switch (const uint8_t change = in.u8()) {
        case kArrivals:
            return seatArrivals(readRoles(in), window);
        case kEventOver:
        case kHeroOut:
            window.closeCallBack();
            return Alert::show(text(change == kEventOver ? kEventOverText : kHeroOutText), 3, kWarningIcon);
        case kNewList:
            roles = readRoles(in);
            return window.refresh();
    }
}

// Only the last of them comes down in a beam; the others show with the next state.
void GolemData::seatArrivals(const std::vector<SEAL_MONSTER_ROLE_INFO>& arrivals, GolemLayer& window)
{
    roles.insert(roles.end(), arrivals.begin(), arrivals.end());
    if (arrivals.empty() || window.sealing()) return;
    window.playBeamByRole(int(roles.size()) - 1, roles.back());
    if (roles.size() >= kSeats) closeSeal(window);
}

// Who comes from now on sits in the next round.
void GolemData::closeSeal(GolemLayer& window)
{
    const bool isRewarded = ownEntry() && ownEntry()->rewardFlag == 1;
    roles.clear();
    window.finishSeal(isRewarded);
}

}  // namespace zav
