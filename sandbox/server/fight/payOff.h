#pragma once
// The waits that gold ends, for whoever answers that request. Each takes its price; false, and nothing changes, when the hero
// is not waiting or has too little.

namespace zav::sandbox {

class Visit;

bool payOffArenaCooldown(Visit& visit);
bool payOffBossRevival(Visit& visit);

}  // namespace zav::sandbox
