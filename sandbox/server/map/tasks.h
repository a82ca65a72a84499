#pragma once
// The tasks of a role on the practice server, for other services and for journeys.
#include <cstdint>

namespace zav::sandbox {

struct Role;
class Visit;

void skipToTask(Role& role, uint32_t taskId);   // of a role outside the world: the story before it is done, without rewards
void reachTask(Visit& visit, uint32_t taskId);  // it can be handed in
bool hasDoneTask(Role& role, uint32_t taskId);
bool isWantedByTask(Visit& visit, uint32_t copyId);  // one under way counts its clearing

// What may bring a task nearer to its goal.
void countBeatenMonster(Visit& visit, uint32_t npcId);  // everybody who fights on his side counts
void countClearedCopy(Visit& visit, uint32_t copyId);

}  // namespace zav::sandbox
