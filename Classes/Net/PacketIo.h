#pragma once
// Requests in one line, replies read whole into plain structs:
//
//     request(604).u32(coins).send();
//
//     struct MemberList {
//         std::vector<Member> members;
//         static MemberList read(PacketReader& in)
//         {
//             return {in.list(in.u16(), [&] { return Member{.id = in.u64(), .name = in.text()}; })};
//         }
//     };
//
// Braces, not parentheses, around the fields: only braces read from left to right.
#include "Net/NetPacket.h"

#include <vector>

namespace zav {

class PacketReader {
public:
    PacketReader(NetPacket& packet) : packet_(packet) {}
    uint8_t u8() { return packet_.ReadByte(); }
    uint16_t u16() { return packet_.ReadShort(); }
    uint32_t u32() { return packet_.ReadLong(); }
    int32_t i32() { return int32_t(packet_.ReadLong()); }
    uint64_t u64() { return packet_.ReadInt64(); }
    bool flag() { return packet_.ReadByte() != 0; }
    std::string text() { return packet_.ReadString(packet_.ReadShort()); }
    std::string idText() { return std::to_string(u64()); }  // an id that is kept as decimal text

    template <class F>
    auto list(size_t count, F readOne) -> std::vector<decltype(readOne())>
    {
        std::vector<decltype(readOne())> all;
        for (size_t i = 0; i < count; ++i) all.push_back(readOne());
        return all;
    }

private:
    NetPacket& packet_;
};

class Request {
public:
    Request(uint16_t opcode, uint32_t headerWord) : packet_(std::make_unique<NetPacket>())
    {
        packet_->CreateWritePacket(opcode, headerWord);
    }
    Request&& u8(unsigned value) && { return packet_->WriteByte(uint8_t(value)), std::move(*this); }
    Request&& u16(unsigned value) && { return packet_->WriteShort(uint16_t(value)), std::move(*this); }
    Request&& u32(uint32_t value) && { return packet_->WriteLong(value), std::move(*this); }
    Request&& u64(uint64_t value) && { return packet_->WriteInt64(value), std::move(*this); }
    Request&& text(std::string_view value) && { return packet_->WriteString(value), std::move(*this); }
    bool send() &&;  // false when there is no connection
    PacketPtr packet() && { return std::move(packet_); }

private:
    PacketPtr packet_;
};

// A request with the area id of the server the player is on.
Request request(uint16_t opcode);

}  // namespace zav
