#include "core/config/ArenaTables.h"

namespace zav {

ArenaRange ArenaRange::read(const XmlRow& row)
{
    return {.level = row["level"],
            .lowlevel = row["lowlevel"],
            .highlevel = row["highlevel"],
            .rewardcoin = row["rewardcoin"],
            .addcoin = row["addcoin"],
            .rewardfame = row["rewardfame"]};
}

bool ArenaTables::loadArenaConfig()
{
    return readTable("Config/arena.dat", [](XmlRow root) {
        coins.read(root.child(2), Repeated::keepsFirst, &ArenaRange::level);
        fames.read(root.child(3), Repeated::keepsFirst, &ArenaRange::level);
        arenaChallengeTime.readPairs(root.child(5), Repeated::keepsFirst, "buytime", "needgold");
        clearCDs.readPairs(root.child(6), Repeated::keepsFirst, "cdtime", "needgold");
    });
}

static const ArenaRange* rangeOf(const Table<ArenaRange>& ranges, int rank, const char* complaint)
{
    for (auto& [level, range] : ranges)
        if (range.highlevel == 0 || (range.lowlevel <= rank && rank < range.highlevel)) return &range;
    logMissing(complaint);
    return nullptr;
}

uint32_t ArenaTables::getArenaRewardCoin(int rank)
{
    auto* range = rangeOf(coins, rank, "error about reward coin");
    if (!range) return 0;
    return range->rewardcoin + (range->highlevel ? range->addcoin * uint32_t(range->highlevel - rank) : 0);
}

uint32_t ArenaTables::getArenaRewardFame(int rank)
{
    auto* range = rangeOf(fames, rank, "error about reward fame");
    return range ? range->rewardfame : 0;
}

uint32_t ArenaTables::getArenaRewardNextFame(int rank)
{
    auto* range = rangeOf(fames, rank, "error about fame next");
    auto* next = range ? fames.find(range->level - 1u) : nullptr;
    return next ? next->rewardfame : 0;
}

int ArenaTables::getArenaRewardNextLevel(int rank)
{
    auto* range = rangeOf(fames, rank, "error about level next");
    auto* next = range ? fames.find(range->level - 1u) : nullptr;
    return next ? next->highlevel - 1 : 0;
}

uint32_t ArenaTables::getArenaChallengeTime(int purchase)
{
    return arenaChallengeTime.value(purchase, "error about need gold of buytime");
}

uint32_t ArenaTables::getArenaClearCD(int seconds)
{
    for (auto& [minutes, gold] : clearCDs) {
        if (int(minutes) * 60 >= seconds) return gold;
        if (seconds > 600) return 10;
    }
    logMissing("error about need gold of clear cd");
    return 0;
}

}  // namespace zav
