#pragma once
// What the web services have the game server do for a role.
#include <cstdint>
#include <string>

namespace zav::sandbox {

class Visit;

void creditPayment(Visit& visit, int payLevel);              // its gold, and the VIP level that this reaches
bool creditGiftCard(Visit& visit, const std::string& code);  // false: he has used it before

void countForEvents(Visit& visit, uint32_t gold);  // a recharge: towards the first gift and the rebate

}  // namespace zav::sandbox
