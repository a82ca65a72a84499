/*
 * Pays experience for time spent practising. togglePractice starts or stops it, and keepPractising
 * pays for the whole rounds since the last payment.
 */
#include "sandbox/server/map/practice.h"

#include "sandbox/server/Visit.h"

namespace zav::sandbox {

namespace {

constexpr int kRoundSeconds = 5;

struct Practice {
    bool isOn = false;
    int64_t paidUntil = 0;
    uint32_t total = 0;
};

void tellPose(Visit& visit, uint32_t gained)
{
    const Practice& practice = visit.passing<Practice>();
    visit.send(161).u64(visit.role().id).u8(practice.isOn).u32(practice.total).u32(gained);
}

}  // namespace

void togglePractice(Visit& visit)
{
    Practice& practice = visit.passing<Practice>();
    // The total isn't named here, so it goes back to 0 at both start and stop.
    practice = {.isOn = !practice.isOn, .paidUntil = visit.now()};
    tellPose(visit, 0);
}

void endPractice(Visit& visit)
{
    if (visit.passing<Practice>().isOn) togglePractice(visit);
}

void keepPractising(Visit& visit)
{
    Practice& practice = visit.passing<Practice>();
    const int64_t rounds = (visit.now() - practice.paidUntil) / kRoundSeconds;
    if (!practice.isOn || rounds <= 0) return;
    // At level 12 a round gives 2 + 12 / 5 = 4. After 11 seconds two rounds pay 8, and one second
    // is left over.
    const auto gained = uint32_t(rounds * (2 + visit.role().level / 5));
    practice.paidUntil += rounds * kRoundSeconds;
    practice.total += gained;
    tellPose(visit, gained);
    visit.give(RewardType::experience, gained);
}

}  // namespace zav::sandbox
