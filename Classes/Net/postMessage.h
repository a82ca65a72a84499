#pragma once
// For a feature's .packets: reads a message whole and posts it, under the name of its code or one of the feature's own.
// Observers keep nothing of it.
//
//     .packets = {postMessage<PRaidCopy>(), postMessage<PGetCopyInfo>(kCopiesListed)},
#include "Net/PacketIo.h"
#include "Net/ProtocolNames.h"
#include "core/Feature.h"
#include "engine/base/Notifications.h"

namespace zav {

template <class Message>
PacketRoute postMessage(std::string_view name = GetProtocolNameByCMD(Message::code))
{
    return route({Message::code}, [name](NetPacket& packet) {
        PacketReader in(packet);
        engine::post(name, Message::read(in));
    });
}

}  // namespace zav
