#pragma once
// Gold pills raise one attribute of a partner for good, one position of his grid after the other. Every change of a grid is
// told by kPartnerChanged.
#include <cstdint>

namespace zav {

class AlertParameters;
class PacketReader;
struct PlayerPartner;

inline constexpr uint16_t kTakeGoldPill = 71, kGoldPillList = 100;

// The next position of that level: with a pill of the bag, else for gold after the question. Tells the player why not.
void takeGoldPill(const PlayerPartner& partner, uint8_t group, uint8_t level);

void takeGoldPillForGold(const AlertParameters& asked);  // yes to that question

void OnPartnerGoldPillActivate(PacketReader in);
void OnGoldPillList(PacketReader in);

}  // namespace zav
