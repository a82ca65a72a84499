#include "sidegame/forbidden/ForbiddanceData.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/Host.h"
#include "engine/base/Notifications.h"
#include "sidegame/forbidden/ForbiddanceMainLayer.h"

#include <algorithm>
#include <utility>

namespace zav {

using engine::post;

ForbiddanceData g_ForbiddanceData;

namespace {

constexpr uint32_t kHighestRefreshPrice = 200;
constexpr int kUnknownReply = 12255, kRaised = 12256, kNotRaised = 12257, kPlanted = 12258, kNotPlanted = 12259,
              kBought = 12261, kNotBought = 12262;

constexpr ResultToast kToasts[] = {
    {ForbiddanceData::kRaise, 0, kRaised, kNewsIcon},   {ForbiddanceData::kRaise, kAnyRefusal, kNotRaised},
    {ForbiddanceData::kPlant, 0, kPlanted, kNewsIcon},  {ForbiddanceData::kPlant, kAnyRefusal, kNotPlanted},
    {ForbiddanceData::kBatch, 0, kPlanted, kNewsIcon},  {ForbiddanceData::kBatch, kAnyRefusal, kNotPlanted},
    {ForbiddanceData::kBuyPill, 0, kBought, kNewsIcon}, {ForbiddanceData::kBuyPill, kAnyRefusal, kNotBought},
};

void skip(PacketReader& in, int bytes)
{
    while (bytes-- > 0) in.u8();
}

SealHarvest readHarvest(PacketReader& in)
{
    const YINGWEI_INFO position = YINGWEI_INFO::read(in);
    const SealHarvest harvest{.position = position.siteId, .sealId = in.u8(), .amount = in.u32()};
    skip(in, 1);
    return harvest;
}

std::vector<YINGWEI_INFO> readPlanting(PacketReader& in)
{
    const YINGWEI_INFO position = YINGWEI_INFO::read(in);
    JIEYING_INFO::read(in);
    skip(in, 3);
    return {position};
}

std::vector<YINGWEI_INFO> readBatch(PacketReader& in)
{
    auto positions = in.list(in.u8(), [&] {
        JIEYING_INFO::read(in);
        return YINGWEI_INFO::read(in);
    });
    skip(in, 1);
    return positions;
}

}  // namespace

JIEYING_INFO JIEYING_INFO::read(PacketReader& in)
{
    JIEYING_INFO seal{.id = in.u8(), .kind = SealKind(in.u8()), .level = in.u8(), .state = {}};
    skip(in, 4);
    seal.state = State(in.u8());
    skip(in, 4);
    return seal;
}

YINGWEI_INFO YINGWEI_INFO::read(PacketReader& in)
{
    YINGWEI_INFO position{.siteId = in.u8(), .quality = in.u8(), .state = State(in.u8()), .value = in.u32()};
    if (position.state == cooling) position.cooldown = Deadline::in(std::max(position.value, 1u));
    return position;
}

bool isSealKindOpen(SealKind kind)
{
    const ConfigMudra* mudra = ConfigData::getMudra(uint8_t(kind));
    return mudra && hero().level >= mudra->oplevel;
}

uint64_t sealIncome(SealKind kind, int level, uint32_t bonusPercent)
{
    const auto reward = kind == SealKind::money ? ConfigData::getFceMoneyReward : ConfigData::getFceExpReward;
    return reward(uint8_t(hero().level), uint8_t(level), int(bonusPercent));
}

uint32_t bonusOf(const YINGWEI_INFO& position) { return ConfigData::getFceRewardAdd(position.siteId, position.quality); }

// --- questions

const YINGWEI_INFO* ForbiddanceData::position(int number) const
{
    return number >= 1 && number <= int(positions.size()) ? &positions[size_t(number - 1)] : nullptr;
}

const JIEYING_INFO* ForbiddanceData::offeredSeal(SealKind kind) const
{
    const auto seal = std::find_if(mudras.rbegin(), mudras.rend(),
                                   [&](const auto& one) { return one.state == JIEYING_INFO::offered && one.kind == kind; });
    return seal == mudras.rend() ? nullptr : &*seal;
}

const JIEYING_INFO* ForbiddanceData::formedSeal(uint32_t id) const
{
    for (const JIEYING_INFO& seal : mudras)
        if (seal.state == JIEYING_INFO::formed && seal.id == id) return &seal;
    return nullptr;
}

std::vector<YINGWEI_INFO> ForbiddanceData::batchPositions(SealKind kind) const
{
    std::vector<YINGWEI_INFO> found = positions;
    std::erase_if(found, [](const YINGWEI_INFO& one) { return one.state != YINGWEI_INFO::free || one.value != 0; });
    std::ranges::sort(found, {}, &YINGWEI_INFO::siteId);
    if (kind == SealKind::money && found.size() > bloodPillCount) found.resize(bloodPillCount);
    return found;
}

uint32_t ForbiddanceData::batchPrice(SealKind kind) const
{
    return uint32_t(batchPositions(kind).size()) * ConfigData::fceBaseConfig.onetouchfulluesdgold;
}

uint32_t ForbiddanceData::bloodPrice() const
{
    return toldBloodPrice_ ? toldBloodPrice_ : ConfigData::getBuyBloodPirce(uint8_t(bloodPillsBought + 1));
}

uint32_t ForbiddanceData::refreshPrice() const
{
    const uint32_t price = (refreshCount + 1u) * ConfigData::fceBaseConfig.refreshuesdgold;
    return price >= ConfigData::fceBaseConfig.topgold ? kHighestRefreshPrice : price;
}

// --- requests

void ForbiddanceData::CmdForbiddanceInfo()
{
    ForbiddanceMainLayer::live() ? Request(kInfo, 0).send() : Request(kInfo, 0).look();
}

void ForbiddanceData::CmdUnsealPos() { Request(kUnseal, 0).sendOnce(); }
void ForbiddanceData::CmdRewardSeal(uint8_t position) { Request(kHarvest, 0).u8(position).sendOnce(); }
void ForbiddanceData::CmdLevelupSealPos(uint8_t position) { Request(kRaise, 0).u8(position).sendOnce(); }
void ForbiddanceData::CmdTopSealLevel(uint8_t sealId) { Request(kTop, 0).u8(sealId).sendOnce(); }
void ForbiddanceData::CmdRefreshSeal(uint8_t sealId) { Request(kRefresh, 0).u8(sealId).sendCalmly(); }
void ForbiddanceData::CmdBuyBloodPill() { Request(kBuyPill, 0).sendOnce(); }

void ForbiddanceData::CmdSetSeal(uint32_t partnerId, uint8_t position, uint8_t sealId)
{
    Request(kPlant, 0).u32(partnerId).u8(position).u8(sealId).sendOnce();
}

void ForbiddanceData::CmdBatchSeal(SealKind kind, uint32_t partnerId)
{
    Request(kBatch, 0).u8(uint8_t(kind)).u32(partnerId).sendOnce();
}

// --- replies

void ForbiddanceData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    const uint16_t code = packet->opcode();
    if (code == kInfo) return OnForbiddanceInfo(in);

    const uint16_t result = in.result();
    if (result == 0) OnSuccess(in, Code(code));
    if (code == kRaise || code == kPlant || code == kBatch) post(kSealChoiceAnswered);
    toastResult(kToasts, code, result);
}

void ForbiddanceData::OnSuccess(PacketReader& in, Code code)
{
    switch (code) {
        case kUnseal:
        case kRaise:
            skip(in, code == kUnseal ? 8 : 2);  // the position, which the next state tells again
            return post(kReelOutdated);
        case kHarvest:
            return post(kSealHarvested, readHarvest(in));
        case kTop:
        case kRefresh:
            return OnSealLevel(in, code == kRefresh);
        case kPlant:
            return post(kSealsPlanted, readPlanting(in));
        case kBatch:
            return post(kSealsPlanted, readBatch(in));
        case kBuyPill:
            return OnBuyBloodPill(in);
        default:
            return engine::showMessage(text(kUnknownReply), "WARING");
    }
}

void ForbiddanceData::OnForbiddanceInfo(PacketReader& in)
{
    auto seals = in.list(in.u8(), [&] { return JIEYING_INFO::read(in); });
    auto places = in.list(in.u8(), [&] { return YINGWEI_INFO::read(in); });
    const uint8_t pills = in.u8(), bought = in.u8(), refreshes = in.u8();

    if (places.size() > kSealPositions) places.resize(kSealPositions);
    if (bought != bloodPillsBought) toldBloodPrice_ = 0;  // a new day
    mudras = std::move(seals);
    positions = std::move(places);
    bloodPillCount = pills;
    bloodPillsBought = bought;
    refreshCount = refreshes;
    post(kReelTold);
    if (isWished(kInfo)) ForbiddanceMainLayer::openOnce();
}

void ForbiddanceData::OnSealLevel(PacketReader& in, bool wasRefresh)
{
    const uint8_t id = in.u8(), level = in.u8();
    for (JIEYING_INFO& seal : mudras)
        if (seal.id == id) seal.level = level;
    if (wasRefresh) ++refreshCount;
    post(kSealStockChanged);
}

void ForbiddanceData::OnBuyBloodPill(PacketReader& in)
{
    bloodPillCount = in.u8();  // some may have recovered meanwhile
    toldBloodPrice_ = in.u8();
    ++bloodPillsBought;
    post(kSealStockChanged);
}

}  // namespace zav
