#include "fight/rebirth/RebornController.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "engine/base/Notifications.h"
#include "fight/rebirth/RebirthView.h"

#include <algorithm>
#include <utility>

namespace zav {

using engine::post;

namespace {

enum Currency : uint8_t { kSophistication = 1, kGold };

constexpr int kNoChapter = 2343, kNoGroup = 2344, kNotBought = 2345, kNoRanking = 2346, kNoReward = 2347, kRewardTaken = 2348;

constexpr ResultToast kToasts[] = {
    {RebornController::kGroups, kAnyRefusal, kNoChapter, kWarningIcon},
    {RebornController::kGroup, kAnyRefusal, kNoGroup, kWarningIcon},
    {RebornController::kBuyBonus, kAnyRefusal, kNotBought, kWarningIcon},
    {RebornController::kRanking, kAnyRefusal, kNoRanking, kWarningIcon},
    {RebornController::kStarReward, kAnyRefusal, kNoReward, kWarningIcon},
    {RebornController::kStarReward, 0, kRewardTaken, kNewsIcon},
};

bool isReopening = false;  // the window waits for the groups of its last chapter

RebirthDataProxy& data() { return *RebirthDataProxy::getInstance(); }

Request requestFor(uint16_t code, const RebirthStage& stage)
{
    return request(code).u32(stage.chapterId).u32(stage.groupId).u8(stage.difficulty);
}

RebirthDataProxy::List readList(PacketReader& in)
{
    return in.list(in.u8(), [&] { return ProtocolRebirthInfo{.id = in.u32(), .stars = in.u8()}; });
}

ProtocolRebirthFightMsg readBattle(PacketReader& in, bool isRanked)
{
    return {.chapterId = isRanked ? in.u32() : 0,
            .groupId = isRanked ? in.u32() : 0,
            .reportId = in.u64(),
            .name = in.text(),
            .level = in.u8(),
            .power = in.u32()};
}

ProtocolRebirthGroupInfo readGroup(PacketReader& in, size_t battles)
{
    in.u32();  // of no use
    ProtocolRebirthGroupInfo group{
        .difficulty = in.u8(), .battles = in.list(battles, [&] { return readBattle(in, false); }), .isCleared = in.u8() == 1};
    for (RBuffInfo& bonus : group.bonuses) bonus = {.purchases = in.u8(), .value = in.u16()};
    if (battles > 0 && group.battles.back().reportId == 0) group.battles.clear();
    return group;
}

ProtocolRankInfos readRanking(PacketReader& in)
{
    ProtocolRankInfos ranking{.difficulty = in.u8(), .entries = in.list(in.u8(), [&] { return readBattle(in, true); })};
    std::ranges::stable_sort(ranking.entries, std::ranges::greater(),
                             [](const ProtocolRebirthFightMsg& entry) { return std::pair(entry.chapterId, entry.groupId); });
    return ranking;
}

void onChapters(PacketReader& in)
{
    in.u32();  // of no use
    const ProtocolRebirthNumInfo stars{.stars = int16_t(in.u16()), .isRewardTaken = in.flag()};
    data().setChapters(readList(in));
    post(kRebirthStarsTold, stars);
    if (data().getSelectedChapterId() == 0) post(kRebirthChaptersTold);
}

}  // namespace

void RebornController::openMainView(int mode)
{
    if (RebirthView::live()) return;
    PopUpManager::addPopUp(engine::make<RebirthView>());
    if (mode != kAtLastChapter) data().setCharpterId(0);
    CmdChapters();
    isReopening = data().getSelectedChapterId() != 0;
    if (isReopening) request(kGroups).u32(data().getSelectedChapterId()).send();
}

void RebornController::protocolHandler(NetPacket* packet)
{
    PacketReader in(*packet);
    const uint16_t code = packet->opcode();
    if (code == kChapters) return onChapters(in);

    const bool wasReopening = code == kGroups && std::exchange(isReopening, false);
    if (toastResult(kToasts, code, in.result())) {
        if (code == kGroups) data().setCharpterId(0);
        if (wasReopening) post(kRebirthChaptersTold);
        return;
    }
    switch (code) {
        case kGroups:
            data().setGroups(readList(in));
            return post(kRebirthGroupsTold);
        case kGroup:
            return post(kRebirthGroupTold, readGroup(in, 2));
        case kBuyBonus:
            return post(kRebirthBonusBought, readGroup(in, 0));
        case kRanking:
            return post(kRebirthRankingTold, readRanking(in));
        case kStarReward:
            return post(kRebirthRewardTaken);
    }
}

void RebornController::clearData()
{
    isReopening = false;
    data() = {};
}

void RebornController::CmdChapters() { request(kChapters).send(); }

void RebornController::CmdGroups(uint32_t chapterId)
{
    if (request(kGroups).u32(chapterId).sendOnce()) data().setCharpterId(chapterId);
}

void RebornController::CmdGroup(const RebirthStage& stage) { requestFor(kGroup, stage).send(); }

void RebornController::CmdBuyBonus(const RebirthStage& stage, std::optional<RFightBuffType> bonus)
{
    requestFor(kBuyBonus, stage).u8(bonus ? kGold : kSophistication).u8(bonus ? *bonus + 1 : 0).sendCalmly();
}

void RebornController::CmdRanking(uint8_t difficulty) { request(kRanking).u8(difficulty).send(); }

void RebornController::CmdStarReward() { request(kStarReward).sendOnce(); }

}  // namespace zav
