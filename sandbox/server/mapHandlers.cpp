#include "sandbox/server/PracticeServer.h"

namespace zav::sandbox {

namespace {
std::vector<PacketPtr> only(Request&& reply)
{
    std::vector<PacketPtr> all;
    all.push_back(std::move(reply).packet());
    return all;
}
}  // namespace

void addMapHandlers(Handlers& to)
{
    to[520] = [bought = 0](PacketReader&) mutable {  // vigour: so many purchases a day
        const bool mayBuy = bought < 10;
        return mayBuy ? only(Request(520, 0).u16(0).u16(unsigned(++bought))) : only(Request(520, 0).u16(1));
    };
}

}  // namespace zav::sandbox
