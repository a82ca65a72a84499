#pragma once
// The boss map. Its controller reads these packets itself; send() is false when there is no connection.
#include "Net/PacketIo.h"

namespace zav {

struct BossRank {
    uint8_t rank = 0;  // 0: not in the ranking
    uint64_t playerId = 0;
    std::string name = {};
    uint32_t damage = 0;
    uint16_t share = 0;  // of all damage, in hundredths of a percent
    static std::vector<BossRank> readList(PacketReader& in)
    {
        return in.list(in.u8(), [&] {
            return BossRank{.rank = in.u8(), .playerId = in.u64(), .name = in.text(), .damage = in.u32(), .share = in.u16()};
        });
    }
};

struct PSVRBossMapInfo {
    static constexpr uint16_t code = 510;
    uint32_t bossNpcId = 0;
    uint32_t hitPoints = 0, maxHitPoints = 0;
    uint16_t players = 0;
    uint32_t secondsToFight = 0;
    std::vector<BossRank> ranks;
    uint8_t inspireLevel = 0;
    bool autoFight = false;
    uint32_t secondsToRevive = 0;  // 0 = the hero is not dead
    uint8_t revivesLeft = 0;       // at once
    static PSVRBossMapInfo read(PacketReader& in)
    {
        return {.bossNpcId = in.u32(),
                .hitPoints = in.u32(),
                .maxHitPoints = in.u32(),
                .players = in.u16(),
                .secondsToFight = in.u32(),
                .ranks = BossRank::readList(in),
                .inspireLevel = in.u8(),
                .autoFight = in.u8() == 1,
                .secondsToRevive = in.u32(),
                .revivesLeft = in.u8()};
    }
};

struct PSVRBossPlayerNumChange {
    static constexpr uint16_t code = 511;
    uint16_t players = 0;
    static PSVRBossPlayerNumChange read(PacketReader& in) { return {in.u16()}; }
};

struct PSVRBossHPChange {
    static constexpr uint16_t code = 512;
    uint32_t hitPoints = 0, maxHitPoints = 0;
    static PSVRBossHPChange read(PacketReader& in) { return {.hitPoints = in.u32(), .maxHitPoints = in.u32()}; }
};

struct PSVRBossRankChange {
    static constexpr uint16_t code = 513;
    std::vector<BossRank> ranks;
    static PSVRBossRankChange read(PacketReader& in) { return {BossRank::readList(in)}; }
};

struct PBossAutoFight {
    static constexpr uint16_t code = 514;
    uint16_t result = 0;
    static PBossAutoFight read(PacketReader& in) { return {in.result()}; }
    static bool send() { return request(code).send(); }
};

struct PBossCircleBorn {  // revives at once
    static constexpr uint16_t code = 515;
    uint16_t result = 0;
    uint8_t revivesLeft = 0;
    static PBossCircleBorn read(PacketReader& in) { return {.result = in.result(), .revivesLeft = in.u8()}; }
    static bool send() { return request(code).send(); }
};

struct PBossInspire {
    static constexpr uint16_t code = 516;
    uint16_t result = 0;
    uint8_t level = 0;
    static PBossInspire read(PacketReader& in) { return {.result = in.result(), .level = in.u8()}; }
    static bool send(uint8_t kind) { return request(code).u8(kind).send(); }  // 1 or 2, each with its price
};

struct PSVRBossFightTip {  // what the last attack brought
    static constexpr uint16_t code = 517;
    uint32_t value1 = 0, value2 = 0, value3 = 0;
    uint32_t itemId = 0;
    uint8_t itemCount = 0;
    static PSVRBossFightTip read(PacketReader& in)
    {
        return {.value1 = in.u32(), .value2 = in.u32(), .value3 = in.u32(), .itemId = in.u32(), .itemCount = in.u8()};
    }
};

struct PSVRBossClose {
    static constexpr uint16_t code = 518;
    uint8_t value = 0;
    static PSVRBossClose read(PacketReader& in) { return {in.u8()}; }
};

}  // namespace zav
