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
#include "Net/messages/awaitedReplies.h"
#include "Net/messages/wishes.h"

#include <initializer_list>
#include <vector>

namespace zav {

class PacketReader {
public:
    PacketReader(NetPacket& packet) : packet_(packet) {}
    uint8_t u8() { return ended_ ? uint8_t(0) : packet_.ReadByte(); }
    uint16_t u16() { return ended_ ? uint16_t(0) : packet_.ReadShort(); }
    uint32_t u32() { return ended_ ? 0 : packet_.ReadLong(); }
    int32_t i32() { return int32_t(u32()); }
    uint64_t u64() { return ended_ ? 0 : packet_.ReadInt64(); }
    bool flag() { return u8() != 0; }
    std::string text() { return packet_.ReadString(u16()); }
    std::string shortText() { return packet_.ReadString(u8()); }  // its length in one byte
    std::string idText() { return std::to_string(u64()); }        // an id that is kept as decimal text

    // The result that most replies begin with. When it is not 0 nothing more follows: all later fields are 0 or empty.
    uint16_t result()
    {
        const uint16_t result = u16();
        if (result != 0) end();
        return result;
    }
    void end() { ended_ = true; }

    template <class F>
    auto list(size_t count, F readOne) -> std::vector<decltype(readOne())>
    {
        std::vector<decltype(readOne())> all;
        for (size_t i = 0; i < count; ++i) all.push_back(readOne());
        return all;
    }

private:
    NetPacket& packet_;
    bool ended_ = false;
};

// Chains as a temporary and as a variable. After send() or packet() it is spent.
class Request {
public:
    Request(uint16_t opcode, uint32_t headerWord) : packet_(std::make_unique<NetPacket>())
    {
        packet_->CreateWritePacket(opcode, headerWord);
    }
    Request&& u8(unsigned value) { return packet_->WriteByte(uint8_t(value)), std::move(*this); }
    Request&& u16(unsigned value) { return packet_->WriteShort(uint16_t(value)), std::move(*this); }
    Request&& u32(uint32_t value) { return packet_->WriteLong(value), std::move(*this); }
    Request&& u64(uint64_t value) { return packet_->WriteInt64(value), std::move(*this); }
    Request&& text(std::string_view value) { return packet_->WriteString(value), std::move(*this); }
    Request&& shortText(std::string_view value);  // its length in one byte

    // The count has a width of its own, so it is written first:
    //     reply.u8(members.size()).list(members, [](Request& out, const Member& m) { out.u64(m.id).text(m.name); });
    template <class Range, class F>
    Request&& list(const Range& all, F writeOne)
    {
        for (const auto& one : all) writeOne(*this, one);
        return std::move(*this);
    }

    bool send();  // false when there is no connection
    // For what pays or consumes: also false while the last one of its code waits for its reply (messages/awaitedReplies.h).
    // That is the next packet of its own code, or of one of these.
    bool sendOnce(std::initializer_list<uint16_t> otherReplies = {});
    // For what a button pays again and again, such as strengthening: as sendOnce(), and at most every 0.3 s.
    bool sendSteadily();
    // For what one looks at before he pays again: as sendOnce(), and it waits until 0.3 s after its reply.
    bool sendCalmly();
    bool look();  // as send(); the reply opens a window, if he still wants it then (messages/wishes.h)
    PacketPtr packet() { return std::move(packet_); }

private:
    bool sendAndAwait(std::initializer_list<uint16_t> otherReplies = {}, bool isCalm = false);

    PacketPtr packet_;
};

// A request with the area id of the server the player is on.
Request request(uint16_t opcode);

}  // namespace zav
