#pragma once
// For the messages that features post with postMessage.h:
//
//     observeMessage<PRaidCopy>(this, [this](const PRaidCopy& reply) { onStarted(reply); });
#include "Net/ProtocolNames.h"
#include "engine/base/Notifications.h"

namespace zav {

template <class Message, class Handler>
void observeMessage(engine::Owner* owner, Handler handle)
{
    engine::observe(owner, GetProtocolNameByCMD(Message::code), [handle](const engine::Note& note) {
        if (const auto* message = note.get<Message>()) handle(*message);
    });
}

}  // namespace zav
