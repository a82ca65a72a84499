#include "sandbox/server/PracticeServer.h"

namespace zav::sandbox {

void addMapHandlers(Handlers& to)
{
    to[520] = [bought = 0](PacketReader&, Session&) mutable {  // vigour: so many purchases a day
        const bool mayBuy = bought < 10;
        return mayBuy ? only(Request(520, 0).u16(0).u16(unsigned(++bought))) : only(Request(520, 0).u16(1));
    };
}

}  // namespace zav::sandbox
