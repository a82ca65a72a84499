#include "Net/PacketIo.h"

#include "Net/Socket.h"
#include "core/data/GameData.h"

namespace zav {

Request request(uint16_t opcode) { return {opcode, GameData::sharedGameData().areaId}; }

Request&& Request::shortText(std::string_view value)
{
    value = value.substr(0, UINT8_MAX);
    packet_->WriteByte(uint8_t(value.size()));
    packet_->AppendData(value.data(), value.size());
    return std::move(*this);
}

bool Request::send() { return sendAndAwait(); }

bool Request::sendOnce(std::initializer_list<uint16_t> otherReplies)
{
    return !isAwaited(packet_->opcode()) && sendAndAwait(otherReplies);
}

bool Request::sendSteadily() { return !isJustSent(packet_->opcode()) && sendOnce(); }
bool Request::sendCalmly() { return !isAwaited(packet_->opcode()) && sendAndAwait({}, true); }

bool Request::look()
{
    const uint16_t code = packet_->opcode();
    const bool isSent = send();
    if (isSent) wishFor(code);
    return isSent;
}

bool Request::sendAndAwait(std::initializer_list<uint16_t> otherReplies, bool isCalm)
{
    const uint16_t code = packet_->opcode();
    if (SendPacket(std::move(packet_)) != 0) return false;
    awaitReply(code, otherReplies, isCalm);
    return true;
}

}  // namespace zav
