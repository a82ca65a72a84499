#include "sidegame/beastcards/CardGamble.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sidegame/beastcards/TailMonsterTemplateMgr.h"

#include <algorithm>
#include <tuple>

namespace zav {

using engine::post;

CardGamble g_TailMonster;

namespace {

constexpr int kFreeFlips = 9;
constexpr int kNeedsVip = 1588, kTooLittleGold = 1589, kBought = 12527;

constexpr ResultToast kToasts[] = {
    {CardGamble::kStart, 1593, 2508},
    {CardGamble::kFlip, 1592, 2509},
    {CardGamble::kBuyRun, 1594, 2510},
    {CardGamble::kRaiseStage, 1590, 12567},
    {CardGamble::kRaiseStage, 1591, 2511},
    {CardGamble::kBuyRun, 0, kBought, kNewsIcon},
    {CardGamble::kBuyFlips, 0, kBought, kNewsIcon},
    {CardGamble::kStart, kAnyRefusal, kSilent},
    {CardGamble::kEnd, kAnyRefusal, kSilent},
    {CardGamble::kFlip, kNeedsVip, kSilent},
    {kAnyCode, kNeedsVip, 1004},
    {kAnyCode, kTooLittleGold, 1006},
};

SealResult readResult(PacketReader& in) { return {in.u32(), in.u32(), in.u32(), in.u32()}; }
std::optional<SealResult> readResultUnless(bool goesOn, PacketReader& in)
{
    return goesOn ? std::nullopt : std::optional(readResult(in));
}
TailCard readCard(PacketReader& in) { return {.index = in.u8(), .opened = in.flag(), .value = in.u32()}; }

void onStageRaised(PacketReader& in)
{
    PlayerPartner* partner = g_PartnerSystem.getPartner(in.u32());
    if (!partner) return;
    partner->tailPowerStage = in.u8();
    post(kPartnerChanged, partner->id);
}

const TailMonsterPowerTemplate* stageOf(uint32_t partnerId, uint32_t ahead = 0)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    return partner ? g_TailMonsterPowerTemplateMgr.GetTailMonPowerTpl(partner->tailPowerStage + ahead) : nullptr;
}

}  // namespace

TailMonster TailMonster::dealt(uint8_t id)
{
    TailMonster beast{id};
    for (uint8_t index = 1; index <= id + 1; ++index) beast.cards.push_back({index});
    return beast;
}

// --- requests

void CardGamble::CmdStartSeal()
{
    if (!isRunning) request(kStart).sendOnce();
}

void CardGamble::CmdEndSeal()
{
    if (isRunning) request(kEnd).sendOnce();
}

void CardGamble::CmdOpenCard(uint8_t index, bool paid)
{
    const TailCard* card = monster.getTailCard(index);
    if (card && !card->opened) request(kFlip).u8(monster.id).u8(index).u8(paid).sendSteadily();
}

void CardGamble::CmdGoldSeal() { request(kGoldSeal).u8(monster.id).sendCalmly(); }
void CardGamble::CmdGoldBuySealNum() { request(kBuyRun).sendOnce(); }
void CardGamble::CmdGoldBuyOpenCardNum() { request(kBuyFlips).sendOnce(); }
void CardGamble::CmdPowerStageLvlup(uint32_t partnerId) { request(kRaiseStage).u32(partnerId).sendOnce(); }
void CardGamble::CmdAskTailMonsterData() { request(kData).send(); }

// --- the partners' stages

std::string CardGamble::GetTailMonsterStageShow(uint32_t partnerId) const
{
    const auto* stage = stageOf(partnerId);
    return stage ? stage->name : "";
}

engine::Color CardGamble::GetTailMonsterStageShowColor(uint32_t partnerId) const
{
    const auto* stage = stageOf(partnerId);
    return stage && stage->quality <= 4 ? getColorByQuality(int(stage->quality) + 1) : engine::kWhite;
}

bool CardGamble::IsLvlupStageEnable(uint32_t partnerId) const
{
    const auto* next = stageOf(partnerId, 1);
    return next && hero().level >= next->partnerlevel && hero().tailMonsterPower >= next->consumepower;
}

// --- replies

void CardGamble::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    const uint16_t code = packet->opcode();
    if (code == kData) return OnAskTailMonsterData(in);
    if (const uint16_t refusal = in.result()) {
        toastResult(kToasts, code, refusal);
        return;
    }
    switch (code) {
        case kStart:
            OnStartCoverSealRet(in);
            break;
        case kEnd:
            leaveBeast(readResult(in));
            post(kRunGivenUp);
            break;
        case kFlip:
            OnOpenCardRet(in);
            break;
        case kGoldSeal:
            OnGoldSealRet(in);
            break;
        case kBuyRun:
            std::tie(buySealNum, remainSealNum) = std::pair{in.u8(), in.u8()};
            break;
        case kBuyFlips:
            std::tie(buyOpenNum, remainOpenNum) = std::pair{in.i32(), in.i32()};
            break;
        case kRaiseStage:
            onStageRaised(in);
            break;
    }
    post(kCardCountsChanged);
    toastResult(kToasts, code, 0);
}

void CardGamble::OnStartCoverSealRet(PacketReader& in)
{
    remainSealNum = in.u8();
    remainOpenNum = kFreeFlips;
    isRunning = true;
    monster = TailMonster::dealt(1);
    post(kRunBegun);
}

void CardGamble::OnOpenCardRet(PacketReader& in)
{
    const int32_t freeFlips = in.i32(), boughtFlips = in.i32();
    const bool goesOn = in.flag(), isSealed = in.u8() == 1;
    const uint8_t beast = in.u8();
    CardFlip flip{.card = readCard(in), .prizeKind = in.u8(), .prize = in.u32()};
    const auto endOfRun = readResultUnless(goesOn, in);
    if (beast != monster.id) return CmdAskTailMonsterData();

    flip.wasLastFree = remainOpenNum > 0 && freeFlips <= 0;
    remainOpenNum = freeFlips;
    buyOpenNum = boughtFlips;
    if (isSealed || endOfRun) {
        flip.sealedBeast = monster.id;
        flip.card.value = 0;
        leaveBeast(endOfRun);
    } else if (TailCard* card = monster.getTailCard(flip.card.index)) {
        *card = flip.card;
    }
    post(kCardFlipped, flip);
}

void CardGamble::OnGoldSealRet(PacketReader& in)
{
    in.u8();  // of no use
    leaveBeast(readResultUnless(in.flag(), in));
    post(kBeastSealedByGold);
}

void CardGamble::leaveBeast(const std::optional<SealResult>& endOfRun)
{
    isRunning = !endOfRun;
    if (endOfRun) {
        sealResult = *endOfRun;
    } else {
        monster.SetNextMonster();
        monster = TailMonster::dealt(monster.id);
    }
}

void CardGamble::OnAskTailMonsterData(PacketReader& in)
{
    const bool goes = in.flag();
    TailMonster beast{.id = std::min(in.u8(), TailMonster::kLast), .cards = in.list(in.u8(), [&] { return readCard(in); })};
    const int32_t runs = in.i32(), freeFlips = in.i32(), boughtRuns = in.i32(), boughtFlips = in.i32();

    dataReceived = true;
    isRunning = goes;
    monster = std::move(beast);
    remainSealNum = uint8_t(runs);
    remainOpenNum = freeFlips;
    buySealNum = uint8_t(boughtRuns);
    buyOpenNum = boughtFlips;
    post(kCardsTold);
    post(kCardCountsChanged);
}

}  // namespace zav
