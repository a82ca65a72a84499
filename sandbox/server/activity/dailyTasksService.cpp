// Daily tasks: deeds earn liveness, and liveness opens the boxes in their order. All begins anew each day.
#include "core/config/WelfareTables.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/items/items.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done, needsVip = 5, bagFull, notMet = 15, claimedAlready };

struct Daily {
    static constexpr const char* key = "dailyTasks";
    std::map<Deed, uint32_t> deeds;
    int stage = 0;  // boxes claimed
    SAVED(deeds, stage)
};

XmlRow taskRows() { return worldTable("daily").child(1); }

uint32_t timesDone(Visit& visit, XmlRow task)
{
    return std::min<uint32_t>(visit.kept<Daily>().deeds[Deed(int(task["id"]))], task["maxnum"]);
}

uint32_t liveness(Visit& visit)
{
    uint32_t sum = 0;
    for (XmlRow task : taskRows()) sum += timesDone(visit, task) * uint32_t(task["liveness"]);
    return sum;
}

void list(PacketReader&, Visit& visit)
{
    std::vector<XmlRow> tasks;
    for (XmlRow task : taskRows()) tasks.push_back(task);
    Request& reply = visit.send(1010);
    reply.u16(done).u16(liveness(visit)).u8(visit.kept<Daily>().stage).u8(tasks.size());
    for (XmlRow task : tasks) {
        const uint32_t times = timesDone(visit, task), most = task["maxnum"];
        reply.u8(task["id"]).u8(times).u8(most).u8(times == most);
    }
}

void claim(PacketReader&, Visit& visit)
{
    int& stage = visit.kept<Daily>().stage;
    const XmlRow row = rowWith(worldTable("daily").child(2), "id", stage + 1);
    if (!row) return visit.refuse(1011, claimedAlready);
    const ConfigDailyTask box = ConfigDailyTask::read(row);
    if (visit.role().vipLevel < box.needviplevel) return visit.refuse(1011, needsVip);
    if (liveness(visit) < box.needliveness) return visit.refuse(1011, notMet);

    std::vector<RewardVO> rewards;
    for (const DropItem& drop : box.rewards)
        rewards.push_back({.type = drop.rewardtype, .value = drop.itemid, .count = drop.count});
    if (!hasRoomFor(visit.role(), rewards)) return visit.refuse(1011, bagFull);
    for (const RewardVO& reward : rewards) visit.give(reward);
    Request& reply = visit.send(1011);
    reply.u16(done).u8(++stage);
    writeRewards(reply, rewards);
}

}  // namespace

void countForDailyTask(Visit& visit, Deed deed, uint32_t times) { visit.kept<Daily>().deeds[deed] += times; }

const Service& dailyTasksService()
{
    static const Service service{
        .handlers = {{1010, list}, {1011, claim}},
        .veteran =
            [](Role& role, Realm&) {
                role.part<Daily>().deeds = {{Deed::clearedCopy, 6}, {Deed::markHunt, 2}};
            },
        .newDay = [](Visit& visit) { visit.kept<Daily>() = {}; },
    };
    return service;
}

}  // namespace zav::sandbox
