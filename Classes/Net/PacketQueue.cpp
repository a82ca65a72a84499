#include "Net/PacketQueue.h"

namespace zav {

// A notice has a length that no packet can have.
void PacketQueue::add(Notice notice) { bytes_ += {0, 0, 0, char(notice)}; }

PacketPtr PacketQueue::next()
{
    if (empty()) {
        clear();
        return nullptr;
    }
    auto packet = std::make_unique<NetPacket>();
    const char* bytes = bytes_.data() + at_;
    const auto length = readNumber<uint32_t>(bytes);
    if (length < NetPacket::kHeader) {
        packet->CreateNotifyPacket(Notice(length));
        at_ += 4;
    } else {
        packet->CreateReadPacket(length, readNumber<uint16_t>(bytes + 4), readNumber<uint32_t>(bytes + 6), bytes);
        at_ += length;
    }
    return packet;
}

void PacketQueue::clear()
{
    bytes_.clear();
    at_ = 0;
}

}  // namespace zav
