#pragma once
// How the server rates one of the ways in which a team grows: arts, strengthening, marks and the like.
#include "Net/PacketIo.h"

namespace zav {

struct WeakSystem {
    uint8_t systemId = 0;
    uint16_t marks = 0;  // hundredths of a point, of 100
    bool valid = false;  // else it is not open to the player yet

    static WeakSystem read(PacketReader& in) { return {.systemId = in.u8(), .marks = in.u16(), .valid = true}; }
};

}  // namespace zav
