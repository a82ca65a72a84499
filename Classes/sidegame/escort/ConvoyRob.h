#pragma once
// A robber may call a shadow to fight beside him. A few calls a day are free.
#include "Net/PacketIo.h"
#include "engine/base/Notifications.h"
#include "sidegame/escort/Convoy.h"

namespace zav {

struct ConvoyRob {
    static constexpr uint16_t kShadowsLeft = 1106;
    static void CmdAskCallupShadowNum() { request(kShadowsLeft).send(); }
    void OnPacket(NetPacket* packet)
    {
        shadowLeft = PacketReader(*packet).u8();
        engine::post(kConvoyHallChanged);
    }
    void ClearDatas() { *this = {}; }

    uint8_t shadowLeft = 0;
};

inline ConvoyRob g_ConvoyRob;

}  // namespace zav
