// The hero on the map.
#include "sandbox/server/Service.h"

namespace zav::sandbox {

static void buyVigour(PacketReader&, Visit& visit)
{
    if (visit.role().vigourBought >= 10 || !visit.pay(&Role::gold, 20)) return visit.refuse(520, 1);
    visit.give(RewardType::energy, 40);
    visit.send(520).u16(0).u16(++visit.role().vigourBought);
}

const Service& mapService()
{
    static const Service service{
        .handlers = {{520, buyVigour}},
        .newDay = [](Visit& visit) { visit.set(&Role::vigourBought, 0); },
    };
    return service;
}

}  // namespace zav::sandbox
