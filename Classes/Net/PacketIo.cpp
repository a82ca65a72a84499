#include "Net/PacketIo.h"

#include "Net/Socket.h"
#include "core/data/GameData.h"

namespace zav {

Request request(uint16_t opcode) { return {opcode, GameData::sharedGameData().areaId}; }

bool Request::send() && { return SendPacket(std::move(packet_)) == 0; }

}  // namespace zav
