#pragma once
// Between the war's data and its windows: it has each message read, then opens the window that was asked for, or tells the
// open ones by a notification. It also moves the phases on while the map is open.
#include <cstdint>
#include <string_view>

namespace zav {

class NetPacket;

inline constexpr std::string_view kWarChanged = "war changed";  // the phase, or who owns, attacks or has won a hold
inline constexpr std::string_view kBidsChanged = "war bids changed";
inline constexpr std::string_view kBetPlaced = "war bet placed";
inline constexpr std::string_view kRosterArrived = "war roster arrived";  // members and line-up, whole
inline constexpr std::string_view kLineUpChanged = "war line-up changed";
inline constexpr std::string_view kAttackerChosen = "war attacker chosen";
inline constexpr std::string_view kAttackFought = "war attack fought";
inline constexpr std::string_view kSpoilsArrived = "war spoils arrived";
inline constexpr std::string_view kWinnerRewardArrived = "war winner reward arrived";
inline constexpr std::string_view kYieldHandedOut = "war yield handed out";
inline constexpr std::string_view kSpoilsAllotted = "war spoils allotted";

inline constexpr int kNoBattleHere = 12120;  // the text for a hold that lacks a side

struct FamilyBattleController {
    static void getPacketHandler(NetPacket* packet);
    static void sendEnterHoldField(uint32_t holdId);  // nothing while a battlefield is open
    static void keepTime();                           // begins the next phase when this one has run out
};

}  // namespace zav
