#pragma once
// The made-up players who stroll through the towns. They keep to the two lowest rows, out of the way of the NPCs.
namespace zav::sandbox {

class Visit;

void gatherTownsfolk(Visit& visit, bool isTown);  // the hero has come to a map
void setCrowd(Visit& visit, int count);           // some come or go
void fenceCrowd(Visit& visit, int column);        // those who come from now on stay left of it
void stroll(Visit& visit);                        // whenever the clock has moved

}  // namespace zav::sandbox
