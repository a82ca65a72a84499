#pragma once
// The made-up players who stroll through the towns. They keep to the two lowest rows, out of the way of the NPCs.
namespace zav::sandbox {

class Visit;

void gatherTownsfolk(Visit& visit, bool isTown);  // the hero has come to a map
void setCrowd(Visit& visit, int count);           // some come or go
void fenceCrowd(Visit& visit, int from, int to);  // those who come from now on keep to these columns
void stroll(Visit& visit);                        // whenever the clock has moved

}  // namespace zav::sandbox
