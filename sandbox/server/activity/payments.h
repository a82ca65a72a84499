#pragma once
// What the web services have the game server do for a role.
#include <cstdint>

namespace zav::sandbox {

class Visit;

void creditPayment(Visit& visit, int payLevel);  // its gold, and the VIP level that this reaches
void creditGiftCard(Visit& visit);

void countForEvents(Visit& visit, uint32_t gold);  // a recharge: towards the first gift and the rebate

}  // namespace zav::sandbox
