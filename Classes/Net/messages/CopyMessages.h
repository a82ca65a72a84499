#pragma once
// Dungeon copies and their boxes, tasks, and the formation. send() is false when nothing goes out.
#include "Net/messages/Rewards.h"
#include "core/data/Records.h"
#include "engine/base/Log.h"

#include <array>

namespace zav {

// --- dungeon copies
struct PGetCopyInfo {  // the copies of a town
    static constexpr uint16_t code = 20;
    uint16_t result = 0;
    uint32_t cityMapId = 0;
    uint8_t type = 0;  // 0 ordinary, 1 elite
    std::vector<MapCopyVO> copies;
    uint8_t resetsUsed = 0;
    static PGetCopyInfo read(PacketReader& in)
    {
        return {
            .result = in.result(),
            .cityMapId = in.u32(),
            .type = in.u8(),
            .copies = in.list(in.u8(), [&] { return MapCopyVO{.copyId = in.u32(), .star = in.u8(), .remainCount = in.u8()}; }),
            .resetsUsed = in.u8()};
    }
    static bool send(uint32_t cityMapId, uint8_t type) { return request(code).u32(cityMapId).u8(type).send(); }
};

struct PQuitMapCopy {  // leaves the copy; the hero is put back on a map
    static constexpr uint16_t code = 21;
    uint16_t result = 0;
    uint32_t mapId = 0;
    uint16_t x = 0, y = 0;
    static PQuitMapCopy read(PacketReader& in)
    {
        return {.result = in.result(), .mapId = in.u32(), .x = in.u16(), .y = in.u16()};
    }
    static bool send()
    {
        engine::log("发送退出副本协议");
        return request(code).sendOnce();
    }
};

struct PSVRCopyScore {
    static constexpr uint16_t code = 22;
    uint8_t attackScore = 0, defenceScore = 0;  // up to 50 each
    uint32_t experience = 0;                    // of each partner in the formation
    uint32_t bonus = 0;                         // above 0: each partner shows a mark
    uint32_t extra = 0;                         // above 0: a line of its own
    uint8_t grade = 0;
    static PSVRCopyScore read(PacketReader& in)
    {
        return {.attackScore = in.u8(),
                .defenceScore = in.u8(),
                .experience = in.u32(),
                .bonus = in.u32(),
                .extra = in.u32(),
                .grade = in.u8()};
    }
};

struct PRaidCopy {  // sweeps a copy several times
    static constexpr uint16_t code = 26;
    uint16_t result = 0;
    uint8_t runs = 0;  // to come
    static PRaidCopy read(PacketReader& in) { return {.result = in.result(), .runs = in.u8()}; }
    static bool send(uint8_t mode, uint32_t copyId, uint8_t runs, uint8_t option)
    {
        return request(code).u8(mode).u32(copyId).u8(runs).u8(option).sendCalmly();
    }
};

struct PSVRRaidCopy {  // a sweep is done
    static constexpr uint16_t code = 27;
    uint16_t result = 0;
    uint8_t runs = 0;     // done
    uint32_t copyId = 0;  // 0: the sweeping is over
    std::vector<RewardVO> rewards;
    static PSVRRaidCopy read(PacketReader& in)
    {
        PSVRRaidCopy raid{.result = in.result(), .runs = in.u8(), .copyId = in.u32()};
        if (raid.copyId == 0) return raid;
        in.u8();
        in.u32();
        raid.rewards = Util::parseRewards(in);
        for (const RewardVO& more : Util::parseRewards(in)) raid.rewards.push_back(more);
        return raid;
    }
};

struct PRaidStopCopy {
    static constexpr uint16_t code = 28;
    uint16_t result = 0;
    static PRaidStopCopy read(PacketReader& in) { return {in.result()}; }
    static bool send() { return request(code).send(); }
};

struct PResetCopyNum {  // fresh entries for the copies of a town
    static constexpr uint16_t code = 29;
    struct Left {
        uint32_t copyId = 0;
        uint8_t entries = 0;
    };
    uint16_t result = 0;
    std::vector<Left> copies;
    uint32_t unused = 0;
    uint8_t resetsUsed = 0;
    static PResetCopyNum read(PacketReader& in)
    {
        return {.result = in.result(),
                .copies = in.list(in.u8(), [&] { return Left{.copyId = in.u32(), .entries = in.u8()}; }),
                .unused = in.u32(),
                .resetsUsed = in.u8()};
    }
    static bool send(uint32_t mapId) { return request(code).u32(mapId).sendCalmly(); }
};

// --- boxes
struct PSVRBoxAppear {
    static constexpr uint16_t code = 60;
    uint32_t boxId = 0;
    uint16_t x = 0, y = 0;
    uint32_t value = 0;
    std::vector<RewardVO> rewards;
    static PSVRBoxAppear read(PacketReader& in)
    {
        return {.boxId = in.u32(), .x = in.u16(), .y = in.u16(), .value = in.u32(), .rewards = Util::parseRewards(in, true)};
    }
};

struct PSVRBoxDisappear {
    static constexpr uint16_t code = 61;
    uint32_t boxId = 0;
    static PSVRBoxDisappear read(PacketReader& in) { return {in.u32()}; }
};

struct PPickBoxItem {
    static constexpr uint16_t code = 62;
    uint16_t result = 0;
    static PPickBoxItem read(PacketReader& in) { return {in.result()}; }
    static bool send(uint32_t boxId) { return request(code).u32(boxId).send(); }
};

// --- tasks
struct PSVRTaskUpdate {
    static constexpr uint16_t code = 59;
    TaskVO task;
    static TaskVO readTask(PacketReader& in) { return {.taskId = in.u32(), .state = in.u8(), .progress = in.u32()}; }
    static PSVRTaskUpdate read(PacketReader& in) { return {readTask(in)}; }
};

struct PSVRTaskList {
    static constexpr uint16_t code = 55;
    std::vector<TaskVO> tasks;
    static PSVRTaskList read(PacketReader& in)
    {
        return {in.list(in.u8(), [&] { return PSVRTaskUpdate::readTask(in); })};
    }
};

template <uint16_t opcode>
struct TaskAtNpc {  // a task taken from an NPC, or rewarded by one
    static constexpr uint16_t code = opcode;
    uint16_t result = 0;
    uint32_t taskId = 0;
    uint64_t npcId = 0;
    static TaskAtNpc read(PacketReader& in) { return {.result = in.result(), .taskId = in.u32(), .npcId = in.u64()}; }
    static bool send(uint32_t taskId, uint64_t npcId) { return request(code).u32(taskId).u64(npcId).send(); }
};
using PTakeTask = TaskAtNpc<56>;
using PRewardTask = TaskAtNpc<57>;

struct PCancelTask {
    static constexpr uint16_t code = 58;
    uint16_t result = 0;
    uint32_t taskId = 0;
    static PCancelTask read(PacketReader& in) { return {.result = in.result(), .taskId = in.u32()}; }
    static bool send(uint32_t taskId) { return request(code).u32(taskId).send(); }
};

// --- the formation
struct PPhalanxList {
    static constexpr uint16_t code = 80;
    struct Place {
        uint8_t kind = 0;
        uint32_t partnerId = 0;  // 0 = empty
    };
    uint8_t defaultId = 0;
    uint8_t count = 0;  // whatever it says, one formation follows; with 0 none
    uint8_t id = 0, level = 0;
    std::array<Place, 9> places;
    static PPhalanxList read(PacketReader& in)
    {
        PPhalanxList list{.defaultId = in.u8(), .count = in.u8()};
        if (list.count == 0) return list;
        list.id = in.u8();
        list.level = in.u8();
        for (Place& place : list.places) place = {.kind = in.u8(), .partnerId = in.u32()};
        return list;
    }
};

}  // namespace zav
