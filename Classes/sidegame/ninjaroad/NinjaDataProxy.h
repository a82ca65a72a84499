#pragma once
// The ninja road's table, and how the hero stands on it as the server has told.
#include "sidegame/Board.h"
#include "sidegame/BoardMessages.h"

#include <algorithm>

namespace zav {

inline constexpr std::string_view kNinjaRoadChanged = "ninja road changed";

struct NinjiaConfigRewardInfo {  // for a guild of this level whose count is above `passing`
    int familylevel, passing;
    std::string des;
};

class NinjaDataProxy {
public:
    static constexpr const char* kFile = "Config/ninjiaroad.dat";
    static NinjaDataProxy* getInstance();
    bool loadConfig(bool force);

    const Board* getMapInfoByCopy(int game) const;             // null when there is none
    const ChequerVO* getItemInfo(int game, int square) const;  // the same
    // That of the game id, without one that of the hero's map. Empty when the table has none.
    const Board& board() const;
    std::vector<NinjiaConfigRewardInfo> getFamilyReward(int familyLevel) const;  // the hardest first
    const std::map<int, std::string>& getFamilyWeekRankReward() const { return weekRankRewards_; }

    uint32_t dedcontribution = 0;  // for each cast
    uint32_t passing = 0;          // the count that the guild needs
    uint8_t dicenum = 0;           // casts a day
    uint8_t throwsLeft() const { return isNewDay ? std::max(state.throwsLeft, dicenum) : state.throwsLeft; }

    int gameId = 0;
    PSVRNinjiaRoldInfo state;
    bool isNewDay = false;     // until the server's next word `state` does not tell its casts
    bool walksFreely = false;  // by a touch on the map; the end of a walk then triggers nothing

private:
    std::map<int, Board> games_;
    std::map<std::pair<int, int64_t>, NinjiaConfigRewardInfo> familyRewards_;  // by level and -passing
    std::map<int, std::string> weekRankRewards_;
};

}  // namespace zav
