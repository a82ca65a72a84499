#pragma once
// The card game. A run goes through nine beasts; each has one card more than its number, and the player flips them until he
// finds the beast's own, which seals it. This keeps the run as the server tells it, and posts what each reply means.
#include "engine/base/Geometry.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;

struct TailCard {
    uint8_t index;  // from 1
    bool opened = false;
    uint32_t value = 0;  // a prize's picture; 0: the beast's own card
};

struct TailMonster {
    static constexpr uint8_t kLast = 9;
    uint8_t id = 0;  // 0 before a run
    std::vector<TailCard> cards = {};

    static TailMonster dealt(uint8_t id);
    bool SetNextMonster() { return id < kLast && ++id; }  // false at the last
    TailCard* getTailCard(size_t index) { return index >= 1 && index <= cards.size() ? &cards[index - 1] : nullptr; }
};

using SealResult = std::array<uint32_t, 4>;  // what a whole run has brought

struct CardFlip {
    TailCard card;
    uint8_t prizeKind;
    uint32_t prize;
    uint8_t sealedBeast = 0;   // by this flip
    bool wasLastFree = false;  // the next one costs gold
};

inline constexpr std::string_view kCardCountsChanged = "card game counts changed";  // after every reply but a refusal
inline constexpr std::string_view kCardsTold = "card game told";
inline constexpr std::string_view kRunBegun = "card run begun";
inline constexpr std::string_view kCardFlipped = "card flipped";  // a CardFlip
inline constexpr std::string_view kBeastSealedByGold = "beast sealed by gold";
inline constexpr std::string_view kRunGivenUp = "card run given up";

class CardGamble {
public:
    enum Code : uint16_t { kStart = 400, kEnd, kFlip, kGoldSeal, kBuyRun, kBuyFlips, kRaiseStage, kData };

    bool dataReceived = false, isRunning = false;
    uint8_t remainSealNum = 0, buySealNum = 0;  // runs
    int32_t remainOpenNum = 0, buyOpenNum = 0;  // flips
    TailMonster monster;                        // after a run its last one
    SealResult sealResult = {};                 // of the last run

    void CmdStartSeal();
    void CmdEndSeal();
    void CmdOpenCard(uint8_t index, bool paid);
    void CmdGoldSeal();
    void CmdGoldBuySealNum();
    void CmdGoldBuyOpenCardNum();  // a flip in advance; the window pays for each as it comes
    void CmdPowerStageLvlup(uint32_t partnerId);
    void CmdAskTailMonsterData();

    // --- the partners' stages
    std::string GetTailMonsterStageShow(uint32_t partnerId) const;  // "" without one
    engine::Color GetTailMonsterStageShowColor(uint32_t partnerId) const;
    bool IsLvlupStageEnable(uint32_t partnerId) const;

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    void OnStartCoverSealRet(PacketReader& in);
    void OnOpenCardRet(PacketReader& in);
    void OnGoldSealRet(PacketReader& in);
    void OnAskTailMonsterData(PacketReader& in);
    void leaveBeast(const std::optional<SealResult>& endOfRun);
};

extern CardGamble g_TailMonster;

}  // namespace zav
