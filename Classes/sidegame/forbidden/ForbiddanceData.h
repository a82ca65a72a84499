#pragma once
// The forbidden art: on up to eight positions of a reel the player forms seals, with a partner for experience or with his own
// blood for silver, and harvests them; then the position cools down. This keeps what the server told last, sends the requests
// and posts what the replies say. Positions count from 1.
#include "core/data/Deadline.h"

#include <string_view>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;

enum class SealKind : uint8_t { experience = 1, money };
inline constexpr int kSealPositions = 8, kTopSealLevel = 5, kTopSealQuality = 3;

struct JIEYING_INFO {  // a seal
    enum State : uint8_t { offered = 1, formed };
    uint8_t id;
    SealKind kind;
    uint8_t level;
    State state;
    static JIEYING_INFO read(PacketReader& in);
};

struct YINGWEI_INFO {  // a position
    enum State : uint8_t { forSale = 1, free, planted, cooling };
    uint8_t siteId, quality;
    State state;
    uint32_t value;  // planted: the seal's id
    Deadline cooldown = {};
    static YINGWEI_INFO read(PacketReader& in);
};

struct SealHarvest {
    uint8_t position, sealId;
    uint32_t amount;
};

inline constexpr std::string_view kReelTold = "forbidden art told";
inline constexpr std::string_view kReelOutdated = "forbidden art outdated";  // a position was bought or raised
inline constexpr std::string_view kSealStockChanged = "offered seals or blood pills changed";
inline constexpr std::string_view kSealChoiceAnswered = "planting or raising answered";  // also when it was refused
inline constexpr std::string_view kSealsPlanted = "seals planted";                       // a std::vector<YINGWEI_INFO>
inline constexpr std::string_view kSealHarvested = "seal harvested";                     // a SealHarvest

class ForbiddanceData {
public:
    enum Code : uint16_t { kInfo = 500, kUnseal, kHarvest, kRaise, kTop, kRefresh, kPlant, kBatch, kBuyPill };

    std::vector<JIEYING_INFO> mudras;
    std::vector<YINGWEI_INFO> positions;
    uint8_t bloodPillCount = 0, bloodPillsBought = 0, refreshCount = 0;
    uint32_t lastPlantedPartnerId = 0;

    const YINGWEI_INFO* position(int number) const;
    const JIEYING_INFO* offeredSeal(SealKind kind) const;
    const JIEYING_INFO* formedSeal(uint32_t id) const;
    std::vector<YINGWEI_INFO> batchPositions(SealKind kind) const;  // the free ones; for money, one for each blood pill
    uint32_t batchPrice(SealKind kind) const;
    uint32_t bloodPrice() const;
    uint32_t refreshPrice() const;

    void CmdForbiddanceInfo();  // its reply opens the window, unless that is open now
    void CmdUnsealPos();
    void CmdRewardSeal(uint8_t position);
    void CmdLevelupSealPos(uint8_t position);
    void CmdTopSealLevel(uint8_t sealId);
    void CmdRefreshSeal(uint8_t sealId);
    void CmdSetSeal(uint32_t partnerId, uint8_t position, uint8_t sealId);
    void CmdBatchSeal(SealKind kind, uint32_t partnerId);
    void CmdBuyBloodPill();

    void OnPacket(NetPacket* packet);

private:
    void OnForbiddanceInfo(PacketReader& in);
    void OnSuccess(PacketReader& in, Code code);
    void OnSealLevel(PacketReader& in, bool wasRefresh);
    void OnBuyBloodPill(PacketReader& in);

    uint8_t toldBloodPrice_ = 0;  // by the last purchase
};

extern ForbiddanceData g_ForbiddanceData;

bool isSealKindOpen(SealKind kind);  // at the hero's level
uint64_t sealIncome(SealKind kind, int level, uint32_t bonusPercent = 0);
uint32_t bonusOf(const YINGWEI_INFO& position);  // percent

}  // namespace zav
