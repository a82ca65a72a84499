#pragma once
// What the floors below ask of the guild. Its windows open through Door::guild and its neighbours (core/Door.h).

namespace zav {

void openPendingPrayer();  // the hero has come to the guild's map: perhaps he was sent there to pray

}  // namespace zav
