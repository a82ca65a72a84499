#pragma once
// Received messages are posted as notifications: this says under which name.
#include <cstdint>
#include <string_view>

namespace zav {

// "" for a code without a name. Several codes are posted under it, so look at the type of what arrives.
std::string_view GetProtocolNameByCMD(uint16_t opcode);
template <class Message>
std::string_view nameOf()  // observe<PRaidCopy>(this, nameOf<PRaidCopy>(), [this](const PRaidCopy& reply) { ... });
{
    return GetProtocolNameByCMD(Message::code);
}

}  // namespace zav
