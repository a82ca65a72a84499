#pragma once
// The festivals that NPCs tell of. None of the requests has a body; each answer is posted.
#include <cstdint>
#include <string_view>

namespace zav {

class NetPacket;

inline constexpr uint16_t kWatchMoon = 5000, kMoonWatchers = 5001, kAskMoon = 5002, kAskScore = 5005, kAskSpending = 5006;

struct MoonWatch {
    uint8_t wanted = 0, watchers = 0;
    uint8_t gained = 0;  // by the hero today; 0: he has not watched yet
};

// With a MoonWatch, and only in the guild's territory.
inline constexpr std::string_view kMoonTold = "MidAutumn_getInfo";
inline constexpr std::string_view kMoonWatched = "MidAutumn_didWatchMoon";
inline constexpr std::string_view kMoonWatchersChanged = "MidAutumn_svrNumChange";  // says nothing of what was gained
// With an int.
inline constexpr std::string_view kScoreTold = "NATIONALDAY_ASK_GLOBALSCORE";
inline constexpr std::string_view kSpendingTold = "CRISTMAS_ASK_ACCUMULATE_SPEND";

void onFestivalPacket(NetPacket& packet);

}  // namespace zav
