#pragma once
// The boss map. Its controller reads these packets itself; send() is false without a connection, and while the last one waits.
#include "Net/PacketIo.h"
#include "core/data/Deadline.h"

namespace zav {

struct RankInfo {
    uint8_t rank = 0;  // 0: not in the ranking
    uint64_t playerId = 0;
    std::string name = {};
    uint32_t damage = 0;
    uint16_t percent = 0;  // of his hit points, in hundredths of a percent
    static std::vector<RankInfo> readList(PacketReader& in)
    {
        return in.list(in.u8(), [&] {
            return RankInfo{.rank = in.u8(), .playerId = in.u64(), .name = in.text(), .damage = in.u32(), .percent = in.u16()};
        });
    }
};

struct PSVRBossMapInfo {
    static constexpr uint16_t code = 510;
    uint32_t bossId = 0;  // his NPC
    uint32_t hp = 0, maxHp = 0;
    uint16_t playerCount = 0;
    Deadline leftTime = {};  // until he may be attacked
    std::vector<RankInfo> ranks = {};
    uint8_t buffLevel = 0;  // how far the hero is inspired
    bool autoFight = false;
    Deadline rebornTime = {};  // until the hero may attack again
    uint8_t circleCount = 0;   // paid rebirths left
    static PSVRBossMapInfo read(PacketReader& in)
    {
        return {.bossId = in.u32(),
                .hp = in.u32(),
                .maxHp = in.u32(),
                .playerCount = in.u16(),
                .leftTime = Deadline::in(in.u32()),
                .ranks = RankInfo::readList(in),
                .buffLevel = in.u8(),
                .autoFight = in.u8() == 1,
                .rebornTime = Deadline::in(in.u32()),
                .circleCount = in.u8()};
    }
};
using BossWorldInfo = PSVRBossMapInfo;  // as the later messages change it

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
    std::vector<RankInfo> ranks;
    static PSVRBossRankChange read(PacketReader& in) { return {RankInfo::readList(in)}; }
};

struct PBossAutoFight {
    static constexpr uint16_t code = 514;
    uint16_t result = 0;
    static PBossAutoFight read(PacketReader& in) { return {in.result()}; }
    static bool send() { return request(code).sendOnce(); }
};

struct PBossCircleBorn {  // revives at once
    static constexpr uint16_t code = 515;
    uint16_t result = 0;
    uint8_t revivesLeft = 0;
    static PBossCircleBorn read(PacketReader& in) { return {.result = in.result(), .revivesLeft = in.u8()}; }
    static bool send() { return request(code).sendOnce(); }
};

struct PBossInspire {
    static constexpr uint16_t code = 516;
    enum Kind : uint8_t { forInsight = 1, forGold };
    uint16_t result = 0;
    uint8_t level = 0;
    static PBossInspire read(PacketReader& in) { return {.result = in.result(), .level = in.u8()}; }
    static bool send(Kind kind) { return request(code).u8(kind).sendSteadily(); }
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
