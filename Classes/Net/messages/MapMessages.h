#pragma once
// The shared map: switching maps, walking, who appears, moves and goes, attacking a monster, and what else the map scene hears.
// Read by the pump and posted; send() asks the server and is false when nothing goes out.
#include "Net/messages/BattleReport.h"
#include "core/data/Records.h"
#include "engine/base/Log.h"

#include <set>

namespace zav {

struct PSVRPropChange {  // properties of the hero: `second` is the property's number, `first` its value
    static constexpr uint16_t code = 10;
    std::vector<MObect> changes;
    static PSVRPropChange read(PacketReader& in)
    {
        return {in.list(in.u8(), [&] {
            const uint8_t property = in.u8();
            return MObect{.first = in.u32(), .second = property};
        })};
    }
};

struct PSwitchMap {
    static constexpr uint16_t code = 11;
    uint16_t result = 0;
    uint32_t mapId = 0;
    uint16_t x = 0, y = 0;  // where the hero stands, on the walking grid
    static PSwitchMap read(PacketReader& in)
    {
        return {.result = in.result(), .mapId = in.u32(), .x = in.u16(), .y = in.u16()};
    }
    static bool send(uint32_t mapId, uint32_t copyId = 0)  // a dungeon copy, or 0
    {
        engine::log("发送切换地图协议");
        return request(code).u32(mapId).u32(copyId).sendOnce();
    }
};

struct PPlayerMove {  // the hero reached a grid point on the way to its destination
    static constexpr uint16_t code = 12;
    uint8_t result = 0;
    static PPlayerMove read(PacketReader& in) { return {uint8_t(in.u16())}; }
    static bool send(uint16_t x, uint16_t y, uint16_t desX, uint16_t desY)
    {
        return request(code).u16(x).u16(y).u16(desX).u16(desY).send();
    }
};

// --- figures; of some counts only the low byte is meant
struct PSVRMove {
    static constexpr uint16_t code = 13;
    std::vector<RoleBaseVO> roles;
    static std::vector<RoleBaseVO> readMoves(PacketReader& in)
    {
        return in.list(uint8_t(in.u16()), [&] {
            return RoleBaseVO{.id = in.idText(), .posX = in.u16(), .posY = in.u16(), .desX = in.u16(), .desY = in.u16()};
        });
    }
    static PSVRMove read(PacketReader& in) { return {readMoves(in)}; }
};

struct PSVRPlayerAppear {
    static constexpr uint16_t code = 14;
    std::vector<RoleBaseVO> roles;
    static PSVRPlayerAppear read(PacketReader& in)
    {
        return {in.list(uint8_t(in.u16()), [&] {
            RoleBaseVO role{.id = in.idText(), .name = in.text()};
            role.templateId = in.u32();
            role.posX = in.u16();
            role.posY = in.u16();
            if (in.u8() == 1) role.actionState = 2;  // meditating
            role.familyName = in.text();
            return role;
        })};
    }
};

struct PSVRPlayerDisappear {
    static constexpr uint16_t code = 15;
    std::vector<std::string> ids;
    static PSVRPlayerDisappear read(PacketReader& in)
    {
        return {in.list(in.u16(), [&] { return in.idText(); })};
    }
};

struct PSVRMonsterAppear {
    static constexpr uint16_t code = 16;
    std::vector<NpcVO> monsters;
    static PSVRMonsterAppear read(PacketReader& in)
    {
        return {in.list(in.u16(), [&] {
            NpcVO monster;
            monster.id = in.idText();
            monster.npcId = in.u32();
            monster.posX = in.u16();
            monster.posY = in.u16();
            return monster;
        })};
    }
};

struct PSVRMonsterDisappear {
    static constexpr uint16_t code = 17;
    std::vector<std::string> ids;
    static PSVRMonsterDisappear read(PacketReader& in)
    {
        return {in.list(in.u16(), [&] { return in.idText(); })};
    }
};

struct PSVRMonsterMove {
    static constexpr uint16_t code = 18;
    std::vector<RoleBaseVO> monsters;
    static PSVRMonsterMove read(PacketReader& in) { return {PSVRMove::readMoves(in)}; }
};

struct PPlayerReborn {  // a player stands up again
    static constexpr uint16_t code = 24;
    std::string id;
    uint16_t x = 0, y = 0;
    static PPlayerReborn read(PacketReader& in) { return {.id = in.idText(), .x = in.u16(), .y = in.u16()}; }
};

// --- what the hero does
struct PAttackNPC {
    static constexpr uint16_t code = 19;
    uint16_t result = 0;
    FightMsgVO report;
    static PAttackNPC read(PacketReader& in) { return {.result = in.result(), .report = FightMsgVO::read(in)}; }
    // An automatic boss fight is answered by a 517 alone.
    static bool send(uint64_t monsterId) { return request(code).u64(monsterId).sendOnce({517}); }
};

struct PPlayerSetPratice {  // starts or stops meditating
    static constexpr uint16_t code = 160;
    uint16_t result = 0;
    static PPlayerSetPratice read(PacketReader& in) { return {in.result()}; }
    static bool send() { return request(code).sendCalmly(); }
};

struct PSVRPoseChange {
    static constexpr uint16_t code = 161;
    std::string id;
    uint8_t pose = 0;                // 1 = meditating
    uint32_t first = 0, second = 0;  // what the meditation has brought
    static PSVRPoseChange read(PacketReader& in)
    {
        return {.id = in.idText(), .pose = in.u8(), .first = in.u32(), .second = in.u32()};
    }
};

struct PBuyTili {  // buys vigour
    static constexpr uint16_t code = 520;
    uint16_t result = 0;
    uint16_t boughtToday = 0;
    static PBuyTili read(PacketReader& in) { return {.result = in.result(), .boughtToday = in.u16()}; }
    static bool send() { return request(code).sendOnce(); }
};

struct PChangeFightSpeed {  // has no reply
    static constexpr uint16_t code = 1012;
    static bool send(uint8_t speed) { return request(code).u8(speed).send(); }
};

// --- the seven-day reward
struct PSVRSevenReward {
    static constexpr uint16_t code = 1013;
    uint8_t day = 0;
    std::set<int> rewardDays;  // whose reward was taken
    static PSVRSevenReward read(PacketReader& in)
    {
        PSVRSevenReward reward{.day = in.u8()};
        for (int left = in.u8(); left > 0; --left) reward.rewardDays.insert(in.u8());
        return reward;
    }
};

struct PRewardSeven {
    static constexpr uint16_t code = 1014;
    uint16_t result = 0;
    int day = -1;
    static PRewardSeven read(PacketReader& in)
    {
        const uint16_t result = in.result();
        return {.result = result, .day = result == 0 ? in.u8() : -1};
    }
    static bool send(uint8_t day) { return request(code).u8(day).sendOnce(); }
};

}  // namespace zav
