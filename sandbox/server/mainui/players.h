#pragma once
// The made-up players whom the hero meets by name: in the chat, among his friends, in his guild, on the road.
#include <array>
#include <cstdint>
#include <string_view>

namespace zav {
class Request;
}

namespace zav::sandbox {

class Visit;

struct SamplePlayer {
    uint64_t id;
    const char* name;
    uint32_t templateId;
    uint8_t level;
    uint32_t prestige;
    uint32_t arenaRank;    // 0: not ranked. The first eleven are the arena's own
    uint32_t secondsAway;  // since he logged in
    bool isOnline = true;
};

inline constexpr std::array<SamplePlayer, 6> kSamplePlayers{{
    {800001, "竹影清风", 3, 27, 1860, 12, 45},
    {800002, "晚舟", 4, 32, 2740, 13, 200},
    {800003, "云游散人", 5, 19, 620, 0, 200'000, false},
    {800004, "半盏茶", 2, 23, 1130, 41, 2500},
    {800005, "溪边钓客", 1, 16, 380, 0, 700},
    {800006, "南山小鹿", 6, 21, 940, 58, 5000},
}};

// Those whom he meets only in a guild.
inline constexpr std::array<SamplePlayer, 9> kGuildPlayers{{
    {800011, "灯下客", 2, 35, 3120, 17, 90},
    {800012, "小寒", 4, 24, 1210, 66, 400},
    {800013, "一叶扁舟", 1, 28, 1940, 23, 1300},
    {800014, "檐下听雨的猫", 6, 31, 2480, 15, 150},
    {800015, "阿木", 3, 20, 760, 104, 9000},
    {800016, "十里稻香", 5, 26, 1520, 37, 3000},
    {800017, "青石巷", 2, 22, 1010, 81, 560},
    {800018, "不系舟", 1, 38, 3650, 19, 30},
    {800019, "古渡老桥", 5, 33, 2890, 0, 860'000, false},
}};

const SamplePlayer* samplePlayer(uint64_t id);  // null when there is none
const SamplePlayer* samplePlayer(std::string_view name);

void writeEquipment(Request& out, const SamplePlayer& player);   // his partners with what they wear, as in 284
void addHeroAsFriend(Visit& visit, const SamplePlayer& player);  // he does, and the hero gets the notice

}  // namespace zav::sandbox
