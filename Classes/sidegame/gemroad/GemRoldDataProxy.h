#pragma once
// The gem road's table, and how the hero stands on it as the server has told.
#include "sidegame/Board.h"
#include "sidegame/BoardMessages.h"

namespace zav {

inline constexpr std::string_view kGemRoadChanged = "gem road changed";  // the moves left, or the cards in hand

class GemRoldDataProxy {
public:
    static constexpr const char* kFile = "Config/gemstoneroad.dat";
    static GemRoldDataProxy* getInstance();
    bool loadConfig(bool force);

    const Board& board() const { return board_; }
    void beginDay();
    uint32_t getGoldGem() const;  // the price of the next paid move

    // Where so many steps lead. The server takes every walk past the last square to end on square 0.
    int squareAfter(int steps) const { return state.square + steps <= board_.last() ? state.square + steps : 0; }

    PSVRGemRoadInfo state;
    uint8_t mostFreeMoves = 0;  // that the server has told: no table has their number

private:
    Board board_;
    std::map<int, uint32_t> prices_;  // by the number of the paid move, from 1
    uint16_t paidMoves_ = 0;
    bool isLoaded_ = false;
};

}  // namespace zav
