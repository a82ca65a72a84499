#pragma once
// The two board games, gem road and ninja road. Their controllers read these packets themselves; send() is false when
// nothing goes out.
#include "Net/messages/Rewards.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <set>

namespace zav {

// --- gem road
struct PSVRGemRoadInfo {
    static constexpr uint16_t code = 920;
    uint8_t freeMoves = 0, goldMoves = 0;  // left
    std::vector<uint8_t> cards;            // in hand, each worth so many steps
    uint8_t square = 0;
    uint8_t steps = 0;  // still to walk
    static PSVRGemRoadInfo read(PacketReader& in)
    {
        return {.freeMoves = in.u8(),
                .goldMoves = in.u8(),
                .cards = in.list(in.u8(), [&] { return in.u8(); }),
                .square = in.u8(),
                .steps = in.u8()};
    }
};

struct PGemDrawCard {
    static constexpr uint16_t code = 921;
    uint16_t result = 0;
    uint8_t freeMoves = 0;
    std::vector<uint8_t> cards;  // the whole new hand
    static PGemDrawCard read(PacketReader& in)
    {
        return {.result = in.result(), .freeMoves = in.u8(), .cards = in.list(in.u8(), [&] { return in.u8(); })};
    }
    static bool send() { return request(code).sendOnce(); }
};

struct PGemUseCard {
    static constexpr uint16_t code = 922;
    uint16_t result = 0;
    uint8_t mode = 0;       // 0 a card of the hand, 1 for gold
    uint8_t movesLeft = 0;  // of that mode
    uint8_t steps = 0;      // to walk
    static PGemUseCard read(PacketReader& in)
    {
        return {.result = in.result(), .mode = in.u8(), .movesLeft = in.u8(), .steps = in.u8()};
    }
    static bool send(uint8_t mode, uint8_t steps)
    {
        engine::log(mode == 0 ? "选择免费模式 走%d步" : "选择金币模式 走%d步", steps);
        return request(code).u8(mode).u8(steps).sendOnce();
    }
};

struct PGemTrigger {  // what waits on the square that the walk ended on
    static constexpr uint16_t code = 923;
    uint16_t result = 0;
    std::vector<RewardVO> rewards;
    uint8_t steps = 0;  // further ones; 0 = the move ends
    static PGemTrigger read(PacketReader& in)
    {
        return {.result = in.result(),
                .rewards = in.list(in.u8(), [&] { return RewardVO{.type = in.u8(), .value = in.u32(), .count = in.u32()}; }),
                .steps = in.u8()};
    }
    static bool send(uint8_t square)  // 0 past the last one
    {
        engine::log("发送触发协议，序号 %d", square);
        return request(code).u8(square).send();
    }
};

// --- ninja road
struct RankItemData {
    uint8_t rank = 0;  // 0: not in the ranking
    uint64_t playerId = 0;
    std::string name = {};
    uint32_t score = 0;
    static std::vector<RankItemData> readList(PacketReader& in)
    {
        auto ranking = in.list(
            in.u8(), [&] { return RankItemData{.rank = in.u8(), .playerId = in.u64(), .name = in.text(), .score = in.u32()}; });
        std::ranges::stable_sort(ranking, {}, [](const RankItemData& one) { return one.rank == 0 ? 256 : one.rank; });
        return ranking;
    }
};

struct PSVRNinjiaRoldInfo {
    static constexpr uint16_t code = 617;
    uint8_t throwsLeft = 0;
    uint32_t score = 0, bestScore = 0;
    uint32_t contribution = 0;  // a throw needs a minimum of it
    uint8_t square = 0;
    std::set<uint8_t> visited;  // squares
    std::vector<RankItemData> ranks;
    static PSVRNinjiaRoldInfo read(PacketReader& in)
    {
        PSVRNinjiaRoldInfo info{
            .throwsLeft = in.u8(), .score = in.u32(), .bestScore = in.u32(), .contribution = in.u32(), .square = in.u8()};
        for (int left = in.u8(); left > 0; --left) info.visited.insert(in.u8());
        info.ranks = RankItemData::readList(in);
        return info;
    }
};

struct PCastdice {
    static constexpr uint16_t code = 618;
    uint16_t result = 0;
    uint8_t throwsLeft = 0;
    uint8_t points = 0;
    uint8_t square = 0;
    uint32_t contribution = 0;
    static PCastdice read(PacketReader& in)
    {
        return {.result = in.result(), .throwsLeft = in.u8(), .points = in.u8(), .square = in.u8(), .contribution = in.u32()};
    }
    static bool send() { return request(code).sendOnce(); }
};

struct PFamilyTriggerEvent {
    static constexpr uint16_t code = 619;
    uint16_t result = 0;
    uint32_t score = 0, bestScore = 0;
    uint8_t square = 0;  // after the event: further on or back
    bool showsRewards = false;
    std::vector<RewardVO> rewards;
    static PFamilyTriggerEvent read(PacketReader& in)
    {
        return {.result = in.result(),
                .score = in.u32(),
                .bestScore = in.u32(),
                .square = in.u8(),
                .showsRewards = in.u8() == 1,
                .rewards = Util::parseRewards(in)};
    }
    static bool send(uint8_t square) { return request(code).u8(square).send(); }
};

struct PNinjiaRoldRankChange {
    static constexpr uint16_t code = 620;
    std::vector<RankItemData> ranks;
    static PNinjiaRoldRankChange read(PacketReader& in) { return {RankItemData::readList(in)}; }
};

struct PFamilyScoreInfo {
    static constexpr uint16_t code = 621;
    uint16_t result = 0;
    uint8_t level = 0;   // of the guild
    uint32_t count = 0;  // of the guild
    std::vector<RankItemData> ranks;
    static PFamilyScoreInfo read(PacketReader& in)
    {
        return {.result = in.result(), .level = in.u8(), .count = in.u32(), .ranks = RankItemData::readList(in)};
    }
    static bool send() { return request(code).look(); }
};

}  // namespace zav
