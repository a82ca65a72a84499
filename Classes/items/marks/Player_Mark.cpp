#include "items/marks/Player_Mark.h"

#include "Net/PacketIo.h"
#include "items/marks/MarkTemplateMgr.h"

namespace zav {

const MarkTemplate* Player_Mark::config() const { return g_MarkTemplateMgr.GetMarkTpl(markId); }

Player_Mark Player_Mark::readListed(uint64_t uid, PacketReader& in)
{
    return {.uid = uid,
            .markId = in.u32(),
            .place = MarkPlace(in.u8()),
            .position = in.u8(),
            .experience = in.u32(),
            .level = in.u8(),
            .unlocked = {in.flag(), in.flag()}};
}

Player_Mark Player_Mark::readResult(uint64_t uid, PacketReader& in)
{
    Player_Mark mark{.uid = uid, .markId = in.u32(), .experience = in.u32(), .level = in.u8()};
    mark.place = MarkPlace(in.u8());
    mark.position = in.u8();
    for (bool& unlocked : mark.unlocked) unlocked = in.flag();
    return mark;
}

}  // namespace zav
